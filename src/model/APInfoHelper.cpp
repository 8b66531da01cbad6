#include "model/APInfoHelper.h"

#include "model/ActivityPlay.h"
#include "model/UserInfo.h"

namespace Tolvane::Mirel::Data::Entity {

std::string APInfoHelper::IsApOepnOrDelayClose() {
  const ActivityPlay& play = UserInfo::GetInstance().getActivityPlay();
  if (play.ActOpen()) return play.IsOpen() ? "0" : "CE41910";
  return play.Serial() != 0 && play.IsDelayOpen() ? "0" : "CE41901";
}

}  // namespace Tolvane::Mirel::Data::Entity
