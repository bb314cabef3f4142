// What all passes have in common: a level that rises, tracks that can be bought, and a reward on each track of each
// level, to be claimed once.
#pragma once

#include "data/records/progress/editions_data.h"

#include <algorithm>
#include <string_view>

namespace Main {

enum class PassState { CanReceive = 1, Received = 2, Lock = 3 };

// A view of a pass's record, which has `SeasonCurLv`, `AllBuy` and `AllReceiveRewards`. The first track is free.
template <class Record, class Track> class PassLedger {
public:
	explicit PassLedger(Record &record) : _record(record) {}

	bool Owns(Track track) const {
		return track == Track{} || std::ranges::count(*_record.AllBuy, static_cast<int>(track)) > 0;
	}
	void NoteBought(Track track) const {
		_record.AllBuy.Edit([track](auto &bought) { bought.push_back(static_cast<int>(track)); });
	}

	PassState StateOf(int level, Track track) const {
		if (level > *_record.SeasonCurLv || !Owns(track))
			return PassState::Lock;
		const auto &claims = *_record.AllReceiveRewards;
		const bool isClaimed =
			claims.contains(level) && std::ranges::count(claims.at(level), static_cast<int>(track)) > 0;
		return isClaimed ? PassState::Received : PassState::CanReceive;
	}
	void NoteClaimed(int level, Track track) const {
		_record.AllReceiveRewards.Edit([=](auto &claims) { claims[level].push_back(static_cast<int>(track)); });
	}

	PassEdition Edition() const {
		return {.Level = _record.SeasonCurLv, .Bought = _record.AllBuy, .Claimed = _record.AllReceiveRewards};
	}
	void TakeUp(const PassEdition &edition) const {
		_record.SeasonCurLv = edition.Level;
		_record.AllBuy = edition.Bought;
		_record.AllReceiveRewards = edition.Claimed;
	}

	// The key of the text that says why a reward on this track is locked.
	std::string_view WhyLocked(Track track) const { return Owns(track) ? "SeasonPass_tag11" : "SeasonPass_tag10"; }

private:
	Record &_record;
};

}
