/*
 * Looks an effect id up in the effect table, picks the node class by the row's Type and builds
 * that class around a copy of the template that the row names. The copy stays dark until someone
 * switches it on. A missing row or template is logged and gives null. The Create functions need
 * neither table nor manager: they copy a template straight under the parent that the caller names,
 * and hand back its node or its particles.
 */
#include "battle/effects/effect_factory.h"

#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/effect_kinds.h"
#include "battle/effects/effect_manager.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/world/particles.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using JXLite::JXLiteLog;

namespace DOvid::EffectFactory {
namespace {

template <class Kind> std::unique_ptr<BaseEffectNode> Make(EffectManager &manager, const Main::EffectCfg &row) {
	// Asked first, because the copy made below is dereferenced at once.
	if (!manager.Assets().GetAssets(row.Path)) {
		JXLiteLog::LogError("未找到名为 [", row.ID, "] 的特效: ", row.Path);
		return nullptr;
	}
	// Made where it can't wake, so that it is first seen and heard when it is played.
	engine::Node &object = *manager.Assets().Instantiate(row.Path, manager.HideRoot());
	// Under the hide root it is dark only through its parent. Its own switch must be off before
	// the move, or it would wake under the show root.
	object.SetActive(false);
	object.SetParent(manager.ShowRoot(), false);
	return std::make_unique<Kind>(manager, row, object);
}

engine::Node *Copy(AssetCacheManager &assets, std::string_view path, engine::Node &parent, std::string_view error) {
	if (assets.GetAssets(path))
		return assets.Instantiate(path, parent);
	JXLiteLog::LogError(error, path);
	return nullptr;
}

}

std::unique_ptr<BaseEffectNode> GenEffect(EffectManager &manager, int eftCid) {
	const Main::EffectCfg *row = JXLite::VadoZavu::TableMgr().GetTable<Main::EffectCfg>().Find(eftCid);
	if (!row) {
		JXLiteLog::LogError("未找到特效配置: ", eftCid);
		return nullptr;
	}
	// A new kind needs a case here as well as its class. A Type without a case gives null with no
	// word in the log, and the manager then remembers the id as one that can't be made.
	switch (EffectType{row->Type}) {
		case EffectType::POINTONCE: return Make<TargetEffect>(manager, *row);
		case EffectType::MULPOINTONCE: return Make<MulTargetEffect>(manager, *row);
		case EffectType::FOLLOWOBJ: return Make<FollowEffect>(manager, *row);
		case EffectType::THUNDER: return Make<ThunderEffect>(manager, *row);
		case EffectType::LINE: return Make<LineEffect>(manager, *row);
		case EffectType::MOVETOWARDS: return Make<MoveTowardsEffect>(manager, *row);
		case EffectType::LASER: return Make<LaserEffect>(manager, *row);
		default: return nullptr;
	}
}

engine::Node *CreateCommEffectGO(AssetCacheManager &assets, std::string_view path, engine::Node &parent) {
	return Copy(assets, path, parent, "未找到文件:");
}

engine::Particles *CreateCommEffect(AssetCacheManager &assets, std::string_view path, engine::Node &parent) {
	engine::Node *object = Copy(assets, path, parent, "未找到特效:");
	// Null has two meanings here: no template, which Copy has logged, or a copy with no particles
	// on its own node.
	return object ? object->Get<engine::Particles>() : nullptr;
}

engine::Particles *CreateBuffLinkEffect(AssetCacheManager &assets, engine::Node &parent) {
	return CreateCommEffect(assets, "DOvid/Effects/Battle/lianxian", parent);
}

engine::Particles *CreateCobwebBindingEffect(AssetCacheManager &assets, engine::Node &parent) {
	return CreateCommEffect(assets, "DOvid/Effects/Battle/miaozhun2", parent);
}

}
