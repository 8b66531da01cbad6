#include <gmock/gmock.h>

#include "battle/levels/PlayModeMngr.h"
#include "core/GlobalConstant.h"
#include "engine/base/Text.h"
#include "engine/files/Options.h"
#include "features/chat/LeanCloudChatSystemManager.h"
#include "features/chat/LeanCloudHandler.h"
#include "features/lobby/MainSceneManager.h"
#include "features/login/YijieHelper.h"
#include "features/shop/ShopSystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/shop/OrderInfo.h"
#include "model/shop/ShopAllSets.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "proto/error.pb.h"
#include "proto/shop.pb.h"
#include "support/QueuedAwards.h"
#include "support/TestBattle.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestNative.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using Mirel::Data::NetIO::ProtocolConstant;
using Mirel::Tools::LeanCloudHandler;
using testing::ElementsAre;
using Texts = std::vector<std::string>;

constexpr int kAliPay = 2;

// Sells two packs of 100 gems for money, with 40 more for the first purchase of the first one.
class PaidShop {
 public:
  explicit PaidShop(const std::string& package = "org.example.sample") {
    engine::Options::Set("channelId", "0");  // the package tells the edition
    engine::Options::Set("packageId", package);
    engine::Options::Set("packageId.jp", "org.example.jp");
    UseTables({{"ShopSet", "ID\n101"},
               {"Shop", "ID,price_type\n11,99"},
               {"Goods", "ID,type,goods_value,good_desc_value,goods_score\n21,99,100,5,7\n22,99,100,0,7"},
               {"Constant",
                "ID,value2,value3\nGOODS_RMB_DIAMOND_ID1,21,0\nGOODS_RMB_DIAMOND_PLUS1,0,40\nRMB_VIP_POINT,0,2\n"
                "RMB_VIP_EXP,0,3"},
               {"KrGoods", "ID,channel_url1,channel_url2,channel_url3\n21,google21,one21,apple21"}});
    const auto set = MessageOf<shopmod::SetInfo>(
        "Shops { ShopID: 11 Number: -1 Items { ID: 21 Price: 600 Number: 9 } Items { ID: 22 Price: 600 Number: -1 } }");
    Shops().UpdateShopSets(101, 0, false, false, 0, 0, 0, true, set.shops(), 0);
    ProtocolConstant::Instance().CanPay = ProtocolConstant::Instance().IsInGame = true;
    AnswerOrder(700);
    AnswerOrders("");
  }
  ~PaidShop() { shop = nullptr; }

  static ShopAllSets& Shops() { return CurrentUser().GetShopAllSets(); }
  static OrderInfo& Orders() { return CurrentUser().GetOrderInfo(); }

  template <class M>
  void Answer(const std::string& request, const std::string& reply) {
    session.server.Answer("/" + request, {.body = MessageOf<M>(reply).SerializeAsString()});
  }
  void AnswerOrder(int number, const std::string& result = "Create Order Success") {
    Answer<shopmod::BuyResult>(
        "ShopCreateOrder",
        fmt::format("Result: '{}' OrderInfo: '{{\"OrderNO\": {}, \"Subject\": \"Gems\", \"Price\": 600, \"ReturnUrl\": "
                    "\"http://x\", \"sign\": \"secret\"}}'",
                    result, number));
  }
  void AnswerOrders(const std::string& list) { Answer<shopmod::OrderResult>("AllOrderInfo", list); }

  void OpenLobby() {
    MainSceneManager::Setup();
    shop = engine::ViewModelContainer::Current().Find<ShopSystemManagerViewModel>();
    shop->AddBinding(shop->FinishPay.OnPublish([this] { ends.push_back(shop->PayResult); }));
  }
  void Buy(int goods, int payType = kAliPay) {
    shop->CreatePay({101, 11, goods, 1, payType});
    session.Arrive();
  }
  void Wait(int seconds) {
    for (int i = 0; i < seconds; ++i) {
      session.world.Step(1);
      session.Arrive();
    }
  }

  TestSession session;
  QueuedAwards awards;
  TestNative::Calls payments = TestNative::ListenToGame("DoPay");
  std::shared_ptr<ShopSystemManagerViewModel> shop;
  Texts ends;  // the results, as FinishPay came
};

