#pragma once

#include "data/records/data_block.h"
#include "engine/async/task.h"
#include "engine/core/signal.h"
#include "framework/module.h"

#include <filesystem>
#include <map>
#include <memory>
#include <optional>

namespace engine {
class Database;
}

namespace JXLite {

class SaveToServerFlag;

// Owns the player's records and keeps them in a database of the user's own: a table a record, a row a version, the
// enciphered JSON as its text. A changed record is written once it has been left alone for a second.
//
//	MailData &mail = VadoZavu::DBMgr().Load<MailData>();
class LocalDataManager : public Module {
public:
	LocalDataManager(const engine::Clock &clock, std::filesystem::path dataFolder);
	~LocalDataManager() override;

	// False when the database can't be had; it may be tried again. The key must be the environment's by now.
	bool InitDB(const std::string &uid, std::string dataKey);
	bool CheckDBExists() const { return _checkDBExists; } // this user had saves before this start
	void SetAppVer(const std::string &ver);

	// The one record of this class: the live one, else the stored one, else a new one. It stays until the game ends.
	template <class T> T &Load() {
		for (const auto &block : _blocks)
			if (T *live = dynamic_cast<T *>(block.get()))
				return *live;
		return static_cast<T &>(GetData(&Make<T>));
	}
	// A new record, whatever is stored.
	template <class T> T &Create() { return static_cast<T &>(AddDataBlock(Make<T>())); }
	DataBlock *GetDataBlockByName(std::string_view name) const;
	const std::vector<std::unique_ptr<DataBlock>> &Blocks() const { return _blocks; }

	// A battle switches saving off; what is pending then is written first.
	void SetEnabled(bool enabled);
	void OnUpdate() override;
	bool CheckSave(); // writes all that has changed, now; false when that failed
	void OnApplicationQuit();

	// For the upload
	engine::Signal<const std::string &, const std::string &> onSaved; // a record's name and its JSON text
	void ResaveData(const std::string &tables);						  // {"db_name": [...]}
	void SyncToDB(const Json &restored);							  // {"data": {name: text}}

	// Stops saving, closes the database, and deletes what all users have saved. Only the game's end may follow.
	void CleanLocalData();
	// The same once the server has been asked to forget this user; then the game is asked to end.
	engine::Task<> CleanAll();

	// Only the first two numbers of a version count.
	static bool IsNewVer(std::string_view currentVer, std::string_view newVer);

private:
	using Maker = std::unique_ptr<DataBlock> (*)();
	template <class T> static std::unique_ptr<DataBlock> Make() { return std::make_unique<T>(); }

	void ConvertV1ToV2(const std::filesystem::path &older, const std::filesystem::path &folder) const;
	DataBlock &GetData(Maker make);
	DataBlock &AddDataBlock(std::unique_ptr<DataBlock> block);
	void Compatible(DataBlock &block, const Json &stored);
	void SetAside(const std::string &name, const std::string &text);
	bool SaveToDisk(const std::function<bool(const DataBlock &)> &isDue);
	std::string Encipher(std::string_view text) const;

	const engine::Clock &_clock;
	std::filesystem::path _dataFolder;
	std::string _dataKey;
	std::unique_ptr<engine::Database> _dbEngine;
	std::vector<std::unique_ptr<DataBlock>> _blocks;
	SaveToServerFlag *_saveServerFlag = nullptr; // one of the blocks, once the database is open
	bool _isEnabled = false, _checkDBExists = false;
};

}
