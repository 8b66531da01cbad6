// Schedules the effect and performance points of a cast.
#pragma once

#include <optional>
#include <vector>

#include "battle/skills/script/SkillPoint.h"

namespace Tolvane {

class Skill;
class SkillFuncPhase;

// The functions of one grouped point, each scheduled "RepeatNum" times, "Delay" after the start, on the battle's frame
// clock.
class SkillEffectTimeLine {
 public:
  SkillEffectTimeLine(Skill& skill, SkillPoint point) : skill_(skill), point_(point) {}

  void Start();   // drops what was scheduled before; entries without delay fire at once
  void Update();  // fires the due entries, in the order in which they were scheduled

  // Drops the next `count` entries and moves the clock so that the one behind them is due in the next frame. Returns
  // the frames skipped, or none when there is no such entry.
  std::optional<int> RemoveTimeSegment(int count);
  void RemoveTimeSegmentSecondary(int timeFrame);  // follows a jump on another timeline, dropping what is passed over

 private:
  struct Entry {
    int dueFrame;
    const SkillFuncPhase* function;
  };
  void FillToDic(const SkillFuncPhase& function);
  void Fire(const SkillFuncPhase& function);
  int Now() const;

  Skill& skill_;
  SkillPoint point_;
  std::vector<Entry> entries_;
  int skipTimeFrame_ = 0;
  // A fired function may restart or jump the timeline under the loop that fired it; that loop sees it by these counts.
  int starts_ = 0, changes_ = 0;
};

// The same functions for a cast that is driven by animation: each animation event takes the next entry.
class SkillEffectAnimationTimeLine {
 public:
  void Start(Skill& skill, SkillPoint point);
  const SkillFuncPhase* GetPhase(int count) const;  // null beyond the last

 private:
  std::vector<const SkillFuncPhase*> phaseList_;
};

class InvokeTimeLine {
 public:
  explicit InvokeTimeLine(Skill& skill);

  void InvokeAllLogicTimeline() { allLogicPerTimeline_.Start(); }
  void InvokeChannelLogicEffTimeline() { channelLogicEffTimeline_.Start(); }
  void InvokeChannelLogicPerTimeline() { channelLogicPerTimeline_.Start(); }
  void InvokeChannelAnimationTimeline();
  void Update();

  // Makes effect or performance point number `index` (from 1) the next to fire, in the next frame; the channel ends as
  // much earlier. A point that is not waiting changes nothing.
  void GoToPoint(int index, bool isEffectPoint);

  SkillEffectAnimationTimeLine animationEffTimeline, animationPerTimeline;

 private:
  Skill& skill_;
  SkillEffectTimeLine channelLogicEffTimeline_, channelLogicPerTimeline_, allLogicPerTimeline_;
};

}  // namespace Tolvane
