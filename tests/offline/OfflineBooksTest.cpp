// What the player does without a server stays done.
#include "battle/requests/ActivityBattleRequests.h"
#include "features/activities/catchgame/MoneyGameOver.h"
#include "offline/OfflineBooks.h"

#include <gmock/gmock.h>

#include <set>

#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/requests/ExpeditionRequests.h"
#include "battle/requests/SettlementRequests.h"
#include "battle/units/records/BattleData.h"
#include "config/Constants.h"
#include "core/Edition.h"
#include "core/GUtilTime.h"
#include "features/guild/GuildRecords.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/shop/RecycleShop.h"
#include "model/shop/ShopAllSets.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/DrawRequests.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/MailRequests.h"
#include "net/requests/MercenaryRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/RuleRequests.h"
#include "net/requests/ServantRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/TimeRequests.h"
#include "net/requests/WeaponRequests.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/rate.pb.h"
#include "proto/shop.pb.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserCombatscoreHelper.h"
#include "support/SampleSession.h"
#include "support/TestBattle.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using testing::ElementsAre;

constexpr int kMinute = 60, kHour = 3600, kDay = 86'400;

class OfflineBooksTest : public testing::Test, public SampleSession {
 protected:
  static Entity::ObservablePlayer& Player() { return CurrentPlayer(); }
  static Entity::ObservablePlayerGuild& Guild() { return CurrentUser().GetGuild(); }
  static void Pass(double seconds) { GUtilTime::SetServerTime(GUtilTime::serverTime() + seconds); }
};

TEST_F(OfflineBooksTest, AFetchBringsNothingBackUntilHeSignsInAnew) {
  const auto fetch = [this] {
    Fetch({std::make_shared<RoleGetRoleInfoLogic>(), std::make_shared<BackpackGetAllItemsLogic>(),
           std::make_shared<GetAllQuest>(), std::make_shared<AllShopSet>()});
  };
  fetch();
  const int64_t gold = Player().Gold();
  Entity::Package& bag = CurrentUser().GetPackage();
  const int64_t item = bag.ObservableItems()[0]->ID(), count = bag.GetItemNum(item);
  const auto& quest = CurrentUser().GetQuest().QuestJob[0];
  const int status = quest->Status();

  Player().SetGold(gold - 1);
  bag.ChangeItemCount(item, 3);
  quest->SetStatus(status + 1);
  fetch();
  EXPECT_EQ(Player().Gold(), gold - 1);
  EXPECT_EQ(bag.GetItemNum(item), count + 3);
  EXPECT_EQ(quest->Status(), status + 1);

  Fetch({std::make_shared<RoleLoginLogic>()});
  fetch();
  EXPECT_EQ(Player().Gold(), gold);
  EXPECT_EQ(bag.GetItemNum(item), count);
}

TEST_F(OfflineBooksTest, TimeRunsAndBringsStamina) {
  Fetch({std::make_shared<GetActivityPlayInfo>()});
  const int period = Constants::Number("STAMINA_RESTORE_PERIOD");
  const int64_t start = GUtilTime::toUtcTimestamp(), last = Player().Vittime();
  const int stamina = Player().Stamina();
  Pass(2 * period);
  Fetch({std::make_shared<GetServerTime>()});
  EXPECT_NEAR(static_cast<double>(GUtilTime::toUtcTimestamp() - start), 2 * period, 5);
  EXPECT_EQ(Player().Stamina(), stamina + 2);
  EXPECT_EQ(Player().Vittime(), last + 2 * period);

  Player().SetStamina(500);  // more than the level's
  Pass(10 * period);
  Fetch({std::make_shared<GetServerTime>()});
  EXPECT_EQ(Player().Stamina(), 500);
}

TEST_F(OfflineBooksTest, ADayBeginsOnce) {
  Fetch({std::make_shared<GetActivityPlayInfo>()});
  CurrentUser().getActivityPlay().SetActivityStaminaDaily(true);
  const auto rest = [this] {
    int64_t seconds = 0;
    const auto question = std::make_shared<TimerSync>("0");
    question->DealResult += [&](int64_t told) { seconds = told; };
    Fetch({question});
    return seconds;
  };
  EXPECT_NEAR(static_cast<double>(rest()), 12 * kHour, kMinute);
  EXPECT_TRUE(CurrentUser().getActivityPlay().ActivityStaminaDaily());
  Pass(12 * kHour);
  EXPECT_LE(rest(), 0);
  EXPECT_FALSE(CurrentUser().getActivityPlay().ActivityStaminaDaily()) << "a new gift waits";
  EXPECT_NEAR(static_cast<double>(rest()), kDay, kMinute);
}

