#include "net/requests/PlainRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

void PlainRequest::AddArgumentsBeforeSend() {
  for (const Argument& each : arguments_) AddArgument(each.name, each.text);
}

}  // namespace Tolvane::Mirel::Data::NetIO
