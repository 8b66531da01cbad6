// The reveal of a servant, after that of its weapon: the picture burns in, the servant introduces itself, and its style
// and weapon follow.
#pragma once

#include "features/growth/reveals/RevealPanel.h"

namespace Tolvane {
class PropertyRadar;
struct TypeCsvServantClient;
struct TypeCsvServantWeapon;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// The clips of its animator call the methods whose names begin with Anim.
class GetServantAnimPanel : public RevealPanel {
 public:
  void OpenPanel(UIDataPtr data) override;  // as a screen of its own
  // With a weapon and its servant. Without their rows it only calls back.
  void OpenPanel(const LotteryLootData& loot, Function onClose) override;
  void PlayCV(int64_t weaponID);  // what the servant says to the weapon

  void AnimCallToPieces() { SetPhotoMaterial(dissolveMat); }
  void AnimCallToNormal() { SetPhotoMaterial(defaultSpriteMat); }
  void AnimCallOpenDesc();          // types the introduction
  void AnimCallWaitingCloseDesc();  // holds everything until the next tap
  void AnimCallCloseDesc();         // offers to share, where that is possible

  Asset<engine::Material> fireBurnMat;
  Ref<engine::Label> nameLabel, nameLabel2, desc;
  Ref<SceneObject> descContainer;
  Ref<ButtonEx> fullScreenButton;
  Ref<engine::Label> closeLabel;
  Ref<PropertyRadar> propertyRadar;
  Ref<engine::Label> weaponName, svAtkTypeLabel;
  Ref<engine::Sprite> weaponRank, weaponGround;  // the ground has the colour of the weapon's rarity
  Ref<engine::TextureWidget> weapon;
  Ref<engine::ProgressBar> svAtkSlider;

  void Update() override;
  static void Describe(engine::TypeInfo<GetServantAnimPanel>& type);

 private:
  void ShowServant(const TypeCsvServantClient& servant, bool isNew);
  void ShowStyle(const TypeCsvServantClient& servant);
  void ShowWeapon(const TypeCsvServantWeapon& row);
  void GoOn();
};

}  // namespace Tolvane::Mirel::View::Panel
