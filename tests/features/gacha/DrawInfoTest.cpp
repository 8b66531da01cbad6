#include "features/gacha/DrawInfo.h"

#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "engine/base/Text.h"
#include "engine/files/Options.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/activity.pb.h"
#include "proto/rate.pb.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Data::Entity::Activity;

constexpr int64_t kTicket = 71, kRate = 9;
constexpr int kCooldown = 600;

class DrawInfoTest : public testing::Test {
 protected:
  explicit DrawInfoTest(const char* channel = "40") {
    engine::Options::Set("channelId", channel);
    UseTables({{"Constant",
                "ID,value2,value3\nRMB_DRAW_ITEM,70,0\nDRAW_COST_MULTI_SPECIAL,71,0\nDRAW_COST_SINGLE_GOLD,0,100\n"
                "DRAW_COST_MULTI_GOLD_TEN,0,900\nDRAW_COST_SINGLE_DIAMOND,0,2\nDRAW_COST_MULTI_DIAMOND,0,20\n"
                "DRAW_TIMES_GOLD,0,5\nDRAW_TIMES_DIAMOND,0,1\nDRAW_COOLDOWN_GOLD,0,600\n"
                "DRAW_DEFAULT_GLOD_TITLE,501,0\nDRAW_DEFAULT_DIAMOND_TITLE,502,0"},
               {"Item", "ID,max_stack\n71,999"},
               {"Activity",
                "ID,base_id,type,title,argument3,argument4,argument5,argument7,argument8\n"
                "1,10,6,503,0,1,1,7,31\n2,20,6,504,9,3,4,5,32\n3,30,6,505,9,1,3,0,33\n4,40,23,506,0,3,0,0,0"},
               {"Dictionary", "ID,content_chinese\n501,Gold\n502,Gems\n503,Festival\n504,Lighthouse\n505,Stars"}});
    GUtilTime::SetServerTime(static_cast<double>(engine::DateTime::Of(2026, 3, 5, 12)->ticks / 10'000'000));
    CurrentPlayer().SetTime0(Now() - 12 * 3600);
  }
  static int64_t Now() { return GUtilTime::toUtcTimestamp(); }
  static void Open(const std::vector<int64_t>& activities) {
    constexpr int64_t kFreeTen = 40;
    Activity::Protos running;
    for (const int64_t id : activities) {
      activitymod::ActivityInstanceProto& proto = *running.Add();
      proto.set_activitytype(id == kFreeTen ? 23 : 6), proto.set_baseid(id), proto.set_endtime(Now() + 60);
    }
    CurrentUser().SetActivity(Activity(running));
  }

  // "Gold: 1 for 100, 2 for 900": the open pools, with the draw kind and price of their two buttons.
  static std::string Pools() {
    std::vector<std::string> texts;
    for (const DrawInfoPtr& pool : LotteryNewPanel::GetDrawInfo()) {
      const auto button = [&pool](DrawCountTypes count) {
        pool->SetState(count);
        const bool isFree = count == DrawCountTypes::One ? pool->isFree : pool->isFree10;
        return fmt::format("{} for {}", pool->state, isFree ? "free" : std::to_string(pool->needCurrency));
      };
      const std::string one = button(DrawCountTypes::One);
      texts.push_back(fmt::format("{}: {}, {}", pool->name, one, button(DrawCountTypes::Ten)));
    }
    return engine::Text::Join(texts, "; ");
  }

  engine::World world;
};

