#include <gmock/gmock.h>

#include "audio/AudioManager.h"
#include "audio/AudioPlay.h"
#include "config/TypeCsvLessonTrigger.h"
#include "core/GuideEvents.h"
#include "engine/ui/Label.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/guide/hints/PhoneDialogLayer.h"
#include "features/guide/json/GuideCmdAPI.h"
#include "features/guide/json/Lesson.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/guide/stage/FocusLayer.h"
#include "features/guide/stage/ScreenMask.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "support/Stagehand.h"
#include "support/TestLessons.h"
#include "support/TestLog.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

using Core::Manager::Audio::AudioManager, Core::Manager::Audio::AudioPlay;
using testing::HasSubstr;
using enum Lesson::RunningMode;
using State = Lesson::RoundExecState;

class JsonLessonTest : public testing::Test {
 protected:
  JsonLessonTest() {
    player.Show(R"({"name": "tea", "template": "ui/kit/button", "btnType": "root_main_phone", "text": "Tea"})");
  }
  Lesson& Load(const std::string& json) {
    TestLessons::WriteText("lesson_tea.json", json);
    lesson = std::make_shared<Lesson>(1, "tea");
    TestLessons::Executor().CurrentLesson = lesson;
    return *lesson;
  }
  static Stage& TheStage() { return *Stage::GetExistedInstance(); }
  void Click() { lesson->OnBtnUIEvt(Event::BtnClickUIEvent(player.Part<ButtonEx>("tea").Get())); }

  Stagehand player;
  TestLessons lessons;
  engine::TestLog log;
  std::shared_ptr<Lesson> lesson;
};

TEST_F(JsonLessonTest, RunsFromRoundToRound) {
  Load(R"({
    "ClaimInfo": {"role": [{"roleSN": "7", "name": "Lumi"}]},
    "rounds": [
      {"parentIdx": -1, "triggerID": "root_main_phone", "evtType": "OnClick",
       "b4cmdList": [{"cmdName": "FocusTriggerAndShowTip", "cmdArgs": ["Have some tea.", 0]}],
       "a4cmdList": [{"cmdName": "nextround"}]},
      {"triggerID": "",
       "b4cmdList": [{"cmdName": "D_begin", "cmdArgs": [10, -20]}, {"cmdName": "D_speak", "cmdArgs": ["Hot!"]},
                     {"cmdName": "WaitForSec", "cmdArgs": [1]}],
       "a4cmdList": [{"cmdName": "D_end"}, {"cmdName": "NextRound"}]},
      {"triggerID": "combat", "evtType": "onwin", "a4cmdList": [{"cmdName": "EndLesson"}]}]})");
  lesson->BeginRound(0, normalMode);
  EXPECT_TRUE(TheStage().screenMask->IsProtected());
  player.WaitUntil([&] { return lesson->GetRoundState() == State::wait4Action; }, "the button");
  EXPECT_TRUE(player.Sees("Have some tea."));
  EXPECT_TRUE(lesson->IsValidButtonExObj(player.Part<ButtonEx>("tea")));
  EXPECT_EQ(Lesson::CurrTriggerName(), "tea");

  Click();
  EXPECT_EQ(lesson->GetCurrRoundNum(), 1);
  EXPECT_TRUE(TheStage().dialogLayer->GetIsRunning());
  player.WaitUntil([&] { return lesson->GetCurrRoundNum() == 2; }, "the next round");
  EXPECT_TRUE(lesson->GetIsWait4SpecifiedAction(DataModel::ActionEvent::onwin));
  lesson->OnCombatEvt(Event::CombatWinEvent());
  EXPECT_EQ(lesson->GetRoundState(), State::unassign);
  player.Wait(1);
  EXPECT_FALSE(TheStage().screenMask->IsProtected());
}

TEST_F(JsonLessonTest, GoesOnWhereItWasBrokenOff) {
  Load(R"({"rounds": [
      {"parentIdx": -1, "b4cmdList": [{"cmdName": "NextRound"}]},
      {"parentIdx": -1},
      {"parentIdx": 0, "recPoint": {"state": 2}, "triggerID": "combat", "evtType": "onfinish"},
      {"parentIdx": -1, "recPoint": {"state": 5}, "b4cmdList": [{"cmdName": "NextRound"}]},
      {"parentIdx": 3}]})");
  lesson->BeginRoundFromRecState(1);
  EXPECT_EQ(lesson->GetCurrRoundNum(), 2);
  EXPECT_EQ(lesson->GetRunningMode(), normalMode);
  player.Expect("NextRecState");
  player.Expect("[G]恢复中断的 lesson失败");
  lesson->BeginRoundFromRecState(2);
  EXPECT_EQ(lesson->GetCurrRoundNum(), 2);
  lesson->BeginRoundFromRecState(4);
  EXPECT_EQ(lesson->GetCurrRoundNum(), 4) << "it goes on behind a first round, too";
}

TEST_F(JsonLessonTest, ATapAnywhereTurnsTheConversation) {
  Load(R"({
    "ClaimInfo": {"role": [{"roleSN": 7, "imgIconResPath": null}]},
    "rounds": [
      {"triggerID": "screenmask", "evtType": null,
       "b4cmdList": [{"cmdName": "C_begin", "cmdArgs": [""]}, {"cmdName": "C_speakAside", "cmdArgs": ["Tea?", null]}]}]})");
  EXPECT_TRUE(lesson->data.GetRole("7"));
  lesson->BeginRound(0, normalMode);
  player.WaitUntil([&] { return lesson->GetRoundState() == State::wait4Action; }, "the mask");
  EXPECT_TRUE(player.Sees("Tea?"));
  ASSERT_EQ(Lesson::CurrTrigger(), TheStage().screenMask->screenMaskCollider);
  lesson->OnBtnUIEvt(Event::BtnClickUIEvent(Lesson::CurrTrigger()->Get<ButtonEx>().Get()));
  EXPECT_FALSE(TheStage().screenMask->IsShown() || TheStage().screenMask->IsProtected()) << "nothing is awaited";
}

