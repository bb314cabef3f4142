// How the pages of controllers are tied to what they show and change.

#include "engine/ui/layouts.h"

#include <algorithm>
#include <optional>

#include <fmt/format.h>

#include "engine/ui/button.h"

namespace engine::ui {
namespace {

// What a setting is while no page changes it: what the line says, or what goes without saying.
std::optional<std::string> UsualValue(const std::vector<std::pair<std::string, std::string>> &said,
									  std::string_view key, std::string_view changed) {
	const auto own = std::find_if(said.rbegin(), said.rend(), [&](const auto &pair) { return pair.first == key; });
	if (own != said.rend())
		return own->second;
	if (changed == "yes")
		return "no";
	if (key == "alpha" || key == "scale" || key == "amount")
		return "1";
	if (key == "turn")
		return "0";
	if (key == "tint")
		return "#ffffff";
	if (key == "text" || key == "icon" || key == "picture")
		return "";
	return std::nullopt;
}

}

void Layouts::AddController(Component &component, const TextLine &line) {
	if (line.words.size() < 3)
		Complain(line, "a controller has a name and pages");
	else if (component.FindController(line.Word(1)))
		Complain(line, "there is a controller " + line.Word(1) + " already");
	else
		component.AddController(line.Word(1), {line.words.begin() + 2, line.words.end()});
}

Controller *Layouts::FindController(std::string_view name, const Scope &scope) {
	for (const Scope *step = &scope; step; step = step->outer)
		if (Controller *controller = step->owner ? step->owner->FindController(name) : nullptr)
			return controller;
	return nullptr;
}

// "state:open,done&button:down". Empty where that makes no sense.
Component::Conditions Layouts::ReadConditions(const TextLine &line, std::string_view text, const Scope &scope) {
	Component::Conditions conditions;
	for (const std::string_view part : Split(text, '&')) {
		const auto sides = Split(part, ':');
		Controller *controller = FindController(sides[0], scope);
		if (!controller || sides.size() != 2) {
			Complain(line, fmt::format("\"{}\" names no controller and its pages", part));
			return {};
		}
		conditions.push_back({controller, {}});
		for (const std::string_view page : Split(sides[1], ','))
			if (const int index = controller->FindPage(page); index >= 0)
				conditions.back().pages.push_back(index);
			else
				Complain(line, fmt::format("{} has no page {}", sides[0], page));
	}
	return conditions;
}

void Layouts::AddShowRule(Element &element, const TextLine &line, std::string_view text, const Scope &scope) {
	const Component::Conditions conditions = ReadConditions(line, text, scope);
	for (const Component::Condition &condition : conditions)
		condition.controller->Owner()._showRules.push_back({Ref<Element>(element), conditions});
}

Component::AttributeRule *Layouts::FindRule(Component &owner, const Element &element, std::string_view key) {
	for (Component::AttributeRule &rule : owner._attributeRules)
		if (rule.target == &element && rule.key == key)
			return &rule;
	return nullptr;
}

// Who uses a part may say another value for a setting that its pages change: that is the usual one from then on.
void Layouts::ChangeUsual(Element &element, const std::string &key, const std::string &value) {
	auto *own = dynamic_cast<Component *>(&element);
	for (Component *owner = own ? own : element.Parent(); owner; owner = owner->Parent())
		if (Component::AttributeRule *rule = FindRule(*owner, element, key))
			rule->usual = rule->applied = value;
}

// "on state:open color=jade": what a page changes, against what the element's own line says.
void Layouts::AddPageRule(Element &element, const TextLine &line, const Attributes &usual, const Scope &scope) {
	const Component::Conditions conditions = ReadConditions(line, line.Word(1), scope);
	if (conditions.empty())
		return;
	Component &owner = conditions[0].controller->Owner();
	if (std::ranges::any_of(conditions, [&](const auto &other) { return &other.controller->Owner() != &owner; }))
		return Complain(line, "the controllers of one \"on\" belong to one component");
	Attributes changes;
	CollectAttributes(line, scope.package, changes);
	_building.push_back({&line, &scope.package});
	const bool isNew = _triedLines.insert(&line).second;
	for (const auto &[key, value] : changes) {
		Component::AttributeRule *rule = FindRule(owner, element, key);
		const auto before = rule ? rule->usual : UsualValue(usual, key, value);
		if (!before) {
			Complain(line, fmt::format("the element's own line must say its usual {}", key));
			continue;
		}
		if (!rule)
			rule = &owner._attributeRules.emplace_back(
				Component::AttributeRule{Ref<Element>(element), key, *before, {}, *before});
		if (isNew) { // so that a mistake shows now and not when the page is turned
			ApplyAttribute(element, line, key, value);
			ApplyAttribute(element, line, key, rule->applied);
		}
		rule->values.push_back({conditions, value});
	}
	_building.pop_back();
}

// "turns=tab:mail" makes a tab, which is selected while its page is shown; "turns=status" makes a switch.
void Layouts::LetTurn(Element &element, const TextLine &line, std::string_view page, const Scope &scope) {
	auto *button = dynamic_cast<Button *>(&element);
	if (!button)
		return Complain(line, "only a button turns pages");
	if (Controller *controller = FindController(page, scope))
		return button->LetTurn(*controller, std::nullopt);
	const Component::Conditions conditions = ReadConditions(line, page, scope);
	if (conditions.empty() || conditions[0].pages.empty())
		return;
	Controller &controller = *conditions[0].controller;
	button->LetTurn(controller, conditions[0].pages[0]);
	controller.Owner()._attributeRules.push_back({Ref<Element>(element), "selected", "no", {{conditions, "yes"}}, ""});
}

}
