#pragma once

#include "engine/async/task.h"
#include "engine/core/ordered_map.h"
#include "framework/module.h"

#include <string>

namespace engine {
class Engine;
}

namespace JXLite {

class LocalDataManager;
class SaveToServerFlag;

// The saved records' line to the game server. It collects what the local database writes and packs it into a batch
// every five seconds; it also knows the server's clock and the environment's data key. Without a server's address every
// request is over at once and without a word.
class ServerDataManager : public Module {
public:
	struct Restore {
		int code = 0; // an EServerErrorCode, or what else the server said
		bool isRestored = false;
	};

	ServerDataManager(engine::Engine &engine, LocalDataManager &database);

	// Also chooses the data key, so it comes before the database opens.
	void SetServerUrl(std::string url);
	std::string_view DataKey() const { return _dataKey; }

	// Seconds since 1970-01-01 UTC; the device's when the server hasn't told within six seconds.
	engine::Task<int64_t> GetServerTime();

	// The upload
	void Add(const std::string &name, const std::string &text) { _cacheData[name] = text; }
	size_t QueuedCount() const { return _cacheData.size(); }
	void SetEnabled(bool enabled) { _enabled = enabled; } // batches are made in the hub, not in a battle
	// Batches are dropped unless this is on. The game doesn't switch it on: saves stay on the device.
	void SetSaveEnabled(bool enabled) { _saveEnabled = enabled; }
	void SaveImmediately(); // the next batch doesn't wait for its turn
	void OnUpdate() override;
	void StopSaveToServer() { _cancelSave.Cancel(); } // for good

	void DisableSaveServerFlag(); // the flag record's own changes are no longer uploaded

	// Writes the server's copy into the local database. Records that are live already don't change.
	engine::Task<Restore> LoadData();
	// Asks the server to forget this user. Over after six seconds at most, whatever came of it.
	engine::Task<> DeleteData();

	// Asleep: the game calls none of these.
	int64_t ServerTime() const { return _currTime; } // as last heard
	engine::Task<> SaveAllToServer();
	bool CheckSaving() const; // a batch was made and hasn't been answered
	void SaveServerFlag();

private:
	using Records = engine::OrderedMap<std::string, std::string>; // the latest JSON text by storage name

	void AddSaveDataQueue();
	std::string GenerateData(const Records &records) const;
	engine::Task<> PostSave(std::string batch, Records records);
	void ObeySaveAnswer(int code, const std::string &data);
	bool TakeRestored(const std::string &data);
	void SetFlag(int isSaving);
	bool IsOffline() const { return _basePath.empty(); }
	double Now() const;

	engine::Engine &_engine;
	LocalDataManager &_database;
	SaveToServerFlag &_saveServerFlag;
	std::string _basePath;
	std::string_view _dataKey;
	Records _cacheData;
	engine::Task<> _upload;
	engine::CancelToken _cancelSave = engine::CancelToken::Make();
	double _lastDT; // unscaled seconds at the last batch
	int64_t _currTime;
	bool _enabled = false, _saveEnabled = false;
	bool _isDevIDExit = false; // the server wants no more from this device
};

}