TEST_F(OfflineBooksTest, OnlyTheShopThatWasAskedForGetsNewGoods) {
  Fetch({std::make_shared<AllShopSet>()});
  const auto& shops = CurrentUser().GetShopAllSets();
  int &gold = shops.GetShopSetByID(101)->Shops[0].Goods[0].Num,
      &guild = shops.GetShopSetByID(104)->Shops[0].Goods[0].Num;
  gold = guild = 1;
  Fetch({std::make_shared<GetSetData>("101")});
  EXPECT_EQ(shops.GetShopSetByID(101)->Shops[0].Goods[0].Num, 5);
  EXPECT_EQ(shops.GetShopSetByID(101)->Shops[1].GetGoodByID(1010105)->Num, 1) << "it was sold out at first";
  EXPECT_EQ(shops.GetShopSetByID(101)->TimeLeft, kDay);
  EXPECT_EQ(shops.GetShopSetByID(104)->Shops[0].Goods[0].Num, 1);
  shops.GetShopSetByID(101)->TimeLeft = kHour;
  std::set<std::vector<int64_t>> offers;
  for (int refreshes = 1; refreshes < 3; ++refreshes) {
    Fetch({std::make_shared<ShopRefresh>(101)});
    std::vector<int64_t> cheaper;
    EXPECT_EQ(shops.GetShopSetByID(101)->TimeLeft, kHour) << "the free ones come as before";
    EXPECT_EQ(shops.GetShopSetByID(101)->RefreshCount(), refreshes);
    for (const Entity::Shop& shop : shops.GetShopSetByID(101)->Shops) {
      for (const Entity::ShopGood& good : shop.Goods) {
        EXPECT_EQ(good.Num, Entity::ShopInfoHelper::GetGoodNumInShop(shop.ShopID, good.ShopGoodID)) << good.ShopGoodID;
        if (good.IsDiscount) cheaper.push_back(good.ShopGoodID);
      }
    }
    EXPECT_TRUE(offers.insert(cheaper).second) << "the same offers again";
  }
}

// It begins on a Thursday at noon.
TEST_F(OfflineBooksTest, TheCollectorIsThereOverTheHolidaysAndThenEachWeekend) {
  Fetch({std::make_shared<AllShopSet>()});
  const Entity::ShopSetInfo& collector = *CurrentUser().GetShopAllSets().GetShopSetByID(109);
  std::string open;
  for (int day = 1; day <= 19; ++day) {
    Fetch({std::make_shared<TimerSync>("0")});
    if (collector.CanShow()) {
      open += fmt::format("{}:{} ", day, collector.Shops[0].RemainShopItemNum);
      Entity::ShopInfoHelper::TakeFromStock(109, 10901, 1010902, 1);
    }
    Pass(kDay);
  }
  EXPECT_EQ(open, "1:3 2:2 3:1 4:0 10:3 11:2 17:3 18:2 ");
}

TEST_F(OfflineBooksTest, APoolKeepsItsPromise) {
  Fetch({std::make_shared<GetRateInfo>()});
  std::string weapons;
  std::set<int64_t> loot;
  for (int draw = 1; draw <= 20; ++draw) {
    const auto request = std::make_shared<ActivityDrawSpecial>("1", "7001");
    request->DearResult += [&](int, const Entity::LootObjects& loots) {
      loot.insert(loots[0].id());
      if (loots[0].id() == 2301) weapons += fmt::format("{} ", draw);
    };
    Fetch({request});
  }
  EXPECT_EQ(weapons, "7 17 ");
  EXPECT_GT(loot.size(), 5u);

  std::vector<int64_t> firstOfTen;
  for (int i = 0; i < 2; ++i) {
    const auto request = std::make_shared<ActivityDrawSpecial>("10", "7001");
    request->DearResult += [&](int, const Entity::LootObjects& loots) {
      EXPECT_EQ(loots.size(), 12) << "two servants come with their weapons";
      firstOfTen.push_back(loots[0].id());
    };
    Fetch({request});
  }
  EXPECT_NE(firstOfTen[0], firstOfTen[1]);
  const ratemod::RateInfo& rate = CurrentUser().RateInfos().ratemap().at(9001);
  EXPECT_EQ(rate.nextmaintarget(), 10);
  EXPECT_EQ(rate.totaldrawnum(), 43);
}

