#include "heroes/equipment/equip_tool.h"

#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/ui_paths.h"
#include "player/attributes/periphery_attr_tool.h"
#include "player/rewards/reward_display.h"

using Main::SystemDefine::RewardType;

namespace Main::EquipTool {

std::pair<int, int> GetAttributeAfterCalLv(const EquipCfg &cfg, int lv) {
	return {cfg.Attribute.empty() ? 0 : cfg.Attribute[0], PeripheryAttrTool::ValueAtLevel(cfg.Attribute, lv)};
}

EquipItemShow EquipCfg2HeroItemShow(const EquipCfg &cfg) {
	return {.Type = RewardType::Equip,
			.Id = cfg.ID,
			.Name = cfg.NameKey,
			.Icon = cfg.Icon,
			.Quality = cfg.Quality,
			.Part = Part{cfg.Body_part}};
}

EquipItemShow EquipData2EquipItemShow(const EquipData &piece) {
	EquipItemShow show = piece.Config() ? EquipCfg2HeroItemShow(*piece.Config()) : EquipItemShow();
	show.Uid = piece.Uid;
	show.Level = piece.Lv;
	show.IsDressed = piece.IsDressed();
	return show;
}

EquipItemShow ItemsCfg2HeroItemShow(const ItemsCfg &cfg, int num) {
	return {.Id = cfg.ID, .Name = cfg.NameKey, .Num = num, .Icon = cfg.Icon, .Quality = cfg.Quality};
}

void SetEquipLabel(JXLite::Pane cell, const EquipItemShow &show, std::function<void()> onClick) {
	cell.Content().onClick.Set(std::move(onClick));
	cell.SetPage("reddot", show.Reddot);
	cell.SetIcon("icon", show.Icon);
	cell.SetIcon("bg", SimTools::GetFloorQualityBgIcon(show.Quality));
	cell.SetIcon("bg_superscript", SimTools::GetCircleQualityBgIcon(show.Quality));
	cell.SetIcon("icon_part", GetPartIcon(show.Part));
	cell.SetText("title", fmt::format("Lv.{}", show.Level));
	for (const char *ofPieces : {"bg_superscript", "badge_face", "icon_part", "title"})
		cell.SetVisible(ofPieces, show.Type == RewardType::Equip);
	cell.SetText("text_num", fmt::format("x{}", show.Num));
	cell.SetVisible("text_num", show.Num > 1);
}

std::string GetPartIcon(Part part) {
	constexpr std::string_view names[] = {"weapon", "top", "trouser", "shoe", "belt", "head"};
	const int index = static_cast<int>(part) - 1;
	if (index < 0 || index >= std::ssize(names))
		return {};
	return fmt::format("{}equipui_{}", CommonDefine::PathDF::Common, names[index]);
}

}
