// A player who knows hundreds of servants, for the benchmarks of their screens.
#pragma once

#include "app/Game.h"
#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"

namespace Tolvane {

inline constexpr int64_t kFirst = 500000;
inline constexpr int kWeapons = 4, kStacks = 500;

// The shipped table with copies of the row `id`. Their first cells are given.
inline void AddCopies(std::string& table, const std::string& id, const std::vector<std::string>& firstCells) {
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
    using namespace Mirel::Data::Entity;
    ManagerCsv::ReadFrom([servants](const std::string& path) {
      std::string table = AssetsManager::LoadText(path).value_or("");
      std::vector<std::string> ids, weapons, items;
      for (int64_t id = kFirst; id < kFirst + servants; ++id) {
        ids.push_back(std::to_string(id));
        for (int i = 1; i <= kWeapons; ++i) weapons.push_back(fmt::format("{},0,{}", id * 10 + i, id));
      }
      for (int64_t id = kFirst; id < kFirst + kStacks; ++id) items.push_back(std::to_string(id));
      if (path.ends_with("/Servant.csv")) AddCopies(table, "1004", ids);
      if (path.ends_with("/ServantWeapon.csv")) AddCopies(table, "2401", weapons);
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

  Player player{Setup()};

 private:
  static PlayerSetup Setup() {
    RegisterTypes(engine::TypeRegistry::Instance());  // the player starts the game at once
    return {};
  }
};

}  // namespace Tolvane
