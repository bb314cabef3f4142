#pragma once

namespace engine {
class Engine;
}
namespace Main {
struct XLevelCfg;
}

namespace DOvid {

// Makes the pixels of what this level will show, while the curtain is still down: its monsters, all effects, the balls
// and props of its offers, and the battle's windows.
void RehearseBattle(engine::Engine &engine, const Main::XLevelCfg &level);

}
