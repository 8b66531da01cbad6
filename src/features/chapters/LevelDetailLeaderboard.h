// The level's leaderboard: who has won it best, and with which team.
#pragma once

#include <memory>

#include "core/GUtilListener.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace rankmod {
class LevelRank;
}

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::Data::NetIO {
class LevelRank;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// The opener sets the level first.
class LevelDetailLeaderboard : public UIPanelSingle {
 public:
  int64_t levelID = 0;

  void OpenPanel(UIDataPtr data) override;  // asks the server
  void UpdatePanel() override;
  void initDataHD(const GUtilListenerEvent& sEventData);  // the answer
  Function BackAction() override { return {this, &LevelDetailLeaderboard::Close}; }

  Ref<UIPanelSingleContainer> itemContainer;
  Ref<ButtonEx> closeButton;
  Ref<SceneObject> nobody;                                  // shows when there is no entry
  std::shared_ptr<const rankmod::LevelRank> levelRankData;  // null until the answer is there

  void Awake() override;
  static void Describe(engine::TypeInfo<LevelDetailLeaderboard>& type);

 private:
  void Close() { ClosePanel({}); }

  std::shared_ptr<Data::NetIO::LevelRank> request_;  // the latest
};

}  // namespace Tolvane::Mirel::View::Panel
