// Remembers the team that the player last used in each play mode, and the weapons of its servants, on this device.
#pragma once

#include <cstdint>
#include <vector>

namespace engine {
template <class T>
class TypeInfo;
}

namespace Tolvane {

// Each role has a file of its own. All operations work on the role that is signed in.
class ManagerCache {
 public:
  struct TypeCacheTeam {
    int64_t id = -1;
    int type = 0;                // the play mode
    int serial = 0;              // the activity that ran when it was saved
    std::vector<int64_t> value;  // the servant card in each slot; 0: empty
    std::vector<int64_t> rids;   // the role that it belongs to
    static void Describe(engine::TypeInfo<TypeCacheTeam>& type);
  };
  struct TypeCacheWeapon {
    int64_t id;  // the servant card
    int type;
    int serial;
    int64_t value;  // the weapon
  };
  using Weapons = OrderedMap<int64_t, int64_t>;  // by servant card

  // Null when there is none. For the moment, not to keep.
  static const TypeCacheTeam* getCacheTeam(int type);
  static const TypeCacheWeapon* getCacheWeapon(int64_t servantId, int type);

  // False: the file could not be written, so it still holds what it held.
  static bool saveData(int type, int serial, const std::vector<int64_t>& teams, const std::vector<int64_t>& rids,
                       const Weapons& weapons);
  static void RemoveCacheType(int type);  // the file follows when something is saved next
  static bool save();
};

}  // namespace Tolvane