TEST_F(DrawInfoTest, KindPriceAndFreeStateOfTheButtons) {
  auto& player = CurrentPlayer();
  const struct {
    const char* when;
    std::function<void()> prepare;
    const char* pools;
  } cases[] = {
      {"all is free", [] {}, "Gold: 5 for free, 2 for 900; Gems: 6 for free, 4 for 20"},
      {"gold cools down", [&] { player.SetCDGoldDraw(Now() - kCooldown); },
       "Gold: 1 for 100, 2 for 900; Gems: 6 for free, 4 for 20"},
      {"it has cooled down", [&] { player.SetCDGoldDraw(Now() - kCooldown - 1); },
       "Gold: 5 for free, 2 for 900; Gems: 6 for free, 4 for 20"},
      {"all free ones are taken", [&] { player.SetFreeGoldDrawTime(5), player.SetFreeRMBDrawTime(1); },
       "Gold: 1 for 100, 2 for 900; Gems: 3 for 2, 4 for 20"},
      {"activities have pools of their own", [] { Open({10, 20}); },
       "Gold: 1 for 100, 2 for 900; Lighthouse: 8 for 6, 9 for 60; Festival: 10 for 2, 11 for 20; "
       "Gems: 3 for 2, 4 for 20"},
      {"one of them takes the place of the premium pool", [] { Open({30}); },
       "Gold: 1 for 100, 2 for 900; Stars: 3 for 2, 4 for 20"},
      {"ten are free", [&] { Open({40}), player.SetFreeGoldDrawTime(0); },
       "Gold: 1 for 100, 13 for free; Gems: 3 for 2, 4 for 20"},
      {"those are taken", [&] { player.SetFreeGold10DrawTimes(3); },
       "Gold: 1 for 100, 2 for 900; Gems: 3 for 2, 4 for 20"},
      {"a ticket is no use here", [] { CurrentUser().GetPackage().ChangeItemCount(kTicket, 1); },
       "Gold: 1 for 100, 2 for 900; Gems: 3 for 2, 4 for 20"},
  };
  for (const auto& each : cases) {
    each.prepare();
    EXPECT_EQ(Pools(), each.pools) << each.when;
  }
}

class JapaneseDrawInfoTest : public DrawInfoTest {
 protected:
  JapaneseDrawInfoTest() : DrawInfoTest("70") {}
};

TEST_F(JapaneseDrawInfoTest, ATicketPaysForTen) {
  EXPECT_EQ(Pools(), "Gold: 5 for free, 2 for 900; Gems: 6 for free, 4 for 20");
  CurrentUser().GetPackage().ChangeItemCount(kTicket, 1);
  EXPECT_EQ(Pools(), "Gold: 5 for free, 2 for 900; Gems: 6 for free, 12 for 1");
}

TEST_F(JapaneseDrawInfoTest, WhatATicketHasBroughtStaysWhileAnActivityReplacesThePool) {
  constexpr int64_t kRolled = 5;
  CurrentUser().GetPackage().ChangeItemCount(kTicket, 1);
  Open({30});
  const DrawInfoPtr pool = LotteryNewPanel::GetDrawInfo().back();
  pool->SetState(DrawCountTypes::Ten);
  pool->drawBaseId = kRolled;
  pool->UpdateInfo();
  EXPECT_EQ(pool->Argument().type, DrawArgu::kSpecialTen);
  EXPECT_EQ(pool->Argument().actID, kRolled);
}

TEST_F(DrawInfoTest, WhatAPoolGuaranteesAndAnnounces) {
  ratemod::RateInfo& rate = (*CurrentUser().RateInfos().mutable_ratemap())[kRate];
  rate.set_nextmaintarget(7), rate.set_firstrestrict(true);
  const auto summaries = [] {
    std::vector<std::string> texts;
    for (const DrawInfoPtr& pool : LotteryNewPanel::GetDrawInfo()) {
      const std::string certain = pool->showGuarantees ? std::to_string(pool->guaranteesTimeCount) : "-";
      texts.push_back(fmt::format("{}|{}{}{}", pool->tagArg, certain, pool->isFirstRestrict ? " first" : "",
                                  pool->showProb ? "" : " no odds"));
    }
    return texts;
  };
  Open({10, 20});
  EXPECT_THAT(summaries(), testing::ElementsAre("|- no odds", "Lighthouse=32|7 first", "Festival=31|-", "Gems=0|-"));
  Open({30});
  EXPECT_THAT(summaries(), testing::ElementsAre("|- no odds", "Gems=33|7 first"));
}

TEST_F(DrawInfoTest, AnActivityWithoutItsRowIsLeftOut) {
  const engine::TestLog log;
  Open({20, 77});
  EXPECT_EQ(LotteryNewPanel::GetDrawInfo().size(), 3);
  EXPECT_EQ(log.Count("77"), 1);
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
