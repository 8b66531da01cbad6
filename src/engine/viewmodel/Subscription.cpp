#include "engine/viewmodel/Subscription.h"

#include <utility>

#include "engine/core/Living.h"

namespace engine {
namespace {

int active = 0;

}  // namespace

struct Subscription::State {
  explicit State(std::function<void()> end) : end(std::move(end)) { ++active; }
  ~State() { End(); }
  void End() {
    auto once = std::exchange(end, nullptr);
    if (!once) return;
    --active;
    once();
  }

  std::function<void()> end;
};

Subscription::Subscription(std::function<void()> end) {
  if (end) state_ = std::make_shared<State>(std::move(end));
}

void Subscription::End() {
  if (auto state = state_) state->End();  // the call may drop this very handle
}

Subscription::operator bool() const { return state_ && state_->end; }

BindingOwner::BindingOwner() = default;
BindingOwner::~BindingOwner() { DisposeBindings(); }

void BindingOwner::AddBinding(Subscription binding) {
  if (!binding) return;
  if (bindings_.size() == bindings_.capacity())
    std::erase_if(bindings_, [](const Subscription& each) { return !each; });
  bindings_.push_back(std::move(binding));
}

void BindingOwner::DisposeBindings() {
  while (!bindings_.empty()) {  // an end may add another
    for (auto& binding : std::exchange(bindings_, {})) binding.End();
  }
}

int Living::Subscriptions() { return active; }

}  // namespace engine