// Only some editions take the ticket for ten draws.
TEST_F(OfflineBooksTest, TenStarTicketsAreTenSingleOnes) {
  for (const int64_t good : {1010302, 1010802, 1011103}) {
    ShopBuy request(0, 0, good, 1);
    request.AddArgumentsBeforeSend();
    std::string reply;
    OfflineBooks::Enter(request, reply);
    const auto bought = proto::Parse<shopmod::BuyResult>(reply);
    ASSERT_EQ(bought.loots_size(), 1) << good;
    EXPECT_EQ(bought.loots(0).id(), Constants::Id("RMB_DRAW_ITEM"));
    EXPECT_EQ(bought.loots(0).num(), 10);
  }
}

TEST_F(OfflineBooksTest, AnOutfitThatIsOwnedComesAsPieces) {
  constexpr int64_t kShard = 3001;
  Fetch({std::make_shared<GetServantListLogic>()});
  CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->UnlockServantImage(2);
  int pieces = 0;
  const auto request = std::make_shared<ActivityDrawSpecial>("10", "7001");
  request->DearResult += [&](int, const Entity::LootObjects& loots) {
    for (const lootmod::LootObject& loot : loots) {
      EXPECT_NE(loot.type(), static_cast<int>(GlobalEnum::ResType::ServantStandPaint));
      if (loot.id() == kShard) pieces += loot.num();
    }
  };
  Fetch({request});
  EXPECT_EQ(pieces, 5 + 10);
}

