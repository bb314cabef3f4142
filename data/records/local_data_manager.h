#pragma once

#include "data/records/data_block.h"
#include "engine/async/task.h"
#include "engine/core/signal.h"
#include "engine/storage/database.h"
#include "framework/module.h"

#include <filesystem>
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <set>

namespace JXLite {

class SaveToServerFlag;

// Owns the player's records and keeps them in a database of the user's own: a table a record, a row a version, the
// enciphered JSON as its text. Once a changed record has been left alone for a second, or has waited for five, all that
// have changed are written together: a crash never keeps a price and loses what was bought with it.
//
//	MailData &mail = VadoZavu::DBMgr().Load<MailData>();
//
// No frame waits for the disk: a frame only takes the records' texts, and a thread of its own writes them, one state
// after the other. Whatever else needs the database waits for that thread first.
class LocalDataManager : public Module {
public:
	LocalDataManager(const engine::Clock &clock, std::filesystem::path dataFolder);
	~LocalDataManager() override;

	// This user has no saves, though the game itself has deleted none.
	bool AreMissing(const std::string &uid) const;
	bool AreFromTrial(const std::string &uid) const; // and of no use to this version, which leaves them where they are
	// False when the database can't be had; it may be tried again. The key must be the environment's by now.
	bool InitDB(const std::string &uid, std::string dataKey);
	bool IsDamaged() const { return _isDamaged; }					// why InitDB has failed: another try won't help
	bool SetDamagedAside();											// the next InitDB begins anew, or from the copy
	const std::filesystem::path &Folder() const { return _folder; } // that is open, or couldn't be opened
	bool IsKnown(const std::string &uid) const;						// has saves, or a copy of them
	std::optional<std::string> LatestUser() const;					// of those, whose were written last
	void SetAppVer(const std::string &ver);

	// Beside a user's saves lies a copy of them. Whatever is missing or damaged in the saves comes back from it; then
	// it is written anew. InitDB does so as well. False when it couldn't be written.
	bool KeepCopy();
	enum class CopyState { None, Damaged, Whole }; // a damaged one still has a part of the records
	CopyState FindCopy(const std::string &uid, const std::string &dataKey) const;
	bool SetCopyAside(const std::string &uid) const; // or what it holds would come back

	// The one record of this class: the live one, else the stored one, else a new one. It stays until the game ends.
	template <class T> T &Load() {
		for (const auto &block : _blocks)
			if (T *live = dynamic_cast<T *>(block.get()))
				return *live;
		return static_cast<T &>(GetData(&Make<T>));
	}
	// A stored one couldn't be read: its row is set aside, and it begins afresh, or is as the copy has it.
	engine::Signal<const std::string &> onRecordLost, onRecordRestored;
	// Set when the database was damaged, and what could be read was rescued: the records that are known to be lost for
	// good.
	std::optional<std::set<std::string>> LostOnOpening() const;
	// A new record, whatever is stored.
	template <class T> T &Create() { return static_cast<T &>(AddDataBlock(Make<T>())); }
	const std::vector<std::unique_ptr<DataBlock>> &Blocks() const { return _blocks; }

	// A battle switches saving off; what is pending then is still written, as it is at that moment.
	void SetEnabled(bool enabled);
	bool IsEnabled() const { return _isEnabled; }
	void OnUpdate() override;
	// For what can't be taken back afterwards. Writes all that has changed, also while saving is switched off, and
	// waits for the disk. After true it survives a crash; after false it is still pending.
	bool CheckSave();
	void AwaitWrite();								   // that is under way, if any
	int FailedWrites() const { return _failedWrites; } // in a row
	void OnApplicationQuit();
	void Close(); // without writing what is pending; nothing is saved from here on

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

	// Asleep: the game calls none of these.
	bool CheckDBExists() const { return _checkDBExists; } // this user had saves before this start
	DataBlock *GetDataBlockByName(std::string_view name) const;

private:
	using Maker = std::unique_ptr<DataBlock> (*)();
	template <class T> static std::unique_ptr<DataBlock> Make() { return std::make_unique<T>(); }

	void ConvertV1ToV2(const std::filesystem::path &older, const std::filesystem::path &folder) const;
	DataBlock &GetData(Maker make);
	DataBlock &AddDataBlock(std::unique_ptr<DataBlock> block);
	void Compatible(DataBlock &block, const Json &stored);

	struct Text {
		int version;
		std::string json;
		bool isForServer;
	};
	using Texts = std::map<std::string, Text>; // by record
	void Take(const std::function<bool(const DataBlock &)> &isDue);
	bool WriteTaken();
	void StartWrite(std::launch where);
	bool EndWrite();
	void KeepUnreadable(engine::Database::Transaction &transaction) const;
	std::string Encipher(std::string_view text) const;
	static constexpr std::string_view UnreadableSuffix = "_unreadable"; // of the tables that keep damaged rows
	static Json Decipher(std::string_view row, std::string_view record, const std::string &dataKey);

	struct Copy {
		std::map<std::string, engine::Database::Row> records; // the newest sound row of each
		std::map<std::string, std::string> lost;			  // the newest row of a record, which can't be read
		bool isWhole = false;								  // but for the rows' texts
	};
	std::filesystem::path CopyOf(const std::string &uid) const;
	Copy ReadCopy(const std::string &uid, const std::string &dataKey) const;
	bool MendAndCopy();
	void Mend(const Copy &copy);
	void TakeBackBonuses(const Copy &copy, engine::Database::Transaction &transaction) const;

	const engine::Clock &_clock;
	std::filesystem::path _dataFolder, _folder;
	std::string _dataKey;
	std::unique_ptr<engine::Database> _dbEngine;
	std::vector<std::unique_ptr<DataBlock>> _blocks;
	std::map<std::string, std::string> _unreadable; // rows by their records' names, until the next write keeps them
	std::set<std::string> _restored;				// from the copy
	SaveToServerFlag *_saveServerFlag = nullptr;	// one of the blocks, once the database is open
	double _nextTry = 0;							// unscaled seconds
	int _failedWrites = 0;
	bool _isEnabled = false, _checkDBExists = false, _isDamaged = false;
	Texts _taken, _beingWritten; // each one state of all records that had changed
	std::future<void> _write;	 // last, so that it ends before what it works with
};

}
