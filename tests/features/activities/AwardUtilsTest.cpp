#include "features/activities/AwardUtils.h"

#include <gmock/gmock.h>

#include "config/ManagerOfflineIO.h"
#include "core/GUtilListener.h"
#include "engine/http/Http.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "features/shop/ShopSystemManager.h"
#include "features/shop/payment/ActivityBuyView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetworkAlertUI.h"
#include "proto/error.pb.h"
#include "proto/loot_info.pb.h"
#include "rules/ShopInfoHelper.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestScripts.h"
#include "ui/framework/MngrUI.h"
#include "ui/items/ItemStage.h"
#include "ui/items/LotteryLoot.h"

namespace Tolvane::Mirel::Common::Utils {
namespace {

using namespace View::Panel;
using testing::ElementsAre;

class AwardUtilsTest : public testing::Test {
 protected:
  AwardUtilsTest() {
    player.EnterLobby();
    stage = AddStage();
    StartScripts(player.world)->DoFile("mirel/ui/LanternFair.lua");
    RunScript(R"(
      stage = SceneObject.Find("Stage")
      calls = ""
      function Note(tag) return function(result) calls = calls .. tag .. tostring(result == true or result and result.name) .. " " end end)");
    for (const char* name : {AwardUtils::kPurchaseStarted, AwardUtils::kPurchaseSucceeded, AwardUtils::kPurchaseFailed})
      GUtilListener::addEventListener(name,
                                      [this](const GUtilListenerEvent& event) { events.push_back(event.eventName); });
  }

  static int Manuals() { return CurrentUser().GetPackage().GetItemNum(3002); }

