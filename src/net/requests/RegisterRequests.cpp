#include "engine/types/TypeRegistry.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/ExpeditionRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ShopRequests.h"

namespace Tolvane {

// Their full names find the replies that are stored for playing without a server.
void RegisterRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
#define REQUEST(name) types.Add<name>("Tolvane.Mirel.Data.NetIO." #name);
  REQUEST(GetActivityPlayInfo)
  REQUEST(GetCSCInfo)
  REQUEST(GetSetData)
  REQUEST(UploadDeviceInfo)
#undef REQUEST
}

}  // namespace Tolvane
