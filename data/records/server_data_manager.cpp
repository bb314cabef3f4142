/*
 * Gathers the latest text of each saved record and sends it to the server in batches, one upload
 * at a time. The database's onSaved handler fills _cacheData, OnUpdate starts a batch when the
 * interval has passed, and PostSave sends it and then obeys the answer or puts the records back.
 * LoadData goes the other way and hands the decoded copy to the database. Both directions use
 * _dataKey, so SetServerUrl has to choose it before either runs.
 */
#include "data/records/server_data_manager.h"

#include "data/build_keys.h"
#include "data/records/local_data_manager.h"
#include "data/records/save_to_server_flag.h"
#include "engine/app/engine.h"
#include "engine/net/fetch.h"
#include "engine/storage/cipher.h"
#include "framework/device_clock.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "services/server/read_answer.h"
#include "services/server/service_base.h"

using engine::HttpAnswer;
using engine::HttpOutcome;

namespace JXLite {
namespace {

constexpr double BatchIntervalSeconds = 5;
constexpr double LongestAnswerSeconds = 6; // where the player waits for the answer
constexpr int UploadRetries = 3, UploadRetrySeconds = 3;
constexpr int ClockRetries = 2, OtherRetries = 3, RetrySeconds = 2;

// The answer to an upload and to a restore.
struct TSaveRsp {
	int code = 0;
	std::string data;
};

TSaveRsp ReadSaveAnswer(const HttpAnswer &answer) {
	// Failures become exceptions, so that callers handle a lost connection and an unreadable
	// answer in one catch.
	if (answer.outcome != HttpOutcome::Ok)
		throw std::runtime_error(answer.error);
	const Json json = ParseAnswer(answer.body);
	const bool hasData = json.contains("data") && json["data"].is_string();
	return {ReadMember<int>(json, "code"), hasData ? json["data"].get<std::string>() : ""};
}

engine::Task<HttpAnswer> Ask(engine::Engine &engine, std::string url, int retries) {
	return engine::Fetch(engine.http, engine.clock, {.url = std::move(url)},
						 {retries, RetrySeconds, LongestAnswerSeconds, LogRetry});
}

}

ServerDataManager::ServerDataManager(engine::Engine &engine, LocalDataManager &database)
	: _engine(engine), _database(database), _saveServerFlag(database.Create<SaveToServerFlag>()),
	  _basePath(ServiceConstant::Host()), _dataKey(GetBuildKeys().qaData), _lastDT(Now()),
	  _currTime(DeviceClock::Now()) {
	// The handler keeps this, so the manager has to live as long as the database reports saves.
	database.onSaved.Add([this](const std::string &name, const std::string &text) { Add(name, text); });
}

void ServerDataManager::SetServerUrl(std::string url) {
	_basePath = std::move(url);
	// The key follows IsRelease(), not the address, and is chosen even when the address is empty.
	_dataKey = ServiceConstant::IsRelease() ? GetBuildKeys().releaseData : GetBuildKeys().qaData;
	if (!_basePath.empty())
		engine::LogInfo("----URL #{}", _basePath);
}

// The clock

double ServerDataManager::Now() const {
	return _engine.clock.Now(engine::TimeKind::Unscaled);
}

engine::Task<int64_t> ServerDataManager::GetServerTime() {
	if (IsOffline())
		co_return DeviceClock::Now();
	const HttpAnswer answer = co_await Ask(_engine, _basePath + "/api/data/time", ClockRetries);
	if (answer.outcome == HttpOutcome::TimedOut) {
		JXLiteLog::Log("GetServerTime Timeout.");
	} else if (answer.outcome != HttpOutcome::Ok) {
		JXLiteLog::Log("GetServerTime Error:", answer.error);
	} else {
		try {
			const Json json = ParseAnswer(answer.body);
			// The server counts in milliseconds: a ts of 1700000000123 becomes 1700000000. Other
			// codes fall through to the device's clock, which is returned without being kept in
			// _currTime.
			if (ReadMember<int>(json, "code") == 0)
				co_return _currTime = ReadMember<int64_t>(json.at("data"), "ts") / 1000;
		} catch (const std::exception &error) {
			JXLiteLog::LogWarning("GetServerTime ParseString Error:", error.what());
		}
	}
	co_return DeviceClock::Now();
}

// The upload

void ServerDataManager::SaveImmediately() {
	// The time since minus infinity exceeds any interval, so the next OnUpdate tries a batch.
	// _enabled still has to be on. While an upload runs the value stays, so later updates try
	// again.
	_lastDT = -std::numeric_limits<double>::infinity();
}

void ServerDataManager::OnUpdate() {
	if (_enabled && Now() - _lastDT > BatchIntervalSeconds)
		AddSaveDataQueue();
}

engine::Task<> ServerDataManager::SaveAllToServer() {
	constexpr double settleMilliseconds = 1000; // for records that are just being loaded
	if (!_saveEnabled)
		co_return;
	co_await engine::Milliseconds(settleMilliseconds, engine::TimeKind::Unscaled);
	// Replaces queued texts with the records' present ones. If an upload is still running, they
	// stay queued for OnUpdate.
	for (const auto &block : _database.Blocks())
		Add(block->Name, block->GetJSONString());
	AddSaveDataQueue();
}

// One batch at a time: an older one that is tried again must not overtake a newer one.
void ServerDataManager::AddSaveDataQueue() {
	if (_cacheData.empty() || _cancelSave.IsCancelled() || !_upload.IsDone())
		return;
	SetFlag(1);
	_lastDT = Now();
	// The batch is built before the next line empties the queue; within a single call the order of
	// the arguments would not be fixed.
	std::string batch = GenerateData(_cacheData);
	_upload = PostSave(std::move(batch), std::exchange(_cacheData, {})).With(_cancelSave);
}

std::string ServerDataManager::GenerateData(const Records &records) const {
	const Json request = {{"uid", VadoZavu::UID()},
						  {"v", VadoZavu::Settings().AppVer},
						  {"dev", VadoZavu::DevID().empty() ? Json() : Json(VadoZavu::DevID())},
						  {"ts", DeviceClock::Now()},
						  {"os", VadoZavu::OS},
						  {"dv", VadoZavu::DataVer()},
						  {"data", ToJson(records)}};
	// Zipping comes before encryption because encrypted bytes hardly shrink. Base64 then makes the
	// result fit for a text body, and TakeRestored undoes the steps in reverse.
	return engine::ToBase64(engine::EncryptAesEcb(engine::GZip(ToText(request)), _dataKey));
}

engine::Task<> ServerDataManager::PostSave(std::string batch, Records records) {
	// The queue was emptied before this call, so records that stop here are not sent later unless
	// they are queued again.
	if (_isDevIDExit || !_saveEnabled || IsOffline())
		co_return;
	const engine::HttpRequest request{.method = engine::HttpMethod::Post,
									  .url = _basePath + "/api/data/saveData",
									  .headers = {{"Content-Type", "text/plain"}},
									  .body = std::move(batch)};
	const engine::Patience patience{.retries = UploadRetries, .delaySeconds = UploadRetrySeconds, .onRetry = LogRetry};
	const HttpAnswer answer = co_await engine::Fetch(_engine.http, _engine.clock, request, patience);
	SetFlag(0);
	try {
		const TSaveRsp response = ReadSaveAnswer(answer);
		ObeySaveAnswer(response.code, response.data);
	} catch (const std::exception &error) {
		engine::LogInfo("Error:{}", error.what());
		// If A and B were sent and A was saved again during the upload, the queue ends with the
		// new A and the old B. Restarting the interval below keeps a failing server from being
		// asked again at once.
		_cacheData.insert(records.begin(), records.end()); // what was saved meanwhile is newer, and stays
		_lastDT = Now();
	}
}

void ServerDataManager::ObeySaveAnswer(int code, const std::string &data) {
	switch (static_cast<EServerErrorCode>(code)) {
		case EServerErrorCode::SaveUserRelogin:
		case EServerErrorCode::UpgradeVersion:
		case EServerErrorCode::Relogin:
			// Set before ExitApp, so that PostSave drops further batches even if the app runs on
			// for a while.
			_isDevIDExit = true;
			VadoZavu::ExitApp(code);
			break;
		case EServerErrorCode::ResaveData: _database.ResaveData(data); break;
		// Zero and unlisted codes need no action, and the batch isn't queued again.
		default: break;
	}
}

// The flag record

void ServerDataManager::SetFlag(int isSaving) {
	if (_saveServerFlag.IsSaving != isSaving)
		_saveServerFlag.IsSaving = isSaving;
}

bool ServerDataManager::CheckSaving() const {
	return _saveServerFlag.IsSaving == 1;
}
void ServerDataManager::SaveServerFlag() {
	_saveServerFlag.OnPropertyChanged();
}
void ServerDataManager::DisableSaveServerFlag() {
	_saveServerFlag.SetNeedSaveToServer(false);
}

// Restoring and deleting

engine::Task<ServerDataManager::Restore> ServerDataManager::LoadData() {
	// Stays the result when offline, timed out or given an unreadable answer. A code of 0 alone
	// doesn't mean success, since TakeRestored may still fail; callers have to look at isRestored.
	Restore result{static_cast<int>(EServerErrorCode::NetworkError)};
	if (IsOffline())
		co_return result;
	const std::string query = engine::FormBody({{"uid", VadoZavu::UID()},
												{"dv", VadoZavu::DataVer()},
												{"dev", VadoZavu::DevID()},
												{"ts", std::to_string(DeviceClock::Now())},
												{"os", std::string(VadoZavu::OS)},
												{"v", VadoZavu::Settings().AppVer}});
	const HttpAnswer answer = co_await Ask(_engine, _basePath + "/api/data/loadData?" + query, OtherRetries);
	if (answer.outcome == HttpOutcome::TimedOut) {
		JXLiteLog::Log("LoadData Timeout.");
		co_return result;
	}
	try {
		const TSaveRsp response = ReadSaveAnswer(answer);
		result.code = response.code;
		if (response.code == 0)
			result.isRestored = TakeRestored(response.data);
		else if (response.code == static_cast<int>(EServerErrorCode::SaveUserNoUser))
			result.isRestored = true; // there is nothing to restore
		else
			JXLiteLog::Log("LoadData res code > 0:", response.code);
	} catch (const std::exception &error) {
		JXLiteLog::Log("LoadData Error:", error.what());
	}
	if (result.isRestored)
		_engine.preferences.SetText("GAME_SETTING_LOAD_SERVER", "false");
	co_return result;
}

bool ServerDataManager::TakeRestored(const std::string &data) {
	try {
		// Undoes GenerateData's packing from the outside in. An exception from any step, SyncToDB
		// included, ends as false.
		const Json restored = ParseAnswer(engine::GUnzip(engine::DecryptAesEcb(engine::FromBase64(data), _dataKey)));
		if (restored.is_null()) {
			JXLiteLog::LogWarning("LoadData json == null data:", ToText(restored));
			return false;
		}
		_currTime = ReadMember<int64_t>(restored, "currTS") / 1000;
		_database.SyncToDB(restored);
		return true;
	} catch (const std::exception &error) {
		JXLiteLog::LogWarning("LoadData ParseString Error:", error.what());
		return false;
	}
}

engine::Task<> ServerDataManager::DeleteData() {
	// Both switches come before the offline check. Cancelling is final: even when the request
	// fails, this manager makes no more batches.
	_saveEnabled = false;
	StopSaveToServer(); // a batch that is still being tried would bring the saves back
	if (IsOffline())
		co_return;
	const std::string url =
		fmt::format("{}/api/data/deleteData?uid={}&v=1", _basePath, engine::UrlEncode(VadoZavu::UID()));
	const HttpAnswer answer = co_await Ask(_engine, url, OtherRetries);
	if (answer.outcome == HttpOutcome::TimedOut)
		JXLiteLog::Log("Timeout.");
	else if (answer.outcome != HttpOutcome::Ok)
		JXLiteLog::Log("DeleteData Error:", answer.error);
}

}
