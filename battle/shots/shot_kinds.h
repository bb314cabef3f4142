#pragma once

namespace engine {
class Templates;
}

namespace DOvid {

// The lines of bullet groups, shots and telegraphs: see content/templates/shots.md.
void AddShotKinds(engine::Templates &templates);

}
