#pragma once

#include <optional>

#include "engine/ui/component.h"

namespace engine::ui {

// A component that is pressed. It has the controller "button" with the pages up, down and selected, and gives way a
// little under the finger.
class Button final : public Component {
public:
	static constexpr float ClickSeconds = 0.1f; // how long a click by code shows the pressed look

	explicit Button(Root &root);

	bool IsSelected() const { return _isSelected; }
	void SetSelected(bool selected);

	// A click turns the controller to this page, or to its next one, before any handler runs.
	void LetTurn(Controller &controller, std::optional<int> page) { _turned = &controller, _turnedPage = page; }

	void ShowPressed(bool pressed); // the look alone
	void ShowPressedFor(float seconds);

	bool SetAttribute(std::string_view key, std::string_view value) override;
	void Update(float seconds) override;
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	bool TakesTouches() const override { return true; }
	void TakeTouch(TouchStep step) override;
	void TurnPage();

	Controller *_turned = nullptr; // its own, or that of a component around it
	std::optional<int> _turnedPage;
	float _pressDepth = 0, _releaseIn = 0;
	bool _isPressed = false, _isSelected = false, _sinks = true;
};

}
