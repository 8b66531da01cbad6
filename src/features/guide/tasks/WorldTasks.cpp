#include "audio/AudioManager.h"
#include "battle/fx/camera/CameraEffects.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/DragScrollView.h"
#include "features/guide/GuideLessonTree.h"
#include "features/guide/GuidePictures.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/guide/lesson/Holds.h"
#include "features/guide/lesson/LessonNames.h"
#include "features/guide/tasks/GuideTasks.h"
#include "features/lobby/MainScenePanel.h"
#include "features/media/UIStoreScore.h"
#include "features/media/VideoManager.h"
#include "net/ProtocolManager.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/UISceneManager.h"
#include "ui/widgets/ColorLayer.h"

namespace Tolvane::Mirel::Guide {
namespace {

using Content::Stage;
using Core::Manager::Audio::AudioManager;
using View::Panel::MainScenePanel;

// Sounds and films

class PlayBGM : public InstantTask {
 public:
  int64_t sndID = 0;
  float jumpTime = 0;  // seconds from its start
  bool isBGM4Guide = false;

  void Run() override {
    if (sndID <= 0) return UtilLog::LogError("音频ID 配置有误,sndID:{}", sndID);
    if (isBGM4Guide)
      AudioManager::GetInstance().PlayGuideBGM(sndID, jumpTime);
    else
      AudioManager::GetInstance().PlayBGM(sndID, false, jumpTime);
  }
  static void Describe(engine::TypeInfo<PlayBGM>& type) { FIELDS(sndID, jumpTime, isBGM4Guide); }
};

class StopBGM : public InstantTask {
 public:
  bool isStopGuideBGM = false, isStopMainBGM = false;

  void Run() override {
    if (isStopGuideBGM) AudioManager::GetInstance().StopGuideBGM();
    if (isStopMainBGM) AudioManager::GetInstance().StopBGM();
  }
  static void Describe(engine::TypeInfo<StopBGM>& type) { FIELDS(isStopGuideBGM, isStopMainBGM); }
};

class PlaySndEff : public InstantTask {
 public:
  std::string ID;

  void Run() override {
    const std::optional<int64_t> sound = engine::Text::ToInt64(ID);
    if (!sound) return UtilLog::LogError("音频ID 配置有误,sndID:" + ID);
    Stage::GetInstance()->PlaySndEff(*sound);
  }
  static void Describe(engine::TypeInfo<PlaySndEff>& type) { FIELDS(ID); }
};

class PlayVideo : public GuideTask {
 public:
  std::string Name;
  VideoManager::MovieControlMode mode = VideoManager::MovieControlMode::None;
  bool isLanguage = false;

  void OnExecute() override {
    if (!IsAssetName(Name)) {
      UtilLog::LogError("a lesson plays a film without a name: " + Name);
      return EndAction(true);
    }
    VideoManager::GetInstance()->Load(Name + (isLanguage ? LanguageSuffix() : ""), mode, true, false, 1);
    isCheck_ = false;
  }
  void OnUpdate() override {
    const bool hasWaited = std::exchange(isCheck_, true);
    if (hasWaited && !(VideoManager::instance && VideoManager::instance->IsPlaying())) EndAction(true);
  }
  static void Describe(engine::TypeInfo<PlayVideo>& type) { FIELDS(Name, mode, isLanguage); }

 private:
  bool isCheck_ = false;  // since an earlier step
};

// The whole screen

void StartShake() {
  if (const Ref<ScreenShake> shake = ScreenShake::GetInstance()) shake->Begin();
}
void StopShake() {
  if (const Ref<ScreenShake> shake = ScreenShake::GetInstance()) shake->Stop();
}
void HideColor() {
  if (const Ref<ColorLayer> layer = ColorLayer::GetInstance()) layer->Hide();
}

class FillColor : public InstantTask {
 public:
  bool isChange = false;  // from the first colour to the second; otherwise the first at once
  std::string from = "0,0,0,255", to = "255,255,255,255";
  float time = 0;
  ColorLayerType layerType = ColorLayerType::Top;

  void Run() override {
    const auto first = Parse(from), second = Parse(to);
    if (!first || !second) return UtilLog::LogError("not a colour of a lesson: {} {}", from, to);
    if (const Ref<ColorLayer> layer = ColorLayer::GetInstance())
      layer->Show(layerType, isChange, *first, *second, time);
  }
  static void Describe(engine::TypeInfo<FillColor>& type) { FIELDS(isChange, from, to, time, layerType); }

