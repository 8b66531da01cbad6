// An ordered list of callbacks that are called together.
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/Delegate.h"

namespace engine {

void LogHandlerError(const DelegateBase& handler);  // Call inside a catch block.

// A call reaches the handlers that the signal had when the call began, in order, and does not allocate.
template <class... A>
class Signal {
 public:
  using Handler = Delegate<void(A...)>;

  void operator+=(Handler handler) {
    if (handlers_ && handlers_->size() == handlers_->capacity()) DropDead();
    Edit().push_back(std::move(handler));
  }
  void operator-=(const Handler& handler) {  // Removes the last equal handler.
    if (!handlers_) return;
    auto last = std::find(handlers_->rbegin(), handlers_->rend(), handler);
    if (last == handlers_->rend()) return;
    auto place = handlers_->rend() - last - 1;
    auto& list = Edit();
    Handler leaving = std::move(list[place]);  // Its captures may use the signal as they are destroyed.
    list.erase(list.begin() + place);
  }
  void Clear() { handlers_.reset(); }
  void Set(Handler handler) {  // Replaces all handlers.
    Clear();
    *this += std::move(handler);
  }

  void operator()(A... args) const {  // An exception propagates to the caller.
    for (auto list = handlers_; const auto& handler : Each(list)) {
      if (handler) Handler::template Calls<A...>::Run(handler, static_cast<Passed<A>>(args)...);
    }
  }
  void CallGuarded(A... args) const {  // Logs a handler's exception and calls the next handler.
    for (auto list = handlers_; const auto& handler : Each(list)) {
      try {
        if (handler) Handler::template Calls<A...>::Run(handler, static_cast<Passed<A>>(args)...);
      } catch (...) {
        LogHandlerError(handler);
      }
    }
  }

  // Returns the current handlers, for callers that invoke them in their own way; null if there are none.
  std::shared_ptr<const std::vector<Handler>> Handlers() const { return handlers_; }
  int Count() const {
    return static_cast<int>(std::ranges::count_if(Each(handlers_), [](const Handler& each) { return bool(each); }));
  }

 private:
  using List = std::vector<Handler>;
  static const List& Each(const std::shared_ptr<List>& list) {
    static const List none;
    return list ? *list : none;
  }
  void DropDead() {
    if (Count() == std::ssize(*handlers_)) return;
    auto before = handlers_;  // Keeps the removed handlers alive until the new list is in place.
    std::erase_if(Edit(), [](const Handler& each) { return !each; });
  }
  List& Edit() {  // Copy on write: a call in progress keeps the list that it began with.
    if (!handlers_)
      handlers_ = std::make_shared<List>();
    else if (handlers_.use_count() > 1)
      handlers_ = std::make_shared<List>(*handlers_);
    return *handlers_;
  }

  std::shared_ptr<List> handlers_;
};

}  // namespace engine
