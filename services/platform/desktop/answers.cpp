/*
 * Reads and changes the file of prepared answers. Read begins with the defaults and lays the
 * file's values over them. Choose checks its arguments before it touches the file, changes one
 * answer in what Read returns and writes the whole set back.
 */
#include "services/platform/desktop/answers.h"

#include <algorithm>
#include <map>

#include "data/records/record_json.h"
#include "engine/core/files.h"
#include "engine/core/log.h"

namespace JXLite::Desktop {

BOOST_DESCRIBE_STRUCT(Answers, (), (init, login, account, device, payment, advert, link))

namespace {

constexpr const char *AnswersFile = "answers.json";

// Questions with a fixed choice are looked up in the map; account and link take any text, and
// other questions are refused. So "payment" with "lost" passes, and "payment" with "reward"
// doesn't.
bool IsPossible(const std::string &question, const std::string &answer) {
	const std::map<std::string, std::vector<std::string>> choices{
		{"init", {"accept", "refuse"}},
		{"login", {"accept", "refuse"}},
		{"device", {"answer", "silent"}},
		{"payment", {"ask", "pay", "fail", "pending", "lost", "unconfirmed"}},
		{"advert", {"ask", "reward", "skip", "fail", "unavailable"}}};
	if (const auto found = choices.find(question); found != choices.end())
		return std::ranges::count(found->second, answer) > 0;
	return question == "account" || question == "link";
}

}

Answers Answers::Read(const std::filesystem::path &folder) {
	Answers answers;
	try {
		// Without a file the defaults stand and nothing is logged here; text that doesn't parse is
		// logged and leaves them standing too.
		if (const std::optional<std::string> text = engine::ReadFile(folder / AnswersFile))
			FromJson(Json::parse(*text), answers);
	} catch (const std::exception &error) {
		engine::LogError("{} can't be read: {}", AnswersFile, error.what());
	}
	return answers;
}

void Answers::Choose(const std::filesystem::path &folder, const std::string &question, const std::string &answer) {
	if (!IsPossible(question, answer))
		throw std::invalid_argument(fmt::format("the platform can't answer \"{}\" with \"{}\"", question, answer));
	Json answers = ToJson(Read(folder));
	answers[question] = answer;
	if (!engine::WriteFileAtomically(folder / AnswersFile, answers.dump(1, '\t')))
		throw std::runtime_error("the platform's answers can't be written");
}

}
