/*
 * Notes when a record changes and turns it into JSON and back. Members enter themselves in the
 * record, and each keeps its text until a change drops it.
 */
#include "data/records/data_block.h"

#include "engine/core/clock.h"

#include <fmt/format.h>

#include <utility>

namespace JXLite {

PropertyData::PropertyData(DataBlock &record, const char *name, Kind kind) : _record(record), _name(name), _kind(kind) {
	record._members.push_back(this);
}

void PropertyData::MarkChanged() {
	_text.clear();
	_record.Mark();
}

const std::string &PropertyData::Text() {
	// No JSON value has an empty text, so empty can mean "out of date".
	if (_text.empty()) {
		Json json;
		Write(json);
		_text = ToText(json);
	}
	return _text;
}

void DataBlock::OnPropertyChanged() {
	for (PropertyData *member : _members)
		member->MarkChanged();
}

void DataBlock::Mark() {
	if (!_clock)
		return;
	_timeStamp = _clock->Now(engine::TimeKind::Unscaled);
	// Changes at 10, 10.5 and 11 seconds leave _waitsSince at 10 while _timeStamp moves on to 11,
	// so a steady stream of changes can't put off the write for ever.
	if (!std::exchange(_needSave, true))
		_waitsSince = _timeStamp;
}

std::string DataBlock::GetJSONString() {
	std::string fields, properties;
	for (PropertyData *member : _members) {
		const bool isField = member->_kind == PropertyData::Kind::Field;
		// Ver is left to the end of the format below. A property that is null is dropped, a null
		// field is written.
		if (member != &Ver && (isField || member->Text() != "null"))
			(isField ? fields : properties) += fmt::format("\"{}\":{},", member->_name, member->Text());
	}
	return fmt::format(R"({{{}"Name":{},"CompatibleVer":{},{}"Ver":{}}})", fields, ToText(Name), GetCompatibleVer(),
					   properties, *Ver);
}

void DataBlock::Read(const Json &json) {
	ExpectKind(json.is_object(), "a record", json);
	// A member that the stored form lacks keeps its starting value.
	for (PropertyData *member : _members)
		if (const auto stored = json.find(member->_name); stored != json.end()) {
			member->_text.clear();
			member->Read(*stored);
		}
}

}
