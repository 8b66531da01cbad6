// The servant list with 300 servants of four weapons and 500 stacks in the bag. The limits: both servant elements are
// set up in 50 ms, a change of gold or of a material takes 10 ms, and twice the roster 2.5 times as long. The screen
// opens for the first time in 0.4 s, and builds no geometry when it opens again.
#include <benchmark/benchmark.h>

#include "app/Game.h"
#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "engine/base/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Widget.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/ServantListPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using Mirel::View::Panel::ServantListPanelController;
using Mirel::View::UIFrame::UISceneID;
using Mirel::View::UIFrame::UISceneManager;

constexpr int64_t kFirst = 500000;
constexpr int64_t kMaterial = 3013, kOther = 3002;
constexpr int kWeapons = 4, kStacks = 500;

// The shipped table with copies of the row `id`. Their first cells are given.
void AddCopies(std::string& table, const std::string& id, const std::vector<std::string>& firstCells) {
  const size_t begin = table.find("\n" + id + ",") + 1;
  const std::string row = table.substr(begin, table.find('\n', begin) - begin);
  size_t rest = 0;
  for (char cell : firstCells[0] + ",") {
    if (cell == ',') rest = row.find(',', rest) + 1;
  }
  if (!table.ends_with('\n')) table += '\n';
  for (const std::string& cells : firstCells) table += cells + "," + row.substr(rest) + "\n";
}

// The shipped game for a player who knows that many servants more, every other one his own.
class LargeAccount {
 public:
  explicit LargeAccount(int64_t servants) {
    RegisterTypes(engine::TypeRegistry::Instance());
    ManagerCsv::ReadFrom([servants](const std::string& path) {
      std::string table = AssetsManager::LoadText(path).value_or("");
      std::vector<std::string> ids, weapons, items;
      for (int64_t id = kFirst; id < kFirst + servants; ++id) {
        ids.push_back(std::to_string(id));
        for (int i = 1; i <= kWeapons; ++i) weapons.push_back(fmt::format("{},{}", id * 10 + i, id));
      }
      for (int64_t id = kFirst; id < kFirst + kStacks; ++id) items.push_back(std::to_string(id));
      if (path.ends_with("/Servant.csv")) AddCopies(table, "1004", ids);
      if (path.ends_with("/ServantWeapon.csv")) AddCopies(table, "2004", weapons);
      if (path.ends_with("/Item.csv")) AddCopies(table, "3002", items);
      return table;
    });
    ManagerCsv::Reload();
    player.EnterLobby();
    for (int64_t id = kFirst; id < kFirst + kStacks; ++id) CurrentUser().GetPackage().ChangeItemCount(id, 1);
    for (int64_t id = kFirst; id < kFirst + servants; ++id) {
      SingleServant servant = ServantCore::NotOwned(id);
      servant.IsExist = id % 2 == 0;
      if (servant.IsExist) {
        for (int i = 1; i <= kWeapons; ++i) servant.WeaponCardIDs.push_back(id * 10 + i);
        servant.WeaponSpellPromoteLvs = servant.WpSkins = servant.WpCurSkin = std::vector(kWeapons, 1);
      }
      CurrentUser().GetServantInfo().AddObservableServant(servant);
    }
  }

  Player player;
};

void SetUp(benchmark::State& state) {
  LargeAccount account(state.range(0));
  for (auto _ : state) MainSceneManager::Setup();
}
BENCHMARK(SetUp)->Arg(300)->Arg(600)->Unit(benchmark::kMillisecond);

void GoldChanges(benchmark::State& state) {
  LargeAccount account(state.range(0));
  int64_t gold = 0;
  for (auto _ : state) CurrentPlayer().SetGold(++gold);
}
BENCHMARK(GoldChanges)->Arg(300)->Arg(600)->Unit(benchmark::kMillisecond);

void AnItemChanges(benchmark::State& state, int64_t item) {
  LargeAccount account(state.range(0));
  int change = 1;
  for (auto _ : state) CurrentUser().GetPackage().ChangeItemCount(item, change = -change);
}
BENCHMARK_CAPTURE(AnItemChanges, material, kMaterial)->Arg(300)->Arg(600)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AnItemChanges, other, kOther)->Arg(300)->Unit(benchmark::kMillisecond);

void OpensFirst(benchmark::State& state) {
  LargeAccount account(state.range(0));
  UISceneManager& screens = UISceneManager::getInstance();
  for (auto _ : state) {
    screens.Show(UISceneID::HERO_LIST_SCENE, nullptr);
    account.player.world.Steps(1);
  }
}
BENCHMARK(OpensFirst)->Arg(300)->Iterations(1)->Unit(benchmark::kMillisecond);

void OpensAgain(benchmark::State& state) {
  LargeAccount account(state.range(0));
  UISceneManager& screens = UISceneManager::getInstance();
  screens.Show(UISceneID::HERO_LIST_SCENE, nullptr);
  account.player.Wait(1);
  int built = 0;
  for (const auto& widget : ServantListPanelController::current->grid->Owner()->GetAllInChildren<engine::Widget>(true))
    widget->AfterFill += [&built](engine::Geometry&) { ++built; };
  for (auto _ : state) {
    screens.Hide(UISceneID::HERO_LIST_SCENE);
    account.player.Wait(0.5f);
    screens.Show(UISceneID::HERO_LIST_SCENE, nullptr);
    account.player.Wait(0.5f);
  }
  state.counters["built"] = built;
}
BENCHMARK(OpensAgain)->Arg(300)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane
