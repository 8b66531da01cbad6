#include "features/teams/TeamTools.h"

#include "battle/levels/BasicPlayMode.h"
#include "battle/levels/PlayModeMngr.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/Progress.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::TeamTools {

using namespace Mirel::Playmode;

BasicPlayMode* CurrentMode() { return dynamic_cast<BasicPlayMode*>(PlayModeMngr::CurrentMode()); }

std::string_view NameOf(ModeType type) {
  constexpr std::string_view kNames[] = {"basic",           "storyline",          "storylineLocalGuide", "guideStory",
                                         "daily",           "weaponDaily",        "expediton",           "challenge",
                                         "activity",        "activityChallenge",  "debugNormal",         "debugLocal",
                                         "debugExpedition", "activityAccelerate", "activityProgressLine"};
  static_assert(std::size(kNames) == static_cast<size_t>(ModeType::activityProgressLine) + 1);
  return kNames[static_cast<size_t>(type)];
}

std::string_view NameOf(PlayModeState state) {
  constexpr std::string_view kNames[] = {"Empty",   "ShowDetail", "SelectCard", "TryStart",      "LoadIn",
                                         "LoadOut", "PreCombat",  "CoreCombat", "PostCombatWin", "PostCombatLose"};
  static_assert(std::size(kNames) == static_cast<size_t>(PlayModeState::PostCombatLose) + 1);
  return kNames[static_cast<size_t>(state)];
}

namespace {

// Its id is the level's.
struct LevelData : Mirel::View::Panel::UIDataBase {
  explicit LevelData(std::shared_ptr<IPlayMode> mode) : UIDataBase(mode->GetInstanceID()), mode(std::move(mode)) {}

  std::shared_ptr<IPlayMode> mode;
};

}  // namespace

void RememberLevel() {
  Mirel::View::UIFrame::UISceneManager::getInstance().GetCurrentUISceneState()->SceneArgs =
      std::make_shared<LevelData>(PlayModeMngr::GetInstance().currPlayMode);
}

// A mode that still has its level also has what the player has chosen for it, such as a festival's buff.
void ReturnToLevel(const Mirel::View::Panel::UIDataPtr& data) {
  const auto left = std::dynamic_pointer_cast<LevelData>(data);
  if (!left) return;
  std::shared_ptr<IPlayMode>& mode = PlayModeMngr::GetInstance().currPlayMode;
  const bool isCurrent = mode == left->mode && mode->GetInstanceID() == left->id;
  mode = left->mode;
  if (mode->GetInstanceID() != left->id) mode->Renew(left->id);
  mode->OnShowDetailBegin();
  if (isCurrent) return;
  const bool isCounted = CurrentUser().GetProgress().GetLevelByID(left->id);  // not on the expedition
  if (isCounted)
    engine::ViewModelContainer::Current().Find<ProgressSystemManagerViewModel>()->SelectlLevelByID(left->id);
  // A festival's level has its own currency.
  if (const auto bar = Mirel::View::Panel::ResBarPanelController::current) bar->UpdatePanel();
}

namespace {

ActionResult CheckStart(const BasicPlayMode& mode) {
  const ActionResult result = mode.IsAble2BeginGame();
  if (result == ActionResult::playmodeStateCondFail)
    UtilLog::LogError("mode 状态机异常 mode state={}", NameOf(mode.GetState()));
  return result;
}

}  // namespace

bool IsReadyToFight(const BasicPlayMode& mode) {
  const ActionResult result = CheckStart(mode);
  return result != ActionResult::playmodeStateCondFail && result != ActionResult::heroHpEquals0 &&
         result != ActionResult::svSelectCondFail;
}

void TellWhyNotToFight(const BasicPlayMode& mode) {
  const ActionResult result = CheckStart(mode);
  if (result == ActionResult::heroHpEquals0) ScreenTools::Warn(GlobalErrorCode::BATTLE_HP_IS_0);
  if (result == ActionResult::svSelectCondFail) ScreenTools::Warn(GlobalErrorCode::BATTLE_NEED_SELECT_SV);
}

}  // namespace Tolvane::TeamTools
