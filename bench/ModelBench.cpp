// What changes of the player's data cost.
#include "Allocations.h"
#include "app/Game.h"
#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerCsv.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ServantRequests.h"
#include "proto/backpack_info.pb.h"
#include "proto/servant_info.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// The fetches of a login: 300 servants with 1,000 weapons, and 2,000 stacks in the bag, times the argument.
struct Login {
  explicit Login(int times) {
    NetMsgRouter::Create(std::make_shared<Domain>());
    std::string servantRows = "ID,channel_group,can_see,image_info,image_num\n-\n-\n",
                weaponRows = "ID,channel_group,servant_id,can_see\n-\n-\n", itemRows = "ID,max_stack\n-\n-\n";
    svmod::ServantInstancesProto roster;
    for (int id = 1; id <= 300 * times; ++id) {
      servantRows += fmt::format("{0},0,1,{0},3\n", id);
      svmod::ServantInstanceProto& servant = *roster.add_servantinstanceproto();
      servant.set_servantcardid(id);
      servant.set_level(30);
      for (int spell = 0; spell < 5; ++spell) servant.add_spelllv(30);
    }
    for (int id = 0; id < 1000 * times; ++id) {
      weaponRows += fmt::format("{},0,{},1\n", id, id % (300 * times) + 1);
      roster.mutable_servantinstanceproto(id % (300 * times))->add_weapons()->set_weaponcardid(id);
    }
    bpobjmod::ItemPackInfo items;
    bpobjmod::ServantEquipPackInfo equips;
    for (int id = 1; id <= 1000 * times; ++id) {
      itemRows += fmt::format("{},999\n", id);
      items.add_itemid(id), items.add_itemnum(5);
      equips.add_servantequipid(id), equips.add_servantequipnum(5);
    }
    ManagerCsv::ReadFrom([=](const std::string& path) -> std::string {
      if (path.ends_with("/Servant.csv")) return servantRows;
      if (path.ends_with("/ServantWeapon.csv")) return weaponRows;
      if (path.ends_with("/Item.csv") || path.ends_with("/ServantEquip.csv")) return itemRows;
      if (path.ends_with("/ServantLevelInfo.csv")) return "ID,levelup_exp\n-\n-\n30,500\n";
      if (path.ends_with("/Constant.csv")) return "ID,channel_group,value3\n-\n-\nASSOCIATION_ENTER_LEVEL,0,12\n";
      return "ID,channel_group\n-\n-\n";
    });
    rosterReply = roster.SerializeAsString();
    itemReply = items.SerializeAsString();
    equipReply = equips.SerializeAsString();
  }

  void Apply() {
    NetIO::GetServantListLogic().OnProtoBufData(rosterReply);
    NetIO::BackpackGetAllItemsLogic().OnProtoBufData(itemReply);
    NetIO::BackpackGetAllEquipsLogic().OnProtoBufData(equipReply);
  }
  std::string rosterReply, itemReply, equipReply;
};

// Replies that were turned down would be quick.
void CheckArrival(benchmark::State& state, int64_t times) {
  const UserInfo& info = UserInfo::GetInstance();
  const bool whole = std::ssize(info.GetServantInfo().GetAllUnlockSv()) == 300 * times &&
                     info.GetPackage().GetAllCount() == 2000 * times;
  if (!whole) state.SkipWithError("the replies have not reached the records");
}

// One currency changes while 300 servants watch the record.
void PlayerChange(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world;
  Login(1).Apply();
  CheckArrival(state, 1);
  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  player.SetLevel(30);
  player.SetLevel(31);  // servants at the old level look at their experience
  player.SetGold(0);    // what is made at first use is not counted

  CountAllocations count(state);
  int64_t gold = 0;
  for (auto _ : state) player.SetGold(++gold);
}
BENCHMARK(PlayerChange)->Unit(benchmark::kMicrosecond);

void FirstLogin(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world;
  Login login(static_cast<int>(state.range(0)));
  for (auto _ : state) {
    state.PauseTiming();
    UserInfo::Dispose();
    UserInfo::GetInstance();
    state.ResumeTiming();
    login.Apply();
  }
  CheckArrival(state, state.range(0));
}
BENCHMARK(FirstLogin)->Unit(benchmark::kMillisecond)->Arg(1)->Arg(2);

void FurtherLogin(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world;
  Login login(static_cast<int>(state.range(0)));
  login.Apply();
  for (auto _ : state) login.Apply();
}
BENCHMARK(FurtherLogin)->Unit(benchmark::kMillisecond)->Arg(1)->Arg(2);

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
