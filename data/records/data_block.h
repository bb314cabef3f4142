#pragma once

#include "data/records/record_json.h"
#include "engine/core/on_exit.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Clock;
}

namespace JXLite {

class DataBlock;

// What a record knows of each of its members, whatever their types.
class PropertyData {
public:
	enum class Kind { Field, Property }; // fields stand first in the stored form

	PropertyData(const PropertyData &) = delete;
	PropertyData &operator=(const PropertyData &) = delete;

protected:
	PropertyData(DataBlock &record, const char *name, Kind kind);
	~PropertyData() = default;
	void MarkChanged();

private:
	friend class DataBlock;
	virtual void Write(Json &json) const = 0;
	virtual void Read(const Json &json) = 0;
	const std::string &Text(); // of the value; made anew only after a change

	DataBlock &_record;
	const char *_name;
	Kind _kind;
	std::string _text;
};

// One saved value. It reads like the value itself, and there is no way to change it that doesn't mark its record:
//
//	data.LastFetch = now;
//	data.Mails.Edit([&](auto &mails) { mails.erase(id); });
//	for (const auto &[id, mail] : *data.Mails)
//
// Every write counts as a change, also that of an equal value.
template <class T, PropertyData::Kind kind = PropertyData::Kind::Property> class Property final : public PropertyData {
public:
	Property(DataBlock &record, const char *name, T initial = {}, void (*propertyChangedCallback)(const T &) = nullptr)
		: PropertyData(record, name, kind), _value(std::move(initial)),
		  _propertyChangedCallback(propertyChangedCallback) {}

	operator const T &() const { return _value; }
	const T &operator*() const { return _value; }
	const T *operator->() const { return &_value; }

	Property &operator=(T value) {
		_value = std::move(value);
		MarkChanged();
		if (_propertyChangedCallback)
			_propertyChangedCallback(_value);
		return *this;
	}
	Property &operator=(const Property &other) { return *this = *other; }
	Property &operator+=(const T &amount) { return *this = _value + amount; }
	Property &operator-=(const T &amount) { return *this = _value - amount; }

	// Changes the value in place, and answers what `change` answers.
	template <class Change> auto Edit(Change change) {
		const engine::OnExit mark([this] { MarkChanged(); });
		return change(_value);
	}

private:
	void Write(Json &json) const override { WriteJson(json, _value); }
	void Read(const Json &json) override { FromJson(json, _value); }

	T _value;
	void (*_propertyChangedCallback)(const T &);
};

// The same, for members that the stored form has before the record's name.
template <class T> using Field = Property<T, PropertyData::Kind::Field>;

// Something of the player's that outlives the process. A record is its own table of contents, one line a member; the
// local database makes it, owns it, and writes it a second after its last change, and at the latest after five.
//
//	class MailData : public DataBlock {
//	public:
//		MailData() : DataBlock("Mail_DB") {}
//		Property<int> LastFetch{*this, "LastFetch"};
//	};
//
// A constructor may give a new record its starting values: that is no change yet.
class DataBlock {
	std::vector<PropertyData *> _members; // first, since members enter themselves as they are made

public:
	virtual ~DataBlock() = default;

	const std::string Name; // of its table in the database
	Property<int> Ver{*this, "Ver"};

	// A stored form below this version is migrated when it is read. -1: never.
	virtual int GetCompatibleVer() const { return -1; }
	// The record holds the stored values already; `json` may have members that it no longer has. False refuses.
	virtual bool OnCompatible(const Json & /* json */, int /* oldVer */) { return true; }

	void OnPropertyChanged(); // for a change behind a shared pointer, which no property sees
	void SetNeedSaveToServer(bool needed) { _needSaveToServer = needed; }

	// The stored form: own fields, the name and the compatibility version, own properties, the version.
	std::string GetJSONString();
	void Read(const Json &json); // throws when a member doesn't fit

	// Asleep: the game calls none of these.
	bool CheckNeedSave() const { return _needSave; }
	void StopSave() { _enabled = false; }

protected:
	explicit DataBlock(std::string_view name) : Name(name) {}

private:
	friend class LocalDataManager;
	friend class PropertyData;
	void Mark();

	const engine::Clock *_clock = nullptr; // none while it is made and read: nothing counts as a change then
	double _timeStamp = 0;				   // unscaled seconds at the last change, or the last write that failed
	double _waitsSince = 0;				   // the same at the first one that isn't written yet
	bool _needSave = false, _enabled = true, _needSaveToServer = true;
};

}

// Records are written by the dozen, so their words are at hand where they are.
namespace Main {
using engine::OrderedMap;
using JXLite::DataBlock;
using JXLite::Field;
using JXLite::Property;
}
