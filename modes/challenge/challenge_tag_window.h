#pragma once

#include "data/system_define.h"
#include "ui/base_presenter.h"

namespace Main {

// The page of the two challenges, a card for each. A ChallengeView as its argument opens that one at once. It has no
// tab and no way out of its own: any tab of the hub closes it.
class ChallengeTagPresenter : public JXLite::Window<> {
public:
	ChallengeTagPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnSecond() override;

	void RefreshTagBtnState(); // the cards' locks and red dots

private:
	static void InitTag(SystemDefine::ChallengeView wanted);
	static void OnDailyChallengeBtnClick();
	static void OnPastWarsBtnClick();
};

}
