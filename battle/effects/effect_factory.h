// Turns a row of the effect table into the node of its kind. What can't be made is an error in the log, and nothing.
#pragma once

#include <memory>
#include <string_view>

namespace engine {
class Node;
class Particles;
}

namespace DOvid {

class AssetCacheManager;
class BaseEffectNode;
class EffectManager;

namespace EffectFactory {

std::unique_ptr<BaseEffectNode> GenEffect(EffectManager &manager, int eftCid);

// Copies of a template that belong to their parent, and to no pool.
engine::Particles *CreateCommEffect(AssetCacheManager &assets, std::string_view path, engine::Node &parent);

// Asleep: the game calls none of these.
engine::Node *CreateCommEffectGO(AssetCacheManager &assets, std::string_view path, engine::Node &parent);
engine::Particles *CreateBuffLinkEffect(AssetCacheManager &assets, engine::Node &parent);
engine::Particles *CreateCobwebBindingEffect(AssetCacheManager &assets, engine::Node &parent);

}

}
