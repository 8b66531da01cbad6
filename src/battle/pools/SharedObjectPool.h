// Knows all effects of the battle, so that they can end together or with one of their masters.
#pragma once

#include <cstdint>
#include <unordered_set>
#include <vector>

namespace Tolvane {

class ISharedObjectMaster;

// Something that several masters share. Masters and shared objects are known by their ids as engine objects.
class ISharedObject {
 public:
  virtual ~ISharedObject() = default;
  virtual void AppendMaster(Ref<ISharedObjectMaster> master) = 0;
  virtual void DeleteSelf() = 0;
  virtual Ref<ISharedObjectMaster> GetMaster(int64_t id) const = 0;
  virtual std::vector<Ref<ISharedObjectMaster>> GetMasters() const = 0;
};

class ISharedObjectMaster {
 public:
  virtual ~ISharedObjectMaster() = default;
  virtual void AddSharedObject(Ref<ISharedObject> obj) = 0;
  virtual void RemoveByID(int64_t id) = 0;
  virtual void Remove(Ref<ISharedObject> obj) = 0;
  virtual void ClearAll() = 0;
};

class SharedObjectPool {
 public:
  static SharedObjectPool& GetInstance();

  void AddSharedObject(const Ref<ISharedObject>& obj);                    // with the masters that it has by now
  void RemoveSharedObject(const Ref<ISharedObject>& obj);                 // ends it
  void RemoveSharedObjectMaster(const Ref<ISharedObjectMaster>& master);  // ends all that is its
  void ClearAll();                                                        // ends everything

 private:
  static constexpr int kSweepInterval = 64;
  void DropDestroyed();  // effects that went with their unit, and masters that have ended

  std::unordered_set<Ref<ISharedObjectMaster>> masters_;
  std::vector<Ref<ISharedObject>> list_;
  int addedSinceSweep_ = 0;
};

}  // namespace Tolvane
