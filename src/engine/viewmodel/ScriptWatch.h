// What a script gets for subscribing to something.
#pragma once

#include <memory>

#include "engine/viewmodel/Subscription.h"

namespace engine {

template <class T>
class TypeInfo;

// Dropping it ends nothing: only Dispose does, or the end of what is watched.
class ScriptWatch {
 public:
  explicit ScriptWatch(Subscription subscription = {}) : subscription_(std::move(subscription)) {}
  void Dispose() { subscription_.End(); }

  // `subscribe` is given the watch: the handler holds it, and so keeps the subscription that keeps the handler.
  template <class Subscribe>
  static std::shared_ptr<ScriptWatch> Begin(Subscribe subscribe) {
    auto watch = std::make_shared<ScriptWatch>();
    watch->subscription_ = subscribe(watch);
    return watch;
  }

  static void Describe(TypeInfo<ScriptWatch>& type);

 private:
  Subscription subscription_;
};

}  // namespace engine
