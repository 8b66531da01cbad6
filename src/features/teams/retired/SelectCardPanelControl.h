// An older panel with a team, its hit points and its score. No screen opens it.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class ButtonEx;
namespace Mirel::Playmode {
class BasicPlayMode;
}
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class SelectProperty;

class SelectCardPanelControl : public UIPanelBase {
 public:
  using Ids = std::span<const int64_t>;  // one for each place of the team, 0 where there is none
  static inline Ref<SelectCardPanelControl> current;

  void OpenPanel(UIDataPtr data) override;
  void ReSetHpUI(Ids servants, Ids weapons);  // both count the player's own servants alone
  void ReSetFightingUI(Ids servants, Ids weapons);
  void SetFightingBtnUI();
  void DisFighting();
  static bool IsUsed(int64_t servantID);  // it has fought in the expedition

  Ref<ButtonEx> ReturnBtn, FightingBtn, DisFightingBtn, ClothBtn, OpenPropertyBtn, ClosePropertyBtn;
  std::vector<Ref<SceneObject>> servantBoxs, weaponBoxs;
  Ref<engine::Label> titleLabel, hpText, fightingText;
  Ref<engine::Sprite> slider;
  Ref<Playmode::BasicPlayMode> currentMode;
  Ref<SceneObject> servantPrefab, selectedView, selectingView;
  Ref<LoadUIPanelSingle> clothLoader;
  Ref<SelectProperty> property;
  std::array<int64_t, 4> selectSvs{}, selectWps{}, selectRids{};
  std::array<int, 4> selectEnergys{};
  int totalHp = 0, totalFighting = 0, limitHp = 0, nowHp = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectCardPanelControl>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