const std::map<std::string, std::function<void(PaidShop&)>, std::less<>> kSteps = {
    {"buy", [](PaidShop& it) { it.Buy(21); }},
    {"buy-other",
     [](PaidShop& it) {
       it.AnswerOrder(701);
       it.Buy(22);
     }},
    {"paid", [](PaidShop&) { LeanCloudHandler::GetInstance().GetPayResult(9000); }},
    {"failed", [](PaidShop&) { LeanCloudHandler::GetInstance().GetPayResult(4000); }},
    {"notice", [](PaidShop&) { LeanCloudHandler::GetInstance().GetShipGoodsResult("700"); }},
    {"list",
     [](PaidShop& it) {
       it.Orders().UpdateOrderInfo(MessageOf<shopmod::OrderResult>("Data { Shiped: true GoodsID: 21 OrderNum: '700' }"),
                                   {"700"});
     }},
    {"list-before-shipping",
     [](PaidShop& it) {
       it.Orders().UpdateOrderInfo(MessageOf<shopmod::OrderResult>("Data { GoodsID: 21 OrderNum: '700' }"), {"700"});
     }},
    {"list-before-order", [](PaidShop& it) { it.Orders().UpdateOrderInfo({}, {}); }},
    {"shipped-unheard", [](PaidShop& it) { it.AnswerOrders("Data { Shiped: true GoodsID: 21 OrderNum: '700' }"); }},
    {"wait", [](PaidShop& it) { it.Wait(10); }},
    {"battle", [](PaidShop& it) { it.OpenLobby(); }},
};

TEST(ShopPayments, PaidGoodsArriveOnceInWhateverOrderTheirSignsCome) {
  const std::string first = "CE40626";
  const struct {
    const char* steps;
    Texts ends;
    int deliveries;
  } cases[] = {
      {"buy paid notice", {first}, 1},
      {"buy notice paid", {first}, 1},
      {"buy paid list", {first}, 1},
      {"buy list paid", {first}, 1},
      {"buy paid shipped-unheard wait", {first}, 1},
      // doubled
      {"buy paid paid notice notice paid list", {first}, 1},
      {"buy paid notice list-before-shipping list notice", {first}, 1},
      {"buy paid list-before-order notice", {first}, 1},
      // late or missing
      {"buy", {}, 0},
      {"buy wait", {}, 0},
      {"buy notice wait paid", {first}, 1},
      {"buy paid wait", {"-1"}, 0},
      {"buy paid wait notice list", {"-1"}, 1},
      {"buy paid wait list-before-order notice", {"-1"}, 1},
      // refused by the platform
      {"buy failed", {"CE40608"}, 0},
      {"buy failed notice", {"CE40608"}, 1},
      {"buy notice failed", {first}, 1},
      // something comes in between
      {"buy battle paid notice", {first}, 1},
      {"buy paid battle notice", {first}, 1},
      {"buy notice battle wait", {first}, 1},
      {"buy notice buy-other", {}, 1},
      {"buy buy-other notice paid", {}, 1},
      {"buy paid buy-other notice wait failed", {"CE40608"}, 1},
      {"paid notice", {}, 0},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.steps);
    PaidShop shop;
    shop.OpenLobby();
    for (const std::string& step : engine::Text::Split(each.steps, " ")) kSteps.at(step)(shop);
    EXPECT_EQ(shop.ends, each.ends);
    EXPECT_EQ(PaidShop::Shops().GoodsRMBTimes, each.deliveries);
    EXPECT_EQ(CurrentPlayer().TotalDiamond(), each.deliveries * 140);
    EXPECT_EQ(CurrentPlayer().VipPoint(), each.deliveries * 4);
    EXPECT_EQ(shop.awards.Take().size(), each.deliveries * 2) << "the gems and their bonus, shown once";
  }
}

TEST(ShopPayments, StockFallsOnceAndTheBonusComesWithTheFirstPurchase) {
  PaidShop shop;
  shop.OpenLobby();
  for (const int order : {700, 701}) {
    shop.AnswerOrder(order);
    shop.Buy(21);
    LeanCloudHandler::GetInstance().GetPayResult(8000);
    LeanCloudHandler::GetInstance().GetPayResult(8000);
    LeanCloudHandler::GetInstance().GetShipGoodsResult(std::to_string(order));
  }
  EXPECT_THAT(shop.ends, ElementsAre("CE40626", "0"));
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), 140 + 105);
  EXPECT_EQ(CurrentPlayer().RechargeVipExp(), 2 * 21);
  EXPECT_EQ(shop.shop->FindSet(101)->Shops[0].AllGoods[0].Num(), 7);
}

