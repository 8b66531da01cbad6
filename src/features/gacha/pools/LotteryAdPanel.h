// The part of the draw screen that shows what the chosen pool gives.
#pragma once

#include "features/gacha/DrawInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// What an activity's pool gives more often comes from its row. The two pools that are always there have parts of their
// own.
class LotteryAdPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void OpenPanel(const DrawInfo& drawInfo);

  Ref<SceneObject> content;                                    // of an activity's pool
  Ref<SceneObject> gold, premium;                              // of the others; may be absent
  Ref<SceneObject> iconContent, servantContent, awardContent;  // each is hidden when the row has nothing for it
  Ref<UIPanelSingleContainer> icons;                           // up to three pictures, in a fan between two points
  Ref<SceneObject> iconStartPoint, iconEndPoint;
  Vec3 iconStartRotation, iconEndRotation;  // degrees
  Ref<UIPanelSingleContainer> awards;       // up to three weapons
  Ref<engine::TextureWidget> servantTex;    // the large picture of a servant

  static void Describe(engine::TypeInfo<LotteryAdPanel>& type);

 private:
  void ShowPictures(const TypeCsvActivity& row);
  void SpreadPictures();
  void ShowWeapons(const TypeCsvActivity& row);
  void ShowServant(const TypeCsvActivity& row);
};

struct LAP_IconItemData : UIDataBase {
  LAP_IconItemData(int64_t picture, int sortOrder) : sortOrder(sortOrder) { id = picture; }

  int sortOrder;  // a higher one lies in front
};

class LAP_IconItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::TextureWidget> image;
  Ref<engine::Sprite> box;  // its frame

  static void Describe(engine::TypeInfo<LAP_IconItem>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
