#include "battle/fx/SkillAnimManager.h"

#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "audio/CharacterVoice.h"
#include "audio/SkillCutIn.h"
#include "battle/fx/camera/CallSkillAnimUnit.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/AssetsUtils.h"
#include "battle/units/Hierarchy.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "core/GUtilListener.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/render/Camera.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::AudioManager;
using Mirel::Core::Manager::Audio::CharacterVoice;
using Mirel::Level::Battle2DUIManager;

constexpr int kAnySentence = -1, kSameSentence = -2;
constexpr float kSilenceAfterSkip = 0.3f;  // seconds, in which the first clause fades out

struct CutIn {
  const TypeCsvServant* currentServant = nullptr;

  int number = 0;  // counts the cut-ins
  Ref<SceneObject> model;
  bool isModelTemporary = false;  // it was not preloaded
  bool hidesHud = false;          // false if something else had hidden it
};
CutIn& State() { return engine::Services::Get<CutIn>(); }

std::string SerialIn(const std::string& servantPrefabName) {
  const auto parts = engine::Text::Split(servantPrefabName, "_");
  return parts.size() > 1 ? std::string(parts[1]) : "";
}

void SetEnabled(const Ref<engine::Camera>& camera, bool enabled) {
  if (camera) camera->SetEnabled(enabled);
}

void ShowStage(bool shown) {
  SetEnabled(Hierarchy::mainsceneCamera(), !shown);
  SetEnabled(Hierarchy::BattleUICamera(), !shown);
  SetEnabled(Hierarchy::callskillCamera(), shown);
  if (const Ref<SceneObject> stage = Hierarchy::callskillContainer()) stage->SetActive(shown);
}

// A boss shot hides the HUD as well, and shows it again by itself.
void HideHud() {
  State().hidesHud = !Battle2DUIManager::GetInstance().isHide();
  if (State().hidesHud) Battle2DUIManager::GetInstance().HideUI();
}

void PutModelAway() {
  const Ref<SceneObject> model = std::exchange(State().model, {});
  if (!model) return;
  Utils::MoveToFaraway(*model, true);
  if (State().isModelTemporary) engine::Destroy(model);
}

void Speak(int sentence, int clause) {
  if (const TypeCsvServant* servant = State().currentServant) {
    CharacterVoice::GetInstance().PlayCV(servant->ID, CharacterVoice::CVEventType::CV_TYPE_ULTIMATE_SKILL, sentence,
                                         clause, false, false);
  }
}

// Nothing else would ever end a cut-in that has no animation.
void EndInNextStep() {
  const auto end = [number = State().number] {
    if (State().number == number) SkillAnimManager::SwitchBackMainCamera(false);
  };
  GUtilListener::calledTime(end, 0);
}

}  // namespace

bool SkillAnimManager::IsPlaying() { return SkillCutIn::Current().isPlayingAnim; }
const std::string& SkillAnimManager::CurrentMobSerial() { return SkillCutIn::Current().mob_serial; }

void SkillAnimManager::SwitchToCallSkillCamera(const std::string& servantPrefabName) {
  if (SerialIn(servantPrefabName).empty()) return UtilLog::LogError("\"{}\" names no cut-in", servantPrefabName);
  Abort();
  SkillCutIn::Current() = {.isPlayingAnim = true, .mob_serial = SerialIn(servantPrefabName)};
  ++State().number;
  PausePool::PauseSkill();
  HideHud();
  ShowStage(true);
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_CUTSCENE);

  if (!LoadServantAnim(servantPrefabName)) EndInNextStep();
  BindCameraAnimation(servantPrefabName);
  FindOutServantFromPrefabName(servantPrefabName);
  PlayUltimateCV(false, false);
}

void SkillAnimManager::SwitchBackMainCamera(bool withSkip) {
  if (!IsPlaying()) return;
  PlayUltimateCV(true, withSkip);
  Abort();
}

void SkillAnimManager::Abort() {
  if (!IsPlaying()) return;
  PutModelAway();
  ShowStage(false);
  if (State().hidesHud) Battle2DUIManager::GetInstance().ShowUI();
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_BATTLE);
  PausePool::ResumeSkill();
  SkillCutIn::Current().isPlayingAnim = false;
}

bool SkillAnimManager::LoadServantAnim(const std::string& servantPrefabName) {
  const Ref<SceneObject> model = Utils::GetCallSkillServant(servantPrefabName);
  if (!model) return false;
  State().model = model;
  State().isModelTemporary = !model->Parent();
  model->SetParent(Hierarchy::callskillServantContainer(), false);

  const Ref<engine::Animator> animator = model->Get<engine::Animator>();
  const std::string state = SerialIn(servantPrefabName) + "_s_c_callskill";
  if (!animator || !animator->HasState(state) || !model->Get<CallSkillAnimUnit>()) return false;
  animator->Play(state);
  return true;
}

void SkillAnimManager::BindCameraAnimation(const std::string& servantPrefabName) {
  const Ref<SceneObject> cameras = Hierarchy::callskillCameraContainer();
  const Ref<engine::Animator> cameraAnimator = cameras ? cameras->Get<engine::Animator>() : nullptr;
  if (!cameraAnimator) return;
  cameraAnimator->SetController(AssetsManager::LoadResources<engine::AnimatorController>(
      AssetsUtils::GetCallSkillServantCameraAnimURL(servantPrefabName), AssetsManager::AssetsType::Mob));
  cameraAnimator->Rebind();
}

// The voice

const TypeCsvServant* SkillAnimManager::FindOutServantFromPrefabName(const std::string& servantPrefabName) {
  const TypeCsvServant*& found = State().currentServant;
  found = nullptr;
  const std::optional<int> serial = engine::Text::ToInt(SerialIn(servantPrefabName));
  if (!serial) {
    UtilLog::LogError("播放英灵播片声音错误：{}", servantPrefabName);
    return nullptr;
  }
  for (const TypeCsvServant* servant : GameTables().GetServantDictionary()) {
    const TypeCsvServantClient* client = GameTables().GetServantClient(servant->client_id);
    if (client && client->serial == *serial) return found = servant;
  }
  return nullptr;
}

void SkillAnimManager::PlayUltimateCV(bool isNextCall, bool stopLastWithFade) {
  ForceStopLastCV(stopLastWithFade);
  if (!isNextCall) return Speak(kAnySentence, 0);
  if (!stopLastWithFade) return Speak(kSameSentence, 1);
  if (const auto levels = Mirel::Playmode::PlayModeMngr::TryGetExistedInstance())
    levels->StartRoutine(PlayCVDelay(kSilenceAfterSkip));
}

void SkillAnimManager::ForceStopLastCV(bool useFade) {
  if (const TypeCsvServant* servant = State().currentServant)
    CharacterVoice::GetInstance().ForceStopCV(servant->ID, useFade);
}

engine::Routine SkillAnimManager::PlayCVDelay(float delayTime) {
  co_await engine::Seconds(delayTime);
  Speak(kSameSentence, 1);
}

}  // namespace Tolvane
