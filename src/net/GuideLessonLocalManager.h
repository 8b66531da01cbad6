// The first steps of a new role, as far as the client plays them without the server. Nothing starts them today, so the
// step stays at Uninit.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace Tolvane::Mirel::Data::NetIO {
enum class NetMsgType;
}

namespace Tolvane::Mirel::Guide {

enum class LocalLessonProgressStep {
  Uninit = 0,
  Over = 1,
  NewRoleInit_B4_Battle1 = 1001,
  NewRoleInit_B4_Battle2,
  NewRoleInit_B4_Battle3,
  NewRoleInit_B4_Battle4
};

class GuideLessonLocalManager {
 public:
  static GuideLessonLocalManager& GetInstance();

  void SetLocalProgress(LocalLessonProgressStep step) { localProgressStep_ = step; }
  bool IsLocalGuideActive() const { return static_cast<int>(localProgressStep_) > 1000; }

  // What happens in the game. Each logs an error when it does not belong to the current step.
  void OnClickStoryFight(int64_t levelID) const { OnLoadIntoBattle(); }
  void OnLoadIntoBattle() const;
  void OnFightPassReturnUI();  // the next step begins
  void OnLootServant() const;
  void OnClickGetAchievementReward() const;

  // Keeps the last reply of each kind, as JSON.
  void CacheNetMsg(Data::NetIO::NetMsgType type, std::string json);
  static std::optional<std::string> ReadLocalJsonFileAsString(const std::string& name);  // a canned reply

 private:
  bool IsBeforeBattle() const;  // one of the first three
  void LogFault(std::string_view moment) const;

  LocalLessonProgressStep localProgressStep_ = LocalLessonProgressStep::Uninit;
  std::map<Data::NetIO::NetMsgType, std::string> cachedJson_;
};

}  // namespace Tolvane::Mirel::Guide
