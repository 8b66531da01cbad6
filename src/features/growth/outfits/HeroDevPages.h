// The pages of the lead character's screen that only tell: her gestures and her attributes.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// Its id is that of the gesture.
struct HAP_ItemData : UIDataBase {
  HAP_ItemData(int64_t id, bool isNew, bool isLock) : UIDataBase(id), isNew(isNew), isLock(isLock) {}

  bool isNew, isLock;
};

class HAP_Item : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Sprite> icon;
  Ref<SceneObject> lockIcon, newIcon;
  Ref<engine::Label> nameLabel, descLabel;

  static void Describe(engine::TypeInfo<HAP_Item>& type);
};

class HeroActionPanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;

  Ref<UIPanelSingleContainer> itemContainer;

  static void Describe(engine::TypeInfo<HeroActionPanel>& type);
};

// The attributes that come with the player's level.
class HeroPropPanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;

  Ref<UIPanelSingleContainer> baseProp;
  Ref<UIPanelSingleContainer> physicsProp, powerProp, magicProp;  // stay empty, and their headings hidden
  Ref<engine::Label> baseLabel, physicsLabel, powerLabel, magicLabel;

  static void Describe(engine::TypeInfo<HeroPropPanel>& type);
};

class HeroStroyPanel : public UIPanelSingle {};

}  // namespace Tolvane::Mirel::View::Panel
