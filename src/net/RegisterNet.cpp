#include "engine/http/Http.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterNet(engine::TypeRegistry& types) {
  using engine::HttpState;
  types.AddEnum<HttpState>("HttpState", {{"Initial", HttpState::Initial},
                                         {"Queued", HttpState::Queued},
                                         {"Processing", HttpState::Processing},
                                         {"Finished", HttpState::Finished},
                                         {"Error", HttpState::Error},
                                         {"Aborted", HttpState::Aborted},
                                         {"ConnectionTimedOut", HttpState::ConnectionTimedOut},
                                         {"TimedOut", HttpState::TimedOut}});
}

}  // namespace Tolvane
