#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/graphics/atlas.h"

struct FT_LibraryRec_;
struct FT_FaceRec_;

namespace engine {

// The game's one typeface. Measures text independently of the window's size and draws glyphs crisply at any.
class Font {
public:
	// Takes the first file that can be read; without any, text is measured by rule of thumb and drawn as blocks.
	explicit Font(const std::vector<std::filesystem::path> &candidates);
	~Font();
	Font(const Font &) = delete;
	Font &operator=(const Font &) = delete;

	// The game's own comes first, then the system's.
	static std::vector<std::filesystem::path> Candidates(const std::filesystem::path &assets);

	// All in parts of the font size.
	float Advance(char32_t character);
	float Ascent() const { return _ascent; }
	float Descent() const { return _descent; }

	struct Glyph {
		Region region;
		Vec2 offset; // from the pen on the baseline to the upper left corner, in pixels, y down
		Vec2 size;	 // pixels
	};

	// One character at a size in pixels; with `outline` the shape grown by so many pixels.
	const Glyph &Pixels(Atlas &atlas, char32_t character, int pixelSize, float outline);
	void ForgetPixels() { _glyphs.clear(); }
	void ForgetPixels(const SDL_Texture *page); // those on it

private:
	struct GlyphKey {
		char32_t character;
		int pixelSize, outline;
		auto operator<=>(const GlyphKey &) const = default;
	};

	Glyph MakeGlyph(Atlas &atlas, char32_t character, int pixelSize, float outline);

	FT_LibraryRec_ *_library = nullptr; // released by the destructor, as the library wants it
	FT_FaceRec_ *_face = nullptr;
	float _ascent = 0.88f, _descent = 0.22f;
	std::unordered_map<char32_t, float> _advances;
	std::map<GlyphKey, Glyph> _glyphs;
};

// The characters of UTF-8 text; bytes that are none become the replacement character.
std::u32string DecodeUtf8(std::string_view text);
char32_t TakeCharacter(std::string_view &text); // the same, of the first one alone; there must be one
void AppendUtf8(std::string &text, char32_t character);

}
