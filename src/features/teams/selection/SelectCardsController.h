// The team screen, between a level's detail and its battle.
#pragma once

#include <memory>
#include <vector>

#include "features/teams/selection/SelectCardsData.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class ServantPrefab;
class WeaponInfos;
class SelectWeaponControl;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class SelectActivityAdvance;
class SelectActivityViewControl;
class SelectExpeditionViewControl;
class SelectingViewControl;
class SelectProperty;

// How the developer's level tool hears of the team for its expedition.
struct TeamDebugHooks {
  Delegate<void(SelectCardsData::Picks weapons, SelectCardsData::Picks servants)> SetSelect;
};

// It has two views, the team and the servant list. The team view always shows what the play mode remembers, so picks
// are lost unless Continue commits them.
class SelectCardsController : public UIPanelBase {
 public:
  static constexpr int ActivityMercenaryCount = 1;
  static inline Ref<SelectCardsController> current;

  void OpenPanel(UIDataPtr data) override;  // a ClothUIData opens the outfits over the team
  Function BackAction() override { return {this, &SelectCardsController::LeaveView}; }

  void InitSelectedView();   // the team
  void InitSelectingView();  // the servant list
  void SelectServants();     // Continue

  void SetContinueBtnUI();
  void ReSetHpUI();
  void ReSetFightingUI();
  void ReSetHpAndFighting();
  void FreshPicks();  // a servant was picked, or taken out
  void HeroClothChange(int64_t id) { ResetClothIcon(); }
  void FreshData();  // asks for the mercenaries that can be hired
  bool IsRestrict() const { return SelectCardsData::IsRestrict(*currmode); }

  std::unique_ptr<SelectCardsData> currentData;
  std::vector<int> selectMercenaryIndexs;
  Ref<SelectCardsData::Mode> currmode;
  int totalHp = 0, limitHp = 0;

  // A button named Dis... is the greyed twin that stands in for the other.
  Ref<ButtonEx> SelectedReturnBtn, SelectingReturnBtn, ContinueBtn, DisContinueBtn, FightingBtn, DisFightingBtn;
  Ref<ButtonEx> ClothBtn, OpenPropertyBtn, OpenActivityAdvanceBtn;
  Ref<SceneObject> hpWidget, fightingWidget, ChallengeText, selectedView;
  Ref<engine::Label> titleName, hpText, fightingText;
  Ref<engine::Sprite> slider, heroFashion;
  Ref<engine::Toggle> toggle;  // quick win
  Ref<LoadUIPanelSingle> clothLoader;
  Ref<SelectWeaponControl> weaponSelectView;
  Ref<SelectingViewControl> selectingView;
  Ref<SelectActivityViewControl> selectingActivityView;  // made when it is first needed
  std::vector<Ref<ServantPrefab>> servantBoxs;           // both by place
  std::vector<Ref<WeaponInfos>> weaponBoxs;

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectCardsController>& type);

 private:
  Playmode::ModeType Type() const { return currmode->GetModeType(); }
  void GoBack();
  void Return();
  void LeaveView();  // from the servant list to the team, from there to the level
  bool IsBattleLoading() const;
  void ShowNoTeam();
  void ShowButtonsFor(bool isTeamView);

  // Drawing the team
  void DrawTeam();
  void SetChallegeServant(const std::vector<ServantDataOnChallleage>& prescribed);
  void SetStoryServant();
  void SetExpeditionServant(const SelectExpeditionData& team);
  void SetActivityServant();
  void SetChallenge(const SelectChallengeData& team);
  void SetWeapon();
  void ResetClothIcon();

  // The start
  void SetFightingBtnUI();
  void DisFighting();
  void IsFighting();
  void Fighting();
  void ConfirmEvent() { StartWithTickets(2); }
  void CannelEvent() { StartWithTickets(1); }
  void StartWithTickets(int count);
  void StartBattle();

  // Side panels
  void OpenCloth(UIDataPtr outfit);
  void OpenProperty();
  void OpenAdvance();
  template <class T>
  Ref<T> PanelFrom(Ref<T>& panel, const char* name);

  Ref<SelectProperty> property_;
  Ref<SelectActivityAdvance> advance_;
  Ref<SelectExpeditionViewControl> selectingExpeditonView_;
  bool hasDroppedDetail_ = false;  // from the screen stack; a second try after a refused start must not drop more
};

}  // namespace Tolvane::Mirel::View::Panel
