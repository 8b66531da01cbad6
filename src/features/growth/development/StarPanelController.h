// The growth screen's part "Star": what the next star takes, and what the present one gives.
#pragma once

#include "features/growth/development/HubPanel.h"

namespace Tolvane {

class CurrentServantStarInfoView;
class ServantDevelopMainInfoView;
struct TypeCsvServantStarInfo;
namespace Mirel::View::Panel {
class LoadUIPanelSingle;
}

class StarPanelController : public Mirel::View::Panel::HubPanel<Mirel::View::Panel::SingleServantEvent> {
 public:
  static inline Ref<StarPanelController> current;

  void UpdatePanel() override;
  void ShowPiece();
  void OpenGetSVPieceWayPanel(int64_t pieceId);  // tells where the pieces are found

  Ref<CurrentServantStarInfoView> view;
  Ref<ServantDevelopMainInfoView> servant;
  Ref<ButtonEx> StarUpButton, NoStarUpButton;  // the latter tells why not
  Ref<ButtonEx> goRecoveryButton;              // at the highest star, to the recycling shop
  Ref<SceneObject> stars;
  Ref<engine::Label> hp, wg, wf, mg, mf;  // how much each level adds: health, attack, defence, and both for magic
  Ref<engine::Sprite> itemIcon, itemRank;
  Ref<engine::Label> itemName, itemNum, itemLimit, gold;
  Ref<engine::ProgressBar> slider;
  Ref<SceneObject> bottom;
  Ref<Mirel::View::Panel::LoadUIPanelSingle> starUpSuccPanelLoader, getSVPieceWayPanelLoader;

  void Awake() override;
  static void Describe(engine::TypeInfo<StarPanelController>& type);

 private:
  const TypeCsvServantStarInfo* RowOf(int star) const;
  bool IsAtHighestStar() const;
  void ShowButtons();
  void ShowGrowth();
  void ShowCost();
  void OpenConfirmPanel();
  void StarUp();
  void NoStarUp();
  void GoRecovery();
};

}  // namespace Tolvane
