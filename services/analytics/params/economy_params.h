// What analytics events say about purchases, adverts and what the player owns.
#pragma once

#include <string>
#include <vector>

#include <boost/describe/class.hpp>

namespace JXLite::TAParams {

// Plain records that callers fill in and hand to TASDK::Track, which turns them into JSON text for
// TrackJson. Each struct is followed by a BOOST_DESCRIBE_STRUCT that lists its members for the
// conversion. The member names go out as JSON keys, so renaming one changes the data that is sent
// and not just the code. Numbers start at zero and texts empty, so a designated initialiser may
// name just the members it knows, in the order of their declaration.
struct AdGet {
	bool ad_get_result = false;
};
// The empty parentheses mean that there is no base class. A member missing from the last list
// still compiles but is unknown to Boost.Describe, so a new one has to be added in both places.
BOOST_DESCRIBE_STRUCT(AdGet, (), (ad_get_result))

struct AdPlaySuccess {
	int ad_type_id = 0;
};
BOOST_DESCRIBE_STRUCT(AdPlaySuccess, (), (ad_type_id))

struct AdReward {
	int ad_type_id = 0, ad_reward_id = 0, ad_reward_num = 0;
};
BOOST_DESCRIBE_STRUCT(AdReward, (), (ad_type_id, ad_reward_id, ad_reward_num))

struct CostMaterials {
	std::string cost_materials_type;
	int cost_materials_id = 0, cost_materials_level = 0, cost_materials_num = 0;
};
BOOST_DESCRIBE_STRUCT(CostMaterials, (),
					  (cost_materials_type, cost_materials_id, cost_materials_level, cost_materials_num))

struct DiamondChange {
	// The same six facts as in ItemTraceGroup, with the prefix diamond_ in each name.
	// diamond_is_added is an int, not a bool.
	int diamond_after = 0, diamond_before = 0, diamond_count = 0, diamond_is_added = 0, diamond_item_id = 0;
	std::string diamond_reason;
};
BOOST_DESCRIBE_STRUCT(DiamondChange, (),
					  (diamond_after, diamond_before, diamond_count, diamond_is_added, diamond_item_id, diamond_reason))

struct GiftCode {
	std::string code_id;
};
BOOST_DESCRIBE_STRUCT(GiftCode, (), (code_id))

struct GiftPackPush {
	int gift_pack_id = 0, gift_pack_Group = 0, gift_pack_level = 0, player_pay_level = 0, push_time = 0;
	std::vector<int> gift_pack_num;
};
BOOST_DESCRIBE_STRUCT(GiftPackPush, (),
					  (gift_pack_id, gift_pack_Group, gift_pack_level, player_pay_level, push_time, gift_pack_num))

struct GiftPackEnd {
	// The members of GiftPackPush with end_tpye in front. That spelling is the key that is sent,
	// and the list below has to repeat it letter for letter.
	int end_tpye = 0, gift_pack_id = 0, gift_pack_Group = 0, gift_pack_level = 0, player_pay_level = 0, push_time = 0;
	std::vector<int> gift_pack_num;
};
BOOST_DESCRIBE_STRUCT(GiftPackEnd, (),
					  (end_tpye, gift_pack_id, gift_pack_Group, gift_pack_level, player_pay_level, push_time,
					   gift_pack_num))

struct IdleGet {
	int item_id = 0, item_num = 0;
	std::string item_type;
};
BOOST_DESCRIBE_STRUCT(IdleGet, (), (item_id, item_num, item_type))

struct ItemTraceGroup {
	int after = 0, before = 0, count = 0, is_added = 0, item_id = 0;
	std::string reason;
};
BOOST_DESCRIBE_STRUCT(ItemTraceGroup, (), (after, before, count, is_added, item_id, reason))

struct PatrolReward {
	int item_id = 0, item_num = 0;
	std::string item_type;
};
BOOST_DESCRIBE_STRUCT(PatrolReward, (), (item_id, item_num, item_type))

struct Recharge {
	// RechargeOrderShipped is another name for this type, so a member added here goes out with
	// both events. AboutPayment in ta_utils.cpp fills it for both.
	std::string transaction_id, cp_order_id, receipt, goods_id;
	double price = 0;
	std::string currency, paychannel, goods_type, goods_name;
	int environment = 0;
};
BOOST_DESCRIBE_STRUCT(Recharge, (),
					  (transaction_id, cp_order_id, receipt, goods_id, price, currency, paychannel, goods_type,
					   goods_name, environment))
using RechargeOrderShipped = Recharge;

// There is no goods_name here, and AboutOrder in ta_utils.cpp leaves that step out when it is
// compiled for this type.
struct RechargeFail {
	std::string cp_order_id, goods_id, goods_type;
	int recharge_fail_reason = 0;
	std::string recharge_fail_rea_str;
};
BOOST_DESCRIBE_STRUCT(RechargeFail, (),
					  (cp_order_id, goods_id, goods_type, recharge_fail_reason, recharge_fail_rea_str))

struct RechargeGetCpOrderId {
	std::string cp_order_id, goods_id, goods_type, goods_name;
};
BOOST_DESCRIBE_STRUCT(RechargeGetCpOrderId, (), (cp_order_id, goods_id, goods_type, goods_name))
using RechargePending = RechargeGetCpOrderId;

struct ResourceGroup {
	std::string resource_type;
	int resource_id = 0, resource_num = 0;
};
BOOST_DESCRIBE_STRUCT(ResourceGroup, (), (resource_type, resource_id, resource_num))

struct ShopBox {
	int box_id = 0, cost_type = 0;
	std::vector<int> box_props_id;
};
BOOST_DESCRIBE_STRUCT(ShopBox, (), (box_id, cost_type, box_props_id))

struct ShopDiamondBox {
	int box_id = 0;
};
BOOST_DESCRIBE_STRUCT(ShopDiamondBox, (), (box_id))

struct TraceItemStruct {
	int item_id = 0, count = 0;
};
BOOST_DESCRIBE_STRUCT(TraceItemStruct, (), (item_id, count))

struct XEquipDetails {
	int xequip_id = 0, xequip_num = 0;
};
BOOST_DESCRIBE_STRUCT(XEquipDetails, (), (xequip_id, xequip_num))

}
