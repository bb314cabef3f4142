/*
 * Sends a gift code to the server and reads the list under `items` in its answer, storing nothing
 * itself.
 */
#include "services/server/gift_code_service.h"

#include "services/server/read_answer.h"

using namespace JXLite;

namespace Main {

engine::Task<std::vector<Item>> GiftCodeService::Verify(std::string code) {
	const Parameters pars = {{"code", code}};
	const Json data = co_await Get("/giftCode/verify", pars);
	co_return ReadMember<std::vector<Item>>(data, "items");
}

}
