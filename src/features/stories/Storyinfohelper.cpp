#include "features/stories/Storyinfohelper.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvStory.h"
#include "core/GlobalErrorCode.h"
#include "engine/types/TypeInfo.h"
#include "features/guide/GuideLessonExecutor.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"

namespace Tolvane::Mirel::Data::Entity {

std::string Storyinfohelper::CanEntranceStoryGroup(int storyGroupType) {
  return storyGroupType >= 1 && storyGroupType <= 4 ? GlobalErrorCode::kAllowed
                                                    : GlobalErrorCode::STORY_GROUP_ENTRANCE_OTHER;
}

// Buying

namespace {

constexpr int kSideStory = 2, kActivityStory = 3;  // others cost nothing

std::string CanPay(const TypeCsvStory& story) {
  const ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  if (story.type == kSideStory && player.StoryCurrency() < story.unlock_value)
    return GlobalErrorCode::STORY_CURRENCY_NOT_ENOUGH;
  if (story.type == kActivityStory && player.ActivityStoryCurrency() < story.unlock_value)
    return GlobalErrorCode::STORY_AP_CURRENCY_NOT_ENOUGH;
  return GlobalErrorCode::kAllowed;
}

// From its date on, a story of an activity costs items.
std::string CanPayWithItems(const TypeCsvStory& story) {
  if (story.type != kActivityStory) return GlobalErrorCode::STORY_UNLOCK_ITEM_CAN_NOT_USE;
  if (!Story::HasCome(story.extra_time)) return CanPay(story);
  const int held = UserInfo::GetInstance().GetPackage().GetItemNum(Constants::Id("SPECIAL_STORY_CURRENCY"));
  return held < Constants::Number("SPECIAL_STORY_CURRENCY_NUM") ? GlobalErrorCode::STORY_UNLOCK_ITEM_NOT_ENOUGH
                                                                : GlobalErrorCode::kAllowed;
}

std::string CanBuy(int64_t storyID, std::string (*canPay)(const TypeCsvStory&)) {
  const UserInfo& info = UserInfo::GetInstance();
  Story& stories = info.getStory();
  const TypeCsvStory* row = ManagerCsv::GetInstance().GetStory(storyID);
  StoryGroup* group = row ? stories.GetStoryGroupById(row->story_group) : nullptr;
  const StoryNode* story = group ? group->GetStoryById(storyID) : nullptr;
  if (!story || !group->Unlock) return GlobalErrorCode::STORY_GROUP_LOCK;
  if (!Guide::GuideLessonExecutor::GetInstance().IsStoryExist(storyID)) return GlobalErrorCode::STORY_NOT_EXIST;
  if (story->Unlock) return GlobalErrorCode::STORY_ALREADY_BUY;

  if (row->need_instance != 0 && !info.GetProgress().IsCleared(row->need_instance))
    return GlobalErrorCode::STORY_LOCK_NEED_LEVEL_CLEAR;
  if (story->CanUnLock) return canPay(*row);
  return row->need_story != 0 && !stories.IsUnlocked(row->need_story) ? GlobalErrorCode::STORY_LOCK_NEED_PRE_STORY
                                                                      : GlobalErrorCode::STORY_LOCK_OTHER;
}

}  // namespace

std::string Storyinfohelper::CanBuyStory(int64_t storyID) { return CanBuy(storyID, CanPay); }
std::string Storyinfohelper::CanBuyStoryBuyItem(int64_t storyID) { return CanBuy(storyID, CanPayWithItems); }

void Storyinfohelper::Describe(engine::TypeInfo<Storyinfohelper>& type) {
  STATICS(CanEntranceStoryGroup, CanBuyStory, CanBuyStoryBuyItem);
}

}  // namespace Tolvane::Mirel::Data::Entity
