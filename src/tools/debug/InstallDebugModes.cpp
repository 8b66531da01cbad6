// The hooks by which the game reaches the developers' play modes and panels.
#include "battle/levels/PlayModeMngr.h"
#include "engine/core/Services.h"
#include "engine/input/Input.h"
#include "features/chapters/detail/SelectLevelDetail.h"
#include "features/lobby/UnlockNotificationPanel.h"
#include "features/teams/selection/SelectCardsController.h"
#include "tools/debug/battle/DebugNormalMode.h"
#include "tools/debug/expedition/CoreLevelSvCtrl.h"
#include "tools/debug/expedition/DebugExpeditionMode.h"
#include "tools/debug/tests/QuickDrawPanel.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/ArticleData.h"

namespace Tolvane {

using namespace Mirel::Playmode;
using namespace Mirel::View::Panel;

namespace {

std::shared_ptr<IPlayMode> MakeDebugMode(ModeType kind) {
  if (kind == ModeType::debugNormal) return std::make_shared<DebugNormalMode>();
  if (kind == ModeType::debugLocal) return std::make_shared<DebugLocalMode>();
  if (kind == ModeType::debugExpedition) return std::make_shared<DebugExpeditionMode>();
  return nullptr;
}

void OpenPanelByKey() {
  using engine::Input, engine::KeyCode;
  if (Input::KeyUp(KeyCode::Space)) {
    if (const auto draws = QuickDrawPanel::GetInstance()) draws->OpenPanel(nullptr);
  }
  if (Input::KeyUp(KeyCode::A)) {
    if (const auto notice = UnlockNotificationPanel::GetInstance()) notice->OpenPanel({"提示文字,"}, {}, {});
  }
  if (Input::KeyUp(KeyCode::H))
    ScreenTools::GoTo(Mirel::View::UIFrame::UISceneID::SELECT_FASHION_SCENE, std::make_shared<ClothUIData>(70000002));
}

}  // namespace

void InstallDebugModes() {
  PlayModeDebugHooks::Instance().makeMode = &MakeDebugMode;
  engine::Services::Get<TeamDebugHooks>().SetSelect = [](const auto& weapons, const auto& servants) {
    if (const auto panel = CoreLevelSvCtrl::GetInstance()) panel->SetSelect(weapons, servants);
  };
  engine::Services::Get<LevelDetailDebugHooks>().OnUpdate = &OpenPanelByKey;
}

}  // namespace Tolvane
