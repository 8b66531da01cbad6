#include "features/growth/favour/StarUpSuccPanel.h"

#include <fmt/format.h>

#include "audio/AudioManager.h"
#include "audio/CharacterVoice.h"
#include "engine/ui/Panel.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/SceneDecor.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::AudioManager;
using Core::Manager::Audio::CharacterVoice;

void StarUpSuccPanel::Awake() {
  constexpr int kAboveWidgets = 10;
  UIPanelSingle::Awake();
  panel = Owner()->Get<engine::Panel>();
  OnClick(closeButton, {this, &StarUpSuccPanel::Close});
  eff = engine::AddChild(Owner(), effSource);
  SortParticles(eff, kAboveWidgets);
}

void StarUpSuccPanel::OpenPanel(int64_t servantId, int level, float _hpBefore, float _hpAfter, float _wgBefore,
                                float _wgAfter, float _wfBefore, float _wfAfter, float mgBefore, float mgAfter,
                                float mfBefore, float mfAfter, Function onClick) {
  constexpr int64_t kFanfare = 99120100387;
  UIPanelSingle::OpenPanel(nullptr);
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_DRAW);
  AudioManager::PlaySound(kFanfare);
  CharacterVoice::GetInstance().PlayCV(servantId, CharacterVoice::CVEventType::CV_TYPE_PROMOTE_STAR, -1, -1, false,
                                       false);
  const std::pair<Ref<engine::Label>, float> values[] = {
      {hp_b, _hpBefore}, {hp_f, _hpAfter}, {wg_b, _wgBefore}, {wg_f, _wgAfter}, {wf_b, _wfBefore},
      {wf_f, _wfAfter},  {mg_b, mgBefore}, {mg_f, mgAfter},   {mf_b, mfBefore}, {mf_f, mfAfter}};
  for (const auto& [label, value] : values) SetText(label, fmt::format("{}", value));
  const auto light = [](const std::vector<Ref<SceneObject>>& stars, int count) {
    for (int i = 0; i < std::ssize(stars); ++i) SetAlpha(stars[i]->Get<engine::Widget>(), i < count ? 1 : 0);
  };
  light(prevStars, level - 1);
  light(currentStars, level);
  Hide(eff);
  Show(eff);  // from the start
  OnClickEvent = std::move(onClick);
}

void StarUpSuccPanel::Close() {
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_NORMALUI);
  ClosePanel({});
}

void StarUpSuccPanel::ClosePanel(Function action) {
  UIPanelSingle::ClosePanel(std::move(action));
  std::exchange(OnClickEvent, {})();
}

void StarUpSuccPanel::Describe(engine::TypeInfo<StarUpSuccPanel>& type) {
  FIELDS(prevStars, currentStars, closeButton, hp_b, hp_f, wg_b, wg_f, wf_b, wf_f, mg_b, mg_f, mf_b, mf_f, effSource);
}

}  // namespace Tolvane::Mirel::View::Panel
