#include "net/requests/ShopRequests.h"

#include <gmock/gmock.h>

#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/shop/OrderInfo.h"
#include "model/shop/RecycleShop.h"
#include "model/shop/ShopAllSets.h"
#include "net/requests/PaymentRequests.h"
#include "proto/common_info.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/role_resource.pb.h"
#include "proto/shop.pb.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(RequestTable, Shop) {
  UseTables({{"Item", "ID,max_stack\n7,99\n9,99"}});
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  const Entity::ShopAllSets& shops = info.GetShopAllSets();
  const auto refreshes = [&](int64_t set) { return shops.GetShopSetByID(set)->RefreshCount(); };
  const auto done = Reply<actionmod::CommonInfo>("Result: 'no' extraInfo { ApOpen: 1 }");
  Check({
      {Make<AllShopSet>(), "roleid=7",
       Reply<shopmod::AllSets>("Data { SetID: 101 RefreshCount: 1 } Data { SetID: 102 } CanPay: true "
                               "GoodsRMBBought: [5, 6] GoodsRMBTimes: 2"),
       "success",
       [&] {
         EXPECT_TRUE(ProtocolConstant::Instance().CanPay);
         EXPECT_EQ(refreshes(101), 1);
         EXPECT_THAT(shops.AllGoodsRMBBought, ElementsAre(5, 6));
         EXPECT_EQ(shops.GoodsRMBTimes, 2);
       }},
      {Make<GetSetData>("101|102"), "roleid=7&setids=101|102",
       Reply<shopmod::AllSets>("Data { SetID: 101 RefreshCount: 2 } Data { SetID: 102 RefreshCount: 3 }"),
       "result 101|102, success",
       [&] {
         EXPECT_EQ(refreshes(101) + refreshes(102), 5);
         EXPECT_TRUE(ProtocolConstant::Instance().CanPay);
       }},
      {Make<ShopRefresh>(103), "roleid=7&setid=103", Reply<shopmod::SetInfo>("SetID: 103 RefreshCount: 4"),
       "result 103, success", [&] { EXPECT_EQ(refreshes(103), 4); }},
      {Make<AllShopSet>(), "roleid=7", "", "success",
       [&] {
         EXPECT_FALSE(ProtocolConstant::Instance().CanPay);
         EXPECT_EQ(shops.AllShopSetInfos().size(), 3);
         EXPECT_THAT(shops.AllGoodsRMBBought, IsEmpty());
       }},
      {Make<ShopBuy>(101, 10101, 1010101, 3), "roleid=7&setid=101&shopid=10101&goodsid=1010101&count=3",
       Reply<shopmod::BuyResult>("Result: 'ok' OrderInfo: '{}' Loots { Type: 13 } ExtraInfo { ApOpen: 1 }"),
       "result ok {} [1], side data, success"},
      {Make<KeyItemExchange>("1|2", "3|4", "9"), "roleid=7&itemids=1|2&itemnums=3|4&targetItem=9", done,
       "side data, success"},
  });
}

TEST_F(RequestTable, Payments) {
  ProtocolConstant::Instance().cid = "25";
  ProtocolConstant::Instance().UID = "u1";
  Entity::OrderInfo& orders = Entity::UserInfo::GetInstance().GetOrderInfo();
  Check({
      {Make<ShopCreateOrder>(101, 11, 21, 2),
       "roleid=7&setid=101&shopid=11&goodsid=21&paytype=2&channelid=25&userid=u1&zoneid=1&type=android",
       Reply<shopmod::BuyResult>("Result: 'ok' OrderInfo: '{}'"), "result ok {} 2, success"},
      {Make<ShopCheckPayment>(2, "700", -3, "21"), "roleid=7&paytype=2&orderno=700&returncode=-3&goodsid=21",
       Reply<shopmod::PayResult>("ErrCode: '5' OrderNo: '700'"), "result 5 700, success"},
      {Make<AllOrderInfo>(), "roleid=7",
       Reply<shopmod::OrderResult>("Data { Shiped: true GoodsID: 21 OrderNum: '700' }"), "success",
       [&] { EXPECT_TRUE(orders.IsShipped("700")); }},
      {Make<AllOrderInfo>(), "roleid=7", "", "success", [&] { EXPECT_FALSE(orders.GetOrderSingleInfo("700")); }},
      {Make<IOSPay>("21", "secret receipt", "secret 700"),
       "roleid=7&goodsid=21&userid=u1&iosdata=secret receipt&transactionid=secret 700&zoneid=1",
       Reply<shopmod::IOSPay>("Result: 1 TransactionID: '700' Loots { Type: 13 }"), "result 1 700 [1], success"},
      {Make<JpGooglePay>("21", "secret token", "secret 700", "org.example.21"),
       "roleid=7&goodsid=21&userid=u1&googledata=secret token&transactionid=secret 700&zoneid=1&productId="
       "org.example.21",
       Reply<shopmod::IOSPay>("Result: 2 TransactionID: '700'"), "result 2 700 [0], success"},
  });
}

TEST_F(RequestTable, Recycling) {
  UseTables({{"Item", "ID,max_stack\n7,99\n9,99"}});
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  for (int64_t id : {7, 9}) info.GetPackage().ChangeItemCount(id, 10);
  const auto left = [&](int first, int second, int earned) {
    return [&, first, second, earned] {
      EXPECT_EQ(info.GetPackage().GetItemNum(7), first);
      EXPECT_EQ(info.GetPackage().GetItemNum(9), second);
      EXPECT_EQ(info.GetPlayer().RecycleCurrency(), earned);
    };
  };
  const auto shop = Reply<resourcemod::RecycleInstance>(
      "RecycleItem { ID: 7 Num: 5 Price: 20 } RecycleItem { ID: 9 Num: 6 Price: 5 } TotalPrice: 130");
  const auto done = Reply<actionmod::CommonInfo>("Result: 'no' extraInfo { ApOpen: 1 }");
  Check({
      {Make<GetCycleShopInfo>(), "roleid=7", shop, "success", left(10, 10, 0)},
      {Make<CycleItem>("7", "2"), "roleid=7&items=7&itemnums=2", done, "side data, success", left(8, 10, 40)},
      {Make<CycleItem>("7", ""), "roleid=7&items=7&itemnums=", done, "side data, success", left(5, 4, 130)},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
