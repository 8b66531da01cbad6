// Rewards that the server has granted.
#include "config/NeededRow.h"
#include "config/TypeCsvMonthCard.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "model/UserInfo.h"
#include "model/bag/LootList.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "rules/LootSteps.h"
#include "rules/ServantInfoHelper.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using Player = ObservablePlayer;

template <class T>
void Add(int64_t amount, T (Player::*get)() const, void (Player::*set)(T)) {
  Player& player = UserInfo::GetInstance().GetPlayer();
  if (amount > 0) (player.*set)(GMath::Sum((player.*get)(), amount));
}

void AddCurrencies(const LootList& loot) {
  Add(loot.GoldInc, &Player::Gold, &Player::SetGold);
  Add(loot.CscInc, &Player::CscCurrency, &Player::SetCscCurrency);
  Add(loot.RedInc, &Player::ActiveCurrencyRed, &Player::SetActiveCurrencyRed);
  Add(loot.YellowInc, &Player::ActiveCurrencyYellow, &Player::SetActiveCurrencyYellow);
  Add(loot.BlueInc, &Player::ActiveCurrencyBlue, &Player::SetActiveCurrencyBlue);
  Add(loot.GreenInc, &Player::ActiveCurrencyGreen, &Player::SetActiveCurrencyGreen);
  Add(loot.LootGuildInc, &Player::GuildCurrency, &Player::SetGuildCurrency);
  if (loot.VipExp > 0)  // the side data bring it
    UtilLog::LogWarning("不应该有vipex！！！！这里应该通过extrainfo同步 现在客户端不独立计算了");
  Add(loot.VipPoint, &Player::VipPoint, &Player::SetVipPoint);
  Add(loot.DrawCurrencyInc, &Player::DrawCurrency, &Player::SetDrawCurrency);
  for (const auto& [servant, favour] : loot.FavInc) ServantInfoHelper::AddFavor(servant, favour);
  Add(loot.StoryInc, &Player::StoryCurrency, &Player::SetStoryCurrency);
  Add(loot.ActivityStoryInc, &Player::ActivityStoryCurrency, &Player::SetActivityStoryCurrency);

  ObservablePlayerGuild& guild = UserInfo::GetInstance().GetGuild();
  if (loot.LootGuildvitalityInc > 0 && guild.GuildState() == 1)
    guild.GuildInfo()->Vitality = GMath::Sum(guild.GuildInfo()->Vitality, loot.LootGuildvitalityInc);
}

void AddMonthCards(const LootList& loot) {
  Player& player = UserInfo::GetInstance().GetPlayer();
  for (int64_t id : loot.LootMonthCardList) {
    const TypeCsvMonthCard* row = NeededRow(&ManagerCsv::GetMonthCard, id);
    if (!row) continue;
    const int card = static_cast<int>(id);
    // A role that never had this one may have shorter lists.
    if (std::ssize(player.MonthCardDays()) < card) player.MonthCardDays().resize(card);
    if (std::ssize(player.MonthCardSend()) < card) player.MonthCardSend().resize(card);
    const bool running = player.GetMonthCardSendById(card);  // else today counts as its first day
    player.SetMonthCardSendById(card, true);
    player.SetMonthCardDayById(card,
                               GMath::Sum(player.GetMonthCardDayById(card), int64_t{row->days} - (running ? 0 : 1)));
  }
}

}  // namespace

void UserInfoHelper::AddLoot(const LootList& lootList) {
  Player& player = UserInfo::GetInstance().GetPlayer();
  LootSteps steps(lootList);
  steps.AddServants();
  steps.AddItems();
  steps.AddWeapons();
  steps.AddFashions();
  if (lootList.PlayerExpInc > 0) AddExp(GMath::Sum(0, lootList.PlayerExpInc));
  AddCurrencies(lootList);

  steps.UnlockHeads();
  AddMonthCards(lootList);
  steps.UnlockGestures();
  steps.UnlockServantImages();
  for (const auto& [weapon, serial] : lootList.LootSvWeaponFashionList)
    ServantInfoHelper::UnlockWeaponFashion(weapon, serial);
  steps.UnlockTitles();

  if (lootList.RmbInc > 0) player.AddDiamondNotFromPay(lootList.RmbInc);
  if (lootList.RealRmbInc > 0) player.AddRealDiamond(lootList.RealRmbInc);
  Add(lootList.LootStaminaInc, &Player::Stamina, &Player::SetStamina);
  Add(lootList.LootActivityStaminaInc, &Player::ActivityStamina, &Player::SetActivityStamina);
}

}  // namespace Tolvane::Mirel::Data::Entity
