// Work that goes on over many frames, written as a coroutine that a component owns.
#pragma once

#include <coroutine>
#include <exception>
#include <type_traits>
#include <utility>

#include "engine/base/Ref.h"

namespace engine {

class Component;
class RoutineRunner;

// What a routine waits for at the moment.
struct RoutineWait {
  enum Kind { Frame, GameTime, FrameEnd, Condition } kind = Frame;
  double until = 0;  // game time
  bool (*holds)(void* condition) = nullptr;
  void* condition = nullptr;  // lives in the waiting coroutine
};

// A coroutine, started with Component::StartRoutine or awaited by another routine. It must take its parameters by value
// and must not be a lambda with captures, since the captures would be destroyed before it ends.
class [[nodiscard]] Routine {
 public:
  struct promise_type {
    RoutineWait wait;
    promise_type* root = this;                      // the routine that was started
    std::coroutine_handle<promise_type> innermost;  // In the root: the coroutine that resumes next.
    std::coroutine_handle<promise_type> outer;      // The coroutine that awaits this one.
    std::exception_ptr error;

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept { return BackToOuter{}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
  };
  using Coroutine = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : coroutine_(std::exchange(other.coroutine_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(coroutine_, other.coroutine_);
    return *this;
  }
  ~Routine() {
    if (coroutine_) coroutine_.destroy();
  }

  // `co_await Other()` runs the other routine inside this one; its exception propagates here.
  bool await_ready() const noexcept { return false; }
  Coroutine await_suspend(Coroutine outer) noexcept {
    coroutine_.promise().root = outer.promise().root;
    coroutine_.promise().outer = outer;
    return outer.promise().root->innermost = coroutine_;
  }
  void await_resume() const {
    if (coroutine_.promise().error) std::rethrow_exception(coroutine_.promise().error);
  }

 private:
  friend class RoutineRunner;
  struct BackToOuter {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Coroutine ended) const noexcept {
      promise_type& promise = ended.promise();
      if (!promise.outer) return std::noop_coroutine();
      promise.root->innermost = promise.outer;
      return promise.outer;
    }
    void await_resume() const noexcept {}
  };
  explicit Routine(Coroutine coroutine) : coroutine_(coroutine) {}

  Coroutine coroutine_;
};

// A started routine. Empty when it did not start; false once it has ended.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit operator bool() const;
  void Stop();

 private:
  friend class RoutineRunner;
  explicit RoutineHandle(int id) : id_(id) {}
  int id_ = 0;
};

struct RoutineAwaiter {
  RoutineWait wait;
  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Coroutine waiting) const noexcept { waiting.promise().root->wait = wait; }
  void await_resume() const noexcept {}
};

RoutineAwaiter NextFrame();
RoutineAwaiter Seconds(float seconds);  // Game time; 0 waits for the next frame.
RoutineAwaiter EndOfFrame();            // Resumes at the next end of a frame.

// co_await Until([&] { return load->Done(); }) tests at once, then every frame. Capture by reference: the routine's
// locals live as long as it waits, and g++ 12 destroys what such a lambda holds by value twice.
template <class F>
struct UntilAwaiter {
  F condition;
  bool await_ready() { return condition(); }
  void await_suspend(Routine::Coroutine waiting) noexcept {
    waiting.promise().root->wait = {RoutineWait::Condition, 0,
                                    [](void* self) -> bool { return (*static_cast<F*>(self))(); }, &condition};
  }
  void await_resume() const noexcept {}
};
template <class F>
UntilAwaiter<F> Until(F condition) {
  static_assert(std::is_trivially_destructible_v<F>, "capture by reference behind co_await");
  return {condition};
}

}  // namespace engine
