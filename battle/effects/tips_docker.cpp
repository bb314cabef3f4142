/*
 * Plays one set of curves over pooled labels. Load reads the curves and the label's line, ShowTips
 * dresses a label and places it at time zero, and UpdateTips moves it on until the longest curve
 * has ended, then gives it back to the pool. Load has to come before Prewarm and ShowTips, because
 * labels are made from the line that it keeps.
 */
#include "battle/effects/tips_docker.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/world/label.h"
#include "engine/world/sprite.h"

namespace DOvid {
namespace {

// The order must match the enum Channel, since Load uses a name's position here as the index of
// its curve.
constexpr std::array<std::string_view, 8> ChannelNames{"x", "y", "scale", "turn", "alpha", "red", "green", "blue"};

// To the eye, for which green counts most.
bool IsDark(const engine::Color &color) {
	// Pure green weighs 0.6 and counts as light; pure red at 0.3 and pure blue at 0.1 are dark.
	return 0.3f * color.r + 0.6f * color.g + 0.1f * color.b < 0.4f;
}

// The younger lies on top.
int GetSortingOrder(float age) {
	// Age is the share of the duration that has passed: 0 gives 1000, 0.5 gives 950.
	return static_cast<int>(1000 - 100 * age);
}

}

TipsDocker::TipsDocker()
	: _pool([this]() -> engine::Label & { return MakeLabel(); }),
	  _charPool([this]() -> engine::Sprite & { return GetNode().AddChild("sprite_char").Add<engine::Sprite>(); }) {}

void TipsDocker::Load(const engine::TextLine &line) {
	const std::string update = line.Text("update");
	_updateType = update == "fixed" ? EUpdateType::Fixed : update == "none" ? EUpdateType::None : EUpdateType::Scale;
	for (const engine::TextLine &child : line.children) {
		const auto name = std::ranges::find(ChannelNames, child.Kind());
		if (child.Kind() == "label") {
			_labelLine = child;
		} else if (name == ChannelNames.end()) {
			child.Complain("a floating label has no " + child.Kind());
		} else {
			engine::TweenGroup &curve = _curves[static_cast<size_t>(name - ChannelNames.begin())];
			curve = engine::TweenGroup::Read(child, 1, engine::EaseType::Linear);
			_duration = std::max(_duration, curve.Duration());
		}
	}
}

void TipsDocker::Prewarm(size_t count) {
	_pool.Initial(count);
}

engine::Label &TipsDocker::MakeLabel() {
	auto &label = GetNode().AddChild("Label").Add<engine::Label>();
	label.Load(_labelLine);
	_style = label.Style();
	_rim = GetEngine().palette.Get(_labelLine, "rim", _style.outlineColor);
	return label;
}

void TipsDocker::ShowTips(engine::Vec2 position, std::string_view text, engine::Color color, float fontScale) {
	// Without a curve nothing would ever move or end, and UpdateValues would divide by zero.
	if (_duration <= 0)
		return;
	// Making a label is what fills _style and _rim, so this has to come before the style is
	// copied.
	engine::Label &label = _pool.Allocate();
	engine::TextStyle style = _style;
	style.color = style.color * color;
	if (IsDark(color))
		style.outlineColor = _rim;
	label.SetStyle(style);
	label.SetText(text);
	// The first label gets -1 and the next 1, so an x of 0.5 puts them half a unit left and right
	// of their origins.
	_side = -_side;
	_labels.push_back({&label, position, fontScale, _side});
	UpdateValues(_labels.back());
}

void TipsDocker::OnFrame() {
	if (_updateType != EUpdateType::None)
		UpdateTips(_updateType == EUpdateType::Fixed ? float{engine::Clock::FixedStep} : GetEngine().clock.Delta());
}

void TipsDocker::UpdateTips(float seconds) {
	for (auto tip = _labels.begin(); tip != _labels.end();) {
		if (UpdateLabel(*tip, seconds)) {
			++tip;
		} else {
			_pool.Recycle(*tip->label);
			tip = _labels.erase(tip);
		}
	}
}

bool TipsDocker::UpdateLabel(TextMeshLabel &tip, float seconds) const {
	// The values are set before the timer moves on. With a duration of 0.5 and steps of 0.25, two
	// calls show the times 0 and 0.25, and the third ends the label.
	if (tip.timer >= _duration)
		return false;
	UpdateValues(tip);
	tip.timer += seconds;
	return true;
}

void TipsDocker::UpdateValues(const TextMeshLabel &tip) const {
	const auto at = [&](Channel channel, float otherwise) {
		return _curves[channel].IsEmpty() ? otherwise : _curves[channel].GetValueAtTime(tip.timer);
	};
	tip.label->tint = {at(Red, 1), at(Green, 1), at(Blue, 1), at(Alpha, 1)};
	tip.label->drawOrder.order = GetSortingOrder(tip.timer / _duration);
	engine::Node &node = tip.label->GetNode();
	node.SetWorldPosition(tip.origin + engine::Vec2(at(X, 0) * tip.side, at(Y, 0)));
	node.SetLocalScale(at(Scale, 1) * tip.fontScale);
	node.SetLocalRotation(at(Turn, 0));
}

engine::Sprite &TipsDocker::AllocateChar() {
	return _charPool.Allocate();
}

void TipsDocker::RecycleChar(engine::Sprite &character) {
	_charPool.Recycle(character);
}

void TipsDocker::Clear() {
	_charPool.Clear();
}

}
