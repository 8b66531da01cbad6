#include "net/requests/BagRequests.h"

#include "core/UtilLog.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "proto/backpack_info.pb.h"
#include "proto/common_info.pb.h"
#include "proto/error.pb.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Bag) {
  UseTables({{"Item", "ID,max_stack\n1,99\n2,99"}, {"ServantEquip", "ID,max_stack\n71,20"}});
  Entity::Package& bag = Entity::UserInfo::GetInstance().GetPackage();
  bag.UpdateItem(1, 5, 99);
  bag.UpdateItem(2, 5, 99);
  bag.UpdateEquip(71, 5, 20);
  const auto items = [](const char* text) { return Reply<bpobjmod::ItemPackInfo>(text); };
  const auto equips = [](const char* text) { return Reply<bpobjmod::ServantEquipPackInfo>(text); };
  const auto simple = Reply<actionmod::CommonInfo>("Result: 'no' extraInfo { ApOpen: 1 }");

  Check({
      {Make<BackpackGetAllItemsLogic>(), "roleid=7", items("itemID: [1, 2, 3] itemNum: [7, 8]"), "success",
       [&] {
         EXPECT_EQ(UtilLog::Logs().back().myValue, "后台Item数据 返回长度不一致，idLen=3 numLen=2");
         EXPECT_EQ(bag.GetItemNum(1), 5);
       }},
      {Make<BackpackGetAllItemsLogic>(), "roleid=7", items("itemID: [3, 1] itemNum: [1000, 0]"), "success",
       [&] {
         EXPECT_EQ(bag.ObservableItems().Count(), 2);
         EXPECT_EQ(bag.GetItemNum(3), 1000);
         EXPECT_EQ(bag.GetObservableSingleItemByID(3)->Max(), 999);
         EXPECT_TRUE(bag.GetObservableSingleItemByID(1)) << "an empty stack";
         EXPECT_EQ(bag.GetObservableSingleItemByID(2), nullptr);
       }},
      {Make<BackpackGetAllItemsLogic>(), "roleid=7", "", "success",
       [&] { EXPECT_EQ(bag.ObservableItems().Count(), 0); }},
      {Make<BackpackGetAllEquipsLogic>(), "roleid=7", equips("servantEquipID: 71"), "success",
       [&] { EXPECT_EQ(bag.GetItemOrEquipNum(71), 5); }},
      {Make<BackpackGetAllEquipsLogic>(), "roleid=7", equips("servantEquipID: 72 servantEquipNum: 3"), "success",
       [&] {
         EXPECT_EQ(bag.GetItemOrEquipNum(71), 5);
         EXPECT_EQ(bag.GetObservableSingleEquipByID(72)->Max(), 999);
       }},
      {Make<BackpackGetAllRunesLogic>(), "roleid=7", "whatever", "success"},
      {Make<UseItem>("1|2", "3|4", ""), "roleid=7&itemids=1|2&itemnums=3|4", simple, "side data, success"},
      {Make<UseItem>("1", "3", "9"), "roleid=7&itemids=1&itemnums=3&targetItem=9", simple, "side data, success"},
      {Make<SellItemOrEquip>("1", "3", "71", "4"), "roleid=7&equips=71&equipnums=4&items=1&itemnums=3", simple,
       "side data, success"},
  });
}

TEST_F(RequestTable, ANewRoleHasNoBag) {
  const auto refusal = [](const char* code) {
    return Reply<actionmod::ErrorProto>("CheckString: 'no reply' Error: 'us#" + std::string(code) + "'");
  };
  const auto none = refusal("BAGISNIL");
  Check({
      {Make<BackpackGetAllItemsLogic>(), "roleid=7", none,
       "refusal BAGISNIL, failure BAGISNIL, failure BAGISNIL, success"},
      {Make<BackpackGetAllRunesLogic>(), "roleid=7", none, "refusal BAGISNIL, failure BAGISNIL"},
      {Make<BackpackGetAllRunesLogic>(), "roleid=7", none,
       "refusal BAGISNIL, failure BAGISNIL, failure BAGISNIL, success"},
      {Make<BackpackGetAllItemsLogic>(), "roleid=7", refusal("E5"), "refusal E5, failure E5, failure -100"},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
