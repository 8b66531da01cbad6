// What there is once in a process: made on first use, gone after Reset. For the main thread.
#pragma once

namespace engine {

// State that changes lives in a service: a static class keeps its fields in a record that it reaches through Get.
struct Services {
  template <class T>
  static T& Get() {
    if (!slot<T>) Keep(slot<T>, new T, [](void* service) { delete static_cast<T*>(service); });
    return *static_cast<T*>(slot<T>);
  }
  template <class T>
  static bool Has() {
    return slot<T> != nullptr;
  }

  // Destroys all, the youngest first, so that a destructor may use older ones.
  static void Reset();

 private:
  template <class T>
  static inline void* slot = nullptr;
  static void Keep(void*& slot, void* service, void (*destroy)(void*));
};

}  // namespace engine