 private:
  static std::optional<Color> Parse(const std::string& text) {
    std::vector<float> parts;
    for (const std::string& part : engine::Text::Split(text, ","))
      if (const std::optional<float> value = engine::Text::ToFloat(part)) parts.push_back(*value / 255);
    if (parts.size() != 4) return std::nullopt;
    return Color{parts[0], parts[1], parts[2], parts[3]};
  }
};

class ShowScreenMask : public InstantTask {
 public:
  bool isTransparent = false;

  void Run() override { Stage::GetInstance()->ShowScreenMask(isTransparent); }
  static void Describe(engine::TypeInfo<ShowScreenMask>& type) { FIELDS(isTransparent); }
};

// The lobby

void ReturnToMainScreen() { View::UIFrame::UISceneManager::getInstance().GoBackMainScene(); }

void AllowDrag() {  // other screens and modes of the lobby hold it as well
  const bool isThere =
      View::UIFrame::UISceneManager::getInstance().CheckSceneIsShow(View::UIFrame::UISceneID::MAIN_SCENE_NEW);
  if (isThere && MainScenePanel::current) MainScenePanel::current->OpenDrag();
}
void LockDrag() {
  if (!MainScenePanel::current) return UtilLog::LogError("LockDragMainScene,but MainScenePanel is null");
  MainScenePanel::current->CloseDrag();
  Holds::Add(&AllowDrag);
}

class MoveMainScene : public InstantTask {
 public:
  float Amount = 0;  // only travels with the file

  void Run() override {
    if (MainScenePanel::current) MainScenePanel::current->SetCameraPosition2Right();
  }
  static void Describe(engine::TypeInfo<MoveMainScene>& type) { FIELDS(Amount); }
};

// The awaited object cannot be scrolled away.
struct HeldItem {
  Ref<engine::DragScrollView> drag;
};
void ReleaseTrigger() {
  const auto drag = std::exchange(engine::Services::Get<HeldItem>().drag, nullptr);
  if (drag) drag->SetEnabled(true);
}
void HoldTrigger() {
  const Ref<SceneObject> trigger = GuideRound::GetCurrTriggerObj();
  const Ref<engine::DragScrollView> drag = trigger ? trigger->Get<engine::DragScrollView>() : nullptr;
  if (!drag) return;
  ReleaseTrigger();
  drag->SetEnabled(false);
  engine::Services::Get<HeldItem>().drag = drag;
}

template <void (*Function)()>
class WorldTask : public InstantTask {
 public:
  void Run() override { Function(); }
  static void Describe(engine::TypeInfo<WorldTask>& type) {}
};

class OpenStoreScore : public GuideTask {
 public:
  void OnExecute() override {
    if (!UIStoreScore::IsCanShow()) return EndAction(true);
    UIStoreScore::Show4Call();
    isCheck_ = false;
  }
  void OnUpdate() override {
    if (std::exchange(isCheck_, true) && !GUtilUISuper::getUI<UIStoreScore>()) EndAction(true);
  }
  static void Describe(engine::TypeInfo<OpenStoreScore>& type) {}

 private:
  bool isCheck_ = false;  // since an earlier step
};

// Fetches the tutorial's letter.
class SendMsg2SpecialMail : public GuideTask {
 public:
  void OnExecute() override {
    idleSteps_ = 0;
    Data::Entity::UserInfoHelper::RequstFakeMail({this, [this] { EndAction(true); }});
  }
  // A refusal ends the requests without a word.
  void OnUpdate() override {
    constexpr int kPatience = 15;
    idleSteps_ = Data::NetIO::ProtocolManager::GetInstance().IsAngNormalMsgNotHandled() ? 0 : idleSteps_ + 1;
    if (idleSteps_ > kPatience) EndAction(true);
  }
  static void Describe(engine::TypeInfo<SendMsg2SpecialMail>& type) {}

 private:
  int idleSteps_ = 0;
};

void HoldLoading() { PreLoadingComp::SetAllowUnload(false); }
void LetLoadingEnd() { PreLoadingComp::SetAllowUnload(true); }

class PreloadingScreenToggle : public InstantTask {
 public:
  bool isAllowPrelaodingUnload = false;

  void Run() override { isAllowPrelaodingUnload ? Free<&LetLoadingEnd>() : Hold<&HoldLoading, &LetLoadingEnd>(); }
  static void Describe(engine::TypeInfo<PreloadingScreenToggle>& type) { FIELDS(isAllowPrelaodingUnload); }
};

// Waiting, and what developers read

class DelayTime : public GuideTask {
 public:
  float delaytime = 0;  // seconds, without those in which the battle is paused

