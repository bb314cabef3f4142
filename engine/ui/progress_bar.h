#pragma once

#include "engine/tween/tweens.h"
#include "engine/ui/component.h"

namespace engine::ui {

// Shows how much of something there is: the child "bar" takes that share of the place which the layout gives it. It is
// never thinner than its round ends, and gone at nothing. A child "title" can tell the number.
class ProgressBar : public Component {
public:
	explicit ProgressBar(Root &root) : Component(root) {}

	float Value() const { return _value; }
	float Max() const { return _max; }
	void SetValue(float value);
	void SetMax(float max);
	// Runs there in so many unscaled seconds. `AnimateTo(80, 0.5).OnDone(...)`, or co_await it.
	Tween AnimateTo(float value, double seconds);

	bool SetAttribute(std::string_view key, std::string_view value) override;

protected:
	float Share() const;
	const Rect &FullBar() const { return _full; }
	void ArrangeChildren() override;

private:
	enum class Telling { Nothing, Percent, Value, ValueOfMax };

	void Show(float value);
	void Tell();

	float _value = 0, _max = 100;
	Rect _full;
	bool _growsUpwards = false;
	Telling _telling = Telling::Nothing;
	Tween _run;
};

}
