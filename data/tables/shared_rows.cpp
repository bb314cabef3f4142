/*
 * Ties each shared row type to the rules its content must keep. SharedTables() builds one
 * description per row type and pairs its columns with ready-made rules. Where one cell can only be
 * judged together with another, Checked() hands the whole row to one of the small functions here.
 * Those functions hold no state: they ask the ContentCheck for a needed row or value, or refuse
 * the content with a text.
 */
#include "data/tables/shared_rows.h"

#include "data/attr_type.h"
#include "data/global_keys.h"
#include "data/system_define.h"
#include "data/tables/battle_enums.h"
#include "data/tables/battle_rows.h"
#include "data/tables/cells.h"
#include "data/tables/game_rules.h"
#include "data/tables/hub_enums.h"

#include <algorithm>

namespace Main {
namespace {

// InUse is the list of keys that count, so a new key has to enter that list along with its row, or
// the row is refused here.
void CheckGlobalKey(const GlobalCfg &row, ContentCheck &check) {
	if (std::ranges::count(GameConfig::GlobalConfig::InUse, row.Key) == 0)
		check.Refuse(fmt::format("the game never asks for \"{}\"", row.Key));
}

// Num holds text, since its meaning depends on the key; for this one key the first cell is read as
// a map id.
void CheckBattleMap(const GlobalCfg &row, ContentCheck &check) {
	if (row.Key != GameConfig::GlobalConfig::FirstEnemyMap)
		return;
	// An empty Num leaves 0, and the map is still asked for, so 0 has to pass as a row of XMapCfg
	// too.
	int map = 0;
	if (!row.Num.empty())
		ReadCell(row.Num[0][0], map);
	check.NeedRow<XMapCfg>(map);
}

void CheckAttributeID(const AttributeCfg &row, ContentCheck &check) {
	if (NameOf(DOvid::AttrType{row.ID}).empty())
		check.Refuse(fmt::format("the game knows no attribute {}", row.ID));
}

// DropCfg is keyed by ID, while a bag is named by DropBagId. NeedRow<DropCfg> would look for a
// single drop row of that number instead of the bag.
void NeedDropBag(int bag, ContentCheck &check) {
	check.NeedValue(&DropCfg::DropBagId, "DropBagId", bag);
}

// ContentType decides what ContentId points to: another bag, so bags can nest, or else a reward.
void CheckDropContent(const DropCfg &row, ContentCheck &check) {
	using RewardTools::ContentType;
	if (ContentType{row.ContentType} == ContentType::Bag)
		NeedDropBag(row.ContentId, check);
	else
		NeedReward(row.ContentId, check);
}

// Type decides how TypePar is read. With {7, 8}, a RandomDrop or SelectDrop item needs the bags 7
// and 8, a FusionBall needs the effects 7 and 8, and for other types the numbers aren't looked at.
void CheckItemParameters(const ItemsCfg &row, ContentCheck &check) {
	using enum GameConfig::ResourceType;
	const auto type = GameConfig::ResourceType(row.Type);
	if ((type == RandomDrop || type == SelectDrop) && row.TypePar.empty())
		check.Refuse("a box needs a drop bag");
	for (const int parameter : row.TypePar) {
		if (type == RandomDrop || type == SelectDrop)
			NeedDropBag(parameter, check);
		else if (type == FusionBall)
			check.NeedRow<EffectCfg>(parameter);
	}
}

// LockWay tells which table WayParameter belongs to; for the ways not named here the parameter
// goes unchecked.
void CheckUnlockWay(const PlayerIconCfg &row, ContentCheck &check) {
	using enum PlayerInfoDefine::AvatarUnlockType;
	const PlayerInfoDefine::AvatarUnlockType way{row.LockWay};
	if (way == HeroGet)
		check.NeedRow<HeroCfg>(row.WayParameter);
	else if (way == StagePass)
		check.NeedRow<XLevelCfg>(row.WayParameter);
	else if (way == ItemGet)
		check.NeedRow<ItemsCfg>(row.WayParameter);
}

}

// Rows are filed under ID, so two rows with the same Key would both be kept; hence IsUnique on the
// Key columns.
std::vector<TableType> SharedTables() {
	return {
		DescribeTable<GlobalCfg>({
			IsUnique(&GlobalCfg::Key),
			Checked(&GlobalCfg::Key, CheckGlobalKey),
			Checked(&GlobalCfg::Num, CheckBattleMap),
			HasAll(&GlobalCfg::Key, GameConfig::GlobalConfig::InUse),
		}),
		DescribeTable<LanguageCfg>({
			IsFilled(&LanguageCfg::Key),
			IsUnique(&LanguageCfg::Key),
			IsFilled(&LanguageCfg::Chinese),
			IsFilled(&LanguageCfg::English),
			HasLayoutTexts(&LanguageCfg::Key),
		}),
		DescribeTable<GuideLanguageCfg>({
			IsFilled(&GuideLanguageCfg::Key),
			IsUnique(&GuideLanguageCfg::Key),
			IsFilled(&GuideLanguageCfg::Chinese),
			IsFilled(&GuideLanguageCfg::English),
		}),
		DescribeTable<StoryLanguageCfg>({
			IsFilled(&StoryLanguageCfg::Key),
			IsUnique(&StoryLanguageCfg::Key),
			IsFilled(&StoryLanguageCfg::Chinese),
			IsFilled(&StoryLanguageCfg::English),
		}),
		DescribeTable<TaskLanguageCfg>({
			IsFilled(&TaskLanguageCfg::Key),
			IsUnique(&TaskLanguageCfg::Key),
			IsFilled(&TaskLanguageCfg::Chinese),
			IsFilled(&TaskLanguageCfg::English),
		}),
		DescribeTable<SoundTableCfg>({
			IsSound(&SoundTableCfg::Name),
			HasAll(&SoundTableCfg::ID, AllNames<SystemDefine::SoundNameDefine>()),
		}),
		DescribeTable<EffectCfg>({
			IsTemplate(&EffectCfg::Path, ""),
			IsValueOf<DOvid::EffectType>(&EffectCfg::Type),
		}),
		DescribeTable<QualityIconCfg>({
			IsPicture(&QualityIconCfg::TypeIcon),
			IsPicture(&QualityIconCfg::TypeBgIcon),
		}),
		DescribeTable<RewardPopTableCfg>(),
		DescribeTable<AttributeCfg>({
			IsText(&AttributeCfg::Key),
			Refers<EffectCfg>(&AttributeCfg::EffectId),
			IsPicture(&AttributeCfg::Icon),
			Checked(&AttributeCfg::ID, CheckAttributeID),
		}),
		DescribeTable<DropCfg>({
			Checked(&DropCfg::ContentId, CheckDropContent),
			IsValueOf<RewardTools::DrawType>(&DropCfg::RandomType),
			IsValueOf<RewardTools::ContentType>(&DropCfg::ContentType),
		}),
		DescribeTable<ItemsCfg>({
			IsText(&ItemsCfg::NameKey),
			IsPicture(&ItemsCfg::Icon),
			IsText(&ItemsCfg::TipsKey),
			Refers<QualityIconCfg>(&ItemsCfg::Quality),
			Checked(&ItemsCfg::TypePar, CheckItemParameters),
			IsValueOf<GameConfig::ResourceType>(&ItemsCfg::Type),
			IsValueOf<SystemDefine::ResSkipType>(&ItemsCfg::Obtain),
			IsValueOf<SeniorRewardShowType>(&ItemsCfg::FirstShow),
		}),
		DescribeTable<PlayerExpCfg>({
			Refers<ItemsCfg>(&PlayerExpCfg::Reward, First),
		}),
		DescribeTable<PlayerIconCfg>({
			IsPicture(&PlayerIconCfg::Icon),
			IsText(&PlayerIconCfg::LockText),
			Checked(&PlayerIconCfg::WayParameter, CheckUnlockWay),
			IsValueOf<PlayerInfoDefine::PlayerIconType>(&PlayerIconCfg::Type),
			IsValueOf<PlayerInfoDefine::AvatarUnlockType>(&PlayerIconCfg::LockWay),
		}),
	};
}

}
