// The reveal of a weapon: light gathers, longer for the rarer ones, and then the weapon flies in.
#pragma once

#include "features/growth/reveals/RevealPanel.h"

namespace Tolvane {
struct TypeCsvServantWeapon;
}

namespace Tolvane::Mirel::View::Panel {

// The clips of its animator call the methods whose names begin with Anim.
class GetWeaponAnimPanel : public RevealPanel {
 public:
  void OpenPanel(UIDataPtr data) override;  // as a screen of its own
  // With a weapon and its servant. Without the weapon's row it only calls back.
  void OpenPanel(const LotteryLootData& loot, Function onClose) override;

  void DirectShowResult();  // skips the gathering light
  void ShowSR() { ShowWeapon(); }
  void ShowSSR() { ShowWeapon(); }
  void PlayResult();
  void AnimCallUpdatePhotoDepth();
  void AnimCallToPieces();

  Ref<SceneObject> photoContent;  // the picture with its animator
  Ref<ButtonEx> directShowResultButton;
  Ref<engine::Label> nameLabel, descLabel;
  Ref<SceneObject> rareEffect, rareIconEffect;  // a child for each rarity: "N", "R", "SR", "SSR" and "UR"
  Ref<SceneObject> rEffect1, srEffect1, srEffect2, ssrEffect1, ssrEffect2;  // 1: before the weapon, 2: with it
  const TypeCsvServantWeapon* weaponTabelData = nullptr;

  void Awake() override;
  static void Describe(engine::TypeInfo<GetWeaponAnimPanel>& type);

 private:
  void ShowRarity();
  void GatherLight();
  void ShowWeapon();
  void PlayPhoto(const char* state);
};

}  // namespace Tolvane::Mirel::View::Panel
