namespace engine {
class TypeRegistry;
}

namespace Tolvane {

#define FILE_OF(name) void Register##name##Requests(engine::TypeRegistry& types);
#include "net/requests/Files.inc"
#undef FILE_OF

void RegisterRequests(engine::TypeRegistry& types) {
#define FILE_OF(name) Register##name##Requests(types);
#include "net/requests/Files.inc"
#undef FILE_OF
}

}  // namespace Tolvane
