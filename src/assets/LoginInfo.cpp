#include "assets/LoginInfo.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void LoginInfo::Describe(engine::TypeInfo<LoginInfo>& type) {
  type.Field("loginName", &LoginInfo::loginName).Field("password", &LoginInfo::password);
  type.Field("passwordType", &LoginInfo::passwordType);
}

}  // namespace Tolvane
