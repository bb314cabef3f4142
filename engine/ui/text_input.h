#pragma once

#include <string>
#include <vector>

#include "engine/graphics/text_block.h"
#include "engine/ui/element.h"

namespace engine::ui {

// A line that the player writes, or with "lines" several. A tap gives it the focus; dragging then, or shift with the
// arrow keys, selects. What an input method is still composing is shown in place and belongs to the text only when it
// is done.
class TextInput final : public Element {
public:
	explicit TextInput(Root &root) : Element(root) {
		_style.hasMarkup = false;
		_style.fillsLines = true; // a word that is written moves none before it
	}

	Signal<> onChanged;	  // by the player
	Signal<> onSubmitted; // with the enter key, where that begins no new line

	std::string GetText() const;
	void SetText(std::string_view text);
	void SetPrompt(std::string_view prompt); // shown while there is no text
	// In 16-bit units, as other parts of the game count names; 0: any length. A Chinese character is one, an emoji two.
	void SetMostLength(int units);
	int Length() const;

	std::string ShownText() const override;
	bool SetAttribute(std::string_view key, std::string_view value) override;
	void Draw(Canvas &canvas, const DrawState &state) override;
	void Update(float seconds) override;

private:
	struct Glyph {
		char32_t character;
		float advance;
	};
	struct Line {
		size_t first, end; // glyphs
	};

	bool TakesTouches() const override { return true; }
	void TakeTouch(TouchStep step) override;
	void TakeInput(const InputEvent &event) override;
	void TakeKey(const InputEvent &event);
	void TakeShortcut(const InputEvent &event);
	void OnFocusChanged(bool hasFocus) override;

	bool HasFocus() const;
	bool HasSelection() const { return _caret != _anchor; }
	std::u32string Selected() const;
	void MoveCaret(size_t to, bool keepAnchor);
	void Insert(std::string_view text); // in place of what is selected
	void Erase(size_t from, size_t to);
	void OnResized() override { _isFresh = false; }
	void Refresh();
	void Lay();
	void DrawSelection(Canvas &canvas, const DrawState &state) const;

	std::u32string Shown(const std::u32string &text) const; // dots for a password

	// Of the text as it was laid last, in the field's own box
	size_t LineOf(size_t glyph) const;
	float LineHeight() const { return _block.Size().y / static_cast<float>(_block.LineCount()); }
	Vec2 PlaceOf(size_t glyph) const { return PlaceIn(LineOf(glyph), glyph); } // its upper left corner
	Vec2 PlaceIn(size_t line, size_t glyph) const;
	size_t CharacterAt(Vec2 point);
	size_t CharacterFromCaret(Vec2 step); // so many units to the right and lines down

	std::u32string _text, _composition;
	std::string _prompt;
	size_t _caret = 0, _anchor = 0; // what lies between them is selected
	int _mostLength = 0;
	bool _isPassword = false, _hasLines = false;

	TextStyle _style;
	TextBlock _block;
	bool _isFresh = false;
	std::vector<Glyph> _glyphs; // with what is being composed
	std::vector<Line> _lines;
	Vec2 _scroll{0, 0}; // units by which the text is moved left and up
	float _blinkTime = 0;
	Rect _typingArea;
};

}
