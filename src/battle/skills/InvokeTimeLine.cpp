/*
 * Turns the delays and repeat counts of a skill's functions into due frames and calls the skill
 * back as each one is reached. Start schedules function by function, Update fires what has come
 * due, and a jump shifts a timeline's own clock against the battle's instead of rewriting the due
 * frames. Three such timelines serve one cast, so a jump on one has to shift the others too. A
 * cast driven by animation uses plain lists of the same functions.
 */
#include "battle/skills/InvokeTimeLine.h"

#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/script/SkillEffectTPL.h"
#include "core/GameApp.h"

namespace Tolvane {
namespace {

// Calls `schedule` once for each repeat of the function. Meanwhile its "Delay" can read which repeat that is.
void ForEachRepeat(Skill& skill, SkillPoint point, const SkillFuncPhase& function, auto schedule) {
  // Read once, before the first repeat; without a count the function is not scheduled at all.
  int repeatCount = function.RepeatCount(skill.fileds).value_or(0);
  for (int repeat = 1; repeat <= repeatCount; ++repeat) {
    if (point == SkillPoint::Effect) skill.systemProperty.effectPointLoopIndex = repeat;
    if (point == SkillPoint::Performance) skill.systemProperty.performancePointLoopIndex = repeat;
    schedule();
  }
}

}  // namespace

void SkillEffectTimeLine::Start() {
  entries_.clear();
  skipTimeFrame_ = 0;
  ++changes_;
  // A function without delay fires in the Update below and may start this timeline again. The
  // outer call then stops, or it would add the remaining functions a second time.
  const int start = ++starts_;
  for (const auto& function : skill_.skillTemplate->effectTPL().FunctionsOf(point_)) {
    FillToDic(*function);
    Update();
    if (starts_ != start) return;
  }
}

void SkillEffectTimeLine::FillToDic(const SkillFuncPhase& function) {
  ForEachRepeat(skill_, point_, function, [&] {
    if (std::optional<float> delay = function.DelaySeconds(skill_.fileds))
      entries_.push_back({GameApp::GetTargetFrame(*delay), &function});
  });
}

void SkillEffectTimeLine::Update() {
  const int changes = changes_;
  for (size_t i = 0; i < entries_.size() && changes_ == changes;) {
    // Copied and removed before it fires, because the function may change the list. `i` stays put
    // after a removal, as the next entry moves into its place.
    Entry entry = entries_[i];
    if (entry.dueFrame > Now()) {
      ++i;
      continue;
    }
    entries_.erase(entries_.begin() + static_cast<ptrdiff_t>(i));
    Fire(*entry.function);
  }
}

void SkillEffectTimeLine::Fire(const SkillFuncPhase& function) {
  if (point_ == SkillPoint::Effect) {
    ++skill_.systemProperty.effectPointIndex;
    skill_.OnEffectPoint(&function);
  } else if (point_ == SkillPoint::Performance) {
    ++skill_.systemProperty.performancePointIndex;
    skill_.OnPerformancePoint(&function);
  } else {
    skill_.OnPerformancePoint2(&function);
  }
}

std::optional<int> SkillEffectTimeLine::RemoveTimeSegment(int count) {
  if (count < 0 || count >= std::ssize(entries_)) return std::nullopt;
  entries_.erase(entries_.begin(), entries_.begin() + count);
  // With the clock at 100 and the front entry due at 130, 29 frames are skipped: the clock then
  // reads 129 and reaches 130 in the next frame.
  int skipped = entries_.front().dueFrame - (Now() + 1);
  skipTimeFrame_ += skipped;
  ++changes_;
  return skipped;
}

void SkillEffectTimeLine::RemoveTimeSegmentSecondary(int timeFrame) {
  skipTimeFrame_ += timeFrame;
  // An entry due exactly now is kept and fires in the next Update.
  std::erase_if(entries_, [now = Now()](const Entry& entry) { return entry.dueFrame < now; });
  ++changes_;
}

int SkillEffectTimeLine::Now() const { return GameApp::curFrame() + skipTimeFrame_; }

void SkillEffectAnimationTimeLine::Start(Skill& skill, SkillPoint point) {
  phaseList_.clear();
  for (const auto& function : skill.skillTemplate->effectTPL().FunctionsOf(point))
    ForEachRepeat(skill, point, *function, [&] { phaseList_.push_back(function.get()); });
}

const SkillFuncPhase* SkillEffectAnimationTimeLine::GetPhase(int count) const {
  return count >= 0 && count < std::ssize(phaseList_) ? phaseList_[count] : nullptr;
}

InvokeTimeLine::InvokeTimeLine(Skill& skill)
    : skill_(skill),
      channelLogicEffTimeline_(skill, SkillPoint::Effect),
      channelLogicPerTimeline_(skill, SkillPoint::Performance),
      allLogicPerTimeline_(skill, SkillPoint::Performance2) {}

void InvokeTimeLine::InvokeChannelAnimationTimeline() {
  animationEffTimeline.Start(skill_, SkillPoint::Effect);
  animationPerTimeline.Start(skill_, SkillPoint::Performance);
}

void InvokeTimeLine::Update() {
  channelLogicEffTimeline_.Update();
  channelLogicPerTimeline_.Update();
  allLogicPerTimeline_.Update();
}

void InvokeTimeLine::GoToPoint(int index, bool isEffectPoint) {
  SkillEffectTimeLine& jumping = isEffectPoint ? channelLogicEffTimeline_ : channelLogicPerTimeline_;
  SkillEffectTimeLine& other = isEffectPoint ? channelLogicPerTimeline_ : channelLogicEffTimeline_;
  int& fired = isEffectPoint ? skill_.systemProperty.effectPointIndex : skill_.systemProperty.performancePointIndex;
  if (index <= fired) return;
  std::optional<int> skipped = jumping.RemoveTimeSegment(index - fired - 1);
  if (!skipped) return;

  // Fire counts up before it calls the skill, so the count stops one short. With 1 fired and
  // `index` 4, two entries are dropped, the count becomes 3 and the next to fire is 4.
  fired = index - 1;
  skill_.skipFrameCount += *skipped;
  other.RemoveTimeSegmentSecondary(*skipped);
  allLogicPerTimeline_.RemoveTimeSegmentSecondary(*skipped);
}

}  // namespace Tolvane
