/*
 * Turns a mail's caption, body and time into short plain text; the first two share Plain, which
 * strips the mark-up before it counts characters.
 */
#include "account/mail/mail_text.h"

#include "data/records/hub/mail_data.h"
#include "engine/graphics/text_block.h"
#include "player/time/time_tools.h"

#include <algorithm>

#include <fmt/format.h>

namespace Main::MailText {
namespace {

constexpr size_t LongestCaption = 48, LongestBody = 4000; // characters
constexpr size_t MostBytesRead = 64 * 1024;
constexpr int64_t EndOfYear9999 = 253402300799;

std::string Plain(std::string_view text, size_t mostCharacters) {
	// Cutting the bytes first bounds the work, however long the mail is.
	const std::string plain = engine::TextBlock::WithoutMarkup(text.substr(0, MostBytesRead));
	std::string_view rest = plain;
	for (size_t count = 0; count < mostCharacters && !rest.empty(); ++count)
		engine::TakeCharacter(rest);
	// What is left in rest gives the cut: "abcdef" with a limit of 4 leaves "ef", so 6 - 2 = 4
	// bytes are kept, as "abcd…".
	return rest.empty() ? plain : plain.substr(0, plain.size() - rest.size()) + "…";
}

}

std::string Caption(const Mail &mail) {
	std::string caption = Plain(mail.cap, LongestCaption);
	std::ranges::replace(caption, '\n', ' ');
	return caption;
}

std::string Body(const Mail &mail) {
	return Plain(mail.txt, LongestBody);
}

std::string Date(const Mail &mail) {
	// Clamped so that the year keeps four digits; a negative ts shows 1970-01-01.
	const std::chrono::seconds sent(std::clamp<int64_t>(mail.ts, 0, EndOfYear9999));
	const std::vector<int> date = CommonTools::Date2TimeList(DateTime(sent));
	return fmt::format("{:04}-{:02}-{:02}", date[0], date[1], date[2]);
}

}
