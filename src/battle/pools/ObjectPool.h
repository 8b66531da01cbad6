// Keeps copies of templates that nobody uses at the moment, in place of making new ones.
#pragma once

#include <deque>
#include <unordered_map>

namespace Tolvane {

//   ObjectPool::CreatePool(mark);
//   Ref<BloodMark> copy = ObjectPool::Spawn(mark, position);
//   ObjectPool::Recycle(copy);
//
// The pool lies in the battle's main layer and goes with it.
class ObjectPool : public engine::Component {
 public:
  static void CreatePool(const Ref<Component>& prefab);  // without it no copy of the template is kept
  template <class T>
  static Ref<T> Spawn(const Ref<T>& prefab, Vec3 position = {}, Quat rotation = {}) {
    return instance()->Take(prefab->Owner(), position, rotation)->template Get<T>();
  }
  static void Recycle(const Ref<Component>& obj);
  static int Count(const Ref<Component>& prefab);  // copies that wait for use
  static void Clear();                             // forgets all templates and copies

 private:
  static Ref<ObjectPool> instance();
  Ref<SceneObject> Take(const Ref<SceneObject>& prefab, Vec3 position, Quat rotation);

  std::unordered_map<Ref<SceneObject>, std::deque<Ref<SceneObject>>> objectLookup_;  // waiting copies by template
  std::unordered_map<Ref<SceneObject>, Ref<SceneObject>> prefabLookup_;              // the template of each one in use
};
using ObjectPoolExtensions = ObjectPool;

}  // namespace Tolvane