TEST_F(OfflineBooksTest, TheCoinRainPaysForTicketsAndPoints) {
  const auto play = [this](int points, int tickets) {
    const int64_t before = Player().Gold();
    Fetch({std::make_shared<MoneyGameOver>("1", points, 3021, tickets)});
    return Player().Gold() - before;
  };
  EXPECT_EQ(play(0, 1), 1000);
  EXPECT_EQ(play(11, 1), 12'000);
  EXPECT_EQ(play(5, 30), 180'000);
}

TEST_F(OfflineBooksTest, TheRecyclingShopPaysForNoMoreThanTheBagHolds) {
  constexpr int64_t kOre = 3042, kShard = 3001;
  Fetch({std::make_shared<BackpackGetAllItemsLogic>(), std::make_shared<GetCycleShopInfo>()});
  auto& shop = CurrentUser().GetRecycleShop();
  EXPECT_EQ(shop.TotalPrice, 586);
  EXPECT_EQ(shop.GetItem(kOre)->Num, 15);
  CurrentUser().GetPackage().ChangeItemCount(kOre, -14);
  CurrentUser().GetPackage().ChangeItemCount(kShard, -25);
  Fetch({std::make_shared<GetCycleShopInfo>()});
  EXPECT_EQ(shop.TotalPrice, 586 - 14 * 2 - 25 * 8);
  EXPECT_EQ(shop.GetItem(kOre)->Num, 1);
  EXPECT_FALSE(shop.GetItem(kShard));
}

TEST_F(OfflineBooksTest, AMonthCardSendsItsGiftEachDay) {
  Fetch({std::make_shared<MailFatchAll>()});
  const auto& mails = CurrentUser().GetMails().getSpecialMails();
  const int before = mails.Count();
  Player().SetMonthCardDayById(1, 2);
  for (const auto& [days, sent] : {std::pair(1, 1), {0, 2}, {0, 2}}) {
    Pass(kDay);
    Fetch({std::make_shared<TimerSync>("0")});
    EXPECT_EQ(Player().GetMonthCardDayById(1), days);
    EXPECT_EQ(mails.Count(), before + sent);
  }
  EXPECT_EQ(mails[0]->Loots()[0].value(), 100) << "gems";

  Edition::SetLanguage(Edition::Language::cn);
  Fetch({std::make_shared<MailFatchAll>()});
  EXPECT_EQ(mails.Count(), before + 2) << "in another language, too";
  EXPECT_GT(mails[0]->ReceiveTime(), mails[1]->ReceiveTime());
}

// Battles

TEST_F(OfflineBooksTest, ALevelThatASweepEndsBringsStamina) {
  const auto staminaAfter = [](int exp) {
    Player().Reach(12, exp);
    LevelSweep request("3020001", "3120001001", "1");
    request.AddArgumentsBeforeSend();
    std::string reply;
    OfflineBooks::Enter(request, reply);
    return proto::Parse<levelmod::SweepResult>(reply).stamina();
  };
  EXPECT_EQ(staminaAfter(599), staminaAfter(0) + 10);
}

void End(int64_t level, bool isWon, const NetMsgBase& report) {
  const auto battle = std::make_shared<TestBattle>(level);
  battle->result.Pass = isWon;
  Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  std::string reply;
  OfflineBooks::Enter(report, reply);
}

// Quests and honours

// How far he is with each, and whether its reward waits (0) or it is under way (-1).
std::string StateOf(const std::vector<int64_t>& ids) {
  const auto& quests = CurrentUser().GetQuest();
  const auto& honours = CurrentUser().GetAchievement();
  std::string all;
  for (int64_t id : ids) {
    if (const auto* honour = honours.GetAchieveJobByID(id))
      all += fmt::format("{}:{} ", honours.GetProgressingAchieveByID(id)->Args[0], honour->Status);
    else
      all += fmt::format("{}:{} ", quests.GetMetaByID(id)->Meta(), quests.GetJobByID(id)->Status());
  }
  return all;
}

TEST_F(OfflineBooksTest, QuestsCountWhatHeDoes) {
  constexpr int64_t kBattles = 8011, kStoryBattles = 8014, kStrengthen = 8016, kTrial = 8017, kSignIn = 8019,
                    kGearRoom = 8021, kOilCellar = 8042, kFestival = 8052;
  const std::vector<int64_t> open{kBattles, kTrial, kGearRoom, kOilCellar, kFestival, kStrengthen};
  const PushStoryLineProgress report(true, 3, 0);
  Fetch({std::make_shared<GetActivityPlayInfo>(), std::make_shared<GetAllQuest>()});
  EXPECT_EQ(StateOf(open), "1:-1 0:-1 0:-1 4:-1 2:-1 2:-1 ");
  End(3110002002, false, report);
  EXPECT_EQ(StateOf(open), "2:-1 0:-1 0:-1 4:-1 2:-1 2:-1 ") << "a lost fight";
  End(3110002002, true, report);
  EXPECT_EQ(StateOf(open), "3:0 0:-1 1:0 4:-1 2:-1 2:-1 ") << "the Gear Room";
  End(50602, true, report);
  EXPECT_EQ(StateOf(open), "3:0 0:-1 1:0 5:-1 3:0 2:-1 ") << "the Oil Cellar";
  Fetch({std::make_shared<LevelSweep>("3020001", "3120001001", "2"),
         std::make_shared<ServantWeaponAddExp>(1001, std::vector<int64_t>{}, std::vector<int>{}, std::vector<int64_t>{},
                                               std::vector<int>{})});
  EXPECT_EQ(StateOf(open), "3:0 1:0 1:0 5:-1 3:0 3:-1 ") << "a trial, and a weapon";

  Pass(12 * kHour);
  Fetch({std::make_shared<TimerSync>("0")});
  EXPECT_EQ(StateOf(open), "0:-1 0:-1 1:0 5:-1 0:-1 0:-1 ") << "a new day";
  EXPECT_EQ(StateOf({kSignIn, kStoryBattles}), "1:0 0:-1 ");
  End(50602, true, report);
  End(3110002002, true, report);
  EXPECT_EQ(StateOf({kBattles, kStoryBattles}), "2:-1 1:0 ");
  End(50401, true, report);
  EXPECT_EQ(StateOf({kTrial}), "1:0 ") << "the Trial of the Forge";
}

TEST_F(OfflineBooksTest, AQuestForVictoriesLeavesOutDefeats) {
  constexpr int64_t kSongs = 8033;
  const PushStoryLineProgress report(true, 3, 0);
  Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<GetAllQuest>()});
  for (bool isWon : {true, false}) End(3110002002, isWon, report);
  EXPECT_EQ(StateOf({kSongs}), "1:-1 ");
}

