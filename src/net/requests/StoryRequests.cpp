#include "net/requests/StoryRequests.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvStory.h"
#include "core/GMath.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Story.h"
#include "net/requests/GameReply.h"
#include "proto/loot_info.pb.h"
#include "proto/story.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

GetStoryInfo::GetStoryInfo() : GameRequest(21001, NetMsgType::story) {}

void GetStoryInfo::Apply(const storymod::Story& reply) {
  Entity::UserInfo::GetInstance().getStory().UpdateStoryByProtoBuf(reply);
}

// Buying

namespace {

void Pay(const TypeCsvStory& story) {
  constexpr int kSideStory = 2, kActivityStory = 3;  // others are free
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  Entity::ObservablePlayer& player = info.GetPlayer();
  if (story.type == kSideStory) player.SetStoryCurrency(GMath::Difference(player.StoryCurrency(), story.unlock_value));
  if (story.type != kActivityStory) return;

  // From its date on, a story of an activity costs items.
  if (!Entity::Story::HasCome(story.extra_time))
    return player.SetActivityStoryCurrency(GMath::Difference(player.ActivityStoryCurrency(), story.unlock_value));
  const int64_t item = Constants::Id("SPECIAL_STORY_CURRENCY");
  const int price = Constants::Number("SPECIAL_STORY_CURRENCY_NUM");
  if (info.GetPackage().GetItemNum(item) >= price) info.GetPackage().ChangeItemCount(item, -price);
}

}  // namespace

BuyStory::BuyStory(const std::string& storyid, bool isBuy, int64_t actID)
    : GameRequest(21002, NetMsgType::story, {{NetMsgField::storyid, storyid}}),
      storyID_(engine::Text::ToInt64(storyid).value_or(0)),
      actID_(actID),
      isBuy_(isBuy) {}

// The price is due also when the rest of the reply cannot be read.
void BuyStory::OnProtoBufData(const engine::Bytes& bytes) {
  if (const TypeCsvStory* story = NeededRow(&ManagerCsv::GetStory, storyID_)) {
    Pay(*story);
    Entity::UserInfo::GetInstance().getStory().CheckAndUnlockStory(story->story_group, storyID_, isBuy_, actID_);
  }
  GameRequest::OnProtoBufData(bytes);
}

void BuyStory::Apply(const lootmod::LootResult& reply) { DealBuyStoryResult.CallGuarded(0, reply.lootobjects()); }

EnterStory::EnterStory(const std::string& instanceid)
    : GameRequest(35061, NetMsgType::progress, {{NetMsgField::instid, instanceid}}) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterStoryRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetStoryInfo>();
  types.Add<BuyStory>();
  types.Add<EnterStory>();
}

}  // namespace Tolvane
