/*
 * Answers whether a feature is open, from the row that the unlock table holds for it. The rows are
 * indexed by feature on the first request, and lookups go through that index. Both conditions of a
 * row must hold, and a row with IsPopView 1 also waits for its pop-up's flag in FuncPushData. A
 * check leaves the condition it asked last in the caller's tag, from which the hint text is made.
 */
#include "player/unlock/system_unlock_manager.h"

#include "data/enum_names.h"
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/player_system_unlock.h"
#include "data/records/hub/func_push_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/tools/chapter_tools.h"
#include "services/analytics/ta_events.h"
#include "services/analytics/ta_params.h"
#include "services/analytics/ta_sdk.h"
#include "ui/common/tip_hud_window.h"

using namespace JXLite;
using Main::SystemDefine::SystemUnlockCondition;

namespace Main {
namespace {

// Fills `tag` whether or not the condition holds. Default holds with any parameter; a kind that
// has no case here does not hold.
bool Holds(int kind, int parameter, SystemUnlockStruct *tag) {
	const auto type = static_cast<SystemUnlockCondition>(kind);
	const auto answer = [&](bool holds, int asked) {
		if (tag) {
			tag->Type = type;
			tag->UnlockLv = asked;
		}
		return holds;
	};
	switch (type) {
		case SystemUnlockCondition::PassLv:
			// Strictly greater, unlike the two below: with parameter 5, a CurrentLevel of 5 is
			// still locked and 6 is open, while player level 5 meets a 5.
			return answer(VadoZavu::DBMgr().Load<LevelData>().CurrentLevel > parameter, parameter);
		case SystemUnlockCondition::PlayerLv: return answer(Profile().Lv >= parameter, parameter);
		case SystemUnlockCondition::Trophies: return answer(Profile().MaxCupNum >= parameter, parameter);
		default: return answer(type == SystemUnlockCondition::Default, 0);
	}
}

// The presence of the ID counts; the value stored with it is not read.
bool IsAnnounced(const SystemUnlockCfg &row) {
	return Profile().SystemUnlockFlag->contains(row.ID);
}

void MarkAnnounced(const SystemUnlockCfg &row) {
	Profile().SystemUnlockFlag.Edit([&](PlayerDB::IdSet &flags) { flags[row.ID] = true; });
}

std::string Hint(const SystemUnlockStruct &tag) {
	switch (tag.Type) {
		case SystemUnlockCondition::PassLv: {
			const SimTools::ChapterLevel place = SimTools::GetBoxChapterLevel(tag.UnlockLv);
			return Tr("PASSMAIN_UNLOCK_SYSTEM", place.chapter, place.level);
		}
		case SystemUnlockCondition::Build: return Tr("EXPAND_NEED_NOENOUGH_TIPS", Tr(tag.NameKey));
		case SystemUnlockCondition::PlayerLv: return Tr("PROSPERITY_UNLOCK_SYSTEM", tag.UnlockLv);
		case SystemUnlockCondition::Trophies: return Tr("TROPHY_UNLOCK_SYSTEM", tag.UnlockLv);
		default: return {};
	}
}

}

const engine::OrderedMap<SystemUnlockManager::Feature, const SystemUnlockCfg *> &
SystemUnlockManager::AllSystemUnlockCfgDict() {
	// The index keeps pointers into the table, so the table's rows must stay where they are. An
	// index that is still empty is built again on the next call.
	if (!_rows.empty())
		return _rows;
	for (const SystemUnlockCfg &row : VadoZavu::TableMgr().GetTable<SystemUnlockCfg>()) {
		const std::optional<Feature> feature = FromName<Feature>(row.SystemUnlock);
		// A name that is no Feature is skipped, and of two rows for one feature the first stays.
		if (!feature)
			JXLiteLog::LogWarning("SystemUnlockCfg表功能", row.SystemUnlock,
								  "未配置在SystemDefine.PlayerSystemUnlock中");
		else if (!_rows.try_emplace(*feature, &row).second)
			JXLiteLog::LogError("SystemUnlockCfg表功能", row.SystemUnlock, "重复");
	}
	return _rows;
}

const SystemUnlockCfg *SystemUnlockManager::RowOf(Feature feature) {
	if (AllSystemUnlockCfgDict().contains(feature))
		return _rows.at(feature);
	JXLiteLog::LogError(NameOf(feature), "功能不在SystemUnlock表中，请检查");
	return nullptr;
}

bool SystemUnlockManager::CheckSystemUnlockCondition(Feature feature, SystemUnlockStruct *tag) {
	const SystemUnlockCfg *row = RowOf(feature);
	// Clears what an earlier check left. Holds writes only the type and the number, so the name
	// set here survives it.
	if (tag)
		*tag = {.NameKey = row ? row->SystemName : ""};
	// The first condition that fails ends the chain and stays in the tag; when both hold, the tag
	// shows the second.
	return row && Holds(row->Type1, row->Pram1, tag) && Holds(row->Type2, row->Pram2, tag);
}

bool SystemUnlockManager::CheckSystemUnlock(Feature feature, SystemUnlockStruct *tag) {
	if (!CheckSystemUnlockCondition(feature, tag))
		return false;
	// RowOf cannot give null here, since the check above fails without a row.
	const SystemUnlockCfg &row = *RowOf(feature);
	if (row.IsPopView != 1)
		return true;
	const std::string popUp = FuncPushData::UnlockPrefix + std::string(NameOf(feature));
	if (!VadoZavu::DBMgr().Load<FuncPushData>().PushFlag->contains(popUp))
		return false;
	// Asking has a side effect: the feature is marked as announced, but without the message and
	// the tracking of OnSystemUnlock.
	if (!IsAnnounced(row))
		MarkAnnounced(row);
	return true;
}

bool SystemUnlockManager::CheckSystemCanShow(Feature feature) {
	const SystemUnlockCfg *row = RowOf(feature);
	// A locked feature is shown only if its row names a ShowLockType other than 0 and that
	// condition holds.
	return row && (CheckSystemUnlock(feature) ||
				   (row->ShowLockType != 0 && Holds(row->ShowLockType, row->ShowLockPram, nullptr)));
}

bool SystemUnlockManager::CheckOrTellWhyNot(Feature feature) {
	SystemUnlockStruct tag;
	if (CheckSystemUnlock(feature, &tag))
		return true;
	SystemUnlockHud(tag);
	return false;
}

void SystemUnlockManager::UnlockSilentOnes() {
	// The announced flag keeps a feature from being announced again at the next scene.
	// OnSystemUnlock only looks up in the index, so the loop may call it.
	for (const auto &[feature, row] : AllSystemUnlockCfgDict())
		if (row->IsPopView == 0 && !IsAnnounced(*row) && CheckSystemUnlockCondition(feature))
			OnSystemUnlock(feature);
}

void SystemUnlockManager::OnSystemUnlock(Feature feature) {
	const SystemUnlockCfg *row = RowOf(feature);
	if (!row)
		return;
	// Marked before the message goes out, so a listener that checks the feature already finds it
	// announced.
	MarkAnnounced(*row);
	Struct::SystemFirstUnlock message;
	message.Name = NameOf(feature);
	VadoZavu::EventMgr().SendMessage(EventConfig::SystemUnlockFirst, message);
	TASDK::Track(TAEvents::SystemUnlock, TAParams::SystemUnlock{.system_name = message.Name}, true);
}

std::string SystemUnlockManager::SystemUnlockHud(const SystemUnlockStruct &tag, bool isShowHud) {
	const std::string text = Hint(tag);
	if (isShowHud && !text.empty())
		SimTools::ShowStringTipHud(Tip{.Content = text});
	return text;
}

std::string SystemUnlockManager::GetSystemUnlockIcon(Feature feature) {
	if (AllSystemUnlockCfgDict().contains(feature))
		return _rows.at(feature)->Icon;
	JXLiteLog::LogError(NameOf(feature), "未配置在SystemUnlock表中");
	return {};
}

}
