#include "model/player/ObservablePlayer.h"

#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableServantWeapon.h"
#include "proto/role_info.pb.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

class ObservablePlayerTest : public testing::Test {
 protected:
  ObservablePlayerTest() {
    UseTables({{"Constant", "ID,channel_group,value3\nSTAMINA_CAP_INSIDE,0,100\nACTIVE_CURRENCY_MAX,0,500"},
               {"Dictionary", "ID,content_chinese\n9,Knight"},
               {"Head", "ID,channel_group,head,name\n1,0,head_1,9\n2,0,head_2,8\n3,0,head_3,9\n4,0,head_4,9"},
               {"Title", "ID,channel_group,icon,name,activity_game\n2,0,title_2,9,35"}});
  }
  ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }
  void Arrive(const rolemod::ComplexRole& role) { UserInfo::GetInstance().SetObservablePlayer({5, role}); }

  engine::World world_;
};

// Counts what a record publishes.
struct Watcher : engine::Object {
  explicit Watcher(PropertyChangeedObservable& record) : watch(record.Subscribe({this, &Watcher::Count})) {}
  void Count(PropertyChangeedObservable&) { ++count; }
  int Told() { return std::exchange(count, 0); }
  int count = 0;
  engine::Subscription watch;
};

TEST_F(ObservablePlayerTest, UnlocksWhatTheServerFlags) {
  rolemod::ComplexRole role;
  for (int flag : {1, 0, 1}) role.mutable_roleinstanceproto()->add_head(flag);
  for (int flag : {0, 2}) role.mutable_roleinstanceproto()->add_title(flag);
  EXPECT_FALSE(player().GetHeadStateById(1));
  Arrive(role);
  std::vector<bool> unlocked;
  for (const HeadIcon& head : player().HeadList()) unlocked.push_back(head.Unlock);
  EXPECT_THAT(unlocked, ElementsAre(true, false, true, false));
  EXPECT_TRUE(player().GetHeadStateById(3));
  EXPECT_FALSE(player().GetHeadStateById((int64_t{1} << 32) + 1));
  EXPECT_EQ(player().HeadList()[0].Name, "Knight");
  EXPECT_EQ(player().HeadList()[1].Name, "");
  EXPECT_FALSE(player().GetTitleById(2)->Unlock);
  EXPECT_EQ(player().GetTitleById(2)->Activity_Game, 35);
  EXPECT_EQ(player().GetTitleById(1), nullptr);
}

TEST_F(ObservablePlayerTest, KeepsItsValuesWithinBounds) {
  using Player = ObservablePlayer;
  const struct {
    void (Player::*set)(int64_t);
    int64_t (Player::*get)() const;
  } wide[] = {{&Player::SetDiamond, &Player::Diamond},
              {&Player::SetRealRmb, &Player::RealRmb},
              {&Player::SetRmbScore, &Player::RmbScore},
              {&Player::SetGold, &Player::Gold},
              {&Player::SetGuildCurrency, &Player::GuildCurrency}};
  Watcher watcher(player());
  for (auto [set, get] : wide) {
    (player().*set)(int64_t{1} << 40);
    EXPECT_EQ((player().*get)(), int64_t{1} << 40);
    (player().*set)(-5);
    EXPECT_EQ((player().*get)(), 0);
  }
  const struct {
    void (Player::*set)(int);
    int (Player::*get)() const;
    int value, kept;
  } narrow[] = {{&Player::SetStamina, &Player::Stamina, 101, 100},
                {&Player::SetStamina, &Player::Stamina, -5, -5},
                {&Player::SetActivityStamina, &Player::ActivityStamina, 101, 101},
                {&Player::SetActiveCurrencyRed, &Player::ActiveCurrencyRed, 501, 500},
                {&Player::SetActiveCurrencyYellow, &Player::ActiveCurrencyYellow, 501, 500},
                {&Player::SetActiveCurrencyBlue, &Player::ActiveCurrencyBlue, 501, 500},
                {&Player::SetActiveCurrencyGreen, &Player::ActiveCurrencyGreen, -5, 0}};
  for (auto [set, get, value, kept] : narrow) {
    (player().*set)(value);
    EXPECT_EQ((player().*get)(), kept) << value;
  }
  EXPECT_EQ(watcher.Told(), 2 * std::ssize(wide) + std::ssize(narrow)) << "each tells";

  UseTables({});
  Player unlimited;  // without the constants nothing is known of a bound
  unlimited.SetStamina(101);
  unlimited.SetActiveCurrencyRed(501);
  EXPECT_EQ(unlimited.Stamina(), 101);
  EXPECT_EQ(unlimited.ActiveCurrencyRed(), 501);
}

