// When a lesson starts, and how far it has got.
#pragma once

#include <string>
#include <vector>

#include "config/RowTypes.h"

namespace Tolvane::Mirel::Guide {

namespace Event {
enum class UIEvtType;
}

namespace DataModel {

// A row of the triggers' table with its state: the number of its quests that the player has reached. Records 1 to 98
// are the forced chain, each of which names the next one; later ones are free.
class LessonTrigger {
 public:
  static constexpr int MinMainRecID = 1;
  static constexpr int RenameMainRecID = 4;         // asks for a name in place of a lesson
  static constexpr int MainUIBegin_MainRecID = 50;  // from here on the lobby opens its main screen
  static constexpr int GuideDraw_MainRecID = 50;    // the draw is the tutorial's
  static constexpr int MaxMainRecID = 99;           // the forced chain is finished
  static constexpr int RecOverState = -2;
  static constexpr int RecActiveState = 0;

  explicit LessonTrigger(const TypeCsvLessonTrigger& row);  // throws when the row cannot be used

  const TypeCsvLessonTrigger& rawData;
  const int recID;
  const Event::UIEvtType uiEvtType;
  const std::string uiEvtID;             // of the events that it answers
  const std::vector<int64_t> questList;  // in order; empty: it starts by itself, once the one before is finished
  const bool allowAutoTrigger;

  int recState() const { return recState_; }
  int maxRecState() const { return static_cast<int>(questList.size()); }
  bool isRecFinished() const { return !questList.empty() && recState_ == maxRecState(); }
  void UpdateRecState();                     // from the player's quests
  void UpdateRecByQuestID(int64_t questID);  // one of them has changed

  // Some lessons come once for each role on a device.
  bool isFinishedAccordingLocalPref() const;
  void TrySave2LocalPrefAsFinish() const;

 private:
  std::string LocalPrefKey() const;  // empty: it leaves no mark

  int recState_ = 0;
};

}  // namespace DataModel
}  // namespace Tolvane::Mirel::Guide
