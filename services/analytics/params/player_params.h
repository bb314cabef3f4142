// What analytics events say about the account, its progress and its settings.
#pragma once

#include <string>
#include <vector>

#include <boost/describe/class.hpp>

namespace JXLite::TAParams {

// Small records about the account, its settings and its progress, described so that TASDK::Track
// can write them as JSON. The name of a type isn't sent, just the names of its members. Nothing
// ties a record to an event name: the caller passes both, and the compiler won't notice a wrong
// pair.
struct AccountOperation {
	std::string operation_type;
};
BOOST_DESCRIBE_STRUCT(AccountOperation, (), (operation_type))

struct ButtonClick {
	std::string button_function;
};
BOOST_DESCRIBE_STRUCT(ButtonClick, (), (button_function))

struct ConnetUs {
	// The type is spelled ConnetUs and the event ConnectUs; the two meet at the call.
	std::string connect_us, connect_email;
};
BOOST_DESCRIBE_STRUCT(ConnetUs, (), (connect_us, connect_email))

struct HeroLevel {
	int hero_id = 0, hero_type = 0, level_num = 0;
};
BOOST_DESCRIBE_STRUCT(HeroLevel, (), (hero_id, hero_type, level_num))

struct NewplayerGuide {
	int guide_step = 0;
};
BOOST_DESCRIBE_STRUCT(NewplayerGuide, (), (guide_step))

struct ScoreType {
	int score_type = 0;
};
BOOST_DESCRIBE_STRUCT(ScoreType, (), (score_type))

struct SetAdTag {
	std::string ad_tag, ad_tag_base64;
};
BOOST_DESCRIBE_STRUCT(SetAdTag, (), (ad_tag, ad_tag_base64))

struct SystemUnlock {
	std::string system_name;
};
BOOST_DESCRIBE_STRUCT(SystemUnlock, (), (system_name))

struct TalentGet {
	int talent_item = 0, talent_final = 0;
	std::vector<int> talent_choose;
};
BOOST_DESCRIBE_STRUCT(TalentGet, (), (talent_item, talent_final, talent_choose))

}
