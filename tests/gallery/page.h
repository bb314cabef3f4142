#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/app/engine.h"

namespace gallery {

// One page of the gallery: what fills the empty world. Whatever moves on it is a component.
struct Page {
	std::string_view name;
	std::function<void(engine::Engine &engine, const std::string &show)> fill;
};

void FillFigures(engine::Engine &engine, const std::string &show);
void FillClips(engine::Engine &engine, const std::string &show);
void FillEffects(engine::Engine &engine, const std::string &show);
void FillEffectMoments(engine::Engine &engine, const std::string &show);
void FillLines(engine::Engine &engine, const std::string &show);
void FillBalls(engine::Engine &engine, const std::string &show);
void FillWater(engine::Engine &engine, const std::string &show);

Page LayoutPage(std::string_view name, std::string_view address);
// Makes the gallery's own layouts known, with their texts in one of the languages.
void UseLayouts(engine::Engine &engine, bool isChinese);

const std::vector<Page> &Pages();

// The stage on which pages stand: field stones, and a camera that shows `width` world units. Answers what it shows.
engine::Rect SetStage(engine::Engine &engine, float width = 15.5f);

void AddCaption(engine::Engine &engine, std::string_view text, engine::Vec2 place, float size = 0.3f);

}
