#include "features/purchases/PurchaseSystemManager.h"

#include <gtest/gtest.h>

#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "proto/buy_gold.pb.h"
#include "proto/common_info.pb.h"
#include "proto/error.pb.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

class PurchaseSystemTest : public testing::Test {
 protected:
  PurchaseSystemTest() {
    UseTables({{"Diamond", "ID,stamina,stamina_diamond,gold,gold_diamond\n1,60,50,2000000000,10\n2,60,80,100,20"},
               {"Constant", "ID,value3\nSTAMINA_EVERYDAY,2\nSTAMINA_CAP_INSIDE,100"}});
    MainSceneManager::Setup();
    purchases = engine::ViewModelContainer::Current().Find<PurchaseSystemManagerViewModel>();
  }
  ~PurchaseSystemTest() override { purchases = nullptr; }

  template <class M>
  void Answer(const std::string& request, const char* reply) {
    session.server.Answer("/" + request, {.body = MessageOf<M>(reply).SerializeAsString()});
  }
  // Gold, diamonds and stamina
  static std::string Purse() {
    const auto& player = CurrentPlayer();
    return fmt::format("{} {} {}", player.Gold(), player.TotalDiamond(), player.Stamina());
  }

  TestSession session;
  std::shared_ptr<PurchaseSystemManagerViewModel> purchases;
};

TEST_F(PurchaseSystemTest, IsPaidAndBookedWhenTheServerAgrees) {
  const struct {
    const char* request;
    bool isRefused;
    int diamonds, before, stamina;  // before: purchases of this day
    const char *purse, *result;
  } cases[] = {
      {"BuyGold", false, 10, 0, 30, "4000000000 0 30", "0"},  // two times the row's gold
      {"BuyGold", true, 10, 0, 30, "0 10 30", "-1"},         {"BuyGold", false, 9, 0, 30, "0 9 30", ""},
      {"BuyGold", false, 99, 2, 30, "0 99 30", ""},  // no row has a price for it
      {"BuyStamina", false, 100, 1, 30, "0 20 90", "0"},     {"BuyStamina", false, 100, 0, 70, "0 50 100", "0"},
      {"BuyStamina", true, 100, 0, 30, "0 100 30", "-1"},    {"BuyStamina", false, 49, 0, 30, "0 49 30", ""},
      {"BuyStamina", false, 100, 2, 30, "0 100 30", ""},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(fmt::format("{} refused: {}, {} diamonds, {} before", each.request, each.isRefused, each.diamonds,
                             each.before));
    const bool isGold = std::string_view(each.request) == "BuyGold";
    if (each.isRefused)
      Answer<actionmod::ErrorProto>(each.request, "CheckString: 'no reply' Error: 'us#E5'");
    else if (isGold)
      Answer<rolemod::BuyGold>(each.request, "Multi: 2");
    else
      Answer<actionmod::CommonInfo>(each.request, "Result: 'ok'");
    auto& player = CurrentPlayer();
    player.SetGold(0);
    player.SetDiamond(each.diamonds);
    player.SetStamina(each.stamina);
    player.SetBuyGoldTime(each.before);
    player.SetBuyVitTime(each.before);
    purchases->BuyGoldResult = purchases->BuyVitResult = "";
    const std::string before = Purse();

    isGold ? purchases->BuyGold() : purchases->BuyVit();
    EXPECT_EQ(Purse(), before);
    session.Arrive();
    EXPECT_EQ(Purse(), each.purse);
    EXPECT_EQ(isGold ? purchases->BuyGoldResult : purchases->BuyVitResult, each.result);
    EXPECT_EQ(isGold ? player.BuyGoldTime() : player.BuyVitTime(), each.before + (each.result == std::string("0")));
    EXPECT_EQ(purchases->Gold, player.Gold());
  }
}

}  // namespace
}  // namespace Tolvane
