/*
 * Logs the exception being handled, giving Log the handler and a function that describes it
 * beforehand.
 */
#include "engine/base/Signal.h"

#include "engine/core/Log.h"

namespace engine {

void LogHandlerError(const DelegateBase& handler) {
  Log::Running running("handler", &handler,
                       [](const void* what) { return static_cast<const DelegateBase*>(what)->Text(); });
  Log::Caught();
}

}  // namespace engine
