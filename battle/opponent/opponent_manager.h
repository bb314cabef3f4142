#pragma once

#include <map>
#include <memory>

namespace Main {
struct OpponentMatchData;
}

namespace DOvid {

class BaseBattle;
class OpponentEntity;
struct OpponentData;

// The opponents of a battle, by the ids of their records. The campaign has none.
class OpponentManager {
public:
	using Opponents = std::map<int, std::unique_ptr<OpponentEntity>>;

	explicit OpponentManager(BaseBattle &battle);
	~OpponentManager();

	void InitMain() { Clear(); }
	void SetOpponentData(const Main::OpponentMatchData *matchData); // in place of all others
	void AddOpponent(const OpponentData &opponent);					// the first of an id counts
	void Clear();

	OpponentEntity *GetOpponent(int insID = 0) const; // 0: the first
	const Opponents &AllOpponent() const { return _opponents; }
	size_t Count() const { return _opponents.size(); }

private:
	BaseBattle &_battle;
	Opponents _opponents;
};

}