TEST_F(OfflineBooksTest, HonoursCountFoesAndServants) {
  constexpr int64_t kFoes = 8002, kServants = 8003, kToven = 1003, kFern = 1004;
  Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<GetAllAchieve>()});
  EXPECT_EQ(StateOf({kFoes, kServants}), "3212:-1 2:-1 ");
  BattleData::Instance().entityIDs = {{"5001=1", 12}, {"5003=3", 1}};
  End(3110002002, false, PushStoryLineProgress(false, 0, 0));
  for (int64_t servant : {kToven, kFern}) {
    EXPECT_EQ(StateOf({kFoes, kServants}), servant == kToven ? "3225:-1 2:-1 " : "3225:-1 3:-1 ");
    CurrentUser().GetServantInfo().GetObservableServantsByID(servant)->SetIsExist(true);
  }
  EXPECT_EQ(StateOf({kServants}), "4:0 ") << "the reward waits";
}

TEST_F(OfflineBooksTest, AQuestFollowsAServantsFavour) {
  constexpr int64_t kSecret = 8032, kEmber = 1001;
  Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<GetAllQuest>()});
  EXPECT_EQ(StateOf({kSecret}), "2:-1 ");
  CurrentUser().GetServantInfo().GetObservableServantsByID(kEmber)->SetFavorabilityLevel(4);
  EXPECT_EQ(StateOf({kSecret}), "4:0 ");
}

TEST_F(OfflineBooksTest, RankingsNameHimAsHeIs) {
  Fetch({std::make_shared<GetRank>(), std::make_shared<GetCSCRank>()});
  Player().SetLevel(13);
  Player().SetCurHead(3);
  Fetch({std::make_shared<RoleRenameLogic>("Nell")});
  for (const auto& ranking :
       {Playmode::BasicActivityPlayMode::GetRankDataByType(1), CurrentUser().GetExpedition().GetRankDataByType(1)}) {
    const auto own = std::ranges::find(ranking->Top, Player().RoleID(), &Entity::RankInfo::RoldID);
    EXPECT_EQ(own->Name, "Nell");
    EXPECT_EQ(own->Level, 13);
    EXPECT_EQ(own->HeadId, 3);
  }
}

// The guild. Mira is an officer.

TEST_F(OfflineBooksTest, TheGuildTakesPartInWhatHeDoes) {
  Fetch({std::make_shared<GetUserGuildInfo>(), std::make_shared<GetAllMercenariesList>("lanterns")});
  const std::string guild = "lanterns", pavel = "7000004", oswin = "7000010", sanne = "7000003";
  const auto names = [](const std::vector<Entity::GuildMemberInfo>& members) {
    std::string all;
    for (const auto& each : members) all += each.Name + " ";
    return all;
  };
  const auto details = [] { return Guild().GuildInfo(); };
  Fetch({std::make_shared<HandleGuildRequest>(guild, pavel, "1"),
         std::make_shared<HandleGuildRequest>(guild, oswin, "0"), std::make_shared<KickMember>(guild, sanne),
         std::make_shared<EditSlogan>(guild, "Ahoy"), std::make_shared<EditNotice>(guild, "Tea at five")});
  EXPECT_EQ(names(details()->Members), "Jonas Mira Corin Tilda Wren Basil Pavel ");
  EXPECT_EQ(details()->Members.back().Privilege, Entity::GuildPrivilege::Member);
  EXPECT_EQ(names(details()->Requests), "");
  EXPECT_EQ(details()->Slogan + ", " + details()->Notice, "Ahoy, Tea at five");
  EXPECT_THAT(details()->GuildLogs.back().Argus, ElementsAre("Mira", "Sanne"));

  Fetch({std::make_shared<EditPrivilege>(guild, pavel, "2"), std::make_shared<ChangePresident>(guild, "7000001")});
  EXPECT_EQ(Guild().GetMember(7000004)->Privilege, Entity::GuildPrivilege::Admin);
  EXPECT_EQ(Guild().GetMember(7000001)->Privilege, Entity::GuildPrivilege::President);
  EXPECT_EQ(Guild().Privilege(), Entity::GuildPrivilege::President);

  const int vitality = details()->Vitality;
  Fetch({std::make_shared<GuildOpenBuff>(guild, "4")});
  EXPECT_TRUE(details()->GuildBuffList[3].IsOpen);
  EXPECT_FALSE(details()->GuildBuffList[1].IsOpen) << "the former one";
  EXPECT_EQ(details()->Vitality, vitality - 200);
  EXPECT_EQ(Blessed(Blessing::Life, 3'000'000'000), 3'300'000'000);
  EXPECT_EQ(Blessed(Blessing::GuildCoins, 300), 300);

  int coins = 0;
  const auto chest = std::make_shared<CscBonusCommit>();
  chest->DealGetCscLootResult += [&](const Entity::LootObjects& found) { coins = found[1].value(); };
  Fetch({std::make_shared<GetCSCInfo>(false), std::make_shared<GuildOpenBuff>(guild, "3"), chest});
  EXPECT_EQ(coins, 66) << "a tenth more, also in the expedition's chests";

  Pass(kHour);
  Fetch({std::make_shared<RoleGetRoleInfoLogic>()});
  Player().SetRolename("Nell");
  Fetch({std::make_shared<CreateGuild>("Owls", "Hoo", "3001", "1001", "2001", "5", "7", "4")});
  EXPECT_EQ(details()->GuildLogs.back().Time, GUtilTime::toUtcTimestamp());
  EXPECT_THAT(details()->GuildLogs.back().Argus, ElementsAre("Nell"));
  Pass(kHour);
  EXPECT_EQ(GuildMember(details()->Members.front()).LastTime(), GUtilTime::toUtcTimestamp()) << "who looks is online";
}

TEST_F(OfflineBooksTest, TheGuildIsAsStrongAsItsMembers) {
  constexpr int64_t kMira = 7000001;
  const auto sum = [] {
    double power = 0;
    for (const auto& member : Guild().GuildInfo()->Members) power += member.CombatEffectiveness;
    return power;
  };
  Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<GetUserGuildInfo>()});
  CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->SetStar(5);
  Fetch({std::make_shared<GetUserGuildInfo>()});
  EXPECT_EQ(Guild().GetMember(kMira)->CombatEffectiveness, Entity::UserCombatscoreHelper::GetTotalCombatscore());
  EXPECT_EQ(Guild().GuildInfo()->CombatEffectiveness, sum());
  Fetch({std::make_shared<HandleGuildRequest>("lanterns", "7000004", "1")});
  EXPECT_EQ(Guild().GuildInfo()->CombatEffectiveness, sum()) << "with a new member";
  Fetch({std::make_shared<KickMember>("lanterns", "7000003")});
  EXPECT_EQ(Guild().GuildInfo()->CombatEffectiveness, sum()) << "without an old one";
}

