/*
 * Lends out effect nodes from a pool keyed by effect id, steps those that are out at each update
 * and takes back the finished ones. _owned keeps a node alive until it is destroyed, while _allEft
 * lists only what is out: GetEffect adds to it and ReleaseEffect removes from it. The share chains
 * are built on top of this, one list for each camp, in which a member holds the line from the one
 * before. Dissolving uses no effect node, only a tween on the fighter's alpha.
 */
#include "battle/effects/effect_manager.h"

#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/effect_factory.h"
#include "battle/effects/effect_helper.h"
#include "battle/entities/combat_entity.h"
#include "battle/game_manager.h"
#include "battle/shots/behaviours/thrown_bullet.h"
#include "battle/skills/base_skill.h"
#include "data/tables/battle_rows.h"
#include "engine/app/engine.h"

namespace DOvid {
namespace {

constexpr double DissolveSeconds = 1.3;

}

EffectManager::EffectManager(GameManager &game)
	: _game(game), _root(game.GetEngine().world.FindOrAdd("EffectRoot")), _showRoot(_root.AddChild("EShowRoot")),
	  _hideRoot(_root.AddChild("EHideRoot")),
	  _pool("Effect_Multiple_Pool", {.create = [this](int cid) { return CreateEft(cid); },
									 .destroy = [this](BaseEffectNode *node) { OnDestroyEft(node); }}) {
	_hideRoot.SetActive(false);
}

EffectManager::~EffectManager() = default;

AssetCacheManager &EffectManager::Assets() const {
	return _game.Assets();
}

// Effects

BaseEffectNode *EffectManager::ShowEffect(int cid, const EffectArgs &args) {
	// It is in _allEft before Play runs, so a release from inside Play finds it there.
	BaseEffectNode *node = GetEffect(cid);
	if (node)
		node->Play(args);
	return node;
}

BaseEffectNode *EffectManager::ShowEffect(int cid, BaseSkill *skill, Vec2 place) {
	BaseEffectNode *node = GetEffect(cid);
	if (!node)
		return nullptr;
	// The whole condition stands before the question mark, so Get is reached only with both a
	// skill and an object. The bullet must have its skill before Play can switch the object on.
	if (auto *bullet = skill && node->Eobj ? node->Eobj->Get<ThrownBullet>() : nullptr)
		bullet->Init(skill->shared_from_this());
	// Thunder strikes from the owner's attack point to the place. Without a skill or an owner it
	// gets the place alone, like the other kinds.
	const bool isFromOwner = node->EftType == EffectType::THUNDER && skill && skill->Owner;
	node->Play(isFromOwner ? EffectArgs(skill->Owner->AtkPoint(), place) : EffectArgs(place));
	return node;
}

BaseEffectNode *EffectManager::GetEffect(int cid) {
	BaseEffectNode *node = _pool.Get(cid, cid);
	if (node)
		_allEft.push_back(node);
	return node;
}

BaseEffectNode *EffectManager::GetBuffEft(const Main::XBuffCfg &buff) {
	return GetEffect(buff.DisplayEffect);
}

// An effect that arrives may show or end others.
void EffectManager::OnUpdate() {
	const float seconds = _game.GetEngine().clock.Delta();
	// The copy holds Refs, so a node destroyed earlier in this pass reads as null and is skipped.
	// Effects shown during the pass get their first step in the next one.
	_stepped.assign(_allEft.begin(), _allEft.end());
	for (const engine::Ref<BaseEffectNode> &node : _stepped)
		if (node && (!node->Eobj || !node->Advance(seconds)))
			ReleaseEffect(*node);
	_stepped.clear();
}

void EffectManager::ReleaseEffect(BaseEffectNode &node) {
	if (node.Eobj)
		node.Eobj->SetActive(false);
	// Leaving the list is what counts as being released. A second call finds nothing to erase and
	// stops here, so no node enters the pool twice.
	if (std::erase(_allEft, &node) == 0)
		return;
	// A node that has lost its object, as a follower may when what it hangs on is destroyed, can't
	// be played again, so it is destroyed and not pooled.
	if (!node.Eobj)
		return OnDestroyEft(&node);
	node.Park();
	_pool.Release(node.Cid, &node);
}

void EffectManager::ReleaseEffect(BaseEffectNode *node) {
	if (node)
		ReleaseEffect(*node);
	else
		JXLite::JXLiteLog::LogError("传入特效为空！");
}

void EffectManager::ReleaseAllEffect() {
	// Looks at the front afresh each time, because a release may take others off the list too.
	while (!_allEft.empty())
		ReleaseEffect(*_allEft.front());
}

BaseEffectNode *EffectManager::CreateEft(int cid) {
	// A failed id is remembered, so its error is logged once and not at every showing.
	if (_unmakeable.contains(cid))
		return nullptr;
	std::unique_ptr<BaseEffectNode> node = EffectFactory::GenEffect(*this, cid);
	// The vector may move its unique_ptrs as it grows, but the nodes stay where they are, so the
	// plain pointer remains good.
	if (node)
		return _owned.emplace_back(std::move(node)).get();
	_unmakeable.insert(cid);
	return nullptr;
}

void EffectManager::OnDestroyEft(BaseEffectNode *node) {
	if (node->Eobj)
		node->Eobj->Destroy();
	std::erase_if(_owned, [node](const auto &owned) { return owned.get() == node; });
}

// Chains

void EffectManager::AddShareLink(CombatEntity &entity, int effectID) {
	ShareList &chain = ShareListOf(entity.Camp);
	// The last member's entity may be gone by now. The newcomer then joins without a line.
	const bool hasPredecessor = !chain.empty() && chain.back().Entity;
	BaseEffectNode *line = hasPredecessor ? ShowEffect(effectID, {*chain.back().Entity, entity}) : nullptr;
	chain.push_back({entity, line});
}

void EffectManager::RemoveShareLink(CombatEntity &entity) {
	ShareList &chain = ShareListOf(entity.Camp);
	// Goes backwards, so that erasing doesn't shift members still to be looked at. In a chain A,
	// B, C, removing B releases the line from A to B, and C's own line is played again from A to
	// C. Removing A makes B the head, which has no one before it and loses its line. Removing C
	// changes nothing else.
	for (size_t i = chain.size(); i-- > 0;) {
		if (chain[i].Entity != &entity)
			continue;
		ReleaseLine(chain[i]);
		chain.erase(chain.begin() + static_cast<std::ptrdiff_t>(i));
		if (i == chain.size())
			continue;
		if (i == 0)
			ReleaseLine(chain[i]);
		else if (chain[i].Effect)
			chain[i].Effect->Play({*chain[i - 1].Entity, *chain[i].Entity});
	}
}

void EffectManager::ClearShareEffect(ECamp camp) {
	for (ShareEffectNode &member : ShareListOf(camp))
		ReleaseLine(member);
	ShareListOf(camp).clear();
}

void EffectManager::ClearShareEffect() {
	ClearShareEffect(ECamp::Player);
	ClearShareEffect(ECamp::Opponent);
}

void EffectManager::ReleaseLine(ShareEffectNode &member) {
	// The member is emptied before the release, and the Ref passes over a line that has been
	// destroyed meanwhile.
	if (const engine::Ref<BaseEffectNode> line = std::exchange(member.Effect, nullptr))
		ReleaseEffect(*line);
}

// Dissolving

engine::Task<> EffectManager::Dissolve(engine::Ref<CombatEntity> entity) {
	CombatEntity &fading = *entity;
	const auto fade = [&fading](float part) { fading.GetEffectHelper().SetAlpha(1 - part); };
	co_await _game.GetEngine().tweens.Run(fading, DissolveSeconds, fade,
										  {.ease = engine::EaseType::Linear, .time = engine::TimeKind::Unscaled});
	// The entity may be gone after the wait, so the Ref is asked again before it is used.
	if (entity)
		ResetDissolve(*entity);
}

void EffectManager::ResetDissolve(CombatEntity &entity) {
	entity.GetEffectHelper().SetAlpha(1);
}

}
