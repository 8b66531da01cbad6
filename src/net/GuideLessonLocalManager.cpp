#include "net/GuideLessonLocalManager.h"

#include "config/StreamingAssetReader.h"
#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "model/guide/GuideCfg.h"
#include "net/NetMsgBase.h"

namespace Tolvane::Mirel::Guide {

using Data::NetIO::NetMsgType;
using enum LocalLessonProgressStep;

GuideLessonLocalManager& GuideLessonLocalManager::GetInstance() {
  return engine::Services::Get<GuideLessonLocalManager>();
}

bool GuideLessonLocalManager::IsBeforeBattle() const {
  return localProgressStep_ >= NewRoleInit_B4_Battle1 && localProgressStep_ <= NewRoleInit_B4_Battle3;
}

void GuideLessonLocalManager::LogFault(std::string_view moment) const {
  UtilLog::LogError("progress error on {}:{}", moment, EnumName(localProgressStep_));
}

void GuideLessonLocalManager::OnLoadIntoBattle() const {
  if (!IsBeforeBattle()) LogFault("click fightBtn");
}

void GuideLessonLocalManager::OnFightPassReturnUI() {
  if (!IsBeforeBattle()) return LogFault("win fight");
  localProgressStep_ = static_cast<LocalLessonProgressStep>(static_cast<int>(localProgressStep_) + 1);
}

void GuideLessonLocalManager::OnLootServant() const {
  if (localProgressStep_ != NewRoleInit_B4_Battle3) LogFault("loot servant");
}

void GuideLessonLocalManager::OnClickGetAchievementReward() const {
  if (localProgressStep_ != NewRoleInit_B4_Battle4) LogFault("loot servant");
}

void GuideLessonLocalManager::CacheNetMsg(NetMsgType type, std::string json) {
  if (type == NetMsgType::story) type = NetMsgType::achieve;
  if (type > NetMsgType::mail) return UtilLog::LogError("cache json failed");
  cachedJson_[type] = std::move(json);
}

std::optional<std::string> GuideLessonLocalManager::ReadLocalJsonFileAsString(const std::string& name) {
  UtilLog::Log("read local2:{}", name);
  return StreamingAssetReader::getInstance().LoadFileBySAPath(Config::GuideCfg::GuideLocalFolderPath + name);
}

}  // namespace Tolvane::Mirel::Guide
