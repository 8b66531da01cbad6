#include "battle/hud/pause/UIBattlePausePage.h"

#include "audio/AudioManager.h"
#include "battle/hud/pause/PauseWindow.h"
#include "battle/units/MngrData.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::AudioManager;

constexpr float kPageSeconds = 0.3f;

Color ChoiceColor(bool isChosen) { return isChosen ? Kit::kCream : Kit::kMist; }
bool IsOn(const std::vector<std::string>& sArg) { return sArg.empty() || sArg.front() != "0"; }

}  // namespace

// UIBattlePausePage

void UIBattlePausePage::animPageShow() {
  if (const auto tilt = Owner()->Get<engine::TweenRotation>()) tilt->SetEnabled(false);
  Owner()->SetLocalPosition({0, -600, 0});
  Owner()->SetLocalEulerAngles(Vec3(0));
  engine::TweenPosition::Begin(Owner(), kPageSeconds, Vec3(0));
  Hud::FadeIn(Owner()->Get<engine::Widget>(), kPageSeconds);
  Owner()->SetActive(true);
}

void UIBattlePausePage::animPageClose() {
  engine::TweenPosition::Begin(Owner(), kPageSeconds, {0, 600, 100});
  engine::TweenRotation::Begin(Owner(), kPageSeconds, {45, 0, 0});
  engine::TweenAlpha::Begin(Owner(), kPageSeconds, 0);
}

void UIBattlePausePage::destroy() {
  if (BeginClosing()) engine::Destroy(this);
}

// UIBattlePausePageControl

void UIBattlePausePageControl::Start() {
  UIBattlePausePage::Start();
  drawView();
}

void UIBattlePausePageControl::btnSkill(const std::vector<std::string>& sArg) {
  PauseWindow::StoreLayout(sArg);
  drawView();
}

void UIBattlePausePageControl::drawView() const {
  constexpr int kOfferedLayouts = 2;
  constexpr Vec3 kOutOfSight{-1000, 0, 0};
  const auto chosen = static_cast<int>(MngrData::instance().UIBattleSkillType());
  for (int layout = 0; layout < kOfferedLayouts; ++layout) {
    const Ref<SceneObject> button = Part(fmt::format("btnSkill_{}", layout));
    if (!button) continue;
    Hud::SetSpriteName(Hud::Child<engine::Sprite>(button, "back"),
                       layout == chosen ? "Framen_Control_Pitch" : "Framen_Control_Normal");
    for (const auto& label : button->GetAllInChildren<engine::Label>()) label->SetTint(ChoiceColor(layout == chosen));
  }
  const Ref<SceneObject> marked = Part(fmt::format("btnSkill_{}", chosen));
  Hud::SetPosition(Part("btnSkillSelect"), marked ? marked->LocalPosition() : kOutOfSight);
}

void UIBattlePausePageControl::Describe(engine::TypeInfo<UIBattlePausePageControl>& type) { METHODS(btnSkill); }

// UIBattlePausePageSystem

void UIBattlePausePageSystem::Start() {
  UIBattlePausePage::Start();
  const auto sliderAt = [this](const char* path, float volume) {
    const Ref<engine::Slider> slider = Part<engine::Slider>(path);
    if (!slider) return slider;
    slider->SetValue(volume);
    // Signing out, or the end of the program, does not close the page.
    engine::EventListener::Get(slider->Owner())->onPress += {this, [this](Ref<SceneObject>, bool isPressed) {
                                                               if (!isPressed) save();
                                                             }};
    return slider;
  };
  const AudioManager& audio = AudioManager::GetInstance();
  sound_ = sliderAt("scrollSound/sliderSound", audio.SoundVolume());
  music_ = sliderAt("scrollMusic/sliderMusic", audio.MusicVolume());
  voice_ = sliderAt("scrollCV/sliderCV", audio.CharacterVoiceVolume());
  drawLabel();
}

void UIBattlePausePageSystem::ApplyVolumes() const {
  AudioManager& audio = AudioManager::GetInstance();
  if (sound_) audio.SetSoundVolume(sound_->Value());
  if (music_) audio.SetMusicVolume(music_->Value());
  if (voice_) audio.SetCharacterVoiceVolume(voice_->Value());
}

void UIBattlePausePageSystem::save() const {
  if (!isStart_) return;
  ApplyVolumes();
  AudioManager::GetInstance().SaveVolumeSettings();
}

void UIBattlePausePageSystem::animPageClose() {
  UIBattlePausePage::animPageClose();
  save();
}

void UIBattlePausePageSystem::destroy() {
  save();
  UIBattlePausePage::destroy();
}

void UIBattlePausePageSystem::btnSkillAnim(const std::vector<std::string>& sArg) {
  MngrData::instance().SetIsSkillAnimShow(IsOn(sArg));
  drawLabel();
}

void UIBattlePausePageSystem::btnJoyStick(const std::vector<std::string>& sArg) {
  MngrData::instance().SetIsLockJoyStick(IsOn(sArg));
  drawLabel();
}

void UIBattlePausePageSystem::drawLabel() const {
  DrawSwitch("scrollSkillAnim", "btnSkillAnim", MngrData::instance().IsSkillAnimShow());
  DrawSwitch("scrollLockJoyStick", "btnJoyStick", MngrData::instance().IsLockJoyStick());
}

void UIBattlePausePageSystem::DrawSwitch(std::string_view row, std::string_view button, bool isOn) const {
  for (const bool meansOn : {false, true}) {
    const Ref<SceneObject> option = Part(fmt::format("{}/{}_{:d}", row, button, meansOn));
    Hud::SetTint(Hud::Child<engine::Label>(option, "label"), ChoiceColor(meansOn == isOn));
    if (meansOn == isOn) Hud::SetPosition(Hud::Child(Part(row), "btnSelect"), Hud::PositionOf(option));
  }
}

void UIBattlePausePageSystem::Describe(engine::TypeInfo<UIBattlePausePageSystem>& type) {
  METHODS(btnSkillAnim, btnJoyStick);
}

}  // namespace Tolvane
