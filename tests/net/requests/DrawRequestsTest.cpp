#include "net/requests/DrawRequests.h"

#include "proto/common_info.pb.h"
#include "proto/loot_info.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Draw) {
  const auto loot = Reply<lootmod::LootResult>("lootObjects { Type: 1 } lootObjects {} extraInfo { ApOpen: 1 }");
  const auto drawn = "result 0 [2], side data, success";
  Check({
      {Make<GoldDrawSingle>(), "roleid=7", loot, drawn},
      {Make<GoldDrawSingle>(), "roleid=7", "", "result 0 [0], success"},
      {Make<GoldDrawTen>("10"), "roleid=7&times=10", loot, drawn},
      {Make<RmbDrawSingle>(), "roleid=7", loot, drawn},
      {Make<RmbDrawTen>("10"), "roleid=7&times=10", loot, drawn},
      {Make<ActivityPlayDraw>("1"), "roleid=7&times=1", loot, drawn},
      {Make<ActivityDrawSpecial>("10", "20"), "roleid=7&times=10&baseid=20", loot, drawn},
      {Make<FakeDraw>("5"), "roleid=7&fakeid=5", Reply<actionmod::CommonInfo>("extraInfo { ApOpen: 1 }"),
       "side data, success"},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
