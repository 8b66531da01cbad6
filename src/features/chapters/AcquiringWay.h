// Tells where a material of the forge is found: in levels, which it also sweeps, and in shops.
#pragma once

#include <memory>
#include <optional>

#include "model/progress/LevelRecords.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ServantEquipSweepView;
}

namespace Tolvane::Mirel::View::Panel {

class Article;
class ForgeInfo;
class LevelButtonItem;
class UIPanelSingleContainer;

class AcquiringWay : public UIPanelSingle {
 public:
  static inline Ref<AcquiringWay> current;

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const std::shared_ptr<ForgeInfo>& currentInfo);
  void UpdatePanel() override;
  void OnGotoWay(Ref<LevelButtonItem> levelButton);  // the way back leads to the same step of the forge
  void OnSweep(const SweepArgu& sweepArgu);
  void SweepSuccessful();  // a sweep has ended; see SweepResult
  // It covers the piece and the forge beside it, and names the material above the piece's place.
  void PlaceOver(float pieceX, float forgeX);

  Ref<Article> currentArticle;
  Ref<engine::Label> itemName, needCountLabel;
  Ref<SceneObject> head;                       // holds these three
  Ref<UIPanelSingleContainer> levelContainer;  // the sources
  std::shared_ptr<ForgeInfo> currentForgeInfo;
  Ref<ServantEquipSweepView> servantEquipSweepView;
  std::optional<SweepArgu> cacheSweepArgu;  // until its sweep has ended

  void Start() override;
  static void Describe(engine::TypeInfo<AcquiringWay>& type);

 private:
  int Needed() const;
};

}  // namespace Tolvane::Mirel::View::Panel
