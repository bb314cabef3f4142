#pragma once

#include <vector>

#include "ui/base_presenter.h"

namespace DOvid {

struct Recipe;

enum class EEntityDetailType { Ball = 0, Prop = 1 };

// What a carried ball or prop does. The arguments are three numbers: its EEntityDetailType, its row and its level.
class XEntityDetailPresenter : public JXLite::Window<> {
public:
	XEntityDetailPresenter() : Window("X_EntityDetail", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

private:
	void SetRecipes(std::string_view group, std::string_view list, std::vector<Recipe> recipes);
};

}
