#include "model/bag/Package.h"

#include <gmock/gmock.h>

#include "core/GlobalVariable.h"
#include "core/UtilLog.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "proto/common_info.pb.h"
#include "proto/mosaic.pb.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

class PackageTest : public testing::Test {
 protected:
  PackageTest() {
    UseTables({{"Item", "ID,item_sub_type,max_stack,sell_price\n1,4,99,2000000000\n2,4,99,10\n3,5,99,1"},
               {"ServantEquip", "ID,max_stack\n71,20"}});
  }
  Package& bag() { return UserInfo::GetInstance().GetPackage(); }

  TestSession session_;
};

TEST_F(PackageTest, ChangesCounts) {
  const struct {
    int held, change, left;
  } cases[] = {{3, -5, 0},  {8, -5, 3},     {80, 50, 99},  {99, std::numeric_limits<int>::max(), 99},
               {0, 50, 50}, {0, 150, 150},  {0, -1, 0},    {0, 0, 0},
               {3, -3, 0},  {150, -1, 149}, {150, 5, 150}, {3, std::numeric_limits<int>::min(), 0}};
  for (const auto& [held, change, left] : cases) {
    for (auto [stacks, id, changeCount] : {std::tuple(&bag().ObservableItems(), 1, &Package::ChangeItemCount),
                                           std::tuple(&bag().ObservableEquips(), 72, &Package::ChangeEquipCount)}) {
      stacks->Clear();
      if (held > 0) stacks->Add(std::make_shared<ObservableSingleItem>(id, held, 99));
      (bag().*changeCount)(id, change);
      EXPECT_EQ(stacks->NumOf(id), left) << held << " and " << change;
      EXPECT_EQ(stacks->Count(), left > 0 ? 1 : 0);
    }
  }
  bag().ChangeItemCount(0, 5);
  EXPECT_EQ(bag().GetItemNum(0), 0);

  UtilLog::clear();
  GlobalVariable::Instance().showAnalysisRoleInfoChangeLog = true;
  bag().ChangeItemCount(2, 5);
  bag().ChangeItemCount(2, -6);
  bag().ChangeItemCount(2, -1);
  ASSERT_EQ(UtilLog::Logs().size(), 2);
  EXPECT_EQ(UtilLog::Logs()[1].myValue, "ChangeItem ID:2 num : -6 current: 0");
}

TEST_F(PackageTest, KnowsHowManyAStackTakes) {
  bag();
  UtilLog::clear();
  bag().ChangeItemCount(1, 5);
  bag().ChangeEquipCount(71, 5);
  EXPECT_EQ(bag().GetObservableSingleItemByID(1)->Max(), 99);
  EXPECT_EQ(bag().GetObservableSingleEquipByID(71)->Max(), 20);
  EXPECT_EQ(UtilLog::Logs().size(), 0);
  bag().ChangeItemCount(8, 5);
  bag().ChangeEquipCount(8, 5);
  EXPECT_EQ(bag().GetObservableSingleItemByID(8)->Max(), 999);
  EXPECT_EQ(bag().GetObservableSingleEquipByID(8)->Max(), 999);
  EXPECT_EQ(UtilLog::Logs().size(), 2);

  bag().UpdateItem(1, 200, 500);
  EXPECT_EQ(bag().GetItemNum(1), 200);
  EXPECT_EQ(bag().GetObservableSingleItemByID(1)->Max(), 99);
}

TEST_F(PackageTest, CountsWhatIsInIt) {
  bag().UpdateItem(1, 10, 99);
  bag().UpdateItem(3, 10, 99);
  bag().UpdateEquip(71, 10, 99);
  bag().UpdateEquip(3, 20, 99);
  EXPECT_EQ(bag().GetAllCount(), 4);
  EXPECT_EQ(bag().GetItemOrEquipNum(71), 10);
  EXPECT_EQ(bag().GetItemOrEquipNum(3), 10);
  EXPECT_EQ(bag().GetItemOrEquipNum(2), 0);
  bag().UpdateEquip(2, 10, 99);
  EXPECT_EQ(bag().GetItemOrEquipNum(2), 0) << "it is an item";
}

