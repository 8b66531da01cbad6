#include "net/requests/StoryRequests.h"

#include "model/Story.h"
#include "model/UserInfo.h"
#include "net/requests/GameReply.h"
#include "proto/story.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

GetStoryInfo::GetStoryInfo() : GameRequest(21001, NetMsgType::story) {}

void GetStoryInfo::Apply(const storymod::Story& reply) {
  Entity::UserInfo::GetInstance().getStory().UpdateStoryByProtoBuf(reply);
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterStoryRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(GetStoryInfo);
}

}  // namespace Tolvane
