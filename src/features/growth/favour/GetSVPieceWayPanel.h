// Tells where the pieces of a servant are found. Its list of sources is folded away at first.
#pragma once

#include <vector>

#include "features/chapters/progress/ProgressSystemManager.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace engine {
class TweenPosition;
}

namespace Tolvane {

// On the object of that panel, which sweeps levels for pieces.
class ServantStarSweepView : public ProgressSystemManagerViewBase {
  void Bind(ProgressSystemManagerViewModel& vm) override;
};

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class LevelButtonItem;
struct LevelButtonItemData;
class UIPanelSingleContainer;

class GetSVPieceWayPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void OpenPanel(int64_t pieceId);
  void OpenPanelTest(const std::string& pieceId);
  Function BackAction() override { return {this, &GetSVPieceWayPanel::Close}; }
  void UpdatePanel() override;

  void OpenWayPanel();
  void CloseWayPanel() { Unfold(false); }
  void OnGotoWay(Ref<LevelButtonItem> row);
  void OnSweep(const SweepArgu& argu);
  void SweepSuccessful();

  Ref<SceneObject> iconContainer;
  Ref<engine::TweenPosition> detailTweener;  // lies where its `from` is while the list is folded, else where `to` is
  Ref<engine::Label> nameLabel, numLabel, topDescLabel, bottomDescLabel;
  Ref<ButtonEx> closeWayButton, openWayButton, closeButton;
  Ref<SceneObject> wayTweener;  // the list
  Ref<UIPanelSingleContainer> instanceContainer;
  Ref<ServantStarSweepView> servantStarSweepView;
  SweepArgu cacheSweepArgu;  // of the latest sweep
  std::vector<std::shared_ptr<LevelButtonItemData>> wayDataList;

  void Awake() override;
  static void Describe(engine::TypeInfo<GetSVPieceWayPanel>& type);

 private:
  void Close() { ClosePanel({}); }
  void Unfold(bool isOpen);
  void ShowItem();
  void ShowSources();

  int64_t pieceId_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
