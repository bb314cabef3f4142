#pragma once

#include <map>
#include <string>

#include "engine/graphics/text_block.h"
#include "engine/ui/element.h"

namespace engine::ui {

// A piece of text. As large as its words unless the layout says otherwise; with a width alone it breaks into lines,
// with both sides given it stands within them and, where told to, shrinks to fit.
class Text final : public Element {
public:
	explicit Text(Root &root) : Element(root) {}

	void SetText(std::string_view text);
	const std::string &GetText() const { return _text; }
	// Takes the place of "{name}" in the text.
	void SetVariable(const std::string &variable, std::string_view value);
	// For texts that players wrote: brackets in it are brackets.
	void SetMarkup(bool markup);

	void SetStyle(const TextStyle &style);

	std::string ShownText() const override;
	Vec2 NaturalSize(Vec2 given) override;
	bool SetAttribute(std::string_view key, std::string_view value) override;
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	void OnResized() override { Stale(); }
	void Stale();
	void Changed();
	std::string Filled() const;
	const TextBlock &Laid(float width);
	bool FitsAt(float share);

	std::string _text;
	std::map<std::string, std::string> _variables;
	TextStyle _style;
	TextBlock _block;
	Align _alignDown = Align::Middle;
	float _laidWidth = -1;
	float _fittingShare = 0; // of the font's size; 0: not known yet
	bool _isFresh = false, _breaksLines = true, _shrinks = false;
};

}
