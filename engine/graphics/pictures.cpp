#include "engine/graphics/pictures.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <tuple>

#include <SDL_image.h>
#include <pugixml.hpp>

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/core/text_tree.h"
#include "engine/graphics/atlas.h"

namespace engine {
namespace {

// "86 146" and the like.
std::vector<float> Numbers(std::string_view text) {
	std::vector<float> numbers;
	for (const std::string_view part : Split(text, ' '))
		if (const auto number = ParseNumber(part))
			numbers.push_back(*number);
	return numbers;
}

std::string ToText(const pugi::xml_document &document) {
	std::ostringstream text;
	document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
	return text.str();
}

// The drawing with all groups but this one taken out.
std::string GroupAlone(const pugi::xml_document &document, std::string_view id) {
	pugi::xml_document copy;
	copy.reset(document);
	pugi::xml_node root = copy.document_element();
	for (pugi::xml_node child = root.first_child(); child;) {
		const pugi::xml_node next = child.next_sibling();
		if (std::string_view(child.name()) != "defs" && child.attribute("id").value() != id)
			root.remove_child(child);
		child = next;
	}
	return ToText(copy);
}

PicturePart ReadPart(const pugi::xml_document &document, pugi::xml_node group) {
	PicturePart part{group.attribute("id").value(), group.attribute("data-parent").value()};
	if (const auto pivot = Numbers(group.attribute("data-pivot").value()); pivot.size() == 2)
		part.pivot = {pivot[0], pivot[1]};
	part.source = GroupAlone(document, part.name);
	return part;
}

// Figures follow each part down to the ground, and would never get there.
bool HangsOnItself(const Picture &picture) {
	for (const PicturePart &first : picture.parts) {
		const PicturePart *part = &first;
		for (size_t steps = 0; part; ++steps) {
			if (steps == picture.parts.size())
				return true;
			const int above = picture.ParentOf(*part);
			part = above < 0 ? nullptr : &picture.parts[static_cast<size_t>(above)];
		}
	}
	return false;
}

std::optional<Picture> ReadDrawing(const std::string &name, const std::filesystem::path &file,
								   const std::string &bytes) {
	const auto refuse = [&](ptrdiff_t offset, std::string_view why) {
		const std::string_view before =
			std::string_view(bytes).substr(0, static_cast<size_t>(std::max<ptrdiff_t>(0, offset)));
		LogError("{}:{}: the picture can't be read: {}", file.filename().string(), std::ranges::count(before, '\n') + 1,
				 why);
		return std::nullopt;
	};
	pugi::xml_document document;
	const pugi::xml_parse_result result = document.load_buffer(bytes.data(), bytes.size());
	const pugi::xml_node root = document.document_element();
	if (!result || std::string_view(root.name()) != "svg")
		return refuse(result.offset, result ? "it is no SVG" : result.description());
	Picture picture;
	picture.name = name;
	picture.size = {root.attribute("width").as_float(), root.attribute("height").as_float()};
	if (const auto box = Numbers(root.attribute("viewBox").value()); box.size() == 4 && picture.size.x <= 0)
		picture.size = {box[2], box[3]};
	if (!(picture.size.x > 0 && picture.size.y > 0)) {
		LogError("{}.svg:1: the picture says no size", name);
		return std::nullopt;
	}
	if (const auto slice = Numbers(root.attribute("data-slice").value()); slice.size() == 4)
		picture.slice = {slice[0], slice[1], slice[2], slice[3]};
	picture.enoughPixels = root.attribute("data-soft").as_int();
	if (root.find_child([](pugi::xml_node group) { return !group.attribute("data-pivot").empty(); }))
		for (const pugi::xml_node group : root.children("g"))
			picture.parts.push_back(ReadPart(document, group));
	if (picture.size.x <= 0 || picture.size.y <= 0)
		return refuse(root.offset_debug(), "it has no size");
	if (HangsOnItself(picture))
		return refuse(root.offset_debug(), "its parts hang on each other in a circle");
	picture.source = bytes;
	return picture;
}

std::optional<Picture> ReadImage(const std::string &name, const std::string &bytes) {
	const Surface surface(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1));
	if (!surface) {
		LogError("The picture {} can't be read: {}", name, SDL_GetError());
		return std::nullopt;
	}
	Picture picture;
	picture.name = name;
	picture.size = {surface->w, surface->h};
	picture.source = bytes;
	picture.isVector = false;
	return picture;
}

std::string Hex(const Color &color) {
	const auto byte = [](float part) { return std::lround(std::clamp(part, 0.0f, 1.0f) * 255); };
	return fmt::format("#{:02x}{:02x}{:02x}", byte(color.r), byte(color.g), byte(color.b));
}

// A rectangle whose corners are round, each in its own way.
std::string RoundPath(const Rect &area, const std::array<float, 4> &round) {
	const auto &[a, b, c, d] = round;
	return fmt::format(
		"M{0} {2} H{1} A{5} {5} 0 0 1 {3} {6} V{7} A{8} {8} 0 0 1 {9} {4} H{10} A{11} {11} 0 0 1 {12} {13} "
		"V{14} A{15} {15} 0 0 1 {0} {2} Z",
		area.x + a, area.Right() - b, area.y, area.Right(), area.Bottom(), b, area.y + b, area.Bottom() - c, c,
		area.Right() - c, area.x + d, d, area.x, area.Bottom() - d, area.y + a, a);
}

std::string ShapeSource(const ShapeStyle &style, Vec2 size) {
	std::string fill = Hex(style.fill), defs;
	if (style.IsGradient()) {
		const char *kind = style.isRadial ? "radialGradient" : "linearGradient";
		const char *direction =
			style.isRadial ? R"(cx="50%" cy="50%" r="50%")" : R"(x1="0%" y1="0%" x2="0%" y2="100%")";
		defs = fmt::format(R"(<defs><{0} id="f" {1}><stop offset="0%" stop-color="{2}" stop-opacity="{3}"/>)"
						   R"(<stop offset="100%" stop-color="{4}" stop-opacity="{5}"/></{0}></defs>)",
						   kind, direction, Hex(style.fill), style.fill.a, Hex(style.fill2), style.fill2.a);
		fill = "url(#f)";
	}
	const float inset = style.lineWidth / 2; // the line stands within the shape
	std::array<float, 4> round = style.round;
	for (float &corner : round)
		corner = std::max(0.0f, corner - inset);
	const Rect area{inset, inset, size.x - style.lineWidth, size.y - style.lineWidth};
	return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}" viewBox="0 0 {0} {1}">{2})"
					   R"(<path d="{3}" fill="{4}" fill-opacity="{5}" stroke="{6}" stroke-width="{7}" )"
					   R"(stroke-opacity="{8}"/></svg>)",
					   size.x, size.y, defs, RoundPath(area, round), fill, style.IsGradient() ? 1 : style.fill.a,
					   style.lineWidth > 0 ? Hex(style.line) : "none", style.lineWidth, style.line.a);
}

}

