#include "battle/effects/tips_docker.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/world/label.h"

namespace DOvid {
namespace {

constexpr std::array<std::string_view, 8> ChannelNames{"x", "y", "scale", "turn", "alpha", "red", "green", "blue"};

// To the eye, for which green counts most.
bool IsDark(const engine::Color &color) {
	return 0.3f * color.r + 0.6f * color.g + 0.1f * color.b < 0.4f;
}

// The younger lies on top.
int GetSortingOrder(float age) {
	return static_cast<int>(1000 - 100 * age);
}

}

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
			engine::Curve &curve = _curves[static_cast<size_t>(name - ChannelNames.begin())];
			curve = engine::Curve::Read(child, 1, engine::Ease::Linear);
			_duration = std::max(_duration, curve.End());
		}
	}
}

void TipsDocker::Prewarm(size_t count) {
	while (_pool.size() < count)
		_pool.push_back(&MakeLabel());
}

engine::Label &TipsDocker::MakeLabel() {
	engine::Node &node = GetNode().AddChild("Label");
	node.SetActive(false);
	auto &label = node.Add<engine::Label>();
	label.Load(_labelLine);
	_style = label.Style();
	_rim = GetEngine().palette.Get(_labelLine, "rim", _style.outlineColor);
	return label;
}

void TipsDocker::ShowTips(engine::Vec2 position, std::string_view text, engine::Color color, float fontScale) {
	if (_duration <= 0)
		return;
	Prewarm(1);
	engine::Label &label = *_pool.back();
	_pool.pop_back();
	engine::TextStyle style = _style;
	style.color = style.color * color;
	if (IsDark(color))
		style.outlineColor = _rim;
	label.SetStyle(style);
	label.SetText(text);
	label.GetNode().SetActive(true);
	_side = -_side;
	_labels.push_back({&label, position, fontScale, _side});
	UpdateValues(_labels.back());
}

void TipsDocker::OnFrame() {
	if (_updateType != EUpdateType::None)
		UpdateTips(_updateType == EUpdateType::Fixed ? float{engine::Clock::FixedStep} : GetEngine().clock.Delta());
}

void TipsDocker::UpdateTips(float seconds) {
	std::erase_if(_labels, [this](const TipsLabel &tip) {
		if (tip.timer < _duration)
			return false;
		tip.label->GetNode().SetActive(false);
		_pool.push_back(tip.label);
		return true;
	});
	for (TipsLabel &tip : _labels) {
		UpdateValues(tip);
		tip.timer += seconds;
	}
}

void TipsDocker::UpdateValues(const TipsLabel &tip) const {
	const auto at = [&](Channel channel, float otherwise) {
		return _curves[channel].IsEmpty() ? otherwise : _curves[channel].At(tip.timer);
	};
	tip.label->tint = {at(Red, 1), at(Green, 1), at(Blue, 1), at(Alpha, 1)};
	tip.label->drawOrder.order = GetSortingOrder(tip.timer / _duration);
	engine::Node &node = tip.label->GetNode();
	node.SetWorldPosition(tip.origin + engine::Vec2(at(X, 0) * tip.side, at(Y, 0)));
	node.SetLocalScale(at(Scale, 1) * tip.fontScale);
	node.SetLocalRotation(at(Turn, 0));
}

}
