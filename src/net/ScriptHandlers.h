// Lets scripts listen to requests and sequences.
#pragma once

#include <utility>

namespace Tolvane {

// A function that a script assigns joins the handlers that are there: `request.OnSuccessfulDelegate = function() end`.
template <class T>
class ScriptHandlers {
 protected:
  template <auto handlers>
  static void DescribeHandlers(engine::TypeInfo<T>& type, const char* name) {
    using Handler = typename std::remove_reference_t<decltype(std::declval<T&>().*handlers)>::Handler;
    type.Property(name, &ScriptHandlers::None<Handler>, &ScriptHandlers::Join<handlers, Handler>);
  }

 private:
  template <class Handler>
  Handler None() const {
    return {};
  }
  template <auto handlers, class Handler>
  void Join(Handler handler) {
    static_cast<T&>(*this).*handlers += std::move(handler);
  }
};

}  // namespace Tolvane
