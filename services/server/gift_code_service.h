#pragma once

#include "data/records/hub/mail_data.h"
#include "services/server/service_base.h"

namespace Main {

// Redeems gift codes. Failures reach the caller: a ServerException's code tells what is wrong with the gift code.
class GiftCodeService : public JXLite::ServiceBase {
public:
	engine::Task<std::vector<Item>> Verify(std::string code); // what it is worth; the caller grants it
};

}