TEST_F(JsonLessonTest, ATimeLimitEndsWithItsRound) {
  Load(R"({"rounds": [
      {"triggerID": "root_main_phone", "b4cmdList": [{"cmdName": "WaitForSec", "cmdArgs": [1]}],
       "a4cmdList": [{"cmdName": "NextRound"}]},
      {"triggerID": "combat", "evtType": "onwin", "a4cmdList": [{"cmdName": "NextRound"}]},
      {}]})");
  lesson->BeginRound(0, normalMode);
  player.WaitUntil([&] { return lesson->GetRoundState() == State::wait4Action; }, "the button");
  Click();
  player.Wait(2);
  EXPECT_EQ(lesson->GetCurrRoundNum(), 1);
}

TEST_F(JsonLessonTest, TheMusicBeforeItComesBack) {
  AudioManager& audio = AudioManager::GetInstance();
  audio.PlayBGM(AudioManager::RES_ID_MAIN_UI_BGM, true, 0);
  Load(R"({"ClaimInfo": {"defaultBGM": "0"}, "rounds": [{}]})").BeginRound(0, normalMode);
  EXPECT_NE(audio.GetCurrentBGM()->Status(), AudioPlay::AudioStatus::PLAYING);
  GuideCmdAPI::ParseAndRunCmd(*lesson, "EndLesson", {});
  EXPECT_EQ(audio.GetCurrentBGM()->Status(), AudioPlay::AudioStatus::PLAYING);
}

TEST_F(JsonLessonTest, CommandsTellWhetherTheirListGoesOn) {
  player.Expect("");
  Load(R"({"ClaimInfo": {"role": [{"roleSN": "7"}, {"roleSN": "Lumi"}]}})");
  const struct {
    const char* name;
    std::vector<std::string> args;
    bool goesOn;
    const char* logged;
  } cases[] = {
      {"SetSkillIcon", {}, true, ""},
      {"B_begin", {}, false, "尚未设计"},
      {"B_insertPicEnd", {}, false, ""},
      {"WaitForBattle", {}, false, "此接口已经作废"},
      {"TryDisableUITriggerDragScrollView", {}, false, ""},
      {"LockEnergy", {}, false, ""},
      {"HideBattleUI", {}, true, ""},
      {"playbgm", {"0"}, true, ""},
      {"C_roleSpeak", {"Lumi", "Hello"}, false, "无效的角色SN"},
      {"C_roleSpeak", {"8", "Hello"}, false, "sn找不到:8"},
      {"C_newRoleSpeakAtPos", {"7", "Hello", "5"}, false, "slot:5"},
      {"C_insertPicBegin", {"Belfry", "10"}, false, "图片位置参数"},
      {"D_insertPicBegin", {"Belfry", "10, -20"}, true, ""},
      {"D_insertPicEnd", {}, true, ""},
      {"T_showLine", {"1.5", "2"}, true, ""},
      {"FrontMaskFade", {"000000FF", "00000000", "0.5"}, true, ""},
      {"FrontMaskFade", {"000000", "00000000", "0.5"}, true, "色彩配置错误"},
      {"D_move", {"here", "0"}, true, "cmd 解析异常"},
      {"D_move", {}, true, "cmd 解析异常"},
      {"Dance", {}, true, "cmd 解析异常,可能拼写有误,Dance"},
  };
  for (const auto& each : cases) {
    log.Clear();
    EXPECT_EQ(GuideCmdAPI::ParseAndRunCmd(*lesson, each.name, each.args), each.goesOn) << each.name;
    EXPECT_THAT(log.All(), HasSubstr(each.logged)) << each.name;
  }
}

TEST_F(JsonLessonTest, TheLastStateOfARecordCountsAsItsEnd) {
  TypeCsvLessonTrigger row;
  row.recID = 3;
  row.uiEvtType = "EnterMainScene";
  row.quest1 = row.quest2 = row.quest3 = 1;
  const DataModel::LessonTrigger trigger(row);
  EXPECT_THAT(RecPointPrepareInfo(3, trigger, 2).GetRecStateStrArr(), testing::ElementsAre("2"));
  EXPECT_THAT(RecPointPrepareInfo(3, trigger, 3).GetRecStateStrArr(), testing::ElementsAre("-2"));
  EXPECT_THAT(RecPointPrepareInfo(3, trigger, 3).GetRecIDStrArr(), testing::ElementsAre("3"));
}

TEST_F(JsonLessonTest, AFaultyFileLeavesTheScreenFree) {
  player.Expect("");
  for (const char* json : {"", "[]", R"({"rounds": 3})", R"({"rounds": [{"b4cmdList": [{}]}]})", R"({"rounds": []})",
                           R"({"rounds": [{"triggerID": "combat", "evtType": "onclack"}]})",
                           R"({"rounds": [{"triggerID": "screenmask", "evtType": "onclack"}]})"}) {
    Load(json).BeginRound(0, normalMode);
    player.Wait(0.3f);
    EXPECT_FALSE(TheStage().screenMask->IsProtected() || TheStage().screenMask->IsShown()) << json;
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide::Content
