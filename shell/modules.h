#pragma once

namespace JXLite {
class Game;
}

namespace Main {

// Makes the framework's modules and enters them in the locator.
void CreateModules(JXLite::Game &game);

}
