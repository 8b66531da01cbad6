// The role itself: who it is, what it owns beside things, and what it may do today.
#pragma once

#include <memory>

#include "engine/viewmodel/Collection.h"
#include "engine/viewmodel/Property.h"
#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"
#include "model/player/ProfileRecords.h"
#include "model/servants/ObservableSingleFashion.h"

namespace rolemod {
class ComplexRole;
class RoleTimeInstance;
}  // namespace rolemod

namespace Tolvane::Mirel::Data::Entity {

// One record serves for the whole session. A reply with the role becomes a second one, which is copied into it, so
// that whoever watches it need not subscribe again. Points in time are server seconds since 1970.
class ObservablePlayer : public PropertyChangeedObservable {
 public:
  ObservablePlayer();  // all that the tables offer, and nothing of it owned
  ObservablePlayer(int64_t uid, const rolemod::ComplexRole& role);
  void setContent(const ObservablePlayer& player);
  void UpdateTime(const rolemod::RoleTimeInstance& time);

  int64_t ID() const { return id_; }  // of the account
  int64_t RoleID() const { return roleID_; }
  KEPT(std::string, Rolename);

  // Both can be watched alone and know their value before; until the first reply they read 0.
  int Level() const { return level_; }
  int64_t Exp() const { return exp_; }
  void SetLevel(int value);
  void SetExp(int64_t value);
  void Reach(int level, int64_t exp);  // is told once: nobody sees the new level with the old experience
  engine::Property<int>& ObservarLevel() { return level_; }
  engine::Property<int64_t>& ObservarExp() { return exp_; }
  const engine::Property<int>& ObservarLevel() const { return level_; }
  int GetCurrentLevel() const { return level_; }
  KEPT(int, PreRoleLevel);

  // Diamonds: those that were paid for are spent last.
  int64_t TotalDiamond() const;
  void ConsumeDiamond(int64_t cost);
  void AddDiamondNotFromPay(int64_t num);
  void AddRealDiamond(int64_t num);
  PUBLISHED(int64_t, Diamond, NotNegative);  // not paid for
  PUBLISHED(int64_t, RealRmb, NotNegative);  // paid for
  PUBLISHED(int64_t, RmbScore, NotNegative);
  PUBLISHED_LIST(TimedRmb, TimedRmbInfo);

  // Other currencies
  int64_t Gold() const { return gold_; }
  int64_t GuildCurrency() const { return guildCurrency_; }
  void SetGold(int64_t value);
  void SetGuildCurrency(int64_t value);
  KEPT(int, DrawCurrency);
  PUBLISHED(int, StoryCurrency);
  PUBLISHED(int, ActivityStoryCurrency);
  PUBLISHED(int, RecycleCurrency);
  PUBLISHED(int, CscCurrency);  // of the expedition
  PUBLISHED(int, ActiveCurrencyRed, InActiveRange);
  PUBLISHED(int, ActiveCurrencyYellow, InActiveRange);
  PUBLISHED(int, ActiveCurrencyBlue, InActiveRange);
  PUBLISHED(int, ActiveCurrencyGreen, InActiveRange);

  // Stamina. Only the server lets it grow.
  PUBLISHED(int, Stamina, Capped);
  PUBLISHED(int64_t, Vittime);  // from then on the next point is counted down
  PUBLISHED(int, ActivityStamina);
  PUBLISHED(int64_t, ActivityStaminaTime);
  PUBLISHED(bool, CanReceiveVit);  // a free meal is waiting
  bool MealWaits() const;          // now: there is one in the morning, at noon and in the evening
  KEPT(int64_t, StaminaTime8);     // when the meals were last taken
  KEPT(int64_t, StaminaTime12);
  KEPT(int64_t, StaminaTime18);

