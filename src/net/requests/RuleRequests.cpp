#include "net/requests/RuleRequests.h"

#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "net/requests/GameReply.h"
#include "proto/activity_play.pb.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;
using Mode = Entity::ActivityPlayModeData;
constexpr NetMsgType kRuleActivity = NetMsgType::activePlay;

// How far the player is

namespace {

Mode::Ptr ModeOf(const actionmod::R1DataExtra& reply) { return Mode::FromR1DataExtra(reply); }
Mode::Ptr ModeOf(const apmod::R3Data& reply) { return Mode::FromRule3Data(reply); }
Mode::Ptr ModeOf(const apmod::R4Data& reply) { return Mode::FromRule4Data(reply); }
Mode::Ptr ModeOf(const apmod::R5Data& reply) { return Mode::FromRule5Data(reply); }

}  // namespace

template <class Reply>
void RuleDataRequest<Reply>::Apply(const Reply& reply) {
  Entity::UserInfo::GetInstance().getActivityPlay().SetActivityData(ModeOf(reply));
}

GetRule1Data::GetRule1Data() : RuleDataRequest(35006, kRuleActivity) {}
GetRule2Data::GetRule2Data() : ActivityStateRequest(35007, kRuleActivity) {}
GetRule3Data::GetRule3Data() : RuleDataRequest(35008, kRuleActivity) {}
GetRule4Data::GetRule4Data() : RuleDataRequest(35023, kRuleActivity) {}
GetRule5Data::GetRule5Data() : RuleDataRequest(35025, kRuleActivity) {}

// Rule 1

GotoNextFloorRule1::GotoNextFloorRule1() : RuleDataRequest(35020) {}
Rule1LockLevel::Rule1LockLevel(const std::string& levelid, const std::string& buffid)
    : ActivityStateRequest(35014, kRuleActivity, {{Field::levelid, levelid}, {Field::buffid, buffid}}) {}

// Rewards

FinishRoundGetReward::FinishRoundGetReward(int floor, int mode, int64_t levelID, const std::string& difficult,
                                           bool isspecial)
    : GameRequest(35004, kRuleActivity,
                  {{Field::floor, floor},
                   {Field::mode, mode},
                   {Field::levelid, levelID},
                   {Field::difficult, difficult},
                   {Field::isspecial, isspecial}}),
      mode_(mode),
      difficult_(difficult),
      isspecial_(isspecial) {}

void FinishRoundGetReward::Apply(const lootmod::LootResult& reply) {
  DearResult.CallGuarded(0, reply.lootobjects(), reply.extrainfo(), mode_, difficult_, isspecial_);
}

GetRule4ExtraBonus::GetRule4ExtraBonus() : LootRequest(35027) {}
GetRule5ExtraBonus::GetRule5ExtraBonus(const std::string& difficult, const std::string& isspecial)
    : LootRequest(35028, NetMsgType::unassign, {{Field::difficult, difficult}, {Field::isspecial, isspecial}}) {}

// Attribute points

APAttributeAdd::APAttributeAdd(const std::string& delta)
    : ActivityStateRequest(35021, NetMsgType::unassign, {{Field::delta, delta}}) {}
APAttributeReset::APAttributeReset() : ActivityStateRequest(35022) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterRuleRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetRule1Data>();
  types.Add<GetRule2Data>();
  types.Add<GetRule3Data>();
  types.Add<GetRule4Data>();
  types.Add<GetRule5Data>();
  types.Add<GotoNextFloorRule1>();
  types.Add<Rule1LockLevel>();
  types.Add<FinishRoundGetReward>();
  types.Add<GetRule4ExtraBonus>();
  types.Add<GetRule5ExtraBonus>();
  types.Add<APAttributeAdd>();
  types.Add<APAttributeReset>();
}

}  // namespace Tolvane
