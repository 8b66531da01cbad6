#include "features/activities/activityplay/BookedAhead.h"

#include "core/GMath.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "net/NetMsgBase.h"

namespace Tolvane {

void BookAhead(Mirel::Data::NetIO::NetMsgBase& request, int64_t item, int64_t count) {
  Mirel::Data::Entity::Package& bag = CurrentUser().GetPackage();
  const int before = bag.GetItemNum(item);
  bag.ChangeItemCount(item, GMath::Sum(0, count));
  const int booked = bag.GetItemNum(item) - before;
  if (booked == 0) return;
  request.OnFailedDelegate +=
      [item, booked](const std::string&) { CurrentUser().GetPackage().ChangeItemCount(item, -booked); };
}

}  // namespace Tolvane
