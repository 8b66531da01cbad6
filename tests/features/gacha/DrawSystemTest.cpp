#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/base/Text.h"
#include "features/gacha/DrawSystemManager.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/LotteryLootData.h"
#include "model/bag/Package.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Quest.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ServantRequests.h"
#include "proto/achievemod.pb.h"
#include "proto/activity.pb.h"
#include "proto/common_info.pb.h"
#include "proto/error.pb.h"
#include "proto/loot_info.pb.h"
#include "support/SampleSession.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;

constexpr int64_t kCoupon = 70, kTicket = 71, kPrize = 72, kTwiceAsDear = 20, kFreeTen = 40, kRolled = 5;

class DrawSystemTest : public testing::Test {
 protected:
  DrawSystemTest() {
    UseTables({{"Constant",
                "ID,value2,value3\nRMB_DRAW_ITEM,70,0\nDRAW_COST_MULTI_SPECIAL,71,0\nDRAW_COST_SINGLE_GOLD,0,100\n"
                "DRAW_COST_MULTI_GOLD_TEN,0,900\nDRAW_COST_SINGLE_DIAMOND,0,2\nDRAW_COST_MULTI_DIAMOND,0,20\n"
                "DRAW_TIMES_GOLD,0,5\nDRAW_TIMES_DIAMOND,0,1\nDRAW_COOLDOWN_GOLD,0,600\nDRAW_CURRENCY_PER_DRAW,0,3"},
               {"Item", "ID,max_stack\n70,999\n71,999\n72,999"},
               {"Activity", "ID,base_id,type,argument4\n1,20,6,2\n2,40,23,3"},
               {"SpecialService", "ID,result_type1,result_id1,result_num1\n5,3,72,1"},
               {"LessonTrigger",
                "recID,nextID,quest1,quest2,uiEvtType\n1,50,101,0,EnterMainScene\n"
                "50,99,102,103,EnterMainScene"},
               {"Achievement", "ID,quest_type\n101,0\n102,0\n103,0"}});
    GUtilTime::SetServerTime(static_cast<double>(engine::DateTime::Of(2026, 3, 5, 12)->ticks / 10'000'000));
    CurrentPlayer().SetGold(1000);
    Bag().ChangeItemCount(kCoupon, 50);
    Bag().ChangeItemCount(kTicket, 2);
    CurrentUser().getActivityPlay().SetActOpen(true);
    Open({{6, kTwiceAsDear}, {23, kFreeTen}});
    for (const char* request : {"GoldDrawSingle", "GoldDrawTen", "RmbDrawSingle", "RmbDrawTen", "ActivityPlayDraw",
                                "ActivityDrawSpecial", "GuideDrawLogic"})
      Answer<lootmod::LootResult>(request, "lootObjects { Type: 3 id: 72 Num: 1 }");
    Answer<actionmod::CommonInfo>("FakeDraw", "");

    auto& set = engine::ViewModelContainer::Begin();
    set.Add<DrawSystemManagerController>("DrawSystemManager");
    set.Setup();
    draws = set.Find<DrawSystemManagerViewModel>();
    watch = draws->DrawFinish.OnPublish([this] { ++finished; });
  }
  ~DrawSystemTest() override { draws = nullptr; }

  static Package& Bag() { return CurrentUser().GetPackage(); }
  static void Open(const std::map<int, int64_t>& activities) {
    Activity::Protos running;
    for (const auto& [type, id] : activities) {
      activitymod::ActivityInstanceProto& proto = *running.Add();
      proto.set_activitytype(type), proto.set_baseid(id), proto.set_endtime(GUtilTime::toUtcTimestamp() + 60);
    }
    CurrentUser().SetActivity(Activity(running));
  }
  template <class M>
  void Answer(const std::string& request, const std::string& reply) {
    session.server.Answer("/" + request, {.body = MessageOf<M>(reply).SerializeAsString()});
  }

  // What a draw posts until it ends, with the arguments of its own.
  std::string Posted(const DrawArgu& draw) {
    const size_t before = session.server.Requests().size();
    finished = 0;
    draws->Draw(draw);
    if (finished == 0) draws->Draw({1, 0});  // which is ignored
    for (int step = 0; step < 50 && finished == 0; ++step) session.Arrive();
    std::vector<std::string> posts;
    const auto requests = session.server.Requests();
    for (size_t i = before; i < requests.size(); ++i) {
      std::string post = requests[i].path.substr(1);
      for (const char* name : {"times", "baseid", "fakeid", "guidedrawserial"}) {
        if (const std::string value = requests[i].Field(name); !value.empty())
          post += fmt::format(" {}={}", name, value);
      }
      posts.push_back(post);
    }
    return engine::Text::Join(posts, ", ");
  }

