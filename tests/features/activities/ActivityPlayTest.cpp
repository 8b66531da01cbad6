#include <gtest/gtest.h>

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/activities/activityplay/AttributeCost.h"
#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/achievemod.pb.h"
#include "proto/activity_play.pb.h"
#include "proto/common_info.pb.h"
#include "proto/error.pb.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using Mirel::Data::Entity::ActivityPlay;
using Mirel::Data::Entity::ActivityPlayModeData;

constexpr int kTokens = 51, kOtherTokens = 52, kTicket = 53;
constexpr const char* kConstants =
    "ID,value2,value3\nACCELERATE_TICKET,53,\nACTIVITY_GAMES_ATTR_POINT_PRICE,,10\n"
    "ACTIVITY_GAMES_ATTR_POINT_RESET_BASE_PRICE,,10\nACTIVITY_GAMES_ATTR_POINT_RESET_GROW_PRICE,,5\n"
    "ACTIVITY_GAMES_ATTR_POINT_RESET_MAX_PRICE,,30\nACTIVITY_GAMES_RULE4_RESET_ACT_STAMINA,,20\n"
    "ACTIVITY_GAMES_RULE5_RESET_ACT_STAMINA,,30\nACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM1,61,\n"
    "ACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM2,62,\nACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM3,63,\n"
    "ACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM4,64,\nACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM5,65,";

// Activities whose number is that of their rule. The player has 100 tokens, 50 stamina and each of the five keys.
class ActivityPlayTest : public testing::Test {
 protected:
  ActivityPlayTest() {
    UseTables({{"ActivityGames",
                "ID,currency_id,currency_id2,rule,init_stamina,everyday_stamina_item,everyday_stamina_item_num\n"
                "1,51,0,1,10,53,2\n2,52,51,1,,,\n3,51,0,3,,,\n4,51,0,4,,,\n5,51,0,5,,,"},
               {"ActivityGameData",
                "ID,add_attribute_type1,add_attribute_price1,add_attribute_price2\n1,1,10,10\n2,1,20,20\n3,1,45,30"},
               {"InstanceSet", "ID,instance_set_enter_limit\n506,5"},
               {"Constant", kConstants}});
    MainSceneManager::Setup();
    play = engine::ViewModelContainer::Current().Find<ActivityPlaySystemManagerViewModel>();
    for (engine::Command<>* command :
         {&play->FinishReset, &play->FinishGetRewaed, &play->FinishGetRank, &play->FinishSweep,
          &play->FinishGoToNextFloorRule1, &play->FinishAttributeAdd, &play->FinishAttributeReset,
          &play->FinishRule5Reset, &play->FinishRule5GiveUp, &play->FinishRule5Getreward,
          &play->FinishRule5UnlockFinalRound, &play->FinishChangeKey})
      play->AddBinding(command->OnPublish([this, command] { ended += command->Name(); }));
  }
  ~ActivityPlayTest() override { play = nullptr; }

  static std::string StateOf(int serial) {
    return fmt::format(
        "IsOpen: true ActOpen: true Serial: {} AttributePointNow: 3 AttributeLevel: [1, 0, 0, 0, 0] "
        "AccSet {{ SetID: 506 Count: 2 Levels {{ ID: 71 Sweep: true }} Levels {{ ID: 72 }} }}",
        serial);
  }
  static void Open(int serial) {
    CurrentUser().SetActivityPlay(ActivityPlay(MessageOf<apmod::ActivityGameInstance>(StateOf(serial))));
  }

  static constexpr const char* kRule1 =
      "Floor: 2 MaxFloor: 3 resetCost: 15 Levels { LevelID: 21 RewardDone: true } Levels { LevelID: 22 } "
      "Levels { LevelID: 23 } Levels { LevelID: 24 } Finished { key: 21 value: 7 } Finished { key: 22 value: 8 } "
      "Finished { key: 23 value: 9 }";
  static constexpr const char* kRule3 = "Floor: 2 MaxFloor: 3 resetCost: 15 freeCount: 1";
  static constexpr const char* kRule4 = "Floor: 4 CurProfit: 2 ExtraLootLayer: 3 Buffs: [7, 8] BuffLayers: [1, 1]";
  static constexpr const char* kRule5 =
      "R5DataLower { CommonRound { Floor: 3 CurProfit: 1 RandomBuffs: 7 RandomBuffLayers: 1 } } "
      "R5DataUpper { FinalRound { Floor: 9 ExtraLootLayer: 2 } }";

