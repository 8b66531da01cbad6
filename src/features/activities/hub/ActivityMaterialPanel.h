// The festival's levels for materials, which are entered with tickets.
#pragma once

#include "engine/viewmodel/Subscription.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

class ActivityMaterialPanel : public UIPanelSingle {
 public:
  void Awake() override;
  void UpdatePanel() override;

  Ref<UIPanelSingleContainer> items;
  Ref<engine::Label> canFightCountLabel;  // battles that are left today
  Ref<engine::TextureWidget> bgTex;
  Ref<ButtonEx> prevButton, nextButton;  // without a function; the list scrolls

  static void Describe(engine::TypeInfo<ActivityMaterialPanel>& type);

 private:
  engine::Subscription festivalChanges_;  // a new day brings new battles
};

// Its id is the level's.
struct AMP_ItemData : UIDataBase {
  AMP_ItemData(int64_t id, int index, bool isUnlock, bool isSelect)
      : UIDataBase(id), isUnlock(isUnlock), isSelect(isSelect), index(index) {}

  bool isUnlock, isSelect;
  int index;  // from 0
};

// Levels get harder by a star each; after three stars comes the next badge.
class AMP_Item : public UIPanelSingle {
 public:
  static constexpr int DISPLAY_CYCLE = 3;

  void UpdatePanel() override;

  Ref<engine::Sprite> icon, info;  // the badge, and the picture of the difficulty
  Ref<SceneObject> star;           // its children are named "1", "2" and "3"; one of them is shown
  Ref<SceneObject> select, lockIcon;
  Ref<engine::Label> indexLabel, nameLabel, levelLabel;
  Ref<UIPanelSingleContainer> loots;

  void Start() override;
  static void Describe(engine::TypeInfo<AMP_Item>& type);

 private:
  void Enter();
};

}  // namespace Tolvane::Mirel::View::Panel