TEST_F(ObservablePlayerTest, SpendsPaidDiamondsLast) {
  const struct {
    int64_t cost, diamond, paid;
  } cases[] = {{0, 10, 5}, {10, 0, 5}, {12, 0, 3}, {15, 0, 0}, {99, 0, 0}};
  for (const auto& each : cases) {
    player().SetDiamond(10);
    player().SetRealRmb(5);
    Watcher watcher(player());
    player().ConsumeDiamond(each.cost);
    EXPECT_EQ(player().Diamond(), each.diamond) << each.cost;
    EXPECT_EQ(player().RealRmb(), each.paid) << each.cost;
    EXPECT_EQ(watcher.Told(), 1);
  }
}

TEST_F(ObservablePlayerTest, TakesAReplyInPlace) {
  EXPECT_EQ(player().Level(), 0);
  EXPECT_EQ(player().Exp(), 0);

  rolemod::ComplexRole reply;
  rolemod::RoleInstanceProto& role = *reply.mutable_roleinstanceproto();
  role.set_level(12);
  role.set_exp(30);
  role.set_stamina(130);
  role.set_name("A\xff");
  role.add_monthcarddays(7);
  role.add_monthcardsend(true);
  (*role.mutable_gamecamp())[2] = 3;
  reply.mutable_roletimeinstance()->set_freegolddrawtimes(2);
  reply.add_fashioninstances()->set_fashioncardid(40);
  Arrive(reply);

  // What the screens hold, and what comes from other replies, is still there after the next one.
  Watcher watcher(player());
  int level = 0;
  auto levels = player().ObservarLevel().Subscribe([&](int value) { level = value; });
  const auto outfit = player().GetFashionByID(40);
  player().SetVip5GiftState(true);
  player().DayVipExps().push_back({.Exp = 9});
  player().SetCanFreeDraw(true);
  watcher.Told();
  role.set_level(13);
  role.set_vip(2);
  role.clear_monthcarddays();
  role.mutable_gamecamp()->clear();
  reply.clear_roletimeinstance();
  reply.mutable_fashioninstances(0)->set_fashioncardid(41);
  Arrive(reply);

  EXPECT_EQ(watcher.Told(), 1);
  EXPECT_EQ(level, 13);
  EXPECT_EQ(player().ObservarLevel().LastValue(), 12);
  EXPECT_EQ(player().ID(), 5);
  EXPECT_EQ(player().Rolename(), "A\uFFFD");
  EXPECT_EQ(player().Vip(), 2);
  EXPECT_EQ(player().Stamina(), 130) << "the server may give more than the cap";
  EXPECT_EQ(player().GetFashionByID(40), outfit);
  EXPECT_NE(player().GetFashionByID(41), nullptr);
  EXPECT_EQ(player().Fashions().Count(), 2);
  EXPECT_TRUE(player().MonthCardDays().empty());
  EXPECT_TRUE(player().UserGameCamp().empty());
  EXPECT_TRUE(player().Vip5GiftState());
  EXPECT_EQ(player().DayVipExps().size(), 1u);
  EXPECT_TRUE(player().CanFreeDraw());
  EXPECT_EQ(player().FreeGoldDrawTime(), 2) << "the reply did not say";
}

