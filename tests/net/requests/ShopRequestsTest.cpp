#include "net/requests/ShopRequests.h"

#include <gmock/gmock.h>

#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/shop/RecycleShop.h"
#include "model/shop/ShopAllSets.h"
#include "net/ProtocolConstant.h"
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
