#pragma once

#include <string>
#include <vector>

#include "data/items_struct.h"
#include "heroes/display/hero_tool.h"
#include "ui/base_presenter.h"

namespace Main {

enum class EHeroInfoType { Cid = 0, Uid = 1 };

// One hero, large and alive. It is the only place where a hero's level rises.
//
//	Args(EHeroInfoType::Uid, uid)           an owned hero, to be trained and sent in
//	Args(EHeroInfoType::Cid, cid, level)    any hero as the table has them, at level 1 unless told
class HeroInfoPresenter : public JXLite::Window<> {
public:
	HeroInfoPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

	bool Train(); // one level, if it can be paid

private:
	const HeroData *Hero() const; // none for one out of the table

	void RefreshHeroDataView();
	void SetView(const HeroCfg &cfg, int level, CardProgress cards, HpAndAtk strength);
	void SetCost(const std::vector<ItemsStruct> &cost, CardProgress cards);
	void SetGift(const HeroCfg &cfg);
	void SetStages(const HeroCfg &cfg);
	void SetStagePageTag(int page);

	void OnUpgradeClick();
	void UpgradeAnim(HpAndAtk before);
	void OnHeroBtnClick();

	std::string _uid;
};

}
