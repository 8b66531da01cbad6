// How far the player has got in the tutorial, as his quests tell.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "model/guide/LessonTrigger.h"

namespace Tolvane::Mirel::Guide {

namespace Event {
struct GuideUIEvent;
}

class GuideLessonProgressRecorder {
 public:
  using Trigger = std::shared_ptr<DataModel::LessonTrigger>;

  static GuideLessonProgressRecorder& GetInstance();

  void BuildProgressFromQuest();  // all quests have been fetched
  void ClearProgress();
  void CheckAndUpdateRecState(int64_t questJobID);  // the server has reported a change of this quest
  void UpdateMainRecIDWhenAutoTriggerFinish();      // the lesson of the present record has started, if it has no quests

  // The first that is neither finished nor held back by its level; null when there is none.
  Trigger GetConditionPassedTriggerByUIEvt(const Event::GuideUIEvent& evt) const;
  Trigger GetLessonTriggerByRecID(int recID) const;  // null when it is unknown or passed

  int GetMainRecID() const { return mainRecID_; }  // the first of the forced chain that is not passed
  int GetMaxMainRecID() const { return DataModel::LessonTrigger::MaxMainRecID; }
  bool IsForceGuideFinish() const { return mainRecID_ == GetMaxMainRecID(); }
  bool IsAllowEnterIntoGuideScene() const;  // in place of the main screen: a lesson is waiting there
  bool IsProgresInfoReady() const { return !recMap.empty(); }

  // Triggers that are not passed, by record and by event; all of them by story and by quest
  std::map<int, Trigger> recMap;
  std::map<std::string, std::vector<Trigger>> uiEvtMap;
  std::map<std::string, Trigger> storyMap;
  std::map<int64_t, Trigger> task2triggerMap;

  bool isSkipAllGuide = false;  // no lesson starts any more

 private:
  void File(const Trigger& trigger);
  void Pass(int recID);
  int PassFinished(int recID);
  void UpdateMainRecID();
  void PrintProgress() const;

  int mainRecID_ = DataModel::LessonTrigger::MinMainRecID;
};

}  // namespace Tolvane::Mirel::Guide
