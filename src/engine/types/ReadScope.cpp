#include "engine/types/ReadScope.h"

namespace engine {

ReadScope* ReadScope::current_ = nullptr;

}  // namespace engine
