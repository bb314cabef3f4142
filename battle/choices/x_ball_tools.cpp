/*
 * Reads recipes, skills and descriptions out of the rows of battle items and keeps no state of its
 * own. Recipes are stored with their result, so RecipesOf turns a row's pairs into Recipe values
 * and the other recipe functions build on it. A description is cut into plain text and
 * placeholders, and each placeholder is read as a factor and an attribute, then replaced by the
 * hero's number. Lookups through Row throw for an unknown id.
 */
#include "battle/choices/x_ball_tools.h"

#include <charconv>

#include "battle/systems/selected_system.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "data/ui_paths.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/attributes/attribute_component.h"
#include "player/language/language_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid::XBallTools {
namespace {

using enum EBattleItemType;

constexpr int64_t WholeFactor = 10000;
constexpr std::string_view Risen =
	"[color=#FFDA68]{0}[/color]<img src='ui://X_UpgradeSelectWin/up' width='110%' height='110%'/>";

struct Placeholder {
	int factor = 0, attribute = 0;
};

// The length of the placeholder with which the text begins; 0 without one.
size_t PlaceholderLength(std::string_view text) {
	// Two rounds each take a sign and its digits, then a closing brace must follow. In
	// "{12500;17}" the first round ends at 6, the semicolon, and the second at 9, the brace, so
	// the length is 10. Digits that run to the end of the text give npos, which the size checks
	// turn into 0.
	size_t end = 0;
	for (const char sign : {'{', ';'}) {
		if (end >= text.size() || text[end] != sign)
			return 0;
		const size_t digits = end + 1;
		end = text.find_first_not_of("0123456789", digits);
		if (end == digits)
			return 0;
	}
	return end < text.size() && text[end] == '}' ? end + 1 : 0;
}

// Nothing when a number is too long.
std::optional<Placeholder> Read(std::string_view placeholder) {
	// Expects a piece that passed IsValidNumberPairFormat, since the + 1 steps skip the brace and
	// the semicolon unchecked. After an overflow from_chars still points behind the digits, so the
	// second read starts at the right place.
	Placeholder read;
	const char *end = placeholder.data() + placeholder.size();
	const auto factor = std::from_chars(placeholder.data() + 1, end, read.factor);
	const auto attribute = std::from_chars(factor.ptr + 1, end, read.attribute);
	return factor.ec == std::errc() && attribute.ec == std::errc() ? std::optional(read) : std::nullopt;
}

}

const BattleItemsCfg &Row(int battleItemId) {
	if (const BattleItemsCfg *row = VadoZavu::TableMgr().GetTable<BattleItemsCfg>().Find(battleItemId))
		return *row;
	throw std::runtime_error(fmt::format("there is no battle item {}", battleItemId));
}

EBattleItemType KindOf(int battleItemId) {
	return EBattleItemType{Row(battleItemId).Type};
}

std::string IconOf(int battleItemId) {
	return std::string(CommonDefine::PathDF::XCommon) + Row(battleItemId).Icon;
}

bool CheckBallIsEvolve(int ballId) {
	if (KindOf(ballId) != MergeBall)
		return KindOf(ballId) == EvolveBall;
	// One grown material in any of its recipes is enough for a fused ball.
	return std::ranges::any_of(RecipesOf(Row(ballId)), [](const Recipe &recipe) {
		return KindOf(recipe.first) == EvolveBall || KindOf(recipe.second) == EvolveBall;
	});
}

std::vector<Recipe> RecipesOf(const BattleItemsCfg &item) {
	std::vector<Recipe> recipes;
	for (const std::vector<int> &pair : item.Synthesis)
		if (pair.size() == 2)
			recipes.push_back({pair[0], pair[1], item.ID});
		else
			JXLiteLog::LogError("BattleItemCfg id", item.ID, "Synthesis配置错误");
	return recipes;
}

