/*
 * Turns a field into compact text and back. Write goes through JSON and Pack; Read undoes both and
 * then checks the numbers, throwing at the first that is out of bounds.
 */
#include "battle/opponent/grid_data.h"

#include "battle/battle_config.h"
#include "engine/storage/cipher.h"
#include "services/server/read_answer.h"

namespace DOvid::GridSnapshot {
namespace {

void Require(bool holds, const char *otherwise) {
	if (!holds)
		throw std::runtime_error(otherwise);
}

}

std::string Pack(std::string_view json) {
	return engine::ToBase64(engine::GZip(json));
}

std::string Unpack(std::string_view text) {
	Require(text.size() <= MostBytes, "the snapshot is too long");
	// The limit is passed on for the unpacked size as well, since a short compressed text can
	// unfold into a huge one.
	return engine::GUnzip(engine::FromBase64(text), MostBytes);
}

std::string Write(const AllGridData &field) {
	return Pack(JXLite::ToText(JXLite::ToJson(field)));
}

AllGridData Read(std::string_view text) {
	constexpr int deepest = 8;
	// Bounds the nesting before the JSON is turned into a field.
	const JXLite::Json json = JXLite::ParseAnswer(Unpack(text), deepest);
	Require(json.is_object(), "the snapshot is no object");
	AllGridData field;
	JXLite::FromJson(json, field);
	Require(field.Camp >= 0 && field.Camp <= static_cast<int>(ECamp::Opponent), "the snapshot is of no camp");
	Require(field.Grids.size() <= MostCells, "the snapshot has too many cells");
	// Only these three numbers are checked; coordinates, ids and lists come through as they were
	// sent.
	for (const GridData &cell : field.Grids)
		Require(cell.CardID >= 0 && cell.Level >= 0 && cell.MaxEntityNum >= 0, "a cell has a number below 0");
	return field;
}

}
