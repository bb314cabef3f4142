/*
 * Lists attributes with their values and explains the one that is tapped. OnOpened fills a row for
 * each attribute: ValueText writes the number and Trend picks the colour page. A tap hands a copy
 * of the attribute to Explain, which opens the text panel.
 */
#include "battle/rounds/x_detail_window.h"

#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "data/ui_paths.h"
#include "player/language/language_manager.h"
#include "player/tools/number_tools.h"
#include "ui/guide_hooks.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

// Speed and GRadius are stored in parts of PERCENT_W and are divided first. Flag 0 then marks a
// percentage kept in hundredths: 1250 reads as 12.5%.
std::string ValueText(const AttrStruct &attribute) {
	const bool isInParts = attribute.Type == AttrType::Speed || attribute.Type == AttrType::GRadius;
	const float value = isInParts ? attribute.CurValue / GameConfig::PERCENT_W : attribute.CurValue;
	if (attribute.AttrCfg && attribute.AttrCfg->Flag == 0)
		return engine::FormatText("{0:0.##}%", value / 100);
	// The whole number serves only to learn whether the value is long enough to be abbreviated. If
	// not, the float itself is written, so 12.5 keeps its decimal.
	const CommonTools::NumberText whole = CommonTools::FormatNum(SaturateToInt(value));
	return whole.isAbbreviated ? whole.text : engine::FormatText("{0:0.##}", value);
}

const char *Trend(const AttrStruct &attribute) {
	// Compares the stored values and not the written ones, so a difference too small to show still
	// colours the row.
	return attribute.CurValue > attribute.BaseValue	  ? "raised"
		   : attribute.CurValue < attribute.BaseValue ? "lowered"
													  : "base";
}

}

XDetailPresenter::XDetailPresenter() : Window("X_DetailWin", UILayer::PopWin) {
	Offer("GetGuideDetail", FindHook(*this, "action/n4"));
	// The guide may call this hook like any other, but it does nothing and returns an empty value.
	Offer("OnGuideDetailClick", [](const Args &) { return std::any(); });
}

void XDetailPresenter::OnOpened(const Args &args) {
	const auto attributes = args.Get<std::vector<AttrStruct>>(0);
	// Closes an explanation left open by an earlier opening.
	SetPage("explains", "no");
	FillList("list", attributes.size(), [this, attributes](int index, Pane row) {
		const AttrStruct &attribute = attributes[static_cast<size_t>(index)];
		row.SetIcon("icon", std::string(CommonDefine::PathDF::XCommon) + attribute.Icon);
		row.SetText("title", Tr(attribute.Name));
		row.SetText("des", ValueText(attribute));
		row.SetPage("text_color", Trend(attribute));
		// The attribute is captured by copy, so the click does not depend on the list captured by
		// the filler.
		row.OnClick("btn_row", [this, attribute] { Explain(attribute); });
	});
}

void XDetailPresenter::Explain(const AttrStruct &attribute) {
	SetPage("explains", "yes");
	SetText("text_name", Tr(attribute.Name));
	SetText("text_des", Tr(attribute.Des));
}

}