TEST(ShopPayments, LateGoodsComeBetweenTwoBattles) {
  PaidShop shop;
  shop.OpenLobby();
  shop.Buy(21);
  LeanCloudHandler::GetInstance().GetPayResult(9000);
  shop.Wait(10);
  shop.AnswerOrders("Data { Shiped: true GoodsID: 21 OrderNum: '700' }");
  auto& battle = Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode;
  for (int fight = 0; fight < 2; ++fight) {
    battle = std::make_shared<TestBattle>();
    shop.Wait(60);
    battle.reset();
    shop.OpenLobby();
    shop.Wait(30);
  }
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), 140);
}

TEST(ShopPayments, AnOrderThatCannotBePaidEndsThePurchase) {
  const auto reply = [](const std::string& text) {
    return [text](PaidShop& it) { it.Answer<shopmod::BuyResult>("ShopCreateOrder", text); };
  };
  const struct {
    std::function<void(PaidShop&)> prepare;
    int payType;
    const char* end;
    bool isListed = false;
  } cases[] = {
      {reply("Result: 'No This Goods' OrderInfo: '{\"OrderNO\": \"5\"}'"), kAliPay, "CE40606"},
      {reply("Result: 'Sold Out' OrderInfo: '{\"OrderNO\": \"5\"}'"), kAliPay, "CE40609"},
      {reply("Result: 'something new' OrderInfo: '{\"OrderNO\": \"5\"}'"), kAliPay, "CE40607"},
      {reply("Result: 'Create Order Success' OrderInfo: '{}'"), kAliPay, "CE40607"},
      {reply("Result: 'Create Order Success' OrderInfo: '{\"OrderNO\": \"\"}'"), kAliPay, "CE40607"},
      {reply("Result: 'Create Order Success' OrderInfo: 'secret'"), kAliPay, "CE40607"},
      {reply("Result: 'Create Order Success' OrderInfo: '{\"OrderNO\": \"5\", \"ECode\": \"3\"}'"), kAliPay, "CE40607",
       true},
      {[](PaidShop&) {}, 7, "CE40607", true},
      {[](PaidShop&) {}, 3, "CE40608", true},  // the channel's kit is not signed in
      {[](PaidShop& it) {
         it.Answer<actionmod::ErrorProto>("ShopCreateOrder", "CheckString: 'no reply' Error: 'us#E5'");
       },
       kAliPay, "-1"},
      {[](PaidShop& it) { it.session.server.Answer("/ShopCreateOrder", {.body = "\xff\xff"}); }, kAliPay, "-1"},
      {[](PaidShop&) { ProtocolConstant::Instance().CanPay = false; }, kAliPay, "-1"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(&each - cases);
    PaidShop shop;
    const engine::TestLog log;
    shop.OpenLobby();
    each.prepare(shop);
    shop.Buy(21, each.payType);
    EXPECT_THAT(shop.ends, ElementsAre(each.end));
    EXPECT_EQ(PaidShop::Orders().GetOrderSingleInfo("5") || PaidShop::Orders().GetOrderSingleInfo("700"),
              each.isListed);
    EXPECT_FALSE(PaidShop::Orders().Payment);
    EXPECT_EQ(log.Count("secret"), 0);
  }
}

// The platforms

void Hear(const std::string& message) {
  using Mirel::Core::Manager::QueuedText;
  LeanCloudHandler::GetInstance().ReceiveMsg({QueuedText::Source::Native, message, "", ""});
}

void SignInToYijie(PaidShop& shop) {
  engine::Options::Set("yijie.checkHost", shop.session.server.Url());
  shop.session.server.Answer("/login/check.html", {.body = "0"});
  YijieHelper::GetInstance()->Yijie_LoginResult(
      R"({"result": "1", "userinfo": {"id": 5, "channelid": "1", "channeluserid": "2", "username": "ann",
          "token": "t", "productcode": "p"}})");
  shop.session.Arrive();
}

// What the last request has posted of its own.
std::string LastReport(const PaidShop& shop) {
  static const std::set<std::string> kCommon = {"enc", "idempotency", "hwid", "roleid", "time", "sign"};
  const auto requests = shop.session.server.Requests();
  std::string text = requests.back().path;
  for (const auto& [name, value] : requests.back().form) {
    if (!kCommon.contains(name)) text += " " + name + "=" + value;
  }
  return text;
}

