#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/app/World.h"
#include "features/lobby/PhoneReminderSystemManager.h"
#include "features/servants/ServantListManager.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "model/progress/Achievement.h"
#include "model/progress/Quest.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

class PhoneReminderTest : public testing::Test {
 protected:
  PhoneReminderTest() {
    UseTables({});
    auto& set = engine::ViewModelContainer::Begin();
    set.Add<PhoneReminderSystemManagerController>(PhoneReminderSystemManagerViewModel::kName);
    set.Add<ServantListManagerController>(ServantListManagerViewModel::kName);
    set.Setup();
    reminder_ = set.Find<PhoneReminderSystemManagerViewModel>();
  }

  // Without publishing it.
  static void SetClaimable(bool claimable) { CurrentUser().GetAchievement().AchieveJob().resize(claimable ? 1 : 0); }

  engine::World world_;
  std::shared_ptr<PhoneReminderSystemManagerViewModel> reminder_;
};

TEST_F(PhoneReminderTest, EachSourceHasTheDotComputedAnew) {
  auto& quests = CurrentUser().GetQuest();
  const std::function<void()> sources[] = {
      [] { CurrentUser().GetAchievement().SelfChange(); },
      [&] { quests.HaveNewDailyQuestReceive = false; },
      [&] { quests.HaveNewMainStoryQuestReceive = false; },
      [&] { quests.HaveNewFavQuestReceive = false; },
      [] { CurrentUser().GetMails().SetHaveNewMail(false); },
      [] { engine::ViewModelContainer::Current().Find<ServantListManagerViewModel>()->NeedShowRedStar = false; },
  };
  for (const auto& publish : sources) {
    const bool before = reminder_->ShowRedPoint;
    SetClaimable(!before);
    EXPECT_EQ(reminder_->ShowRedPoint.Get(), before);
    publish();
    EXPECT_EQ(reminder_->ShowRedPoint.Get(), !before) << &publish - sources;
  }
}

TEST_F(PhoneReminderTest, TheBarShowsRealChangesUntilItsViewIsGone) {
  const auto bar = SceneObject::Create("Bar")->Add<Mirel::View::Panel::ResBarPanelController>();
  bar->SetEnabled(false);  // it has no other parts
  const Ref<SceneObject> dot = SceneObject::Create("Dot", bar->Owner());
  bar->NewRemind = dot->Add<engine::Animator>();
  const auto view = bar->Owner()->Add<PhoneReminderResBarView>();
  SceneObject::Create("Without a panel")->Add<PhoneReminderSystemManagerView>();
  world_.Steps(1);
  EXPECT_FALSE(dot->ActiveSelf());

  CurrentUser().GetMails().SetHaveNewMail(true);
  EXPECT_TRUE(dot->ActiveSelf());
  dot->SetActive(false);
  CurrentUser().GetMails().SetHaveNewMail(true);
  EXPECT_FALSE(dot->ActiveSelf()) << "an equal value has restarted the mark";

  CurrentUser().GetMails().SetHaveNewMail(false);
  engine::DestroyNow(view);
  CurrentUser().GetMails().SetHaveNewMail(true);
  EXPECT_FALSE(dot->ActiveSelf());
}

TEST_F(PhoneReminderTest, ItsSubscriptionsEndWithThePlayersRecord) {
  Mirel::Data::Entity::UserInfo::Dispose();
  SetClaimable(true);
  engine::ViewModelContainer::Current().Find<ServantListManagerViewModel>()->NeedShowRedStar = true;
  EXPECT_FALSE(reminder_->ShowRedPoint.Get());
}

}  // namespace
}  // namespace Tolvane
