// The attributes that help the player through the festival's maze. He raises them with attribute points and tokens.
#pragma once

#include "features/activities/rule1/AGMO_Cells.h"

namespace Tolvane {
class ActivityPlayAttributeView;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// An attribute, its level and the one that the player considers.
struct AGMO_PropAddItemData : AGMO_PropItemData {
  AGMO_PropAddItemData(int64_t level, int propID, int64_t myCurrency, int64_t targetLevel);

  int64_t myCurrency;  // what would be left, in tokens
  int64_t maxLevel;
  int64_t targetLevel;   // level to maxLevel
  int64_t needCurrency;  // what it would cost
};

class AGMO_PropAddItem : public AGMO_PropItem {
 public:
  using Change = Delegate<void(Ref<AGMO_PropAddItem>, int)>;  // by so many levels; more of them while it is held

  void UpdatePanel() override;

  Ref<ButtonEx> addButton, reduceButton;
  Ref<engine::Label> levelLabel, propNameLabel, priceLabel;
  std::shared_ptr<AGMO_PropAddItemData> propAddItemData;
  Change OnAdd, OnReduce;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGMO_PropAddItem>& type);
};

// Levels are only considered until the player saves them all at once. Prices count in tokens; an attribute point is
// worth several.
class AGMO_DetailPanel : public UIPanelSingle {
 public:
  struct PropLevelInfo {
    PropLevelInfo(int64_t level, int64_t targetLevel, int propID) { Set(level, targetLevel, propID); }
    void Set(int64_t newLevel, int64_t newTarget, int newID);  // the target stays between the level and the highest

    int propID = 0;
    int64_t level = 0, targetLevel = 0;
  };

  void OpenPanel(UIDataPtr data) override;
  Function BackAction() override { return {this, &AGMO_DetailPanel::BackButtonClick}; }
  void UpdatePanel() override;

  void PropAddInit();
  void SyncPropLevelInfos();                                      // drops what is only considered; see isDebug
  bool IsSavePoint() const;                                       // there is nothing of that kind
  static std::string CanPreAdd(int64_t targetLevel, int propID);  // kAllowed, or the key of the reason
  void OnPropItemAdd(Ref<AGMO_PropAddItem> item, int changeLevel);
  void OnPropItemReduce(Ref<AGMO_PropAddItem> item, int changeLevel);

  // The buttons
  void BackButtonClick();
  void CancelPropButtonClick();
  void CancelProp();
  void SavePropButtonClick();
  void ResetPropButtonClick();

  // The element has carried out a command.
  void SavePropFinish() { CancelProp(); }
  void ResetPropFinish() { CancelProp(); }

  bool isDebug = false;  // for work on the template: developers change sample levels, and no server is asked
  int64_t tokenCount = 0, pointCount = 0;
  int64_t needCurrencyTotal = 0, needPointCount = 0, needTokenCount = 0;
  int64_t resetNeedToken = 0, resetCD = 0;
  std::vector<PropLevelInfo> propLevelInfos;

  Ref<engine::TextureWidget> bgTex;
  Ref<engine::Sprite> currencyIcon, currencyIcon2, currencyIcon3;
  Ref<engine::Label> tokenLabel, pointLabel;    // what would be left
  Ref<UIPanelSingleContainer> propAdds, buffs;  // attributes, and the festival's badges
  Ref<engine::Label> buffCountLabel, buffDescLabel;
  Ref<engine::Label> propAddRuleLabel;
  Ref<SceneObject> addPorpContainer, resetContriner;  // of which one is shown
  Ref<engine::Label> needCurrencyTotalLabel, needPointLabel, needTokenLabel;
  Ref<engine::Label> needCurrencyTotalTitleLabel, needPointTitleLabel, needTokenTitleLabel;
  Ref<engine::Label> resetNeedTokenTitleLabel, resetNeedTokenLabel, resetCdLabel;
  Ref<ButtonEx> cancelButton, saveButton, resetButton, backButton, storeButton, homeButton;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<AGMO_DetailPanel>& type);

 private:
  PropLevelInfo* Find(int propID);
  bool WarnIfClosed() const;  // whether the activity has ended
  void ForgetLevels();
  void ShowBadges();
  void ShowAttributes();
  void ShowCost();
  void ShowResetPrice();
  void ShowCoolDown();
  void AskToDrop(Function yes);
  void GoToShop();
  ActivityPlayAttributeView& View() const;
};

}  // namespace Tolvane::Mirel::View::Panel
