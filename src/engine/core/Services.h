// Singletons, created on first use and destroyed by Reset. Main thread only.
#pragma once

namespace engine {

// All mutable state lives in services: a static class keeps its fields in a struct that it accesses through Get.
struct Services {
  template <class T>
  static T& Get() {
    if (!slot_<T>) Keep(slot_<T>, new T, [](void* service) { delete static_cast<T*>(service); });
    return *static_cast<T*>(slot_<T>);
  }
  template <class T>
  static bool Has() {
    return slot_<T> != nullptr;
  }

  // Destroys all in reverse order of creation, so that a destructor may use older services.
  static void Reset();

 private:
  template <class T>
  static inline void* slot_ = nullptr;
  static void Keep(void*& slot, void* service, void (*destroy)(void*));
};

}  // namespace engine
