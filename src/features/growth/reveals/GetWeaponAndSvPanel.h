// Presents a newly acquired weapon and then its servant, above the screen that waits for it.
#pragma once

#include "model/bag/LotteryLootData.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class GetServantAnimPanel;
class GetWeaponAnimPanel;

//   if (const auto reveal = GetWeaponAndSvPanel::GetInstance())
//     reveal->OpenPanel(LotteryLootData(servant, isNewServant, weapon, isNewWeapon, false), next);
class GetWeaponAndSvPanel : public UIPanelSingle {
 public:
  static constexpr const char* PREFAB_PATH = "UI/Prefab/GetWeaponAndSvPanel";
  static inline Ref<GetWeaponAndSvPanel> current;

  static Ref<GetWeaponAndSvPanel> GetInstance();  // created on first use; null without its template
  static bool IsPlayAnim(const LotteryLootData& loot);

  using UIPanelSingle::OpenPanel;
  // A weapon alone brings its servant along. Runs `onClose` once, after both or as soon as a row is missing.
  void OpenPanel(const LotteryLootData& loot, Function onClose);
  void ClosePanel(Function callback) override;

  Ref<GetWeaponAnimPanel> weaponAnim;
  Ref<GetServantAnimPanel> servantAnim;
  LotteryLootData lootData;  // what the developers' key presents
  Function onCloseEvent;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<GetWeaponAndSvPanel>& type);

 private:
  void HideReveals();
};

}  // namespace Tolvane::Mirel::View::Panel
