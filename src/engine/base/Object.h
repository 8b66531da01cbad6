// The base of everything whose end its users notice, and the table by which handles notice it.
#pragma once

#include <cstdint>

namespace engine {

class Object;

// Where handles look up whether their object still exists. One slot an object; slots are used again, ids never.
struct ObjectTable {
  struct Slot {
    Object* object = nullptr;
    Object* twin = nullptr;  // its copy while a tree is being copied
    int id = 0;              // 0: free
    bool alive = false;      // false from Destroy on, while `object` may still be reached
  };
  static Slot* slots;  // moves when the table grows
};

// Ids count up from 1 in the process and never return.
class Object {
 public:
  Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();  // empties all handles and delegates

  int Id() const { return id_; }

 protected:
  bool Alive() const { return ObjectTable::slots[slot_].alive; }
  void EndHandles() { ObjectTable::slots[slot_].alive = false; }  // handles test false from now on

 private:
  friend class Handle;
  int id_;
  uint32_t slot_;
};

}  // namespace engine
