// Reports what players do. Super properties go along with every later event; user properties describe the account.
// With `refresh`, the common super properties (gold, trophies, time played, ...) are read anew before the event.
//
//	TASDK::Track(TAEvents::CompleteTask, TAParams::CompleteTask{.task_id = id}, true);
#pragma once

#include <cstdint>
#include <string>

#include "data/records/record_json.h"
#include "services/analytics/ta_events.h"
#include "services/analytics/ta_params.h"

namespace JXLite::TASDK {

// Before this, every call is an error in the log and sends nothing.
void Init(const std::string &appId, const std::string &serverUrl, bool isDebug);
void Login(const std::string &uid);
const std::string &Uid(); // empty until Login

void TrackJson(const std::string &event, const std::string &payload, const std::string &firstCheckId, bool refresh);

inline void Track(const std::string &event, bool refresh) {
	TrackJson(event, "", "", refresh);
}
template <json_kind::Described Payload>
void Track(const std::string &event, const Payload &payload, const std::string &firstCheckId, bool refresh) {
	TrackJson(event, ToText(ToJson(payload)), firstCheckId, refresh);
}
template <json_kind::Described Payload> void Track(const std::string &event, const Payload &payload, bool refresh) {
	Track(event, payload, "", refresh);
}

// Properties are given one at a time: `UserSet(OneJson("player_cup", 5))`.
std::string OneJson(const std::string &key, int64_t number);
std::string OneJson(const std::string &key, const std::string &text);
void UserSet(const std::string &json);
void UserSetOnce(const std::string &json);
void UserAdd(const std::string &json);
void SetSuperProperties(const std::string &json);

void TimeEvent(const std::string &event);
void Flush();

}
