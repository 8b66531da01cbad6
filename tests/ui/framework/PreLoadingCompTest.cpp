#include "ui/framework/PreLoadingComp.h"

#include <gtest/gtest.h>

#include <cmath>

#include "assets/AssetsManager.h"
#include "assets/Bundles.h"
#include "assets/LoginMsgProxy.h"
#include "config/ManagerCsv.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureWidget.h"
#include "support/TestLog.h"
#include "ui/framework/MngrAntMethod.h"

namespace Tolvane {
namespace {

using AssetsType = AssetsManager::AssetsType;

struct Progress : IPreLoadingData {
  float value = 0;
  float GetProgress() const override { return value; }
};

// With the content that is shipped.
class PreLoadingCompTest : public testing::Test {
 protected:
  PreLoadingCompTest() {
    AssetsManager::LoadResources<engine::RawAsset>("UI/Atlas/Spell/Spell00", AssetsType::UIPrefab);
    AssetsManager::LoadScene("LoginFromal");
    world_.Step(0.1);
    old_ = SceneObject::Create("old");
  }
  static Ref<PreLoadingComp> Screen() { return PreLoadingComp::GetInstance(); }
  static bool OldAssetsAreOpen() { return IsOpen("ui/atlas/spell/spell00") || IsOpen("scene/loginfromal"); }
  static bool PictureIsOpen() { return IsOpen("ui/uiimage/loading/loading_bg_0"); }
  float Head() const { return Screen()->progressBarHeader->Owner()->LocalPosition().x; }

  engine::World world_;
  Ref<SceneObject> old_;
  std::shared_ptr<Progress> progress_ = std::make_shared<Progress>();
};

TEST_F(PreLoadingCompTest, CoversAChangeOfScenesUntilAllIsThere) {
  EXPECT_FALSE(Screen());
  EXPECT_TRUE(IsOpen("ui/atlas/spell/spell00") && IsOpen("scene/loginfromal"));
  PreLoadingComp::LoadScene();
  world_.Step(0.1);
  ASSERT_TRUE(Screen());
  EXPECT_EQ(Screen()->LateUpdateCount(), 1);
  EXPECT_FALSE(old_);
  EXPECT_FALSE(OldAssetsAreOpen());
  EXPECT_TRUE(PictureIsOpen());
  EXPECT_TRUE(Screen()->bg->Picture());
  EXPECT_NE(Screen()->loadTip->Text(), "");
  EXPECT_FALSE(Screen()->loadTip->Text().starts_with("PreLoading"));
  EXPECT_FALSE(MngrAntMethod::instance()->Run());

  Screen()->BindData(progress_);
  engine::Scenes::Load("Sample");
  world_.Steps(3);
  ASSERT_TRUE(Screen());
  EXPECT_FLOAT_EQ(Screen()->progressBar->FillAmount(), 0.05f);
  EXPECT_FALSE(Screen()->progressBarHeader->Owner()->ActiveSelf());

  progress_->value = 0.5f;
  world_.Steps(2);
  EXPECT_FLOAT_EQ(Screen()->currProgress, 0.06f);
  for (float less : {0.0f, NAN}) {  // the bar never runs back
    progress_->value = less;
    world_.Steps(5);
    EXPECT_FLOAT_EQ(Screen()->currProgress, 0.06f);
  }

  progress_->value = 1;  // it hurries, but in steps
  int frames = 0;
  for (float shown = 0.06f; Screen(); shown = Screen() ? Screen()->currProgress : 1, ++frames) {
    ASSERT_LT(frames, 100);
    world_.Step(1 / 30.0);
    ASSERT_TRUE(!Screen() || (Screen()->currProgress > shown && Screen()->currProgress < shown + 0.031f));
  }
  EXPECT_GT(frames, 35);
  EXPECT_FALSE(PictureIsOpen());
  EXPECT_TRUE(MngrAntMethod::instance()->Run());
  EXPECT_EQ(engine::Scenes::Active(), "Sample");
  EXPECT_FALSE(engine::Find("PreLoading"));
}

TEST_F(PreLoadingCompTest, WaitsWhenItMayNotClose) {
  PreLoadingComp::LoadScene();
  PreLoadingComp::SetAllowUnload(false);
  world_.Step(0.1);
  Screen()->BindData(progress_);
  progress_->value = 1;
  world_.Steps(200);
  ASSERT_TRUE(Screen());
  EXPECT_NEAR(Screen()->progressBar->FillAmount(), 0.96f, 1e-4f);
  EXPECT_NEAR(Head(), 345.5f, 0.1f);
  PreLoadingComp::SetAllowUnload(true);
  world_.Step(0.1);
  EXPECT_FALSE(Screen());
}

TEST_F(PreLoadingCompTest, OutOfABattleItIsClosedByOthers) {
  PreLoadingComp::LoadBackScene();
  world_.Step(0.1);
  ASSERT_TRUE(Screen());
  EXPECT_FALSE(OldAssetsAreOpen());
  EXPECT_TRUE(Screen()->preloadingFromBattleContainer->ActiveSelf());
  EXPECT_FALSE(Screen()->preloadingFromUIContainer->ActiveSelf());
  Screen()->BindData(progress_);
  progress_->value = 1;
  world_.Steps(100);
  ASSERT_TRUE(Screen());
  EXPECT_EQ(Screen()->currProgress, 0);
  Screen()->Unload();
  EXPECT_FALSE(Screen());
  EXPECT_FALSE(PictureIsOpen());
}

TEST(PreLoadingTest, ShowsOneOfThePicturesThatTheTableLists) {
  engine::World world;
  UtilLog::SetOutFile(false);  // what players' consoles show
  engine::TestLog log;
  ManagerCsv::ReadFrom([](const std::string& path) {
    bool settings = path.ends_with("/ClientGeneralConfig.csv");
    return std::string("ID,channel_group,paraVal1\n-\n-\n") + (settings ? "Loading_Bg,0,2|5" : "");
  });
  for (int i = 0; i < 8; ++i) {
    PreLoadingComp::LoadScene();
    world.Step(0.1);
    PreLoadingComp::GetInstance()->Unload();
  }
  EXPECT_GT(log.Count("loading_bg_2.ab"), 0);
  EXPECT_GT(log.Count("loading_bg_5.ab"), 0);
  EXPECT_EQ(log.Count("loading_bg_"), 8);
}

TEST(PreLoadingTest, TheLoginCountsItsRequestsAndTheLobby) {
  engine::World world;
  Ref<LoginMsgProxy> proxy = SceneObject::Create("login")->Add<LoginMsgProxy>();
  EXPECT_EQ(LoginMsgProxy::GetInstance(), proxy);
  auto data = proxy->preloadingData;
  data->SetNetMsgRatio(1.5f);
  EXPECT_FLOAT_EQ(data->GetProgress(), 0.33f);
  data->SetLevelResRatio(-1);
  EXPECT_FLOAT_EQ(data->GetProgress(), 0.33f);
  data->SetLevelResRatio(1);
  EXPECT_GE(data->GetProgress(), 1);
  engine::Scenes::Load("Sample");
  world.Step(0.1);
  EXPECT_TRUE(LoginMsgProxy::GetInstance());
  engine::Destroy(proxy->Owner());
  EXPECT_FALSE(LoginMsgProxy::GetInstance());
}

}  // namespace
}  // namespace Tolvane
