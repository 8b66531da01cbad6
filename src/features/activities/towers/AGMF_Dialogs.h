// The dialogs of the festival's tower, rule 4.
#pragma once

#include "model/bag/LotteryLootData.h"
#include "ui/widgets/ConfirmPanel.h"

namespace Tolvane::Mirel::View::Panel {

struct AGMF_AwardData;
class UIPanelSingleContainer;

// The activity's badges, and by how much they raise what battles bring.
class AGMF_BuffDetailPanel : public UIPanelSingle {
 public:
  using Items = std::vector<std::shared_ptr<LotteryLootData>>;
  using UIPanelSingle::OpenPanel;
  void OpenPanel(const Items& lootData, float buffValue);  // in percent
  Function BackAction() override { return {this, &AGMF_BuffDetailPanel::Leave}; }

  Ref<ButtonEx> closeButton;
  Ref<UIPanelSingleContainer> loot;
  Ref<engine::Label> intelligenceValueLabel, intelligenceNameLabel, buffCountLabel, activity4Intelligence3Label;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGMF_BuffDetailPanel>& type);

 protected:
  virtual const char* Texts() const { return "Activity4Intelligence"; }  // the keys go on with a number

 private:
  void Leave() { ClosePanel({}); }
};

// Asks before a new tower is begun.
class AGMF_ConfirmPanel : public ConfirmPanel {
 public:
  using ConfirmPanel::OpenPanel;
  void OpenPanel(const std::string& title, int levelProgress, Function yesEventCallBack);  // the floors that are passed

  Ref<engine::Label> levelProgressLabel, valueLabel, needCurrenctLabel;

  static void Describe(engine::TypeInfo<AGMF_ConfirmPanel>& type);

 protected:
  // Where rules 4 and 5 differ
  struct Terms {
    const char *texts, *price;
    int bonus;  // of the next tower, in ten-thousandths
  };
  virtual Terms TermsOf(int levelProgress) const;
};

// What a battle has brought. For templates: the screen shows an AP4_AwardPanel.
class AGMF_AwardPanel : public UIPanelSingle {
 public:
  using Items = std::vector<std::shared_ptr<LotteryLootData>>;
  using UIPanelSingle::OpenPanel;
  void OpenPanel(const std::vector<std::shared_ptr<AGMF_AwardData>>& buffData, const Items& lootData,
                 const Items& extraLootData, Function onCloseCallback);
  Function BackAction() override { return {this, &AGMF_AwardPanel::Leave}; }

  Ref<ButtonEx> closeButton;
  Ref<UIPanelSingleContainer> buff, loot, extra;
  Ref<engine::Grid> mainGrid;
  Ref<engine::Label> activity4VictoryTitleLabel, activity4Victory1Label, activity4Victory2Label, activity4Victory3Label,
      activity4Victory4Label;
  Function OnCloseCallback;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGMF_AwardPanel>& type);

 private:
  void Leave();
};

}  // namespace Tolvane::Mirel::View::Panel
