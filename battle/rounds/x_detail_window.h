#pragma once

#include <string>

#include "data/attr_type.h"
#include "ui/base_presenter.h"

namespace Main {
struct AttributeCfg;
}

namespace DOvid {

struct AttrStruct {
	AttrType Type{};
	const Main::AttributeCfg *AttrCfg = nullptr;
	std::string Icon;
	std::string Name, Des; // keys of texts
	float BaseValue = 0, CurValue = 0;
	int Sort = 0;
};

// Attributes, coloured by whether they stand above or below their base; a tap explains one. Its argument is a
// std::vector<AttrStruct>.
class XDetailPresenter : public JXLite::Window<> {
public:
	XDetailPresenter();

	void OnCreated() override { CloseOn({"btn_close"}); }
	void OnOpened(const JXLite::Args &args) override;

private:
	void Explain(const AttrStruct &attribute);
};

}
