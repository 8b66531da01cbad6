// A function that is passed on for the length of one call.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class Borrowed;

// Refers to its lambda and allocates nothing. Never keep one.
template <class R, class... A>
class Borrowed<R(A...)> {
 public:
  template <class F>
    requires(!std::is_same_v<std::decay_t<F>, Borrowed>)
  Borrowed(F&& function)
      : function_(const_cast<void*>(static_cast<const void*>(std::addressof(function)))),
        call_([](void* function, A... arguments) -> R {
          return (*static_cast<std::remove_reference_t<F>*>(function))(std::forward<A>(arguments)...);
        }) {}
  R operator()(A... arguments) const { return call_(function_, std::forward<A>(arguments)...); }

 private:
  void* function_;
  R (*call_)(void*, A...);
};

}  // namespace engine
