#include "net/requests/StoryRequests.h"

#include "model/Story.h"
#include "model/UserInfo.h"
#include "proto/story.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Story) {
  Check({{Make<GetStoryInfo>(), "roleid=7", Reply<storymod::Story>("StoryGroup { key: 3 value { Unlock: true } }"),
          "success", [] { EXPECT_TRUE(Entity::UserInfo::GetInstance().getStory().GetStoryGroupById(3)); }}});
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
