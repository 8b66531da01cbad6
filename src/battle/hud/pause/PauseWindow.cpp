#include "battle/hud/pause/PauseWindow.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/units/MngrData.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "core/GlobalErrorCode.h"
#include "core/PausePool.h"
#include "engine/audio/AudioMixer.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

using Mirel::Playmode::PlayModeMngr;
using ScreenTools::Alert;
using ScreenTools::StaticText;

constexpr float kNameSeconds = 0.3f;

// Earlier buttons travel further.
float ExtraWay(size_t index, size_t count) {
  constexpr float kStep = 20;
  return kStep * static_cast<float>(count - index);
}

}  // namespace

void PauseWindow::StoreLayout(const std::vector<std::string>& sArg) {
  const std::optional<int> number = sArg.empty() ? std::nullopt : engine::Text::ToInt(sArg.front());
  if (number) MngrData::instance().SetUIBattleSkillType(static_cast<MngrData::UIBattleSkillTypeEnum>(*number));
}

const TypeCsvInstance* PauseWindow::CurrentLevel() {
  const auto* mode = PlayModeMngr::CurrentMode();
  return mode ? GameTables().GetInstance(mode->GetInstanceID()) : nullptr;
}

Ref<UIAlert> PauseWindow::AskToRestart(Function yes, Function no) {
  return Alert(StaticText(GlobalErrorCode::BATTLE_RESTART_TITLE), StaticText(GlobalErrorCode::BATTLE_RESTART_CONTENT),
               std::move(yes), std::move(no));
}

Ref<UIAlert> PauseWindow::AskToQuit(Function yes, Function no) {
  return Alert(StaticText(GlobalErrorCode::BATTLE_QUIT_TITLE), StaticText(GlobalErrorCode::BATTLE_QUIT_CONTENT),
               std::move(yes), std::move(no));
}

// The play mode lifts the pause once the server has agreed.
void PauseWindow::Restart() {
  if (auto* mode = PlayModeMngr::CurrentMode()) mode->OnCombatRestart();
}

bool PauseWindow::CanQuit() {
  using enum Mirel::Playmode::PlayModeState;
  const auto* mode = PlayModeMngr::CurrentMode();
  return mode && (mode->GetState() == PreCombat || mode->GetState() == CoreCombat);
}

// The exit lifts the pause, and with it the silence, so the sound is switched off afterwards. A battle that has been
// decided behind the question goes on to its settlement.
void PauseWindow::Quit() {
  if (!CanQuit()) return PausePool::ResumeButton();
  PlayModeMngr::CurrentMode()->OnCombatExit();
  engine::AudioMixer::Instance().SetListenerPaused(true);
}

void PauseWindow::ShowLevelName(std::string_view label) const {
  const TypeCsvInstance* level = CurrentLevel();
  Hud::SetText(Part<engine::Label>(label), level ? GameTables().GetName(level->instance_name) : "");
  Hud::FadeIn(Part<engine::Label>(label), kNameSeconds);
}

void PauseWindow::Slide(const Ref<SceneObject>& object, float up, float seconds, size_t turn, engine::Curve curve) {
  if (!object) return;
  const auto tween = engine::TweenPosition::Begin(object, seconds, object->LocalPosition() + Vec3(0, up, 0));
  tween->delay = kStagger * static_cast<float>(turn);
  tween->curve = std::move(curve);
}

void PauseWindow::RiseIn(Paths buttons, float distance, float seconds) const {
  for (size_t i = 0; i < buttons.size(); ++i) {
    const Ref<SceneObject> button = Part(buttons[i]);
    const float way = distance + ExtraWay(i, buttons.size());
    Hud::SetPosition(button, Hud::PositionOf(button) - Vec3(0, way, 0));
    Slide(button, way, seconds, i);
    Hud::FadeIn(Part<engine::Widget>(buttons[i]), kQuick, kStagger * static_cast<float>(i));
  }
}

void PauseWindow::RiseOut(Paths buttons) const {
  constexpr float kDistance = 50;
  for (size_t i = 0; i < buttons.size(); ++i) {
    const Ref<SceneObject> button = Part(buttons[i]);
    if (!button) continue;
    Slide(button, kDistance + ExtraWay(i, buttons.size()), kQuick, i);
    engine::TweenAlpha::Begin(button, kQuick, 0)->delay = kStagger * static_cast<float>(i);
  }
}

void PauseWindow::DropOut(Paths buttons) const {
  for (size_t i = 0; i < buttons.size(); ++i) Slide(Part(buttons[i]), -kDrop, kSlow, i, SwingBack());
}

void PauseWindow::FadeOut(std::string_view name, Ref<SceneObject> last, size_t buttons) {
  engine::TweenAlpha::Begin(Part(name), kNameSeconds, 0);
  const float seconds = kStagger * static_cast<float>(buttons - 1) + kQuick;
  engine::TweenAlpha::Begin(last ? last : Owner(), seconds, 0)->onFinished.Add({this, &PauseWindow::destroy});
}

}  // namespace Tolvane