TEST_F(OfflineBooksTest, AServantThatHeLendsEarnsForHim) {
  Fetch({std::make_shared<GetServantListLogic>(), std::make_shared<GetUserGuildInfo>(),
         std::make_shared<GetAllMercenariesList>("lanterns")});
  const int64_t gold = Player().Gold(), coins = Player().GuildCurrency();
  Fetch({std::make_shared<SendMercenary>("lanterns", "1001", "2001"),
         std::make_shared<GetAllMercenariesList>("lanterns"), std::make_shared<RecallMercenary>("lanterns", "1002"),
         std::make_shared<RoleGetRoleInfoLogic>()});
  EXPECT_EQ(Guild().OwnGuildMercenaryList().back().ServantCardID, 1001);
  EXPECT_EQ(Player().GuildCurrency(), coins + 120);
  EXPECT_EQ(Player().Gold(), gold + 90);
}

TEST_F(OfflineBooksTest, AServantThatHeLendsGoesOnGrowing) {
  const auto fetch = [this] { Fetch({std::make_shared<GetAllMercenariesList>("lanterns")}); };
  Fetch({std::make_shared<GetServantListLogic>()});
  fetch();
  const auto lumi = [] { return Guild().OwnGuildMercenaryList().front(); };
  EXPECT_EQ(lumi().Level, 3);
  CurrentUser().GetServantInfo().GetObservableServantsByID(1002)->SetLevel(9);
  fetch();
  EXPECT_EQ(lumi().Level, 9);
  EXPECT_EQ(lumi().TimeProfit, 120) << "what he has earned stays";
}

// The festival

TEST_F(OfflineBooksTest, AttributesCostPointsAndGiveThemBack) {
  Fetch({std::make_shared<GetActivityPlayInfo>()});
  const auto& attributes = CurrentUser().getActivityPlay().ActivityAttribute();
  Fetch({std::make_shared<APAttributeAdd>("0|1|0|0|0")});
  EXPECT_THAT(attributes->AttributeLevel, ElementsAre(1, 2, 0, 0, 0));
  Fetch({std::make_shared<APAttributeReset>()});
  EXPECT_THAT(attributes->AttributeLevel, ElementsAre(0, 0, 0, 0, 0));
  EXPECT_EQ(attributes->AttributePointNow, 3);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
