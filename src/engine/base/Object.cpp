#include "engine/base/Object.h"

#include <cstdlib>
#include <cstring>
#include <vector>

#include "engine/base/TypeNames.h"
#include "engine/core/Living.h"

namespace engine {

namespace {

constexpr uint32_t kFirstSlots = 4096;
ObjectTable::Slot firstSlots[kFirstSlots];
uint32_t slotCount = kFirstSlots;
uint32_t nextSlot = 1;  // slot 0 belongs to empty handles
int lastId = 0;

std::vector<uint32_t>& FreeSlots() {
  static auto* slots = new std::vector<uint32_t>;  // outlives every static object
  return *slots;
}

void Grow() {
  auto* larger = new ObjectTable::Slot[slotCount * 2];
  std::copy(ObjectTable::slots, ObjectTable::slots + slotCount, larger);
  if (ObjectTable::slots != firstSlots) delete[] ObjectTable::slots;
  ObjectTable::slots = larger;
  slotCount *= 2;
}

uint32_t TakeSlot() {
  if (!FreeSlots().empty()) {
    uint32_t slot = FreeSlots().back();
    FreeSlots().pop_back();
    return slot;
  }
  if (nextSlot == slotCount) Grow();
  return nextSlot++;
}

}  // namespace

ObjectTable::Slot* ObjectTable::slots = firstSlots;

Object::Object() : id_(++lastId), slot_(TakeSlot()) { ObjectTable::slots[slot_] = {this, nullptr, id_, true}; }

Object::~Object() {
  ObjectTable::slots[slot_] = {};
  FreeSlots().push_back(slot_);
}

std::map<std::string, int> Living::Objects() {
  std::map<std::string, int> counts;
  for (uint32_t slot = 1; slot < nextSlot; ++slot) {
    if (const Object* object = ObjectTable::slots[slot].object) ++counts[ReadableTypeName(typeid(*object).name())];
  }
  return counts;
}

}  // namespace engine
