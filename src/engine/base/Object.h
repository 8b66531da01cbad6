// The base class of everything that weak handles can refer to, and the table that handles check.
#pragma once

#include <cstdint>

namespace engine {

class Object;

// Records which objects still exist. Each object has a slot; slots are reused, ids never are.
struct ObjectTable {
  struct Slot {
    Object* object = nullptr;
    Object* twin = nullptr;  // its copy while a tree is being copied
    int id = 0;              // 0: free
    bool alive = false;      // false from Destroy on, while `object` may still be reached
  };
  static Slot* slots;  // moves when the table grows
};

// Ids count up from 1 and are unique within the process.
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
