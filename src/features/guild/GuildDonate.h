// The window in which the player gives his guild gold or gems.
#pragma once

#include "features/guild/GuildWindow.h"

namespace Tolvane {

class GuildDonate : public GuildWindow {
 public:
  void OpenPanel(Mirel::View::Panel::UIDataPtr mData) override;
  void SetInit();  // shows what it costs and brings, and how often he may still give

  Ref<ButtonEx> ClosePanelBtn, GoldDonateBtn, DiamondDonateBtn;
  Ref<engine::Label> donateNumber;
  Ref<engine::Label> needGoldValue, goldDonateValue, goldGuildValue;  // its price, vitality and guild coins
  Ref<engine::Label> needDiamondValue, diamondDonateValue, diamondGuildValue;

  void Awake() override;
  static void Describe(engine::TypeInfo<GuildDonate>& type);
};

}  // namespace Tolvane
