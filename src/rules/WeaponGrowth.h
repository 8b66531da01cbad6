// How far chosen material takes a servant's weapons, and what that costs.
#pragma once

#include <cstdint>

namespace Tolvane::Mirel::Data::Entity {

class ObservableSingleServant;
struct WeaponDevelopInfo;

//   WeaponGrowth growth(info);           // with all that is chosen
//   WeaponGrowth next(info, item.Exp);   // and with one more
class WeaponGrowth {
 public:
  explicit WeaponGrowth(const WeaponDevelopInfo& info, int64_t more = 0);

  int64_t gain = 0;  // all that is chosen gives so much experience
  int level = 0;
  int64_t exp = 0;       // within that level
  int64_t limit = 0;     // ends it; 0: there is no higher one, and what is left over is lost
  bool waits = false;    // the bar is full, but the servant's own level allows no higher one
  int64_t overflow = 0;  // what is beyond that bar
  float cost = 0;        // gold

  static int64_t ExpOf(int64_t id);  // of one piece of material: an item or equipment
  static bool CanReach(const ObservableSingleServant& servant, int level);

 private:
  void Feed();
  void PayAhead(int64_t rest);
  void Pay(int ofLevel, int64_t from, int64_t to);

  const WeaponDevelopInfo& info_;
};

}  // namespace Tolvane::Mirel::Data::Entity
