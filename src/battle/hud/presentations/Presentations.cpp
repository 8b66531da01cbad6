#include "battle/hud/presentations/Presentations.h"

#include "audio/CharacterVoice.h"
#include "battle/hud/status/UIBattleMission.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "ui/widgets/SceneDecor.h"

namespace Tolvane {

// GameBeginAnimPanel

void GameBeginAnimPanel::ShowTask() {
  Hud::SetText(infoLabel, UIBattleMission::formatLabelType() + UIBattleMission::formatLabelInfo());
}

void GameBeginAnimPanel::Describe(engine::TypeInfo<GameBeginAnimPanel>& type) {
  FIELDS(infoLabel);
  METHODS(ShowTask, FinishAnimation);
}

// BossEnter

void BossEnter::Awake() {
  UIPanelSingle::Awake();
  if (effectSourc) effect_ = engine::AddChild(Owner(), effectSourc);
}

void BossEnter::OpenPanel(int64_t, Function onCloseEvent) {
  constexpr int kDepth = 4000, kSortingOrder = 100;
  constexpr float kSeconds = 3;
  UIPanelSingle::OpenPanel(nullptr);  // only an open panel can be closed
  onCloseEvent_ = std::move(onCloseEvent);
  Hud::Replay(effect_);
  if (const Ref<engine::Panel> panel = Owner()->Get<engine::Panel>()) {
    panel->SetDepth(kDepth);
    panel->SetSortingOrder(kSortingOrder);
  }
  SortParticles(Owner(), kSortingOrder + 1);
  CallLater("CloseBanner", kSeconds);
}

void BossEnter::OnDisable() {
  UIPanelSingle::OnDisable();
  std::exchange(onCloseEvent_, {})();
}

void BossEnter::Describe(engine::TypeInfo<BossEnter>& type) {
  FIELDS(effectSourc);
  type.Method("CloseBanner", static_cast<void (BossEnter::*)()>(&BossEnter::ClosePanel));
}

// GameOver

void GameOver::Awake() {
  constexpr int kParticleOrder = 2;
  clearAnimation_ = Owner()->Child(0);
  failAnimation_ = Owner()->Child(1);
  SortParticles(clearAnimation_, kParticleOrder);
}

void GameOver::ShowClear() {
  using Mirel::Core::Manager::Audio::CharacterVoice;
  constexpr int64_t kAnnouncer = 10010001;  // a servant, whoever has fought
  Show(true);
  CharacterVoice::GetInstance().PlayCV(kAnnouncer, CharacterVoice::CVEventType::CV_TYPE_VICTORY, -1, -1, false, false);
}

void GameOver::Show(bool success) {
  constexpr float kLongestSeconds = 3;
  isSuccess = success;
  Hud::Show(clearAnimation_, success);
  Hud::Show(failAnimation_, !success);
  CallLater("EndOverdue", kLongestSeconds);
}

void GameOver::EndOverdue() {
  engine::Log::Error("{} has no clip that ends it with FinishAnimation", Owner()->Name());
  Disactive();
}

void GameOver::Describe(engine::TypeInfo<GameOver>& type) { METHODS(ShowClear, ShowFail, Disactive, EndOverdue); }

void FinishGameOver::FinishAnimation() {
  if (GameOver) GameOver->Disactive();
}

void FinishGameOver::Describe(engine::TypeInfo<FinishGameOver>& type) {
  FIELDS(GameOver);
  METHODS(FinishAnimation);
}

void FlipFinish::Describe(engine::TypeInfo<FlipFinish>& type) {
  FIELDS(onFlipFinish, onFlipBackFinish);
  METHODS(OnFlipFinishEvent, OnFlipBackFinishEvent);
}

}  // namespace Tolvane
