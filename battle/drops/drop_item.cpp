/*
 * Carries one dropped item from its fall to its collection. Init sets its look and starts the hop,
 * whose end sets _isDropComplete; until then OnFrame does nothing. Silver then flies to the
 * counter, while a twin flame waits until a tap or its countdown sets _canFly2Player and then
 * flies to the first hero. On arrival GetReward has DropItemSystem pay it out and put it back into
 * the pool, so OnRelease must leave it ready for another Init.
 */
#include "battle/drops/drop_item.h"

#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>

#include "battle/drops/drop_item_system.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/ui_system.h"
#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"
#include "engine/world/label.h"
#include "engine/world/sprite.h"
#include "framework/va_dozavu.h"
#include "hub/guide/guide_manager.h"
#include "hub/guide/guide_map_actions.h"
#include "player/data_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "player/tools/world_tools.h"

using namespace Main;

namespace DOvid {
namespace {

constexpr int FusionBallType = 11, SilverType = 12; // of ItemsCfg
constexpr float IconSize = 1.2f;
constexpr float DropItemR = 0.4f, PickUpDistance = 0.3f; // world units
constexpr float ItemMoveSpeed = 20;						 // world units a second
constexpr double DropTime = 0.5, UnseenTime = 0.2;		 // seconds; silver shows once the burst above it is over

}

int DropItem::ItemId() const {
	return _itemCfg->ID;
}
bool DropItem::IsSilver() const {
	return _itemCfg->Type == SilverType;
}
bool DropItem::IsFusionBall() const {
	return _itemCfg->Type == FusionBallType;
}

void DropItem::Load(const engine::TextLine &line) {
	_sprite = GetNode().GetBelow<engine::Sprite>(true);
	_timeText = GetNode().GetBelow<engine::Label>(true);
	if (!_sprite || !_timeText)
		throw std::runtime_error(line.Place() + ": a drop needs a sprite and a label");
}

// Falling

void DropItem::Init(BaseBattle &battle, const ItemsCfg &item, int number, Vec2 position) {
	_battle = battle;
	_itemCfg = &item;
	_number = number;
	// The setting is in milliseconds: 15000 gives 15 seconds. They start to run only after the
	// landing, as OnFrame waits for it.
	_fusionBallDropTime = GlobalFloat(GameConfig::GlobalConfig::Q7CrystalTime) / 1000;
	_timeText->SetText("");
	// The sprite may still show from an earlier use. Only silver turns it on again; a twin flame
	// is seen through its effect.
	_sprite->GetNode().SetActive(false);
	GetNode().SetLocalScale(IsSilver() ? IconSize : 1);
	GetNode().SetWorldPosition(position);
	GetNode().SetActive(true);
	if (IsSilver())
		SetPicture();
	else if (IsFusionBall())
		SetEffect();
	DoRandomDropAnim();
}

void DropItem::SetPicture() {
	_sprite->SetPicture(_itemCfg->Icon);
	// The empty tween is only a timer. It belongs to this drop, so OnRelease ends it with the
	// others.
	GetEngine().tweens.Run(*this, UnseenTime, [](float) {}).OnDone([this] { _sprite->GetNode().SetActive(true); });
}

void DropItem::SetEffect() {
	const std::vector<int> &ids = _itemCfg->TypePar;
	if (const auto *effect = JXLite::VadoZavu::TableMgr().GetTableData<EffectCfg>(ids.empty() ? 0 : ids[0]))
		_effectObj = _battle->Assets().Instantiate(effect->Path, GetNode());
}

void DropItem::DoRandomDropAnim() {
	engine::Random &random = GetEngine().random; // where it lands decides when it is collected
	// The square root spreads landings evenly over the disc, where a plain random distance would
	// crowd them at the centre. A draw of 0.25 gives 0.4 * 0.5 = 0.2, so a quarter of them fall
	// within half the radius.
	const float angle = random.Real(0, glm::two_pi<float>()), distance = DropItemR * std::sqrt(random.Real(0, 1));
	const Vec2 from = GetNode().WorldPosition(), to = from + distance * Vec2{std::cos(angle), std::sin(angle)};
	const auto move = [this](Vec2 place) { GetNode().SetWorldPosition(place); };
	GetEngine().tweens.Change(*this, from, to, DropTime, move, {.ease = engine::EaseType::QuintOut}).OnDone([this] {
		_isDropComplete = true;
		if (_battle && IsFusionBall() && GuideManager::IsStepOpen(GameConfig::Guide::Guide105))
			_battle->Start(GuideMapAction::ShowTwinFlame(*this));
	});
}

// Being collected

void DropItem::OnFrame() {
	if (!_isDropComplete || !_battle)
		return;
	// The countdown goes on while the pointer is over the UI; taps and all flights, silver's
	// included, pause there.
	if (IsFusionBall())
		CheckPlayerDown();
	if (GetEngine().ui.IsPointerOverUi())
		return;
	// Without a hero a twin flame that is due stays where it is.
	const HeroEntity *hero = _battle->Entities().FirstHero();
	if (IsSilver())
		FlyTo(_battle->GetSystem<UISystem>().GetCoinWorldPos());
	else if (IsWaiting())
		CheckFlyPlayer();
	else if (IsFusionBall() && hero)
		FlyTo(hero->Position());
}

void DropItem::CheckPlayerDown() {
	_fusionBallDropTime -= GetEngine().clock.Delta();
	if (_fusionBallDropTime <= 0)
		SetFly2Player();
	// Cutting off the fraction shows 2 for 2.9 and leaves the label empty in the last second.
	// After a tap it is empty at once.
	const int seconds = _canFly2Player ? 0 : static_cast<int>(_fusionBallDropTime);
	if (const std::string text = seconds > 0 ? std::to_string(seconds) : ""; text != _timeText->GetText())
		_timeText->SetText(text);
}

void DropItem::CheckFlyPlayer() {
	const engine::Input &input = GetEngine().input;
	// The tap counts on release, and a drop without a collider can only wait for its countdown.
	const engine::Collider *area = input.WentUp() ? GetNode().Get<engine::Collider>() : nullptr;
	if (area && area->Contains(CommonTools::UI2WorldPos(input.Pointer())))
		SetFly2Player();
}

void DropItem::FlyTo(Vec2 goal) {
	const Vec2 place = GetNode().WorldPosition();
	const float distance = glm::distance(place, goal), step = ItemMoveSpeed * GetEngine().clock.Delta();
	// Tests the distance left after this step. At 60 frames a second a step is about 0.33, so the
	// drop is collected from about 0.63 away. Returning here also keeps the step from overshooting
	// and the division below from meeting a distance of 0.
	if (distance - step < PickUpDistance)
		return GetReward();
	GetNode().SetWorldPosition(place + (goal - place) * (step / distance));
}

void DropItem::GetReward() {
	if (IsFusionBall())
		SoundManager::Ins().PlaySkill("flame-caught");
	// Paying comes before removal, after which the drop lies in the pool and may be handed out
	// again, so nothing may follow.
	DropItemSystem &drops = _battle->GetSystem<DropItemSystem>();
	drops.GetDropItem(*this);
	drops.RemoveDropItem(*this);
}

void DropItem::OnRelease() {
	// A hop left running would set _isDropComplete in the drop's next use.
	GetEngine().tweens.KillAllOf(*this);
	_isDropComplete = _canFly2Player = false;
	// Clearing the pointer keeps a later release from destroying the same effect again.
	if (engine::Node *effect = std::exchange(_effectObj, nullptr))
		effect->Destroy();
	GetNode().SetActive(false);
}

}
