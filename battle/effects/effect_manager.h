#pragma once

#include <array>
#include <memory>
#include <set>
#include <string_view>
#include <vector>

#include "battle/base_manager.h"
#include "battle/effects/base_effect_node.h"
#include "engine/async/task.h"
#include "framework/utility/pools.h"

namespace Main {
struct XBuffCfg;
}

namespace DOvid {

class AssetCacheManager;
class BaseSkill;
class GameManager;
enum class EHurtType;

// Everything that a battle shows beside its fighters goes through here: effects by their row in the effect table, out
// of one pool, and the numbers and words that fly off whoever is hit.
//
//	Battle.Effects().ShowEffect(id, place);
//	_shown = Battle.Effects().ShowEffect(id, *carrier.EntityObj); // and later _shown->Stop()
class EffectManager final : public BaseManager {
public:
	explicit EffectManager(GameManager &game);
	~EffectManager() override;

	// Nothing comes of the id 0, and nothing but one error of a row or template that is missing.
	BaseEffectNode *ShowEffect(int cid, const EffectArgs &args);
	BaseEffectNode *ShowEffect(int cid, BaseSkill *skill, Vec2 place); // which may hurt, or strike from its owner
	BaseEffectNode *GetEffect(int cid);								   // not played yet
	void OnUpdate() override;
	void ReleaseEffect(BaseEffectNode &node); // does no harm to one that is back already
	void ReleaseEffect(BaseEffectNode *node);

	// Damage is below 0, healing above. The colour is a name of the palette or "#rrggbb".
	void ShowDamage(CombatEntity &target, int damage, EHurtType hurtType, std::string_view colorStr = {});
	void ShowHemophagia(CombatEntity &target, int hemophagia);
	void ShowMiss(CombatEntity &target);
	static void UpdateUI(CombatEntity &entity);

	// Those of a camp who share their damage are chained by lines, in the order in which they joined.
	void AddShareLink(CombatEntity &entity, int effectID);
	void RemoveShareLink(CombatEntity &entity);
	void ClearShareEffect(ECamp camp);
	void ClearShareEffect();

	static void ResetDissolve(CombatEntity &entity);

	AssetCacheManager &Assets() const;
	engine::Node &ShowRoot() const { return _showRoot; }
	engine::Node &HideRoot() const { return _hideRoot; } // switched off
	const std::vector<BaseEffectNode *> &AllEft() const { return _allEft; }
	size_t MadeCount() const { return _owned.size(); } // one that keeps growing shows a forgotten Ref

	// Asleep: the game calls none of these.
	BaseEffectNode *GetBuffEft(const Main::XBuffCfg &buff);
	void ReleaseAllEffect();
	engine::Task<> Dissolve(engine::Ref<CombatEntity> entity); // it fades away, and is whole again afterwards

private:
	struct ShareEffectNode {
		engine::Ref<CombatEntity> Entity;
		engine::Ref<BaseEffectNode> Effect; // the line from the one before
	};
	using ShareList = std::vector<ShareEffectNode>;

	BaseEffectNode *CreateEft(int cid);
	void OnDestroyEft(BaseEffectNode *node);
	ShareList &ShareListOf(ECamp camp) { return _shareLists[camp != ECamp::Player]; }
	void ReleaseLine(ShareEffectNode &member);

	GameManager &_game;
	engine::Node &_root, &_showRoot, &_hideRoot;
	std::vector<std::unique_ptr<BaseEffectNode>> _owned;
	std::vector<BaseEffectNode *> _allEft; // those that are out of the pool
	std::vector<engine::Ref<BaseEffectNode>> _stepped;
	JXLite::MultiPlePool<int, BaseEffectNode *, int> _pool;
	std::set<int> _unmakeable; // their error has been told
	std::array<ShareList, 2> _shareLists;
};

}
