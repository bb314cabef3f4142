#pragma once

#include <array>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"

namespace engine {

struct TextLine;

// Left, top, right and bottom margins that keep their size when a nine slice is stretched.
struct Margins {
	float left = 0, top = 0, right = 0, bottom = 0;

	bool IsEmpty() const { return left + top + right + bottom == 0; }
};

// A body part of a figure: one named group of the drawing.
struct PicturePart {
	std::string name;
	std::string parent;		   // empty: as its name says, see Figure
	std::optional<Vec2> pivot; // the joint, in the picture's units; without one it never moves
	std::string source;		   // the drawing with this group alone
};

// One drawing of the game, known by its file name. It is a vector drawing, so it has a size but no pixels of its own.
struct Picture {
	std::string name;
	Vec2 size;
	Margins slice;
	std::string source; // the whole drawing, or the bytes of a PNG
	bool isVector = true;
	int enoughPixels = 0;			// a side, however large it is shown: it is soft; 0: as many as are seen
	std::vector<PicturePart> parts; // in drawing order

	int FindPart(std::string_view partName) const; // -1: there is none
	int ParentOf(const PicturePart &part) const;   // -1: it stands on the ground
};

// A plain shape that layouts describe in words: a panel, a pill, a spot of light.
struct ShapeStyle {
	Color fill{0, 0, 0, 0}, fill2{0, 0, 0, 0}; // where they differ, the first is above or, when radial, in the middle
	Color line;
	float lineWidth = 0;
	std::array<float, 4> round{}; // corners: upper left, upper right, lower right, lower left
	bool isRadial = false;
	Vec2 size{0, 0}; // only needed by a gradient that has corners or a line

	bool IsGradient() const { return fill != fill2; }
	bool HasEdge() const { return lineWidth > 0 || round != std::array<float, 4>{}; }
	bool operator<(const ShapeStyle &o) const;
};

// Finds drawings by name.
class Pictures {
public:
	// Learns the names of all pictures below the folder; they are read when first needed. `names.txt` there gives some
	// of them further names.
	explicit Pictures(const std::filesystem::path &folder);

	// The picture with this file name (no folder, no ending), or nothing and one line in the log.
	const Picture *Find(std::string_view name);
	const Picture &Get(std::string_view name, const TextLine &wantedBy); // or the placeholder, and the line is blamed
	bool Has(std::string_view name) const { return _files.contains(std::string(name)); }
	const Picture &Missing(); // shown in the place of a picture that isn't there
	const Picture &Shape(const ShapeStyle &style);

private:
	void LearnFurtherNames(const std::filesystem::path &file);
	const Picture &Keep(const std::string &key, Picture picture);

	std::unordered_map<std::string, std::filesystem::path> _files;
	std::unordered_map<std::string, std::unique_ptr<Picture>> _pictures; // null: could not be read
	std::map<ShapeStyle, std::unique_ptr<Picture>> _shapes;
};

}