  struct Purse {
    std::map<std::string, int64_t> amounts{{"gold", CurrentPlayer().Gold()},
                                           {"coupons", Bag().GetItemNum(kCoupon)},
                                           {"tickets", Bag().GetItemNum(kTicket)},
                                           {"prizes", Bag().GetItemNum(kPrize)},
                                           {"currency", CurrentPlayer().DrawCurrency()},
                                           {"free gold", CurrentPlayer().FreeGoldDrawTime()},
                                           {"free tens", CurrentPlayer().FreeGold10DrawTimes()},
                                           {"free premium", CurrentPlayer().FreeRMBDrawTime()}};
    std::string Since(const Purse& before) const {
      std::vector<std::string> changes;
      for (const auto& [name, amount] : amounts) {
        if (const int64_t change = amount - before.amounts.at(name))
          changes.push_back(fmt::format("{} {:+}", name, change));
      }
      return engine::Text::Join(changes, ", ");
    }
  };

  TestSession session;
  std::shared_ptr<DrawSystemManagerViewModel> draws;
  engine::Subscription watch;
  int finished = 0;
};

TEST_F(DrawSystemTest, EachKindSendsItsRequestAndIsPaidOnce) {
  const struct {
    DrawArgu draw;
    const char *posted, *booked;
    int recorded;
  } cases[] = {
      {{1, 0}, "GoldDrawSingle", "gold -100, prizes +1", 1},
      {{2, 0}, "GoldDrawTen times=10", "gold -900, prizes +1", 2},
      {{3, 0}, "RmbDrawSingle", "coupons -2, currency +3, prizes +1", 3},
      {{4, 0}, "RmbDrawTen times=10", "coupons -20, currency +30, prizes +1", 4},
      {{5, 0}, "GoldDrawSingle", "free gold +1, prizes +1", 5},
      {{6, 0}, "RmbDrawSingle", "free premium +1, prizes +1", 6},
      {{8, kTwiceAsDear}, "ActivityDrawSpecial times=1 baseid=20", "coupons -4, currency +6, prizes +1", 8},
      {{9, kTwiceAsDear}, "ActivityDrawSpecial times=10 baseid=20", "coupons -40, currency +60, prizes +1", 9},
      {{10, kTwiceAsDear}, "ActivityPlayDraw times=1", "coupons -2, currency +3, prizes +1", 8},
      {{11, kTwiceAsDear}, "ActivityPlayDraw times=10", "coupons -20, currency +30, prizes +1", 9},
      {{12, kRolled}, "FakeDraw fakeid=5", "prizes +1, tickets -1", 12},
      {{13, 0}, "GoldDrawTen times=10", "free tens +1, prizes +1", 13},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.draw.type);
    CurrentPlayer().SetGold(1000);
    Bag().ChangeItemCount(kCoupon, 50 - Bag().GetItemNum(kCoupon));
    const Purse before;
    EXPECT_EQ(Posted(each.draw), each.posted);
    EXPECT_EQ(Purse().Since(before), each.booked);
    EXPECT_EQ(draws->DrawType, each.recorded);
    EXPECT_EQ(draws->DrawResult, 0);
    EXPECT_EQ(finished, 1);
  }
  EXPECT_EQ(CurrentPlayer().CDGoldDraw(), GUtilTime::toUtcTimestamp());
}

TEST_F(DrawSystemTest, ARefusedDrawBooksNothingAndEndsAllTheSame) {
  Posted({1, 0});
  ASSERT_EQ(draws->DrawLoot.Count(), 1);
  CurrentPlayer().SetGold(899);
  Answer<actionmod::ErrorProto>("RmbDrawSingle", "CheckString: 'no reply' Error: 'us#E5'");
  const struct {
    DrawArgu draw;
    const char* posted;
  } cases[] = {
      {{3, 0}, "RmbDrawSingle"},  // by the server
      {{2, 0}, ""},               // too dear
      {{7, 0}, ""},               // nobody may ask for the tutorial's
      {{8, kFreeTen}, ""},        // no draw activity
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.draw.type);
    const Purse before;
    EXPECT_EQ(Posted(each.draw), each.posted);
    EXPECT_EQ(Purse().Since(before), "");
    EXPECT_EQ(draws->DrawResult, -1);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(draws->DrawLoot.Count(), 1) << "what the last draw has brought stays";
  }
  EXPECT_EQ(Posted({1, 0}), "GoldDrawSingle");
}

