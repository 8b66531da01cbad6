#include "model/guide/LessonTrigger.h"

#include "config/TypeCsvLessonTrigger.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/files/Settings.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"

namespace Tolvane::Mirel::Guide::DataModel {
namespace {

Event::UIEvtType TypeOf(const TypeCsvLessonTrigger& row) {
  if (const auto type = Event::UIEvtTypeOf(row.uiEvtType)) return *type;
  throw std::runtime_error("unknown event \"" + row.uiEvtType + "\"");
}

std::vector<int64_t> QuestsOf(const TypeCsvLessonTrigger& row) {
  if (row.quest1 == 0) throw std::runtime_error("its first quest is 0");
  if (row.quest1 < 0) return {};
  std::vector<int64_t> quests{row.quest1};
  if (row.quest2 > 0) quests.push_back(row.quest2);
  if (row.quest2 > 0 && row.quest3 > 0) quests.push_back(row.quest3);
  return quests;
}

// Returns null for a quest that the player does not have.
const Data::Entity::ObservableJob* JobOf(int64_t questID) { return CurrentUser().GetQuest().GetJobByID(questID); }

}  // namespace

LessonTrigger::LessonTrigger(const TypeCsvLessonTrigger& row)
    : rawData(row),
      recID(row.recID),
      uiEvtType(TypeOf(row)),
      uiEvtID(Event::GuideUIEvent(uiEvtType, row.uiEvtParam).GetUIEventID()),
      questList(QuestsOf(row)),
      allowAutoTrigger(questList.empty()) {}

void LessonTrigger::UpdateRecState() {
  recState_ = 0;
  for (size_t i = 0; i < questList.size(); ++i) {
    const auto* job = JobOf(questList[i]);
    if (!job)
      UtilLog::LogError("recID:{},相关任务:{}内存状态为null", recID, questList[i]);
    else if (job->Status() >= 0)
      recState_ = static_cast<int>(i) + 1;
  }
}

void LessonTrigger::UpdateRecByQuestID(int64_t questID) {
  const auto place = std::ranges::find(questList, questID);
  const auto* job = JobOf(questID);
  if (place == questList.end() || !job) return UtilLog::LogError(" UpdateRecByQuestID failed, quest id={}", questID);
  if (job->Status() < 0) return UtilLog::LogError("quest update :{} but not finish:{}", questID, job->Status());
  recState_ = static_cast<int>(place - questList.begin()) + 1;
  UtilLog::Log("questJob:{} status:{}, recID:{} recState:{}", questID, job->Status(), recID, recState_);
}

// The mark on the device

std::string LessonTrigger::LocalPrefKey() const {
  const std::string& role = Data::NetIO::ProtocolConstant::Instance().RoleID;
  if (rawData.localPrefID.empty() || role.empty()) return "";
  return "com.dorn." + rawData.localPrefID + ":" + role;
}

bool LessonTrigger::isFinishedAccordingLocalPref() const {
  const std::string key = LocalPrefKey();
  return !key.empty() && engine::Settings::GetInt(key) == 1;
}

void LessonTrigger::TrySave2LocalPrefAsFinish() const {
  const std::string key = LocalPrefKey();
  if (!key.empty()) engine::Settings::SetInt(key, 1);
}

}  // namespace Tolvane::Mirel::Guide::DataModel
