#include "assets/LoginInfo.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void LoginInfo::Describe(engine::TypeInfo<LoginInfo>& type) { FIELDS(loginName, password, passwordType); }

}  // namespace Tolvane