// The server takes the price of the moment at which the draw was asked for.
TEST_F(DrawSystemTest, AnActivityThatClosesMeanwhileIsPaidInFull) {
  const Purse before;
  draws->Draw({8, kTwiceAsDear});
  Open({});
  for (int step = 0; step < 50 && finished == 0; ++step) session.Arrive();
  EXPECT_EQ(Purse().Since(before), "coupons -4, currency +6, prizes +1");
}

TEST_F(DrawSystemTest, ALessonDrawsWhatTheTutorialHasReached) {
  Mirel::Guide::GuideLessonExecutor::GetInstance().isLessonRunning = true;
  EXPECT_EQ(Posted({1, 0}), "") << "the tutorial has not come to its draws";
  EXPECT_EQ(finished, 1);

  achievemod::Result quests;
  for (const auto& [id, status] : std::map<int64_t, int>{{101, 1}, {102, 1}, {103, -1}}) {
    achievemod::Job& job = *quests.add_jobs();
    job.set_id(id), job.set_status(status);
  }
  CurrentUser().GetQuest().ChangeQuest(quests);
  Mirel::Guide::GuideLessonProgressRecorder::GetInstance().BuildProgressFromQuest();
  const Purse before;
  EXPECT_EQ(Posted({1, 0}), "GuideDrawLogic guidedrawserial=2");
  EXPECT_EQ(Purse().Since(before), "prizes +1");
  EXPECT_EQ(draws->DrawResult, 0);
}

TEST_F(DrawSystemTest, FollowsThePurseAndTheFreeDraws) {
  EXPECT_EQ(draws->GiftCouponNum, 50);
  Bag().ChangeItemCount(kCoupon, -20);
  EXPECT_EQ(draws->GiftCouponNum, 30);
  Bag().ChangeItemCount(kCoupon, -30);
  EXPECT_EQ(draws->GiftCouponNum, 0);

  EXPECT_EQ(draws->RemainFreeGoldTime, 5);
  CurrentPlayer().SetVip(1);
  EXPECT_EQ(draws->RemainFreeGoldTime, 6);
  Open({});  // without free ten draws
  Posted({6, 0});
  EXPECT_EQ(draws->RemainFreeRMBTime, 0);
  EXPECT_TRUE(draws->HaveFreeDraw);
  Posted({5, 0});
  EXPECT_FALSE(draws->HaveFreeDraw) << "gold cools down";
}

// The shipped ten draw has a new servant, a weapon that is there already, and a picture.
TEST(SampleDrawTest, DuplicatesBecomeThePiecesThatAreShown) {
  SampleSession session;
  session.Fetch({std::make_shared<Mirel::Data::NetIO::GetServantListLogic>(),
                 std::make_shared<Mirel::Data::NetIO::BackpackGetAllItemsLogic>()});
  MainSceneManager::Setup();
  const auto draws = engine::ViewModelContainer::Current().Find<DrawSystemManagerViewModel>();
  Package& bag = CurrentUser().GetPackage();
  for (const bool isNew : {true, false}) {
    std::map<int64_t, int> before, gained;
    for (const auto& stack : bag.ObservableItems()) before[stack->ID()] = stack->Num();
    draws->Draw({4, 0});
    for (int step = 0; step < 20; ++step) session.world.Steps(1);
    ASSERT_EQ(draws->DrawResult, 0);

    int newServants = 0;
    for (const auto* list : {&draws->DrawLoot, &draws->ExtraWeapon}) {
      for (const DrawResultData& each : *list) {
        if (each.LootType == static_cast<int>(GlobalEnum::ResType::Item)) gained[each.LootID] += each.Num;
        for (const Piece& piece : each.Pieces) gained[piece.ID] += piece.Num;
        newServants += each.LootType == static_cast<int>(GlobalEnum::ResType::Servant) && each.isFirstGet;
      }
    }
    EXPECT_EQ(newServants, isNew ? 1 : 0);
    gained.erase(0);  // nothing
    for (const auto& [id, count] : gained) EXPECT_EQ(bag.GetItemNum(id) - before[id], count) << "item " << id;
    EXPECT_EQ(Mirel::View::Panel::UITool::GetLootDataList({draws->ExtraWeapon.begin(), draws->ExtraWeapon.end()},
                                                          {draws->DrawLoot.begin(), draws->DrawLoot.end()},
                                                          draws->OriginalLoots.get())
                  .size(),
              10)
        << "one for each star";
  }
}

}  // namespace
}  // namespace Tolvane
