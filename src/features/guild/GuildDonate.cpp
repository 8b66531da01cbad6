#include "features/guild/GuildDonate.h"

#include "config/TypeCsvInstallation.h"
#include "core/UtilLog.h"
#include "features/guild/GuildStateControl.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::GuildStateControl;

void GuildDonate::Awake() {
  GuildWindow::Awake();
  OnClick(ClosePanelBtn, {this, &GuildWindow::Close});
  OnClick(GoldDonateBtn, [] {
    UtilLog::Log("金币捐献");
    GuildStateControl::current->ExGoldDonate();
  });
  OnClick(DiamondDonateBtn, [] {
    UtilLog::Log("钻石捐献");
    GuildStateControl::current->ExDiamondDonate();
  });
}

void GuildDonate::OpenPanel(Mirel::View::Panel::UIDataPtr mData) {
  GuildWindow::OpenPanel(std::move(mData));
  SetInit();
}

void GuildDonate::SetInit() {
  const GuildStateControl& state = *GuildStateControl::current;
  SetText(donateNumber, state.DonationCount());
  for (const Ref<ButtonEx>& button : {GoldDonateBtn, DiamondDonateBtn})
    button->SetState(state.CanDonate() ? ButtonEx::Normal : ButtonEx::Disabled, true);  // still answers taps
  const TypeCsvInstallation* row = Mirel::Data::Entity::GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  if (!row) return;
  const auto gain = [](int amount) { return "+" + Grouped(amount); };
  SetText(needGoldValue, StaticText("GiftGold", Grouped(row->donate_gold)));
  SetText(goldDonateValue, gain(row->gold_reward_vitalities));
  SetText(goldGuildValue, gain(row->gold_reward_association));
  SetText(needDiamondValue, StaticText("GiftGems", Grouped(row->donate_diamond)));
  SetText(diamondDonateValue, gain(row->diamond_reward_vitalities));
  SetText(diamondGuildValue, gain(row->diamond_reward_association));
}

void GuildDonate::Describe(engine::TypeInfo<GuildDonate>& type) {
  FIELDS(ClosePanelBtn, GoldDonateBtn, DiamondDonateBtn, donateNumber, needGoldValue, goldDonateValue, goldGuildValue,
         needDiamondValue, diamondDonateValue, diamondGuildValue);
}

}  // namespace Tolvane
