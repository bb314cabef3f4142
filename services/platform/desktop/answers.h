#pragma once

#include <filesystem>
#include <string>

namespace JXLite::Desktop {

// How the desktop platform answers, so that journeys and developers can meet what a store or a network would do to a
// player. Kept as "answers.json" in the platform's folder and read at every question; players have no such file.
struct Answers {
	std::string init = "accept";   // or "refuse"
	std::string login = "accept";  // or "refuse"
	std::string account;		   // logs in in place of the machine's own
	std::string device = "answer"; // or "silent"
	// The trial sheet; or "pay", "fail", "pending", "lost": paid, but never told, "unconfirmed": told, but never struck
	std::string payment = "ask";
	// The reward, and with IsOpenGM the trial sheet; or "reward", "skip", "fail", "unavailable"
	std::string advert = "ask";
	std::string link; // through which the game was installed

	static Answers Read(const std::filesystem::path &folder);
	// Changes one answer in the file. Throws for a question or an answer that there isn't.
	static void Choose(const std::filesystem::path &folder, const std::string &question, const std::string &answer);
};

}
