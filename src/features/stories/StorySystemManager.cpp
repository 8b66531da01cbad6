#include "features/stories/StorySystemManager.h"

#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/stories/Storyinfohelper.h"
#include "net/ProtocolManager.h"
#include "net/requests/StoryRequests.h"
#include "proto/loot_info.pb.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::Data::NetIO::ProtocolManager;

void StorySystemManagerController::Wire(ViewModel& vm) {
  On(vm.BuyStory, &StorySystemManagerController::BuyStory);
  On(vm.BuyStoryByItem, &StorySystemManagerController::BuyStoryByItem);
}

void StorySystemManagerController::BuyStory(ViewModel& vm, int64_t storyID) {
  Buy(storyID, Storyinfohelper::CanBuyStory(storyID), vm.FinishBuyStory);
}

void StorySystemManagerController::BuyStoryByItem(ViewModel& vm, int64_t storyID) {
  Buy(storyID, Storyinfohelper::CanBuyStoryBuyItem(storyID), vm.FinishBuyStoryByItem);
}

// Each purchase carries its own reward, since the next one may be sent before its story has ended.
void StorySystemManagerController::Buy(int64_t storyID, const std::string& refusal, engine::Command<>& finish) {
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("BUY STORY ERROR：{}", refusal);
  const auto reward = std::make_shared<LootObjects>();
  const auto request = std::make_shared<Mirel::Data::NetIO::BuyStory>(std::to_string(storyID), true, 0);
  request->DealBuyStoryResult += {this, [reward](int, const LootObjects& loots) { *reward = loots; }};
  request->OnSuccessfulDelegate += {this, [storyID, reward, &finish] {
                                      finish();
                                      AfterBuyStory(storyID, *reward);
                                    }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void StorySystemManagerController::AfterBuyStory(int64_t storyID, const LootObjects& reward) {
  UtilLog::Log("StartStoryLesson");
  Mirel::Guide::GuideLessonExecutor::GetInstance().StartStoryLesson(
      storyID, [reward](bool) { ScreenTools::TakeReward(reward); });
}

void StorySystemManagerView::Bind(StorySystemManagerViewModel& vm) {
  const auto refresh = [this] { Mirel::View::Panel::UITool::Refresh(this); };
  for (auto* command :
       {&vm.NoticeStoryGroupUnlock, &vm.NoticeStorynlock, &vm.NoticeStoryCanUnlock, &vm.BuyStory, &vm.BuyStoryByItem})
    Executed(*command, {this, refresh});
  for (auto* command : {&vm.FinishBuyStory, &vm.FinishBuyStoryByItem}) Executed(*command, {this, refresh});
  for (auto* property : {&vm.CurrentUnlockStoryGroup, &vm.CurrentUnlockStory, &vm.CurrentCanUnlockStory})
    Watch<int64_t>(*property, {this, [refresh](int64_t) { refresh(); }});
}

}  // namespace Tolvane
