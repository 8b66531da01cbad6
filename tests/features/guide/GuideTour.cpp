#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/GuideScenePanel.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/IntroLayers.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/hints/PhoneDialogLayer.h"
#include "features/guide/hints/PicLayer.h"
#include "features/guide/hints/PicTextLayer.h"
#include "features/guide/hints/TeachingLayer.h"
#include "features/guide/stage/LogLayer.h"
#include "support/OnScreen.h"
#include "tour/Tour.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::Touring {
namespace {

using Mirel::Guide::Content::Stage;

// What the greeting does once its portrait has spoken.
void FocusOnAdventure(Player&) {
  Stage::GetInstance()->FocusTrigger(OnScreen::FindControl("Adventure"),
                                     "The mist is back on the old belfry. Tap [F2566E]Adventure[-] to set out!",
                                     Stage::FocusStyle::Default, 85, 0);
}

void FocusOnMail(Player&) {
  Stage::GetInstance()->FocusTrigger(OnScreen::FindControl("Mail"), "Your letters are here.",
                                     Stage::FocusStyle::Default, 0, 0);
}

void OpenLog(Player&) {
  Mirel::Guide::Content::LogLayer& log = *Stage::GetInstance()->logLayer;
  for (int i = 0; i < 6; ++i) {
    log.AddLog("[FFC24B]Lumi[-]\nThe lanterns went out all at once, from the harbour up to the old belfry.");
    log.AddLog("[FFC24B]Mira[-]\nThen somebody has to light them again.");
  }
  log.ShowOrHide(true);
}

using Mirel::Guide::DataModel::ConversationRole;

void Speak(const std::string& role, const std::string& words, const std::string& face = "") {
  Stage::GetInstance()->conversationMngr->RoleSpeak({role}, words, -1, face, -1, "", false);
}

void Converse(Player& player) {
  const Ref<Stage> stage = Stage::GetInstance();
  stage->storyTransition->Open(true);
  stage->conversationMngr->Begin("Gate", true);
  for (const char* role : {"Ember", "Lumi", "Mira"}) {
    Speak(role, "Who goes there?");
    player.Wait(2);
  }
  Speak(
      "Lumi",
      "The lanterns went out all at once, from the harbour up to the old belfry. Somebody walked through the mist and "
      "took the [FFC24B]first flame[-] with them.",
      "03");
}

void SpeakAside(Player& player) {
  Converse(player);
  player.Wait(5);
  Stage::GetInstance()->conversationMngr->SpeakAside(
      "Somewhere behind the mist a bell rings. Nobody has rung it for years.", "", false, -1);
}

void Introduce(Player& player) {
  const Ref<Stage> stage = Stage::GetInstance();
  stage->storyTransition->Open(false);
  player.Wait(1);
  stage->bgIntroManager->Begin(0, 60);
  stage->bgIntroManager->ShowTopTitle({"The First Flame", 0, 40, {1, 0.76f, 0.29f, 1}, {}, 56});
  stage->bgIntroManager->ShowBottomTitle(
      {"Chapter 1 - The night the lanterns went out", 0, -40, {1, 0.96f, 0.87f, 1}, {}, 26});
  stage->asideIntroLayer->Begin();
  stage->asideIntroLayer->Speak(
      "Pip", "Long before the isles learned to float there was only one lantern and one who kept it.");
}

using Mirel::Guide::Content::PicTextLayer;

void HintWithArrow(Player&) {
  Stage::GetInstance()->picTextLayer->Show(
      "Your phone keeps all that you need on the way: servants, bag, quests.", 40, 0, PicTextLayer::ArrowStyle::LeftTop,
      0, PicTextLayer::ArrowPositionStyle::ButtonEX, "root_main_phone", {}, PicTextLayer::ArrowCloseStyle::Screen);
}

void HintWithPicture(Player&) {
  Stage::GetInstance()->picTextLayer->Show(
      "Signs", "Tap the sign above a lit stone to see who waits there, then choose who goes.",
      PicTextLayer::Style::Vertical, 0, 0, PicTextLayer::CloseStyle::Screen, false);
}

void Call(Player& player) {
  const Ref<Stage> stage = Stage::GetInstance();
  stage->dialogLayer->Begin(0, -180);
  stage->dialogLayer->Speak("Can you see the belfry from where you are? Something moves up there.");
  stage->picLayer->ShowPic("Belfry", Mirel::Guide::Content::PicLayer::PicInsertLayer::Dialog, 0, 80, false, 3);
  player.Wait(2);
}

void Teach(Player&) {
  const Ref<Stage> stage = Stage::GetInstance();
  stage->teachingLayer->Begin();
  stage->teachingLayer->ShowMask({2, 1.2f}, {-300, 100, 0}, true);
  stage->teachingLayer->ShowLine({-300, 100, 0}, {110, 0}, {300, -80});
  stage->teachingLayer->ShowWord("Your energy comes back by itself.", {-300, 100, 0}, {500, -90, 0}, {});
}

void EnterGuideScene(Player& player) {
  using namespace Mirel::View;
  UIFrame::UISceneManager::getInstance().Goto(nullptr, UIFrame::StateOf(UIFrame::UISceneID::GUIDE_SCENE));
  player.Wait(1);
  Panel::GuideScenePanel::ShowNewNamePanel();
}

void BeginGreeting(Player& player) {
  using Executor = Mirel::Guide::GuideLessonExecutor;
  Executor::GetInstance().LoadAndStartLesson("00101", Executor::RunningMode::guideTaskMode, -1, "", {});
  player.Wait(4);
}

const Tour kGuide({
    {"Greeting", From::Lobby, {BeginGreeting}, {"ConversationManager"}, {}},
    {"NewName", From::Lobby, {EnterGuideScene, Type("name/input", "Wren")}, {"GuideScenePanel"}, {}},
    {"ArrowHint", From::Lobby, {HintWithArrow, Wait(1)}, {"PicTextLayer"}, {}},
    {"PictureHint", From::Lobby, {HintWithPicture, Wait(1)}, {}, {}},
    {"PhoneCall", From::Lobby, {Call, Wait(1)}, {"PhoneDialogLayer", "PicLayer"}, {}},
    {"TeachingMarks", From::Lobby, {Teach, Wait(1)}, {"TeachingLayer"}, {}},
    {"Conversation", From::Lobby, {Converse, Wait(6)}, {"ConversationManager", "StoryRole"}, {}},
    {"ConversationAside", From::Lobby, {SpeakAside, Wait(3)}, {}, {}},
    {"StoryIntro", From::Lobby, {Introduce, Wait(5)}, {"BgIntroManager", "AsideIntroLayer"}, {}},
    {"Focus", From::Lobby, {FocusOnAdventure, Wait(1)}, {"FocusLayer"}, {}},
    {"FocusUpperLeft", From::Lobby, {FocusOnMail, Wait(1)}, {"FocusLayer"}, {}},
    {"StoryLog", From::Lobby, {OpenLog, Wait(1)}, {"LogLayer"}, {Tap("box/close")}},
});

}  // namespace
}  // namespace Tolvane::Touring