  void OnExecute() override {
    passedtime_ = 0;
    isCounting_ = false;
  }
  void OnUpdate() override {
    if (std::exchange(isCounting_, true) && !PausePool::AllPaused()) passedtime_ += engine::Time::Delta();
    if (passedtime_ > delaytime) EndAction(true);
  }
  static void Describe(engine::TypeInfo<DelayTime>& type) { FIELDS(delaytime); }

 private:
  float passedtime_ = 0;
  bool isCounting_ = false;  // since the step after the first
};

class DebugText : public InstantTask {
 public:
  std::string debugInfo;
  bool isPrintAsError = false;

  void Run() override {
    if (isPrintAsError)
      engine::Log::Error("{}", debugInfo);
    else
      engine::Log::Info("{}", debugInfo);
  }
  static void Describe(engine::TypeInfo<DebugText>& type) { FIELDS(debugInfo, isPrintAsError); }
};

// These three do nothing by themselves. The first two once moved a role, which a line and RoleOut do today.

void DoNothing() {}

class C_roleIn : public InstantTask {
 public:
  int roleIdx = 0;

  void Run() override {}
  static void Describe(engine::TypeInfo<C_roleIn>& type) { FIELDS(roleIdx); }
};

class C_roleOut : public InstantTask {
 public:
  int roleIdx = 0;

  void Run() override {}
  void RoleOut() {
    const auto& roles = lessonTree()->claimInfo.role;
    const bool isKnown = roleIdx >= 0 && roleIdx < std::ssize(roles);
    if (isKnown)
      Stage::GetInstance()->conversationMngr->RoleOut(roles[roleIdx]);
    else
      engine::Log::Error(" roleSpeak配置错误，claimInfo中  找不到:{}", roleIdx);
    EndAction(isKnown);
  }
  static void Describe(engine::TypeInfo<C_roleOut>& type) {
    FIELDS(roleIdx);
    METHODS(RoleOut);
  }
};

}  // namespace

void AddWorldTasks(engine::TypeRegistry& types) {
  types.Add<PlayBGM>("Tolvane.Mirel.Guide.PlayBGM");
  types.Add<StopBGM>("Tolvane.Mirel.Guide.StopBGM");
  types.Add<PlaySndEff>("Tolvane.Mirel.Guide.PlaySndEff");
  types.Add<PlayVideo>("Tolvane.Mirel.Guide.PlayVideo");

  types.Add<WorldTask<&StartShake>>("Tolvane.Mirel.Guide.ScreenShakeStart");
  types.Add<WorldTask<&StopShake>>("Tolvane.Mirel.Guide.ScreenShakeStop");
  types.Add<FillColor>("Tolvane.Mirel.Guide.FillColor");
  types.Add<WorldTask<&HideColor>>("Tolvane.Mirel.Guide.HideColor");
  types.Add<ShowScreenMask>("Tolvane.Mirel.Guide.ShowScreenMask");

  types.Add<WorldTask<&ReturnToMainScreen>>("Tolvane.Mirel.Guide.ReturnMainScene");
  types.Add<WorldTask<&LockDrag>>("Tolvane.Mirel.Guide.LockDragMainScene");
  types.Add<MoveMainScene>("Tolvane.Mirel.Guide.MoveMainScene");
  types.Add<WorldTask<&Hold<&HoldTrigger, &ReleaseTrigger>>>("Tolvane.Mirel.Guide.TryDisableUITriggerDragScrollView");
  types.Add<WorldTask<&Free<&ReleaseTrigger>>>("Tolvane.Mirel.Guide.TryEnableUITriggerDragScrollView");
  types.Add<OpenStoreScore>("Tolvane.Mirel.Guide.OpenStoreScore");
  types.Add<SendMsg2SpecialMail>("Tolvane.Mirel.Guide.SendMsg2SpecialMail");
  types.Add<PreloadingScreenToggle>("Tolvane.Mirel.Guide.PreloadingScreenToggle");

  types.Add<DelayTime>("Tolvane.Mirel.Guide.DelayTime");
  types.Add<DebugText>("Tolvane.Mirel.Guide.DebugText");
  types.Add<WorldTask<&DoNothing>>("Tolvane.Mirel.Guide.NextRound");
  types.Add<C_roleIn>("Tolvane.Mirel.Guide.C_roleIn");
  types.Add<C_roleOut>("Tolvane.Mirel.Guide.C_roleOut");
}

}  // namespace Tolvane::Mirel::Guide