  // Fills the player's bag and records, and lets the server agree to everything.
  void Begin(int rule) {
    Open(rule);
    ActivityPlay& record = CurrentUser().getActivityPlay();
    switch (rule) {
      case 1:
        record.SetActivityData(ActivityPlayModeData::FromR1DataExtra(MessageOf<actionmod::R1DataExtra>(kRule1)));
        break;
      case 3:
        record.SetActivityData(ActivityPlayModeData::FromRule3Data(MessageOf<apmod::R3Data>(kRule3)));
        break;
      case 4:
        record.SetActivityData(ActivityPlayModeData::FromRule4Data(MessageOf<apmod::R4Data>(kRule4)));
        break;
      case 5:
        record.SetActivityData(ActivityPlayModeData::FromRule5Data(MessageOf<apmod::R5Data>(kRule5)));
    }
    Mirel::Playmode::PlayModeMngr::GetInstance().GetNewActivityPlayMode();
    Own(kTokens, 100);
    Own(kTicket, 5);
    for (int key = 61; key <= 65; ++key) Own(key, 1);
    CurrentPlayer().SetActivityStamina(50);

    const auto done = MessageOf<actionmod::CommonInfo>("Result: 'ok'");
    for (const char* request : {"ResetActivityPlay", "KeyItemExchange", "GainActivityPlayInitStamina",
                                "GainActivityPlayDailyStamina", "ActivityPlayEnter"})
      Answer(request, done);
    for (const char* request : {"GetActivityPlayInfo", "APAttributeAdd", "APAttributeReset"})
      Answer(request, MessageOf<apmod::ActivityGameInstance>(StateOf(rule)));
    Answer("GetRule1Data", MessageOf<actionmod::R1DataExtra>(kRule1));
    Answer("GotoNextFloorRule1", MessageOf<actionmod::R1DataExtra>("Floor: 3 MaxFloor: 3"));
    Answer("GetRule3Data", MessageOf<apmod::R3Data>(kRule3));
    Answer("GetRule4Data", MessageOf<apmod::R4Data>(kRule4));
    Answer("GetRule5Data", MessageOf<apmod::R5Data>(kRule5));
    Answer("GetAllQuest", achievemod::Result());
    Answer("GetRank", apmod::RankDatas());
    for (const char* request :
         {"FinishRoundGetReward", "GetRule4ExtraBonus", "GetRule5ExtraBonus", "ApAccelerateLevelSweep"})
      Answer(request, MessageOf<lootmod::LootResult>("lootObjects { Type: 13 Value: 50 } lootObjects { Type: 70 }"));
  }
  template <class M>
  void Answer(const std::string& request, const M& reply) {
    session.server.Answer("/" + request, {.body = reply.SerializeAsString()});
  }

  static void Own(int64_t item, int count) {
    auto& bag = CurrentUser().GetPackage();
    bag.ChangeItemCount(item, count - bag.GetItemNum(item));
  }
  // The tokens, the stamina, the tickets, the keys, and the final rounds that are open.
  static std::string Owned() {
    const auto& bag = CurrentUser().GetPackage();
    std::string keys;
    for (int key = 61; key <= 65; ++key) keys += std::to_string(bag.GetItemNum(key));
    const auto& data = CurrentUser().getActivityPlay().ActivityData();
    const auto towers = data ? data->Rule5Data : nullptr;
    return fmt::format("{} {} {} {}{}{}", bag.GetItemNum(kTokens), CurrentPlayer().ActivityStamina(),
                       bag.GetItemNum(kTicket), keys, towers && towers->R5DataLower.FinalUnlock ? " lower" : "",
                       towers && towers->R5DataUpper.FinalUnlock ? " upper" : "");
  }

