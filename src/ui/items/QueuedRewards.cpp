#include "ui/items/QueuedRewards.h"

#include "audio/AudioManager.h"
#include "core/GlobalObjects.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/DateTime.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/items/ChapterLevelUpPanel.h"

namespace Tolvane {

using namespace Mirel::View::Panel;
using Mirel::Core::Manager::Audio::AudioManager;

void QueuedRewards::showLevelUp(int BeforeLv, int AfterLv, int StaminaBefore, int StaminaAfter) {
  UtilLog::Log("showLevelUp{}AfterLv{}", BeforeLv, AfterLv);
  MngrAntMethod::instance()->AddAnt(
      std::make_shared<IMngrAntMethod_ShowLevelUP>(BeforeLv, AfterLv, StaminaBefore, StaminaAfter));
}

bool QueuedRewards::IMngrAntMethod_ShowAward::IsDoneOver() const { return !GetAwardsPanel::IsShown(); }
void QueuedRewards::IMngrAntMethod_ShowAward::Done() {
  if (const auto panel = GetAwardsPanel::GetInstance()) panel->OpenPanel(dataList, onCloseEvent, levelUp);
}

void QueuedRewards::IMngrAntMethod_ShowLevelUP::Done() {
  const Ref<ChapterLevelUpPanel> panel = GlobalObjects::MainUIRoot ? ChapterLevelUpPanel::GetInstance() : nullptr;
  if (!panel) return;
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_DRAW);
  view = panel->Owner();
  panel->OpenPanel(BeforeLv, AfterLv, StaminaBefore, StaminaAfter, [](Ref<ChapterLevelUpPanel>) {
    AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_NORMALUI);
  });
  UtilLog::LogWarning("升级动画{}", engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy-MM-dd HH:mm:ss"));
  if (AfterLv == CurrentPlayer().Level()) {  // of several in a row the last one
    using namespace Mirel::Guide::Event;
    Framework::Event::EventEngine::FireEvent_UIGuide(GuideUIEvent(UIEvtType::LevelUP, ""));
  }
}

}  // namespace Tolvane