TEST(ShopPayments, EachPlatformGetsItsFieldsAndTheLogNoSecrets) {
  using Mirel::GlobalConstant;
  const std::string order =
      R"({"OrderNO": 700, "Subject": "Gems", "Price": 600, "ReturnUrl": "http://x", "sign": "secret"})";
  const struct {
    const char* package;
    int client, payType;
    const char *type, *method;
    std::string asked;  // of the platform
    std::function<void()> pay;
    std::string reported;  // to the server
  } cases[] = {
      {"org.example.sample", GlobalConstant::CLIENT_VERSION_NORMAL, 2, GlobalConstant::ANDROID_DIRECT_CALL, "DoPay",
       "101 " + order, [] { Hear(R"({"type": "pay_result", "event": 9000})"); },
       "/ShopCheckPayment paytype=2 orderno=700 returncode=9000 goodsid=21"},
      {"org.example.sample", GlobalConstant::CLIENT_VERSION_NORMAL, 1, GlobalConstant::ANDROID_DIRECT_CALL, "DoPay",
       "102 " + order, [] { Hear(R"({"type": "pay_result", "event": 0})"); },
       "/ShopCheckPayment paytype=1 orderno=700 returncode=8888 goodsid=21"},
      {"org.example.sample", GlobalConstant::CLIENT_VERSION_YIJIE, 3, YijieHelper::kKit, "pay",
       "YIJIE_OBJ 600 Gems 1 700 http://x Yijie_PayResult",
       [] { YijieHelper::GetInstance()->Yijie_PayResult(R"({"result": "0", "data": "secret"})"); },
       "/ShopCheckPayment paytype=3 orderno=700 returncode=1000 goodsid=21"},
      {"com.brevandor.zr.google.kr", GlobalConstant::CLIENT_VERSION_ORVIK, 4, GlobalConstant::ANDROID_DIRECT_CALL,
       "OrvikPay", "serverCode=|roleId=7|roleName=Ann B|roleLevel=3|remark=700|payId=google21|mPayStone=0|mPayMoney=0",
       [] { Hear(R"({"type": "orvik_pay", "succ": "True", "receipt": "secret"})"); }, "/ShopCreateOrder"},
      {"org.example.jp", GlobalConstant::CLIENT_VERSION_NORMAL, 2, GlobalConstant::ANDROID_DIRECT_CALL, "DoGooglePay",
       "org.example.jp.21", [] { Hear(R"({"type": "GOOGLE_PAY", "succ": true, "token": "secret"})"); },
       "/JpGooglePay goodsid=21 userid= googledata=secret transactionid=700 zoneid=1 productId=org.example.jp.21"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.asked);
    PaidShop shop(each.package);
    const engine::TestLog log;
    TestNative::SetClientVersion(each.client);
    const TestNative::Calls calls = TestNative::Listen(each.type, each.method);
    CurrentPlayer().SetRolename("Ann|B");
    CurrentPlayer().SetLevel(3);
    shop.Answer<shopmod::IOSPay>("JpGooglePay", "Result: 1 TransactionID: '700'");
    if (each.payType == 3) SignInToYijie(shop);
    shop.OpenLobby();
    shop.Buy(21, each.payType);
    EXPECT_THAT(*calls, ElementsAre(each.asked));
    each.pay();
    shop.session.Arrive();
    EXPECT_THAT(LastReport(shop), testing::StartsWith(each.reported));
    Hear(R"({"type": "shop", "event": "BUY_SUCCESS", "item": "700"})");
    EXPECT_THAT(shop.ends, ElementsAre("CE40626"));
    EXPECT_EQ(log.Count("secret"), 0) << log.All();
  }
}

// The store's window stays open while the player begins the next purchase.
TEST(ShopPayments, AStoresTokenGoesOutWithThePurchaseForWhichItWasAsked) {
  PaidShop shop("org.example.jp");
  const TestNative::Calls store = TestNative::ListenToGame("DoGooglePay");
  shop.Answer<shopmod::IOSPay>("JpGooglePay", "Result: 1 TransactionID: '700'");
  shop.OpenLobby();
  shop.Buy(21);
  shop.AnswerOrder(701);
  shop.shop->CreatePay({101, 11, 22, 1, kAliPay});
  Hear(R"({"type": "GOOGLE_PAY", "succ": true, "token": "t"})");
  shop.session.Arrive();
  const auto requests = shop.session.server.Requests();
  const auto report = std::ranges::find(requests, "/JpGooglePay", &engine::LocalServer::Request::path);
  ASSERT_NE(report, requests.end());
  EXPECT_EQ(report->Field("goodsid"), "21");
  EXPECT_EQ(report->Field("transactionid"), "700");
  Hear(R"({"type": "shop", "event": "BUY_SUCCESS", "item": "700"})");
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), 140);
  EXPECT_THAT(shop.ends, ElementsAre()) << "the other purchase is still open";
}

}  // namespace
}  // namespace Tolvane
