#include "net/requests/ActivityRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

GetAllActivity::GetAllActivity() : GameRequestBase(31002) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterActivityRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(GetAllActivity);
}

}  // namespace Tolvane
