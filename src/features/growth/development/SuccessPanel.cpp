#include "features/growth/development/SuccessPanel.h"

#include "audio/AudioManager.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Controls.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

using Core::Manager::Audio::AudioManager;

void SuccessPanel::Awake() {
  constexpr int kAboveInterface = 10;
  UIPanelSingle::Awake();
  ScreenTools::OnClick(closeButton, {this, &SuccessPanel::Close});
  if (!effSource) return;
  eff = engine::AddChild(Owner(), effSource);
  eff->SetLocalPosition({});
  for (const auto& renderer : eff->GetAllInChildren<engine::Renderer>(true)) renderer->SetSortingOrder(kAboveInterface);
}

void SuccessPanel::Celebrate(Function onClose) {
  constexpr int64_t kFanfare = 99120100387;
  onCloseEvent = std::move(onClose);
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_DRAW);
  AudioManager::PlaySound(kFanfare);
  OpenPanel(nullptr);
  ScreenTools::Hide(eff);  // so that it plays from its start
  ScreenTools::Show(eff);
}

void SuccessPanel::Close() {
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_NORMALUI);
  ClosePanel({});
}

void SuccessPanel::ClosePanel(Function callback) {
  UIPanelSingle::ClosePanel(std::move(callback));
  std::exchange(onCloseEvent, {})();
}

void SuccessPanel::Describe(engine::TypeInfo<SuccessPanel>& type) {
  FIELDS(closeButton);
  OPTIONALS(effSource);
}

}  // namespace Tolvane::Mirel::View::Panel
