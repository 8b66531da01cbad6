// The names of all request arguments, and some fixed values of them.
#pragma once

#include <string>

namespace Tolvane::Mirel::Data::NetIO {

//   AddArgument(NetMsgField::zoneid, zone);
// The server spells a few alike, and a few unlike what they mean: roldid is none of the role ids.
struct NetMsgField {
#define NET_MSG_FIELD(name, text) static constexpr const char* name = text;
#include "net/NetMsgFields.inc"
#undef NET_MSG_FIELD

  // What the creation of a role sends as `guide` when the player skips the tutorial: the option `guide.skipCode`.
  static std::string NotNeedGuide();

  static void Describe(engine::TypeInfo<NetMsgField>& type);
};

}  // namespace Tolvane::Mirel::Data::NetIO
