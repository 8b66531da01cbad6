#include "model/bag/UseItemArgus.h"

#include "core/GMath.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

void UseItemArgus::Add(int64_t id, int num) {
  auto entry = std::ranges::find(Arugs, id, &UseItemArgu::ID);
  if (entry == Arugs.end()) entry = Arugs.insert(entry, {id, 0});
  entry->Num = GMath::Sum(entry->Num, num);
  if (entry->Num == 0) Arugs.erase(entry);
}

void UseItemArgu::Describe(engine::TypeInfo<UseItemArgu>& type) { FIELDS(ID, Num); }

void UseItemArgus::Describe(engine::TypeInfo<UseItemArgus>& type) {
  type.Constructor<>();
  FIELDS(Arugs);
}

}  // namespace Tolvane
