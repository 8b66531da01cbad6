// The cell of rewards and draw results.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/items/UIResSpriteEx.h"

namespace Tolvane::Mirel::View::Panel {

// A weapon beside the head of the servant that comes with it. Its record is a LotteryLootData.
class WeaponAndServantIcon : public UIPanelSingle {
 public:
  Ref<engine::Sprite> weaponRare;
  Ref<engine::Sprite> weaponBg;
  Ref<engine::Sprite> weaponTypeIcon;
  Ref<engine::Sprite> weaponIcon;
  Ref<engine::Sprite> svIcon;
  Ref<engine::Sprite> svBg;
  Ref<engine::Sprite> newIcon;

  void UpdatePanel() override;
  static void Describe(engine::TypeInfo<WeaponAndServantIcon>& type);
};

// A loot cell with the extras of a draw. Each drawing of a record takes the fire and the resolved mark away again.
class LotteryLoot : public UILootItemSpriteEx {
 public:
  void Init();
  void UpdatePanel() override;

  void ChangeDark(float alpha);
  void SetWeaponAndSvState(bool isActive, UIDataPtr data);
  void TrySetFireState();     // behind servants and weapons
  void TrySetResolveState();  // marks a duplicate that was turned into other items
  void SetDisplayState(bool onlyShowIcon);
  void SetBgOpacity();  // draws the frame twice

  Ref<SceneObject> weaponAndSv;
  Ref<SceneObject> fire;
  Ref<SceneObject> resolve;
  Ref<WeaponAndServantIcon> weaponAndServantIcon;

  static void Describe(engine::TypeInfo<LotteryLoot>& type);

 private:
  bool Shows(GlobalEnum::ResType type) const { return resData && resData->rawType == type; }
  void ShowContent(Ref<SceneObject> holder, const char* path, bool shown);
  void ShowEffect(Ref<SceneObject> holder, const char* path, bool shown);

  Ref<engine::Widget> widget_;
  Ref<engine::Sprite> iconFrameSpriteClone_;
};

}  // namespace Tolvane::Mirel::View::Panel