bool ShapeStyle::operator<(const ShapeStyle &o) const {
	return std::tie(fill, fill2, line, lineWidth, round, isRadial, size.x, size.y) <
		   std::tie(o.fill, o.fill2, o.line, o.lineWidth, o.round, o.isRadial, o.size.x, o.size.y);
}

int Picture::FindPart(std::string_view partName) const {
	for (size_t i = 0; i < parts.size(); ++i)
		if (parts[i].name == partName)
			return static_cast<int>(i);
	return -1;
}

int Picture::ParentOf(const PicturePart &part) const {
	if (!part.parent.empty())
		return FindPart(part.parent);
	const bool stands = !part.pivot || part.name == "body" || part.name.starts_with("leg");
	return stands ? -1 : FindPart("body");
}

Pictures::Pictures(const std::filesystem::path &folder) {
	std::error_code error;
	for (const auto &entry : std::filesystem::recursive_directory_iterator(folder, error))
		if (const auto ending = entry.path().extension(); ending == ".svg" || ending == ".png")
			if (const auto [known, isNew] = _files.emplace(entry.path().stem().string(), entry.path()); !isNew)
				LogError("There are two pictures {}", known->first);
	if (error)
		LogError("No pictures at {}: {}", folder.string(), error.message());
	LearnFurtherNames(folder / "names.txt");
}

void Pictures::LearnFurtherNames(const std::filesystem::path &file) {
	for (const TextLine &line : ParseTextTree(ReadFile(file).value_or(""), "pictures/names.txt").children)
		if (const auto drawing = _files.find(line.Word(1)); drawing != _files.end())
			_files.emplace(line.Kind(), std::filesystem::path(drawing->second));
		else
			line.Complain("there is no picture " + line.Word(1));
}

const Picture *Pictures::Find(std::string_view name) {
	const std::string key(name);
	if (const auto known = _pictures.find(key); known != _pictures.end())
		return known->second.get();
	std::optional<Picture> picture;
	if (const auto file = _files.find(key); file == _files.end()) {
		LogError("There is no picture {}", name);
	} else if (const auto bytes = ReadFile(file->second)) {
		picture = file->second.extension() == ".svg" ? ReadDrawing(key, file->second, *bytes) : ReadImage(key, *bytes);
	}
	if (picture)
		return &Keep(key, std::move(*picture));
	_pictures[key] = nullptr;
	return nullptr;
}

const Picture &Pictures::Get(std::string_view name, const TextLine &wantedBy) {
	if (!Has(name))
		wantedBy.Complain(fmt::format("there is no picture {}", name));
	const Picture *picture = Has(name) ? Find(name) : nullptr;
	return picture ? *picture : Missing();
}

const Picture &Pictures::Missing() {
	static constexpr const char *key = " missing";
	if (const auto known = _pictures.find(key); known != _pictures.end())
		return *known->second;
	Picture picture;
	picture.name = "placeholder";
	picture.size = {64, 64};
	picture.source =
		R"(<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64" viewBox="0 0 64 64">)"
		R"(<rect x="3" y="3" width="58" height="58" rx="10" fill="#FF4F8B" stroke="#17112E" stroke-width="6"/>)"
		R"(<path d="M20 20 L44 44 M44 20 L20 44" stroke="#FFE3EE" stroke-width="8" fill="none"/></svg>)";
	return Keep(key, std::move(picture));
}

const Picture &Pictures::Shape(const ShapeStyle &style) {
	std::unique_ptr<Picture> &known = _shapes[style];
	if (known)
		return *known;
	known = std::make_unique<Picture>();
	known->name = "shape";
	const bool isSoft = style.IsGradient() && !style.HasEdge();
	if (isSoft)
		known->enoughPixels = 256;
	if (style.IsGradient() && !isSoft) {
		known->size = style.size;
	} else { // nothing but its corners matters, the rest is stretched
		const float corner = std::max(*std::max_element(style.round.begin(), style.round.end()), style.lineWidth) + 2;
		known->size = Vec2(2 * corner + 4);
		if (!isSoft)
			known->slice = {corner, corner, corner, corner};
	}
	known->source = ShapeSource(style, known->size);
	return *known;
}

const Picture &Pictures::Keep(const std::string &key, Picture picture) {
	std::unique_ptr<Picture> &kept = _pictures[key];
	kept = std::make_unique<Picture>(std::move(picture));
	return *kept;
}

}
