#pragma once

#include <functional>

#include "ui/base_presenter.h"

namespace Main {

struct TechnologyCfg;

// What the tree hands to the pop-up.
struct TechOffer {
	const TechnologyCfg *tech = nullptr;
	const TechnologyCfg *prevTech = nullptr; // which has to be learnt first
	engine::Vec2 position{0, 0};			 // of the tapped talent, in the root
	std::function<void()> unlock;			 // called when it has been paid for
};

// Stands over a tapped talent: what it does, what it costs, and why it can't be learnt yet.
class TechnologyPopPresenter : public JXLite::Window<> {
public:
	TechnologyPopPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	const char *Refusal() const; // the key of its text; none when the talent can be learnt
	const char *Barrier() const; // a refusal that no purchase would lift
	void SetTexts();
	void SetPurchaseStatus();
	void SetPopPos();
	void OnUnlockBtnClick();

	TechOffer _offer;
};

}
