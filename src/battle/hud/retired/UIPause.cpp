#include "battle/hud/retired/UIPause.h"

#include "audio/AudioManager.h"
#include "battle/hud/LogView.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/units/MngrData.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/ui/Sprite.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

using engine::Sprite;
using Mirel::Core::Manager::Audio::AudioManager;

constexpr const char* kButtons[] = {"Center/btnContinue", "Center/btnReset", "Center/btnBack"};
constexpr const char* kSwitches[] = {"BottomLeft/btnMusic", "BottomLeft/btnSound", "BottomLeft/btnSkillAnim"};
constexpr const char* kLevelName = "Center/labelName";

}  // namespace

void UIPause::Start() {
  PauseWindow::Start();
  drawText();
  ShowLevelName(kLevelName);
}

void UIPause::drawText() const {
  const AudioManager& audio = AudioManager::GetInstance();
  Hud::SetSpriteName(Part<Sprite>("BottomLeft/btnMusic/icon"),
                     audio.MusicVolume() > 0 ? "Icon_Pause_Music" : "Icon_Pause_Music_Closed");
  Hud::SetSpriteName(Part<Sprite>("BottomLeft/btnSound/icon"),
                     audio.SoundVolume() > 0 ? "Icon_Pause_Effect" : "Icon_Pause_Effect_Closed");
  Hud::SetTint(Part<Sprite>("BottomLeft/btnSkillAnim/icon"),
               MngrData::instance().IsSkillAnimShow() ? Kit::kWhite : Kit::kRose);
}

void UIPause::animShow() {
  constexpr float kButtonWay = 50;
  if (isDestroy_) return;
  RiseIn(kButtons, kButtonWay, kQuick);
  for (size_t turn = 0; const char* path : kSwitches) {
    Hud::SetPosition(Part(path), Hud::PositionOf(Part(path)) - Vec3(0, kDrop, 0));
    Slide(Part(path), kDrop, kSlow, turn++, Overshoot());
  }
}

void UIPause::animClose() {
  if (!BeginClosing()) return;
  RiseOut(kButtons);
  DropOut(kSwitches);
  FadeOut(kLevelName, Part("Center/back"), std::size(kButtons));
}

void UIPause::btnContinue() {
  PausePool::ResumeButton();
  animClose();
}

void UIPause::btnReset() {
  if (AskToRestart(&Restart, &noHD)) animClose();
}

void UIPause::btnBack() {
  if (AskToQuit(&Quit, &noHD)) animClose();
}

void UIPause::btnMusic() {
  AudioManager& audio = AudioManager::GetInstance();
  audio.SetMusicVolume(audio.MusicVolume() > 0 ? 0 : AudioManager::MAX_MUSIC_VOL);
  drawText();
}

void UIPause::btnSound() {
  AudioManager& audio = AudioManager::GetInstance();
  audio.SetSoundVolume(audio.SoundVolume() > 0 ? 0 : AudioManager::MAX_SOUND_VOL);
  drawText();
}

void UIPause::btnSkillAnim() {
  MngrData::instance().SetIsSkillAnimShow(!MngrData::instance().IsSkillAnimShow());
  drawText();
}

void UIPause::btnSkill(const std::vector<std::string>& sArg) {
  const Ref<UIBattleSkill> skills = getUI<UIBattleSkill>();
  if (!skills) return;
  skills->destroy();
  StoreLayout(sArg);
  UIBattleSkill::RESET_FOR_PAUSE() = true;  // the new window marks the first weapon, so the hero has to take it
  UIBattleSkill::Open();
}

void UIPause::btnLog() {
  const auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  if (!mode || mode->GetModeType() != Mirel::Playmode::ModeType::debugNormal) {
    LogView::ToggleExistedView();
    return UtilLog::Log("do toggle");
  }
  isShowLog_ = !isShowLog_;
  LogView::SetShown(Owner()->Parent(), isShowLog_);
}

void UIPause::Describe(engine::TypeInfo<UIPause>& type) {
  METHODS(btnContinue, btnReset, btnBack, btnMusic, btnSound, btnSkillAnim, btnSkill, btnLog);
}

}  // namespace Tolvane
