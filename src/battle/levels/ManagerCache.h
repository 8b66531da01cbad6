// Saves the team that the player last used in each play mode, and its servants' weapons, on this device.
#pragma once

#include <cstdint>
#include <vector>

namespace engine {
template <class T>
class TypeInfo;
}

namespace Tolvane {

// Each role has its own file. All functions work on the signed-in role.
class ManagerCache {
 public:
  struct TypeCacheTeam {
    int64_t id = -1;
    int type = 0;                // the play mode
    int serial = 0;              // the activity that ran when it was saved
    std::vector<int64_t> value;  // the servant card in each slot; 0: empty
    std::vector<int64_t> rids;   // the role that owns each servant
    static void Describe(engine::TypeInfo<TypeCacheTeam>& type);
  };
  struct TypeCacheWeapon {
    int64_t id;  // the servant card
    int type;
    int serial;
    int64_t value;  // the weapon
  };
  using Weapons = OrderedMap<int64_t, int64_t>;  // by servant card

  // Null if there is none. The pointer is valid only until the next change.
  static const TypeCacheTeam* getCacheTeam(int type);
  static const TypeCacheWeapon* getCacheWeapon(int64_t servantId, int type);

  // Returns false if the file could not be written; it then keeps its previous content.
  static bool saveData(int type, int serial, const std::vector<int64_t>& teams, const std::vector<int64_t>& rids,
                       const Weapons& weapons);
  static void RemoveCacheType(int type);  // written to the file with the next save
  static bool save();
};

}  // namespace Tolvane
