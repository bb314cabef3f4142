#include "engine/ui/progress_bar.h"

#include <algorithm>
#include <cmath>

#include "engine/app/engine.h"
#include "engine/ui/image.h"
#include "engine/ui/root.h"

namespace engine::ui {

void ProgressBar::SetValue(float value) {
	_run.Kill();
	Show(value);
}

void ProgressBar::SetMax(float max) {
	_max = max;
	Show(_value);
}

Tween ProgressBar::AnimateTo(float value, double seconds) {
	_run.Kill();
	_run = _root.GetEngine().tweens.Change<float>(*this, _value, value, seconds, [this](float now) { Show(now); },
												  {.time = TimeKind::Unscaled});
	return _run;
}

void ProgressBar::Show(float value) {
	_value = value;
	Tell();
	ArrangeSoon();
}

void ProgressBar::Tell() {
	if (_telling == Telling::Percent)
		SetTitle(fmt::format("{:.0f}%", std::floor(Share() * 100)));
	else if (_telling == Telling::Value)
		SetTitle(fmt::format("{:.0f}", _value));
	else if (_telling == Telling::ValueOfMax)
		SetTitle(fmt::format("{:.0f}/{:.0f}", _value, _max));
}

float ProgressBar::Share() const {
	return _max > 0 ? std::clamp(_value / _max, 0.0f, 1.0f) : 0;
}

void ProgressBar::ArrangeChildren() {
	Component::ArrangeChildren();
	Element *bar = FindChild("bar");
	if (!bar)
		return;
	const float share = Share();
	const int axis = _growsUpwards ? 1 : 0;
	const Vec2 corner = bar->Position(), least = bar->LeastSize();
	_full = {corner.x, corner.y, bar->Width(), bar->Height()};
	Vec2 size = bar->Size();
	size[axis] = share > 0 ? std::max(size[axis] * share, std::min(size[axis], least[axis])) : 0;
	PutChild(*bar, {corner.x, _growsUpwards ? _full.Bottom() - size.y : corner.y, size.x, size.y});
}

bool ProgressBar::SetAttribute(std::string_view key, std::string_view value) {
	if (key == "value")
		SetValue(NumberFrom(key, value));
	else if (key == "max")
		SetMax(NumberFrom(key, value, 100));
	else if (key == "upwards") {
		_growsUpwards = value != "no";
		ArrangeSoon();
	} else if (key == "tells") {
		_telling = ChoiceFrom<Telling>(key, value, {"nothing", "percent", "value", "value-of-max"});
		Tell();
	} else
		return Component::SetAttribute(key, value);
	return true;
}

}
