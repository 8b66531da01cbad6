#include "net/requests/AchievementRequests.h"

#include "model/UserInfo.h"
#include "model/progress/Quest.h"
#include "net/requests/GameReply.h"
#include "proto/achievemod.pb.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

// Fetches

GetAllAchieve::GetAllAchieve() : GameRequest(30060, NetMsgType::achieve) {}

void GetAllAchieve::Apply(const achievemod::Result& reply) { ProtocolManager::InitAchieve(reply); }

GetAllQuest::GetAllQuest() : GameRequest(30070, NetMsgType::quest) {}

void GetAllQuest::Apply(const achievemod::Result& reply) {
  Entity::UserInfo::GetInstance().GetQuest().UpdateQuest(reply);
}

// Claims

AchieveUpdate::AchieveUpdate(const std::string& jobid, const std::string& type)
    : LootRequest(30061, NetMsgType::achieve, {{NetMsgField::jobid, jobid}, {NetMsgField::typeid_, type}}) {}

UpdateQuest::UpdateQuest(const std::string& jobid, const std::string& typeid_)
    : LootRequest(30071, NetMsgType::quest, {{NetMsgField::jobid, jobid}, {NetMsgField::typeid_, typeid_}}) {}

BatchUpdateQuest::BatchUpdateQuest(const std::string& jobid, const std::string& typeid_)
    : LootRequest(30074, NetMsgType::quest, {{NetMsgField::jobids, jobid}, {NetMsgField::typeids, typeid_}}) {}

// Steps of the player

OpenGuild::OpenGuild(const std::string& jobid) : LootRequest(30073, NetMsgType::quest, {{NetMsgField::jobid, jobid}}) {}

EnterUI::EnterUI(const std::string& typeid_)
    : GameRequest(30072, NetMsgType::quest, {{NetMsgField::typeid_, typeid_}}) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterAchievementRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetAllAchieve>();
  types.Add<AchieveUpdate>();
  types.Add<GetAllQuest>();
  types.Add<UpdateQuest>();
  types.Add<EnterUI>();
  types.Add<OpenGuild>();
  types.Add<BatchUpdateQuest>();
}

}  // namespace Tolvane
