#include "ui/items/RoleExpTips.h"

#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void RoleExpTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  ResTips::OpenPanel(std::move(data), target);
  SetText(levelLabel, StaticText("CurrentLevel") + Grouped(CurrentPlayer().Level()));
  SetText(limitExpLabel, StaticText("LevelUpNeedExp") + Grouped(CurrentPlayer().Exp()));
}

void RoleExpTips::Describe(engine::TypeInfo<RoleExpTips>& type) { FIELDS(levelLabel, limitExpLabel); }

}  // namespace Tolvane::Mirel::View::Panel
