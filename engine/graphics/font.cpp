#include "engine/graphics/font.h"

#include <algorithm>
#include <cmath>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include "engine/core/log.h"

namespace engine {
namespace {

constexpr int MeasureSize = 256; // advances are taken at one large size, so that line breaks don't follow the window

// A collection holds one face a region; the simplified Chinese one fits the game's texts.
FT_Face OpenFace(FT_Library library, const std::filesystem::path &file) {
	FT_Face face = nullptr;
	if (FT_New_Face(library, file.c_str(), -1, &face))
		return nullptr;
	const FT_Long count = face->num_faces;
	FT_Done_Face(face);
	for (FT_Long i = 0; i < count; ++i) {
		if (FT_New_Face(library, file.c_str(), i, &face))
			return nullptr;
		const std::string_view family = face->family_name ? face->family_name : "";
		if (count == 1 || (family.ends_with(" SC") && family.find("Mono") == family.npos))
			return face;
		FT_Done_Face(face);
	}
	return FT_New_Face(library, file.c_str(), 0, &face) ? nullptr : face;
}

Surface ToSurface(const FT_Bitmap &bitmap) {
	const int w = static_cast<int>(bitmap.width), h = static_cast<int>(bitmap.rows);
	Surface surface(SDL_CreateRGBSurfaceWithFormat(0, std::max(1, w), std::max(1, h), 32, SDL_PIXELFORMAT_ARGB8888));
	SDL_FillRect(surface.get(), nullptr, 0x00FFFFFF);
	for (int y = 0; y < h; ++y) {
		auto *row = reinterpret_cast<uint32_t *>(static_cast<char *>(surface->pixels) + y * surface->pitch);
		for (int x = 0; x < w; ++x)
			row[x] = static_cast<uint32_t>(bitmap.buffer[y * bitmap.pitch + x]) << 24 | 0xFFFFFF;
	}
	return surface;
}

}

Font::Font(const std::vector<std::filesystem::path> &candidates) {
	FT_Init_FreeType(&_library);
	for (const auto &file : candidates) {
		if (!_face && _library)
			_face = OpenFace(_library, file);
	}
	if (!_face) {
		LogWarning("No font was found: texts are shown as blocks");
		return;
	}
	const float units = _face->units_per_EM;
	_ascent = _face->ascender / units;
	_descent = -_face->descender / units;
	// Fonts with Chinese glyphs declare very tall lines; the game's own line height is steadier.
	if (_ascent + _descent > 1.25f) {
		_ascent = 0.93f;
		_descent = 0.25f;
	}
}

Font::~Font() {
	if (_face)
		FT_Done_Face(_face);
	if (_library)
		FT_Done_FreeType(_library);
}

std::vector<std::filesystem::path> Font::Candidates(const std::filesystem::path &assets) {
	std::vector<std::filesystem::path> files = {
		assets / "typeface.ttc",
		"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc",
		"/usr/share/fonts/noto-cjk/NotoSansCJK-Bold.ttc",
	};
	std::error_code error;
	for (const auto &entry : std::filesystem::recursive_directory_iterator("/usr/share/fonts", error))
		if (const std::string name = entry.path().filename(); name.find("Bold") != name.npos && name.ends_with(".ttf"))
			files.push_back(entry.path());
	return files;
}

float Font::Advance(char32_t character) {
	if (!_face)
		return character < 0x2E80 ? 0.6f : 1.0f;
	const auto [entry, isNew] = _advances.try_emplace(character, 0.0f);
	if (isNew) {
		FT_Set_Pixel_Sizes(_face, 0, MeasureSize);
		if (!FT_Load_Char(_face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
			entry->second = static_cast<float>(_face->glyph->linearHoriAdvance) / 65536 / MeasureSize;
	}
	return entry->second;
}

const Font::Glyph &Font::Pixels(Atlas &atlas, char32_t character, int pixelSize, float outline) {
	const GlyphKey key{character, pixelSize, static_cast<int>(std::lround(outline * 4))};
	const auto found = _glyphs.find(key);
	if (found != _glyphs.end()) {
		atlas.Use(found->second.region);
		return found->second;
	}
	return _glyphs.emplace(key, MakeGlyph(atlas, character, pixelSize, outline)).first->second;
}

Font::Glyph Font::MakeGlyph(Atlas &atlas, char32_t character, int pixelSize, float outline) {
	if (!_face) {
		const auto size = static_cast<float>(pixelSize);
		const bool isBlank = character == ' ' || character == 0x3000;
		return {
			isBlank ? Region{} : atlas.White(), {0, -size * 0.7f}, {size * (Advance(character) - 0.1f), size * 0.7f}};
	}
	FT_Set_Pixel_Sizes(_face, 0, static_cast<FT_UInt>(std::max(1, pixelSize)));
	FT_Glyph glyph = nullptr;
	if (FT_Load_Char(_face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || FT_Get_Glyph(_face->glyph, &glyph))
		return {};
	if (outline > 0) {
		FT_Stroker stroker = nullptr;
		FT_Stroker_New(_library, &stroker);
		FT_Stroker_Set(stroker, std::lround(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
		FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
		FT_Stroker_Done(stroker);
	}
	Glyph result;
	if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
		const auto *bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
		result.offset = {bitmap->left, -bitmap->top};
		result.size = {bitmap->bitmap.width, bitmap->bitmap.rows};
		if (bitmap->bitmap.width > 0)
			result.region = atlas.Add(AtlasPiece(*ToSurface(bitmap->bitmap)));
	}
	FT_Done_Glyph(glyph);
	return result;
}

void Font::ForgetPixels(const SDL_Texture *page) {
	std::erase_if(_glyphs, [page](const auto &entry) { return entry.second.region.texture == page; });
}

char32_t TakeCharacter(std::string_view &text) {
	constexpr char32_t Replacement = 0xFFFD;
	const auto first = [&text] { return static_cast<unsigned char>(text.front()); };
	const unsigned char lead = first();
	text.remove_prefix(1);
	int more = lead < 0x80 ? 0 : lead >> 5 == 6 ? 1 : lead >> 4 == 14 ? 2 : lead >> 3 == 30 ? 3 : -1;
	char32_t character = more <= 0 ? lead : lead & (0x3F >> more);
	for (; more > 0 && !text.empty() && (first() & 0xC0) == 0x80; --more, text.remove_prefix(1))
		character = character << 6 | (first() & 0x3F);
	return more == 0 ? character : Replacement;
}

std::u32string DecodeUtf8(std::string_view text) {
	std::u32string result;
	result.reserve(text.size());
	while (!text.empty())
		result += TakeCharacter(text);
	return result;
}

void AppendUtf8(std::string &text, char32_t c) {
	if (c < 0x80) {
		text += static_cast<char>(c);
	} else if (c < 0x800) {
		text += static_cast<char>(0xC0 | c >> 6);
		text += static_cast<char>(0x80 | (c & 0x3F));
	} else if (c < 0x10000) {
		text += static_cast<char>(0xE0 | c >> 12);
		text += static_cast<char>(0x80 | (c >> 6 & 0x3F));
		text += static_cast<char>(0x80 | (c & 0x3F));
	} else {
		text += static_cast<char>(0xF0 | c >> 18);
		text += static_cast<char>(0x80 | (c >> 12 & 0x3F));
		text += static_cast<char>(0x80 | (c >> 6 & 0x3F));
		text += static_cast<char>(0x80 | (c & 0x3F));
	}
}

}
