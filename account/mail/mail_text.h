#pragma once

#include <string>

namespace Main {

struct Mail;

// A letter's words as they are shown: without mark-up, and cut where no sheet would hold them.
namespace MailText {
std::string Caption(const Mail &mail);
std::string Body(const Mail &mail);
std::string Date(const Mail &mail); // "2026-01-05", in UTC
}

}
