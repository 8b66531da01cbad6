#include "net/NetMsgField.h"

#include "engine/files/Options.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::NetIO {

std::string NetMsgField::NotNeedGuide() { return engine::Options::Text("guide.skipCode"); }

void NetMsgField::Describe(engine::TypeInfo<NetMsgField>& type) {
#define NET_MSG_FIELD(name, text) type.Constant(#name, name);
#include "net/NetMsgFields.inc"
#undef NET_MSG_FIELD
  type.Constant("typeid", typeid_);  // no name in C++
  type.Property("NotNeedGuide", &NotNeedGuide, nullptr);
}

}  // namespace Tolvane::Mirel::Data::NetIO