std::vector<Recipe> GetFusionListWithId(int battleItemId) {
	std::vector<Recipe> found;
	// Rows know only what they are made of, so finding what a ball goes into takes a scan of the
	// whole table.
	for (const BattleItemsCfg &row : VadoZavu::TableMgr().GetTable<BattleItemsCfg>())
		if (const EBattleItemType kind{row.Type}; kind == NormalBall || kind == EvolveBall)
			for (const Recipe &recipe : RecipesOf(row))
				if (recipe.first == battleItemId || recipe.second == battleItemId)
					found.push_back(recipe);
	return found;
}

std::vector<Recipe> GetMaterialsListWithId(int battleItemId) {
	return KindOf(battleItemId) == MergeBall ? std::vector<Recipe>() : RecipesOf(Row(battleItemId));
}

std::span<const int> GetBattleItemSkills(const BattleItemsCfg &item, int level) {
	const EBattleItemType kind{item.Type};
	// Mini and fused balls use their first skill list at every level. For the others level 1 is
	// index 0, and level 0 gives -1 and so no skills.
	const int index = kind == MiniBall || kind == MergeBall ? 0 : level - 1;
	if (index < 0 || index >= std::ssize(item.SkillEffect))
		return {};
	return item.SkillEffect[static_cast<size_t>(index)];
}

std::string GetBattleItemDesText(const BattleItemsCfg &item, int level, bool hasUp, AttributeComponent &hero) {
	if (item.Text.empty())
		return {};
	// Level 0 reads the first text, and a level beyond the last text reads the last: level 5 of 3
	// texts gives index 2.
	const size_t index = std::clamp<size_t>(static_cast<size_t>(level), 1, item.Text.size()) - 1;
	const std::string source = LanguageManager::Ins().GetStrings(item.Text[index]);
	std::map<int, int> before;
	if (hasUp && index > 0)
		before = GetDesAllAttr(LanguageManager::Ins().GetStrings(item.Text[index - 1]));

	std::string text;
	for (const std::string_view piece : SplitWithNumberPairs(source)) {
		if (!IsValidNumberPairFormat(piece)) {
			text += piece;
		} else if (const std::optional<Placeholder> place = Read(piece)) {
			// The 64-bit product keeps large attributes from overflowing, and the division drops
			// the fraction: 81 * 12500 / 10000 gives 101. A placeholder with too long a number
			// adds nothing to the text.
			const int64_t value = int64_t{hero.GetValue(AttrType{place->attribute})} * place->factor / WholeFactor;
			// Factors are compared, not values: 10000 before and 12500 now is marked as risen. An
			// attribute that the former text lacked is not marked.
			const auto old = before.find(place->attribute);
			text +=
				old != before.end() && old->second < place->factor ? fmt::format(Risen, value) : std::to_string(value);
		}
	}
	return text;
}

std::map<int, int> GetDesAllAttr(std::string_view text) {
	// When an attribute occurs twice in a text, its later factor wins.
	std::map<int, int> factors;
	for (const std::string_view piece : SplitWithNumberPairs(text))
		if (const auto place = IsValidNumberPairFormat(piece) ? Read(piece) : std::nullopt)
			factors[place->attribute] = place->factor;
	return factors;
}

std::vector<std::string_view> SplitWithNumberPairs(std::string_view text) {
	std::vector<std::string_view> pieces;
	// Each pass takes one placeholder or the plain text up to the next one, so "Deals {12500;17}
	// now" gives three pieces. The pieces are views into the text, which must outlive them.
	while (!text.empty()) {
		size_t length = PlaceholderLength(text);
		if (length == 0)
			while (length < text.size() && PlaceholderLength(text.substr(length)) == 0)
				++length;
		pieces.push_back(text.substr(0, length));
		text.remove_prefix(length);
	}
	return pieces;
}

bool IsValidNumberPairFormat(std::string_view text) {
	// An empty text has length 0 as well and would pass the comparison without the first test.
	return !text.empty() && PlaceholderLength(text) == text.size();
}

}
