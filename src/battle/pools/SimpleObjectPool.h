// Lends out things of one kind and takes them back for whoever needs the next one.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/pools/IResource.h"

namespace Tolvane {

class BTPool;
class BehaviourTree;
class Bullet;
class EffectBase;

// T is Bullet, EffectBase or BehaviourTree. When none is free the pool makes another one from the template at its path.
//
//   auto pool = SimpleObjectPool::NewObjectPool<Bullet>("1001-fx/arrow", "fx/arrow", 3);
//   Ref<Bullet> bullet = pool->Borrow<Bullet>();
//   pool->Return(bullet);
class SimpleObjectPool {
 public:
  // With so many free ones; 0 counts as 1. It stops at the first that cannot be made.
  template <class T>
  static std::shared_ptr<SimpleObjectPool> NewObjectPool(std::string id, std::string path, int count) {
    return Filled<SimpleObjectPool, T>(std::move(id), std::move(path), count);
  }
  template <class T>  // for effects and behaviour trees
  static std::shared_ptr<BTPool> NewBTPool(std::string id, std::string path, int count) {
    return Filled<BTPool, T>(std::move(id), std::move(path), count);
  }
  virtual ~SimpleObjectPool() = default;

  template <class T>
  Ref<T> Borrow() {  // none when it cannot be made
    return Lend(&SimpleObjectPool::Clone<T>).template As<T>();
  }
  template <class T>
  Ref<T> BorrowBT() {  // the same
    return Borrow<T>();
  }
  Ref<IResource> GetExistOne();                         // borrows a free one, and makes none
  void CreateAndSaveNewOne(const Ref<IResource>& obj);  // takes in one that was made elsewhere, as lent out
  void Return(const Ref<IResource>& obj);
  void OnFullFill();  // for all of them

  int Count() const { return static_cast<int>(items_.size()); }
  int InFreeCount() const;  // those that are lent out
  std::vector<Ref<IResource>> All() const;

  static std::string GetID(const std::string& text) { return text.substr(0, text.find('-')); }

 protected:
  SimpleObjectPool() = default;

 private:
  struct Item {
    Ref<IResource> resource;
    std::shared_ptr<void> owned;  // what belongs to no scene lives as long as the pool
    bool isLent = false;
  };
  using Maker = Item (SimpleObjectPool::*)() const;

  template <class Pool, class T>
  static std::shared_ptr<Pool> Filled(std::string id, std::string path, int count) {
    std::shared_ptr<Pool> pool(new Pool);
    pool->id_ = std::move(id);
    pool->path_ = std::move(path);
    pool->Fill(count, &SimpleObjectPool::Clone<T>);
    return pool;
  }
  template <class T>
  Item Clone() const;
  void Fill(int count, Maker clone);
  Ref<IResource> Lend(Maker clone);

  std::string id_, path_;
  std::vector<Item> items_;  // in order of making
};

template <>
SimpleObjectPool::Item SimpleObjectPool::Clone<Bullet>() const;
template <>
SimpleObjectPool::Item SimpleObjectPool::Clone<EffectBase>() const;
template <>
SimpleObjectPool::Item SimpleObjectPool::Clone<BehaviourTree>() const;

class BTPool : public SimpleObjectPool {};

}  // namespace Tolvane