  // What was sent since the last call, with the arguments of its own: "ResetActivityPlay floor=2, GetRule1Data".
  std::string Sent() {
    for (int i = 0; i < 4; ++i) session.Arrive();
    const std::set<std::string> everyRequests = {"enc", "hwid", "idempotency", "roleid", "sign", "time"};
    const auto requests = session.server.Requests();
    std::string all;
    for (; seen < requests.size(); ++seen) {
      all += (all.empty() ? "" : ", ") + requests[seen].path.substr(1);
      for (const auto& [name, value] : requests[seen].form) {
        if (!everyRequests.contains(name)) all += " " + name + "=" + value;
      }
    }
    return all;
  }

  TestSession session;
  std::shared_ptr<ActivityPlaySystemManagerViewModel> play;
  std::string ended;
  size_t seen = 0;
};

ChangeKeyArg Keys(int64_t target, std::vector<int64_t> items, std::vector<int> counts) {
  ChangeKeyArg keys;
  keys.SetTarget(target);
  keys.SetItem(std::move(items));
  keys.SetNum(std::move(counts));
  return keys;
}

TEST_F(ActivityPlayTest, CommandsSendBookAndEnd) {
  const std::string untouched = "100 50 5 11111";
  const std::string reset = "ResetActivityPlay floor={} mode={} difficult={} isspecial={} giveup={}, ";
  const auto resetTo = [&](auto... values) { return fmt::format(fmt::runtime(reset), values...); };
  struct Case {
    const char* name;
    int rule;
    std::function<void()> run;
    std::string sent, owned, ended;
  };
  const Case cases[] = {
      {"rule 1: back to a floor", 1, [&] { play->Reset(1); },
       resetTo(1, 1, "", "", "") + "GetActivityPlayInfo, GetRule1Data", "85 50 5 11111", "FinishReset"},
      {"rule 1: above the highest floor", 1, [&] { play->Reset(4); }, "", untouched, ""},
      {"rule 3: a free reset", 3, [&] { play->Reset(2); },
       resetTo(2, 3, "", "", "") + "GetActivityPlayInfo, GetRule3Data", untouched, "FinishReset"},
      {"rule 4: a reset costs stamina", 4, [&] { play->Reset(0); },
       resetTo(0, 4, "", "", "") + "GetActivityPlayInfo, GetRule4Data", "100 30 5 11111", "FinishReset"},
      {"rule 1: the last level that waits", 1, [&] { play->GetReward(); },
       "FinishRoundGetReward floor=2 mode=1 levelid=23 difficult= isspecial=False", untouched, "FinishGetRewaed"},
      {"rule 4: the reward and the extra one", 4, [&] { play->GetReward(); },
       "FinishRoundGetReward floor=4 mode=4 levelid=0 difficult= isspecial=False, GetRule4ExtraBonus", untouched,
       "FinishGetRewaed"},
      {"rule 3: the reward", 3, [&] { play->GetReward(); },
       "FinishRoundGetReward floor=2 mode=3 levelid=0 difficult= isspecial=False", untouched, "FinishGetRewaed"},
      {"the stamina to begin with", 1, [&] { play->ReceiveInitStamina(); }, "GainActivityPlayInitStamina",
       "100 60 5 11111", ""},
      {"today's stamina", 1, [&] { play->ReceiveDailyStamina(); }, "GainActivityPlayDailyStamina", "100 50 7 11111",
       ""},
      {"the first visit", 1, [&] { play->UnlockAPStory(); }, "ActivityPlayEnter", untouched, ""},
      {"the next floor", 1, [&] { play->GoToNextFloorRule1(); }, "GotoNextFloorRule1, GetAllQuest", untouched,
       "FinishGoToNextFloorRule1"},
      {"points first, then tokens", 1, [&] { play->AttributeAdd("2|0|0|0|0"); }, "APAttributeAdd delta=2|0|0|0|0",
       "65 50 5 11111", "FinishAttributeAdd"},
      {"the points are enough", 1, [&] { play->AttributeAdd("1|1|0|0|0"); }, "APAttributeAdd delta=1|1|0|0|0",
       untouched, "FinishAttributeAdd"},
      {"an argument that says nothing", 1, [&] { play->AttributeAdd("1|1"); }, "APAttributeAdd delta=1|1", untouched,
       "FinishAttributeAdd"},
      {"the attributes anew", 1, [&] { play->AttributeReset(); }, "APAttributeReset", "90 50 5 11111",
       "FinishAttributeReset"},
      {"a sweep", 1, [&] { play->Sweep({506, 71, 3}); }, "ApAccelerateLevelSweep levelid=71 ticketnum=3",
       "100 50 2 11111", "FinishSweep"},
      {"no sweep there", 1, [&] { play->Sweep({506, 72, 3}); }, "", untouched, ""},
      {"rule 5: a tower anew", 5, [&] { play->Rule5Reset({1, false}); },
       resetTo(0, 5, "1", "False", "False") + "GetActivityPlayInfo, GetRule5Data", "100 20 5 11111",
       "FinishRule5Reset"},
      {"rule 5: giving up", 5, [&] { play->Rule5GiveUp({2, true}); },
       resetTo(0, 5, "2", "True", "True") + "GetActivityPlayInfo, GetRule5Data", untouched, "FinishRule5GiveUp"},
      {"rule 5: the reward", 5, [&] { play->Rule5Getreward({1, false}); },
       "FinishRoundGetReward floor=3 mode=5 levelid=0 difficult=1 isspecial=False", untouched, "FinishRule5Getreward"},
      {"rule 5: the extra reward", 5, [&] { play->Rule5Getreward({2, true}); },
       "GetRule5ExtraBonus difficult=2 isspecial=True", untouched, "FinishRule5Getreward"},
      {"rule 5: no such tower", 5, [&] { play->Rule5Getreward({3, false}); }, "", untouched, ""},
      {"rule 5: no reward", 5, [&] { play->Rule5Getreward({1, true}); }, "", untouched, ""},
      {"rule 5: five keys", 5, [&] { play->Rule5UnlockFinalRound(2); },
       "ResetActivityPlay floor=0 mode=5 difficult=2 isspecial=True giveup=False", "100 50 5 00000 upper",
       "FinishRule5UnlockFinalRound"},
      {"two keys become one", 5, [&] { play->ChangeKey(Keys(65, {61, 62}, {1, 1})); },
       "KeyItemExchange itemids=61|62 itemnums=1|1 targetItem=65", "100 50 5 00112", "FinishChangeKey"},
      {"the same key twice", 5, [&] { play->ChangeKey(Keys(65, {61, 61}, {1, 1})); }, "", untouched, ""},
      {"more than he has", 5, [&] { play->ChangeKey(Keys(65, {61}, {2})); }, "", untouched, ""},
      {"uneven lists", 5, [&] { play->ChangeKey(Keys(65, {61, 62}, {2})); }, "", untouched, ""},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    Begin(each.rule);
    ended.clear();
    each.run();
    EXPECT_EQ(Sent(), each.sent);
    EXPECT_EQ(Owned(), each.owned);
    EXPECT_EQ(ended, each.ended);
    if (each.sent.empty()) continue;

    Begin(each.rule);
    ended.clear();
    Answer(each.sent.substr(0, each.sent.find_first_of(" ,")),
           MessageOf<actionmod::ErrorProto>("CheckString: 'no reply' Error: 'us#E5'"));
    each.run();
    Sent();
    EXPECT_EQ(Owned(), untouched) << "refused";
    EXPECT_EQ(ended, each.ended == "FinishSweep" ? each.ended : "") << "refused";
  }
}