  // What has been done today
  PUBLISHED(int64_t, Time0);                // the last start of a day
  PUBLISHED(int64_t, EveryDayRefreshTime);  // the last refresh of what a day offers
  PUBLISHED(int, BuyVitTime);
  PUBLISHED(int, BuyGoldTime);
  PUBLISHED(int, FreeGoldDrawTime);
  PUBLISHED(int64_t, CDGoldDraw);  // when the last free one was taken
  PUBLISHED(int, FreeGold10DrawTimes);
  PUBLISHED(int64_t, CdGold10Draw);
  PUBLISHED(int, FreeRMBDrawTime);
  KEPT(int, FakeDrawMailTimes);
  KEPT(int, TimeZone);
  bool CanFreeDraw() const { return canFreeDraw_; }
  void SetCanFreeDraw(bool value);                 // tells only those who subscribed to it:
  void SubscribeCanFreeDrawChange(Action action);  // for as long as the record lives
  PropertyChangeedObservable& CanFreeDrawChange() { return canFreeDrawChange_; }

  // VIP
  PUBLISHED(int, Vip);
  PUBLISHED(int, VipExp);
  PUBLISHED(int, VipPoint);
  PUBLISHED(bool, Vip2GiftState);  // taken
  PUBLISHED(bool, Vip5GiftState);
  PUBLISHED(int, RechargeVipExp);     // from payments
  PUBLISHED(int, TotalExpireVipExp);  // lost so far
  KEPT_LIST(DayVipExp, DayVipExps);   // today's first

  // Month cards. Their ids count from 1; one that the role does not know reads 0, and is not set.
  KEPT_LIST(int, MonthCardDays);   // days left
  KEPT_LIST(bool, MonthCardSend);  // today's reward was sent
  int GetMonthCardDayById(int id) const;
  void SetMonthCardDayById(int id, int value);
  bool GetMonthCardSendById(int id) const;
  void SetMonthCardSendById(int id, bool value);

  // What it may show of itself, and what it shows
  PUBLISHED_LIST(HeadIcon, HeadList);
  PUBLISHED_LIST(HeadIconBox, HeadBoxList);
  PUBLISHED_LIST(UserTitle, TitleList);
  PUBLISHED_LIST(BordAction, BoardActionList);
  PUBLISHED_LIST(CharactorInteraction, ActionList);
  PUBLISHED(int, CurHead);
  PUBLISHED(int, CurHeadBox);
  PUBLISHED(int, CurTitle);
  PUBLISHED(int, CurBoard);
  // owned
  bool GetHeadStateById(int64_t id) const;
  bool GetHeadBoxStateById(int64_t id) const;
  UserTitle* GetTitleById(int64_t id);  // null: none. For the moment, not to keep; so the others
  BordAction* GetBordActionById(int64_t id);
  CharactorInteraction* GetActionById(int64_t id);

  // Outfits. None ever goes.
  using FashionPtr = std::shared_ptr<ObservableSingleFashion>;
  engine::Collection<FashionPtr>& Fashions() { return fashions_; }
  void AddFashion(int64_t id);
  FashionPtr GetFashionByID(int64_t id) const;  // null: not owned

  // Others
  bool GetChallengeBit(int index) const;                                  // 0 to 15
  void SetChallengeBit(int64_t index);                                    // that challenge is won
  std::array<bool, 8> ChallengeState() const;                             // the first of them
  const OrderedMap<int, int>& UserGameCamp() const { return gameCamp_; }  // the side taken in each kind of camp battle
  PUBLISHED(bool, IsReceivePhoneReward);                                  // a phone is bound
  int playerVitLimitCurrent() const { return staminaCap_; }

  static void Describe(engine::TypeInfo<ObservablePlayer>& type);

 private:
  static int64_t NotNegative(int64_t value) { return std::max<int64_t>(value, 0); }
  static int InActiveRange(int value);
  int Capped(int value) const { return staminaCap_ > 0 ? std::min(value, staminaCap_) : value; }

  int64_t id_ = 0, roleID_ = 0;
  engine::Property<int> level_;
  engine::Property<int64_t> exp_;
  int64_t gold_ = 0, guildCurrency_ = 0;
  bool hasTime_ = false;  // UpdateTime was called
  bool canFreeDraw_ = false;
  PropertyChangeedObservable canFreeDrawChange_;
  engine::Collection<FashionPtr> fashions_;
  int challenge_ = 0;  // a bit for each
  OrderedMap<int, int> gameCamp_;
  int staminaCap_;
};

}  // namespace Tolvane::Mirel::Data::Entity