TEST_F(ObservablePlayerTest, FreeDrawsTellOnlyThoseWhoAsked) {
  Watcher watcher(player());
  int told = 0;
  player().SubscribeCanFreeDrawChange([&](PropertyChangeedObservable&) { ++told; });
  player().SetCanFreeDraw(true);
  player().SetRolename("Ann");  // silent as well
  EXPECT_EQ(told, 1);
  EXPECT_EQ(watcher.Told(), 0);
}

TEST_F(ObservablePlayerTest, IdsOutsideItsListsChangeNothing) {
  rolemod::ComplexRole reply;
  reply.mutable_roleinstanceproto()->add_monthcarddays(7);
  reply.mutable_roleinstanceproto()->set_challenge(32768 + 2);
  Arrive(reply);
  player().SetMonthCardDayById(1, 6);
  for (int id : {0, 2, -1}) {
    player().SetMonthCardDayById(id, 99);
    player().SetMonthCardSendById(id, true);
    EXPECT_EQ(player().GetMonthCardDayById(id), 0) << id;
    EXPECT_FALSE(player().GetMonthCardSendById(id)) << id;
  }
  EXPECT_THAT(player().MonthCardDays(), ElementsAre(6));
  EXPECT_TRUE(player().GetChallengeBit(15));
  EXPECT_FALSE(player().GetChallengeBit(16));
  EXPECT_THAT(player().ChallengeState(), ElementsAre(false, true, false, false, false, false, false, false));
}

TEST_F(ObservablePlayerTest, AMealWaitsOnceInItsHours) {
  const int64_t day = engine::DateTime::Of(2026, 3, 5)->Unix(), hour = 3600;
  rolemod::RoleTimeInstance time;
  time.set_staminatime12(day + 12 * hour);
  const auto waits = [&](int64_t at) {
    GUtilTime::SetServerTime(
        static_cast<double>(engine::DateTime::FromUnix(at - GUtilTime::HourOffset() * hour).ticks) / 1e7);
    player().UpdateTime(time);
    return player().CanReceiveVit();
  };
  EXPECT_FALSE(waits(day + 7 * hour));
  EXPECT_TRUE(waits(day + 8 * hour));
  EXPECT_TRUE(waits(day + 11 * hour - 1));
  EXPECT_FALSE(waits(day + 11 * hour));
  EXPECT_FALSE(waits(day + 13 * hour)) << "taken today";
  EXPECT_TRUE(waits(day + 37 * hour)) << "taken yesterday";
}

TEST_F(ObservablePlayerTest, ScriptsReadAndWriteIt) {
  const engine::Type& type = *engine::TypeRegistry::Instance().Of<ObservablePlayer>();
  Watcher watcher(player());
  EXPECT_TRUE(type.Set(&player(), "Gold", 70));
  EXPECT_EQ(type.Get(&player(), "Gold"), engine::Value(int64_t{70}));
  EXPECT_EQ(type.Get(&player(), "HeadList")->Get<engine::Value::List>().size(), 4u);
  EXPECT_EQ(watcher.Told(), 1);
}

TEST_F(ObservablePlayerTest, AWeaponTellsOnlyWhatIsNew) {
  ObservableServantWeapon weapon(21, 11, true, 1, 3, 2);
  Watcher watcher(weapon);
  weapon.Update(true, 1, 3, 2);
  EXPECT_EQ(watcher.Told(), 0);
  weapon.Update(true, 2, 3, 1);
  EXPECT_EQ(watcher.Told(), 1);
  EXPECT_EQ(weapon.WaponSpellPromoteLv(), 2);
  EXPECT_EQ(weapon.WpCurSkin(), 1);
  weapon.SetWpCurSkin(1);
  EXPECT_EQ(watcher.Told(), 1);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
