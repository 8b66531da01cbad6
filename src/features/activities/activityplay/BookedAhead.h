// Items that are booked before the server has answered.
#pragma once

namespace Tolvane {

namespace Mirel::Data::NetIO {
class NetMsgBase;
}

// Adds the items to the bag, or takes them from it if `count` is negative. What the bag has really gained or lost is
// undone when the server refuses the request.
void BookAhead(Mirel::Data::NetIO::NetMsgBase& request, int64_t item, int64_t count);

}  // namespace Tolvane
