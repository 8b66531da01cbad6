// The first steps of a new role, which are played without the server.
// Incomplete: plays no steps; only their state is kept.
#pragma once

#include <map>
#include <string>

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
  void OnLoadIntoBattle() const;  // logs an error unless a battle is the current step

  // Keeps the last reply of each kind, as JSON.
  void CacheNetMsg(Data::NetIO::NetMsgType type, std::string json);

 private:
  LocalLessonProgressStep localProgressStep_ = LocalLessonProgressStep::Uninit;
  std::map<Data::NetIO::NetMsgType, std::string> cachedJson_;
};

}  // namespace Tolvane::Mirel::Guide
