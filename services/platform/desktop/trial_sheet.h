#pragma once

#include <string>

#include "engine/async/task.h"

namespace JXLite::Desktop {

// Each goes on with the player's choice, in the words of Answers.
engine::Task<std::string> AskForPayment(std::string goods, double price);
engine::Task<std::string> AskForAdvert();
engine::Task<> ShowAccount(std::string account);
engine::Task<> ShowUpdateNotice();

}
