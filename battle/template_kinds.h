#pragma once

namespace engine {
class Templates;
}

namespace DOvid {

// Teaches the templates the battle's own lines. Done as the game starts: windows of the hub show its figures too.
void AddTemplateKinds(engine::Templates &templates);

}