  std::vector<std::string> events;
  Player player;
  Ref<SceneObject> stage;
};

TEST_F(AwardUtilsTest, AScriptShowsAwardCells) {
  RunScript("LanternFair.Show(stage, stage)");
  std::vector<std::string> cells;
  for (Ref<LotteryLoot> cell : stage->GetAllInChildren<LotteryLoot>())
    cells.push_back(cell->resData->rawName + cell->numLabel->Text());
  EXPECT_THAT(cells, ElementsAre("Goldx1,000", "Training Manualx2", "Training Manualx1"));

  AwardUtils& awards = AwardUtils::GetInstance();
  awards.tempAssetsType = AssetsManager::AssetsType::Temp_1;
  for (auto type : {AssetsManager::AssetsType::Temp_1, AssetsManager::AssetsType::Temp_Acitve})
    EXPECT_EQ(awards.LoadAwardSprite(0, "13", 0, stage, 5, 1)->Get<LotteryLoot>()->myAssetType, type);
  player.Expect("is no kind of resource");
  EXPECT_FALSE(awards.LoadAwardSprite(0, "Glod", 0, stage, 5, 1));
}

TEST_F(AwardUtilsTest, AScriptBuysWithCurrency) {
  CurrentPlayer().SetGold(10'000);
  const auto books = [] { return CurrentUser().GetPackage().GetItemNum(3002); };
  const int before = books();
  RunScript("LanternFair.Buy()");
  player.Wait(1);
  EXPECT_EQ(CurrentPlayer().Gold(), 9400) << "2000 less a fifth, for a chest with 1000";
  EXPECT_EQ(books(), before + 2);
  EXPECT_THAT(events, ElementsAre("ShoppingListener", "ActivityBuyViewListener"));

  AwardUtils::GetInstance().BuyGood(101, 10101, 1010101, 3);
  player.Wait(1);
  EXPECT_EQ(Data::Entity::ShopInfoHelper::GetShopGoodByID(101, 10101, 1010101)->Num, 2);
  EXPECT_EQ(Data::Entity::ShopInfoHelper::GetShopGoodByID(101, 10101, 1010102)->Num, -1);
  const auto shop = engine::ViewModelContainer::Current().Find<ShopSystemManagerViewModel>();
  EXPECT_EQ(shop->FindSet(101)->Shops[0].AllGoods[0].Num(), 2) << "the shop sells it, too";

  constexpr std::pair<const char*, const char*> kRefusals[] = {{"Sold Out", "Sold out."},
                                                               {"No This Goods", "This is no longer on sale."}};
  for (const auto& [result, reason] : kRefusals) {
    AwardUtils::GetInstance().DealResultBuy(result, "", {});
    EXPECT_EQ(events.back(), "ActivityBuyViewFailListener");
    EXPECT_TRUE(player.Sees(reason)) << result;
  }
  AwardUtils::GetInstance().DealResultBuy("", "", {});
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
  EXPECT_EQ(CurrentPlayer().Gold(), 7900);
}

TEST_F(AwardUtilsTest, APurchaseThatCannotBeChargedIsReported) {
  player.Expect("a purchase was not charged");
  const engine::TestLog log;
  AwardUtils::GetInstance().DealResultBuy("Buy Success", "", {});
  EXPECT_EQ(log.Count("a purchase was not charged"), 1);
}

TEST_F(AwardUtilsTest, APurchaseUnderWayKeepsItsPrice) {
  const int64_t gold = CurrentPlayer().Gold();
  AwardUtils::GetInstance().BuyGood(101, 10101, 1010101, 1);
  CurrentUser().GetShopAllSets().GetShopSetByID(101)->Shops.clear();  // new goods have come
  player.Wait(1);
  EXPECT_EQ(CurrentPlayer().Gold(), gold - 500);
}

TEST_F(AwardUtilsTest, AServerThatTakesNoMoneySaysSoInThePlayersLanguage) {
  player.Expect("Can not Pay");
  Data::NetIO::ProtocolConstant::Instance().CanPay = false;
  stage->Add<ActivityBuyView>();
  AwardUtils::GetInstance().BuyShop(stage, 102, 10102, 1010201, 2);
  EXPECT_TRUE(player.Sees("Nothing can be bought with money on this server."));
}

TEST_F(AwardUtilsTest, AGuestIsAskedBeforeHePaysWithMoney) {
  auto& session = Data::NetIO::ProtocolConstant::Instance();
  session.CanPay = true;
  session.LoginPhone = session.LoginMail = session.LoginThirdParty = "";
  Ref<ActivityBuyView> view = stage->Add<ActivityBuyView>();
  const int64_t gems = CurrentPlayer().TotalDiamond();
  AwardUtils::GetInstance().BuyShop(stage, 102, 10102, 1010201, 2);
  EXPECT_EQ(view->itemid, 0);
  player.Tap("yes");
  EXPECT_TRUE(player.WaitFor("x60")) << "the goods are shown";
  EXPECT_THAT(events, ElementsAre("ShoppingListener", "ActivityBuyViewListener"));
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), gems + 120);
  EXPECT_EQ(view->itemid, 0);
}

TEST_F(AwardUtilsTest, AClaimAndTwoMotionsEachCallBackOnceWithTheirOwnData) {
  const int manuals = Manuals();
  RunScript(R"(
    far, near, lost = SceneObject.Create("far"), SceneObject.Create("near"), SceneObject.Create("lost")
    LanternFair.Claim(Note("claim:"))
    LanternFair.Fly(far, Vec3(0, 0, 0), Vec3(1334, 0, 0), Note("a:"))
    LanternFair.Fly(near, Vec3(0, 0, 0), Vec3(667, 0, 0), Note("b:"))
    LanternFair.Fly(lost, Vec3(0, 0, 0), Vec3(667, 0, 0), Note("c:")))");
  engine::Destroy(engine::Find("lost"));
  player.Wait(1.2f);
  EXPECT_EQ(RunScript("return calls"), "claim:true b:near ");
  EXPECT_GT(engine::Find("far")->LocalPosition().y, 100);
  player.Wait(1);
  EXPECT_EQ(RunScript("return calls"), "claim:true b:near a:far ");
  EXPECT_EQ(engine::Find("far")->LocalPosition(), Vec3(1334, 0, 0));
  EXPECT_EQ(Manuals(), manuals + 1);
}

TEST_F(AwardUtilsTest, AClaimSucceedsAlsoWithoutTheQuestsAfterIt) {
  const auto refusal = MessageOf<actionmod::ErrorProto>("CheckString: 'sample refusal' Error: 'us#E999999'");
  const engine::HttpReply reply{.body = refusal.SerializeAsString()};
  engine::Http::Answer([reply](const engine::HttpRequest&) { return reply; });
  player.Expect("Fail:");
  RunScript("LanternFair.Claim(Note('claim:'))");
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none);  // for what follows
  player.Wait(1);
  EXPECT_EQ(RunScript("return calls"), "claim:true ");
}

TEST_F(AwardUtilsTest, TheCameraMoveWithoutItsTargetEndsAtOnce) {
  RunScript("function Arrived() calls = calls .. 'arrived' end");
  AwardUtils::DoMove2AD(1, 1, 90, "Arrived");
  EXPECT_EQ(RunScript("return calls"), "arrived");
  EXPECT_TRUE(MngrUI::cameraMainUI()->Enabled());
}

}  // namespace
}  // namespace Tolvane::Mirel::Common::Utils
