#include "net/requests/AchievementRequests.h"

#include "model/Quest.h"
#include "model/UserInfo.h"
#include "net/requests/GameReply.h"
#include "proto/achievemod.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

GetAllAchieve::GetAllAchieve() : GameRequest(30060, NetMsgType::achieve) {}
void GetAllAchieve::Apply(const achievemod::Result& reply) { ProtocolManager::InitAchieve(reply); }

GetAllQuest::GetAllQuest() : GameRequest(30070, NetMsgType::quest) {}
void GetAllQuest::Apply(const achievemod::Result& reply) {
  Entity::UserInfo::GetInstance().GetQuest().UpdateQuest(reply);
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterAchievementRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(GetAllAchieve);
  REQUEST(GetAllQuest);
}

}  // namespace Tolvane
