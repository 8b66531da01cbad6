// The best teams of a level, which fade in one after the other. No screen opens it.
#pragma once

#include <memory>
#include <vector>

#include "ui/framework/panels/UIPanelBase.h"

namespace rankmod {
class LevelRank;
class RoleBattleInfo;
}  // namespace rankmod

namespace Tolvane {
struct GUtilListenerEvent;
}

namespace Tolvane::Mirel::View::Panel {

class UIWinTeamInfo : public UIPanelBase {
 public:
  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void close() { ClosePanel({}); }
  void initData();
  void initDataHD(const GUtilListenerEvent& sEventData);

  std::vector<Ref<SceneObject>> _itemView;  // a row for each player
  Ref<SceneObject> _itemDefault;            // the row that they are copies of
  std::shared_ptr<rankmod::LevelRank> _data;

  static void Describe(engine::TypeInfo<UIWinTeamInfo>& type);

 private:
  void init();
  void clearView();
  void showView();
  void ShowTeam(const Ref<SceneObject>& row, const rankmod::RoleBattleInfo& player, float delay);
};

}  // namespace Tolvane::Mirel::View::Panel