TEST_F(ActivityPlayTest, TheNextFloorOpensAlsoWithoutTheQuestsAfterIt) {
  Begin(1);
  Answer("GetAllQuest", MessageOf<actionmod::ErrorProto>("CheckString: 'no reply' Error: 'us#E5'"));
  play->GoToNextFloorRule1();
  EXPECT_EQ(Sent(), "GotoNextFloorRule1, GetAllQuest");
  EXPECT_EQ(ended, "FinishGoToNextFloorRule1");
}

TEST_F(ActivityPlayTest, ASecondTapBeforeTheReplyIsNotSent) {
  Begin(5);
  Own(61, 4);
  const auto trade = [&] { play->ChangeKey(Keys(65, {61}, {2})); };
  trade();
  trade();
  EXPECT_EQ(Sent(), "KeyItemExchange itemids=61 itemnums=2 targetItem=65");
  EXPECT_EQ(Owned(), "100 50 5 21112");
  trade();
  Sent();
  EXPECT_EQ(Owned(), "100 50 5 01113");
}

TEST_F(ActivityPlayTest, ARewardNamesTheBuffThatRises) {
  struct Case {
    const char* name;
    int rule;
    const char* sideData;
    std::vector<int64_t> buff;
    std::vector<int> layers;
  };
  const Case cases[] = {
      {"from 1 to 3 layers", 4, "R4Data { Buffs: [8, 7] BuffLayers: [1, 3] }", {7}, {2}},
      {"a new one", 4, "R4Data { Buffs: [8, 9] BuffLayers: [1, 3] }", {9}, {3}},
      {"unchanged", 4, "R4Data { Buffs: [8, 7] BuffLayers: [1, 1] }", {}, {}},
      {"layers are missing", 4, "R4Data { Buffs: [8, 9] BuffLayers: [1] }", {}, {}},
      {"a tower of rule 5",
       5,
       "R5Data { R5DataLower { CommonRound { RandomBuffs: 7 RandomBuffLayers: 4 } } }",
       {7},
       {3}},
      {"another tower", 5, "R5Data { R5DataUpper { CommonRound { RandomBuffs: 7 RandomBuffLayers: 4 } } }", {}, {}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    Begin(each.rule);
    auto reply = MessageOf<lootmod::LootResult>("lootObjects { Type: 13 Value: 50 }");
    *reply.mutable_extrainfo() = MessageOf<actionmod::ExtraInfo>(each.sideData);
    Answer("FinishRoundGetReward", reply);
    each.rule == 4 ? play->GetReward() : play->Rule5Getreward({1, false});
    Sent();
    EXPECT_EQ(std::vector(play->LootBuff.begin(), play->LootBuff.end()), each.buff);
    EXPECT_EQ(std::vector(play->LootBuffLayer.begin(), play->LootBuffLayer.end()), each.layers);
    EXPECT_EQ(play->DrawLoot.Count(), 1);
  }
}

TEST_F(ActivityPlayTest, ASweepIsOneBattleWhateverItsTickets) {
  Begin(1);
  play->Sweep({506, 71, 3});
  EXPECT_EQ(play->SweepResult, -1);
  Sent();
  EXPECT_EQ(play->SweepResult, 0);
  EXPECT_EQ(play->FightCount, 3);
  EXPECT_EQ(play->Ticket, 2);
  EXPECT_EQ(play->DrawLoot.Count(), 1) << "without the guild's vitality";
}

TEST_F(ActivityPlayTest, CurrenciesAreThoseOfTheRunningActivity) {
  Begin(1);
  Own(kOtherTokens, 7);
  EXPECT_EQ(play->Currency, 100);
  EXPECT_EQ(play->Currency2, 0);
  Open(2);
  EXPECT_EQ(play->Currency, 7);
  EXPECT_EQ(play->Currency2, 100);
  Own(kOtherTokens, 9);
  EXPECT_EQ(play->Currency, 9);
}

TEST_F(ActivityPlayTest, RankingsAreFetchedWhenTheyAreDue) {
  Begin(1);
  play->GetRank(1);
  EXPECT_EQ(ended, "");
  EXPECT_EQ(Sent(), "GetActivityPlayInfo, GetRank");
  EXPECT_EQ(ended, "FinishGetRank");

  apmod::RankDatas known;
  known.add_datas()->set_ranktype(1);
  known.mutable_datas(0)->set_nextranktime(std::numeric_limits<int64_t>::max());
  Mirel::Playmode::BasicActivityPlayMode::SetRankDatas(known);
  play->GetRank(1);
  EXPECT_EQ(ended, "FinishGetRankFinishGetRank") << "at once";
  EXPECT_EQ(Sent(), "");
}

}  // namespace
}  // namespace Tolvane
