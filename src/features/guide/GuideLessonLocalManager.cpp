#include "features/guide/GuideLessonLocalManager.h"

#include "core/UtilLog.h"
#include "net/NetMsgBase.h"

namespace Tolvane::Mirel::Guide {

using Data::NetIO::NetMsgType;

GuideLessonLocalManager& GuideLessonLocalManager::GetInstance() {
  return engine::Services::Get<GuideLessonLocalManager>();
}

void GuideLessonLocalManager::OnLoadIntoBattle() const {
  using enum LocalLessonProgressStep;
  if (localProgressStep_ < NewRoleInit_B4_Battle1 || localProgressStep_ > NewRoleInit_B4_Battle3)
    UtilLog::LogError("progress error on click fightBtn:{}", static_cast<int>(localProgressStep_));
}

void GuideLessonLocalManager::CacheNetMsg(NetMsgType type, std::string json) {
  if (type == NetMsgType::story) type = NetMsgType::achieve;
  if (type > NetMsgType::mail) return UtilLog::LogError("cache json failed");
  cachedJson_[type] = std::move(json);
}

}  // namespace Tolvane::Mirel::Guide
