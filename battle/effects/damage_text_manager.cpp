/*
 * Collects the texts of a frame and shows them together in OnUpdate. Both ShowDmgText overloads
 * end in the queue _damageTxts; Show then has TakeLine stack texts that start together, and sends
 * plain and heal numbers to the tips docker and the other types to the damage script. EnterBattle
 * has to find these two first, as texts for an absent one are dropped.
 */
#include "battle/effects/damage_text_manager.h"

#include "battle/effects/damage_script.h"
#include "battle/effects/tips_docker.h"
#include "battle/entities/combat_entity.h"
#include "battle/game_manager.h"
#include "engine/app/engine.h"
#include "player/tools/number_tools.h"

namespace DOvid {
namespace {

constexpr engine::Color HealColor{0, 1, 0, 1}, OwnColor{1, 0, 0, 1}, MonsterColor{};
constexpr double SameInstant = 0.05;				// seconds; a follow-up lands a frame or two after its hit
constexpr float SameSpot = 0.5f, LineHeight = 0.8f; // world units
constexpr int MostLines = 4;

template <class Kind> Kind *Find(engine::World &world, std::string_view path) {
	engine::Node *node = world.Find(path);
	return node ? node->GetBelow<Kind>() : nullptr;
}

}

DamageTextManager::DamageTextManager(GameManager &game) : _game(game) {
	// Both lists are capped at this size, so neither vector has to grow its storage later.
	_damageTxts.reserve(ID_MAX_COUNT);
	_justShown.reserve(ID_MAX_COUNT);
}

void DamageTextManager::EnterBattle() {
	_tipsDocker = Find<TipsDocker>(_game.GetEngine().world, "XRoot/DamageRootNew");
	_damageNum = Find<DamageScript>(_game.GetEngine().world, "XRoot/DamageRoot");
	if (_damageNum)
		_damageNum->Preload();
}

void DamageTextManager::ShowDmgText(const CombatEntity &entity, int64_t num, DamageTxtType type,
									std::string_view color) {
	// The sign is lost here: -35 and 35 read the same, and only the type tells a heal, which gets
	// its "+" in the other overload.
	ShowDmgText(entity, Main::CommonTools::FormatNum(std::abs(num)).text, type, color);
}

void DamageTextManager::ShowDmgText(const CombatEntity &entity, std::string_view showText, DamageTxtType type,
									std::string_view color) {
	if (showText.empty() || _damageTxts.size() >= ID_MAX_COUNT)
		return;
	DamageTxtInfo &info = _damageTxts.emplace_back();
	info.WorldPos = entity.HitPoint();
	info.ShowText.append(type == DamageTxtType::Hemophagia ? "+" : "").append(showText);
	info.IsPlayer = entity.Type == EntityType::Hero && entity.Camp == ECamp::Player;
	info.Type = type;
	if (!color.empty())
		info.Color = _game.GetEngine().palette.Find(color);
	// An all-zero colour would be fully transparent. It counts as none, so that the colour of the
	// type applies.
	if (info.Color == engine::Color{0, 0, 0, 0})
		info.Color.reset();
}

void DamageTextManager::OnUpdate() {
	// Oldest first: of 20 queued texts 12 are shown, and the clear below drops the other 8 rather
	// than carrying them over.
	for (size_t i = 0; i < std::min(_damageTxts.size(), MaxShownAFrame); ++i)
		Show(_damageTxts[i]);
	_damageTxts.clear();
}

void DamageTextManager::Hide() {
	if (_tipsDocker)
		_tipsDocker->GetNode().SetActive(false);
	if (_damageNum)
		_damageNum->GetNode().SetActive(false);
}

// Texts that leave one fighter together stand above each other. Later ones needn't: the earlier have risen by then.
Vec2 DamageTextManager::TakeLine(Vec2 place) {
	const double now = _game.GetEngine().clock.Now(engine::TimeKind::Scaled);
	std::erase_if(_justShown, [now](const Shown &text) { return now - text.time > SameInstant; });
	const auto taken = std::ranges::count_if(
		_justShown, [place](const Shown &text) { return glm::distance(text.place, place) < SameSpot; });
	if (_justShown.size() < ID_MAX_COUNT)
		_justShown.push_back({place, now});
	// The list holds the places as asked for, not as raised; a raised one would be 0.8 away,
	// beyond SameSpot, and go uncounted. The third text on a spot finds two taken and rises by
	// 1.6, and the fifth starts at the bottom again.
	return place + Vec2(0, LineHeight * static_cast<float>(taken % MostLines));
}

void DamageTextManager::Show(DamageTxtInfo &info) {
	info.WorldPos = TakeLine(info.WorldPos);
	const bool isHeal = info.Type == DamageTxtType::Hemophagia;
	if (!isHeal && info.Type != DamageTxtType::Normal) {
		if (_damageNum)
			_damageNum->SpawnPopup(info);
	} else if (_tipsDocker) {
		engine::Random &random = _game.GetEngine().visualRandom;
		const Vec2 scatter{random.Real(-0.2f, 0.2f), random.Real(0.2f, 0.4f)};
		const engine::Color usual = isHeal ? HealColor : info.IsPlayer ? OwnColor : MonsterColor;
		_tipsDocker->ShowTips(info.WorldPos + scatter, info.ShowText, info.Color.value_or(usual));
	}
}

}
