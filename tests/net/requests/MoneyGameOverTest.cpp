#include "features/activities/catchgame/MoneyGameOver.h"

#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/loot_info.pb.h"
#include "support/QueuedAwards.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, MoneyGame) {
  UseTables({{"Item", "ID,max_stack\n42,99"}});
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  info.GetPackage().UpdateItem(42, 5, 99);
  QueuedAwards awards;
  Check({
      {Make<MoneyGameOver>("2", 5, 42, 3), "roleid=7&grade=2&bonusNum=5",
       Reply<lootmod::LootResult>("lootObjects { Type: 13 Value: 100 } lootObjects { Type: 3 id: 42 Num: 1 } "
                                  "extraInfo { ApOpen: 1 }"),
       "success",
       [&] {
         EXPECT_EQ(info.GetPlayer().Gold(), 100);
         EXPECT_EQ(info.GetPackage().GetItemNum(42), 5 + 1 - 3);
         EXPECT_EQ(awards.Take().size(), 2);
       }},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
