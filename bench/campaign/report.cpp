/*
 * Prints the outcomes of finished trials as Markdown tables, followed by a line for each faulty
 * battle. Figures of a level are gathered from the battles that ended in the fitting way, sorted,
 * and reduced to a median or a range. Items and preferred balls are counted over all levels
 * together.
 */
#include "bench/campaign/report.h"

#include <fmt/ranges.h>

namespace campaign {
namespace {

using enum Outcome::End;
using Trials = std::span<const Trial>;

// One number of every battle that ended so, from the least to the greatest.
template <class Measure> std::vector<double> Sorted(Trials trials, Outcome::End end, Measure measure) {
	// The measure may be a pointer to a member or a function, since invoke takes both.
	std::vector<double> numbers;
	for (const Trial &trial : trials)
		if (trial.outcome.end == end)
			numbers.push_back(std::invoke(measure, trial.outcome));
	std::ranges::sort(numbers);
	return numbers;
}

std::string Median(const std::vector<double> &sorted, int decimals = 0) {
	// With an even number of values the upper of the middle two is taken, so 10, 20, 30, 40 give
	// 30. Without any, the cell of the table stays empty.
	return sorted.empty() ? "" : fmt::format("{:.{}f}", sorted[sorted.size() / 2], decimals);
}

std::string Spread(const std::vector<double> &sorted) {
	// The ends are the extremes only because the values are sorted: 61, 70, 95 become "70
	// (61-95)".
	return sorted.empty() ? "" : fmt::format("{} ({:.0f}-{:.0f})", Median(sorted), sorted.front(), sorted.back());
}

template <class Condition> auto Count(Trials trials, Condition holds) {
	return std::ranges::count_if(trials, holds, &Trial::outcome);
}

void PrintLevel(Trials trials) {
	const Trial &first = trials.front();
	const auto lengths = Sorted(trials, Won, &Outcome::seconds);
	const auto pace = Sorted(trials, Won, [](const Outcome &won) { return won.seconds / won.choices; });
	// Taken over all battles of the level, however they ended, unlike the medians.
	const auto crowd = std::ranges::max(trials, {}, [](const Trial &trial) { return trial.outcome.mostMonsters; });
	fmt::print("| {} | {} | {} | {} | {} | {} | {} | {} | {} of {} | {} | {} |\n", first.level, first.keeper.attack,
			   first.keeper.arrival, lengths.size(), Spread(lengths),
			   Median(Sorted(trials, Won, &Outcome::lastWaveSeconds)),
			   Median(Sorted(trials, Won, &Outcome::strongSeconds)), Median(pace, 1),
			   Median(Sorted(trials, Lost, &Outcome::wave)), first.outcome.waves,
			   Count(trials, [](const Outcome &outcome) { return outcome.ballsMade > 0; }), crowd.outcome.mostMonsters);
}

// "1011: 412, 1012: 398"
std::string BattlesWith(Trials trials, ItemSet Outcome::*items, const std::vector<int> &ids) {
	std::vector<std::string> counts;
	for (const int id : ids)
		counts.push_back(
			fmt::format("{}: {}", id, Count(trials, [&](const Outcome &outcome) { return (outcome.*items).Has(id); })));
	return fmt::format("{}", fmt::join(counts, ", "));
}

}

void PrintLevels(Trials trials) {
	fmt::print("| Level | Attack | Ordinary player's | Won | Seconds to win | of them the last wave | with the strong "
			   "alone | Seconds a choice | Lost in wave | Grew or fused | Most monsters |\n"
			   "|---|---|---|---|---|---|---|---|---|---|---|\n");
	while (!trials.empty()) {
		// Counts the level in everything that is left, and then takes that many from the front.
		// This gives the right battles only while those of a level lie together. At least one
		// trial goes each time, so the loop ends.
		const auto count = static_cast<size_t>(std::ranges::count(trials, trials.front().level, &Trial::level));
		PrintLevel(trials.first(count));
		trials = trials.subspan(count);
	}
}

void PrintItems(Trials trials, const Catalogue &catalogue) {
	fmt::print("\n| Preferred ball | Battles | Won |\n|---|---|---|\n");
	const auto printShare = [&](const std::string &name, auto counts) {
		int battles = 0, won = 0;
		for (const Trial &trial : trials)
			if (counts(trial)) {
				++battles;
				won += trial.outcome.end == Won;
			}
		// Whole percents, rounded down: 2 of 3 is 66 %. The max keeps a ball that no battle
		// preferred from dividing by zero; it shows 0 %.
		fmt::print("| {} | {} | {} % |\n", name, battles, 100 * won / std::max(battles, 1));
	};
	for (const int ball : catalogue.balls)
		printShare(std::to_string(ball), [ball](const Trial &trial) { return trial.play.preferredBall == ball; });
	printShare("all", [](const Trial &) { return true; });

	fmt::print("\nBattles in which a ball was offered: {}.\n", BattlesWith(trials, &Outcome::offered, catalogue.balls));
	fmt::print("A prop: {}.\n", BattlesWith(trials, &Outcome::offered, catalogue.props));
	fmt::print("In which a ball was made: {}.\n", BattlesWith(trials, &Outcome::held, catalogue.madeBalls));
}

int PrintFaults(Trials trials) {
	int faults = 0;
	for (const Trial &trial : trials) {
		const Outcome &outcome = trial.outcome;
		const char *end = outcome.end == Crashed ? "broke off" : outcome.end == Endless ? "never ended" : "ended";
		// The text of an error is an array filled with zeros, so a first character other than zero
		// means that one was logged. A battle that was won can therefore be a fault too.
		if (outcome.end == Crashed || outcome.end == Endless || outcome.firstError.front()) {
			fmt::print("Level {}, seed {}, preferring {}, {}. {}\n", trial.level, trial.play.seed,
					   trial.play.preferredBall, end, outcome.firstError.data());
			++faults;
		}
	}
	fmt::print("{} of {} battles broke off, never ended or logged an error.\n", faults, trials.size());
	return faults;
}

}
