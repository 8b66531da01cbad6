// Subscriptions end by hand, with their last copy, or with the owner that they were given to.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace engine {

// An active subscription. Copies share it.
class [[nodiscard]] Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::function<void()> end);

  void End();  // also with the last copy; `end` is called once
  explicit operator bool() const;

 private:
  struct State;
  std::shared_ptr<State> state_;
};

// Keeps subscriptions alive for its own lifetime.
class BindingOwner {
 public:
  BindingOwner();
  BindingOwner(const BindingOwner&) = delete;
  BindingOwner& operator=(const BindingOwner&) = delete;
  ~BindingOwner();

  void AddBinding(Subscription binding);
  void DisposeBindings();  // ends them in list order

 private:
  std::vector<Subscription> bindings_;
};

}  // namespace engine