TEST_F(PackageTest, SellsAKindOfItems) {
  for (int64_t id : {2, 3, 1, 9}) bag().UpdateItem(id, 3, 99);
  session_.server.Answer("/SellItemOrEquip", {.body = ""});
  bag().SellAllItemByType(4);
  EXPECT_EQ(UserInfo::GetInstance().GetPlayer().Gold(), 6'000'000'030);
  EXPECT_EQ(bag().GetAllCount(), 2);
  const auto sent = session_.server.WaitForRequests(1)[0];
  session_.Arrive();
  EXPECT_EQ(sent.Field("items"), "2|1");
  EXPECT_EQ(sent.Field("itemnums"), "3|3");
  EXPECT_EQ(sent.Field("equips"), "");
  bag().SellAllItemByType(4);
  session_.Arrive();
  EXPECT_EQ(session_.server.Requests().size(), 1) << "there is nothing left to sell";
}

TEST_F(PackageTest, KeepsRunesFromTheirReplies) {
  EXPECT_EQ(bag().ObservableRunes().Count(), 25);
  EXPECT_EQ(bag().GetObservableSingleRuneByID(1), nullptr) << "a sample";

  mosaicmod::MosaicRoleInfo reply;
  mosaicmod::MosaicRune& message = *reply.mutable_runepage()->add_runes();
  message.set_runeid(42);
  message.set_dataid(710);
  message.set_level(3);
  message.mutable_dentifyitem()->set_suitid(6);
  for (int type : {4, 2}) {
    actionmod::AttributeItem& attribute = *message.mutable_dentifyitem()->add_effectedattributes();
    attribute.set_attrtype(type);
    attribute.set_attrvalue(10 * type);
  }
  mosaicmod::ServantSlots& slots = *reply.add_svruneinfos();
  slots.set_servantid(1001);
  for (int64_t id : {0, -1, 43}) slots.add_commonruneid(id);
  slots.add_specialruneid(42);
  bag().UpdateRuneByProto(reply);

  const auto rune = bag().GetObservableSingleRuneByID(42);
  ASSERT_TRUE(rune);
  EXPECT_EQ(bag().ObservableRunes()[25], rune);
  EXPECT_EQ(rune->RuneId(), 710);
  EXPECT_EQ(rune->SvID(), 1001);
  EXPECT_THAT(rune->RandomAttrTypes(), ElementsAre(4, 2));
  EXPECT_THAT(rune->RandomAttrValues(), ElementsAre(40, 20));

  int told = 0;
  auto watch = rune->Subscribe([&](PropertyChangeedObservable&) { ++told; });
  rune->SetKindId(711);
  rune->SetRandomAttrTypes({1});
  EXPECT_EQ(told, 0);
  rune->SetIsLock(true);
  EXPECT_EQ(told, 1);
  message.clear_dentifyitem();
  reply.clear_svruneinfos();
  bag().UpdateRuneByProto(reply);
  EXPECT_EQ(told, 2);
  EXPECT_EQ(bag().ObservableRunes().Count(), 26);
  EXPECT_EQ(rune->KindId(), 710);
  EXPECT_FALSE(rune->IsLock());
  EXPECT_EQ(rune->SvID(), 1001);
  EXPECT_THAT(rune->RandomAttrTypes(), ElementsAre());

  bag().UseRune(42, 1);
  EXPECT_EQ(bag().ObservableRunes().Count(), 25);
  EXPECT_EQ(bag().GetObservableSingleRuneByID(42), nullptr);
}

TEST_F(PackageTest, FindsTheStackThatIsLeftOfTwo) {
  Stacks stacks;
  const auto first = std::make_shared<ObservableSingleItem>(1, 5, 99);
  stacks.Add(first);
  stacks.Add(std::make_shared<ObservableSingleItem>(1, 7, 99));
  stacks.Remove(first);
  EXPECT_EQ(stacks.NumOf(1), 7);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
