// An experience bar that runs from one state to another through the levels in between.
#pragma once

#include <vector>

#include "engine/tween/Tween.h"

namespace Tolvane::Mirel::View::Panel {

struct BarLevelInfoData {
  BarLevelInfoData(int level, int64_t max) : level(level), max(max) {}

  int level;
  int64_t max;                // the experience that fills the level
  int64_t lowLimitTotal = 0;  // the totals at which it begins and ends; set by BarBase::Init
  int64_t upperLimitTotal = 0;
};

// A total counts all experience from the first level on. A level that the table lacks is logged and ignored.
class BarBase : public engine::Component {
 public:
  static constexpr float CHANGE_DURATION = 0.2f;

  void Init(int level, int64_t value, std::vector<BarLevelInfoData> levels);  // shows that state at once
  void SetValue(int level, int64_t value, float duration);                    // replaces a running animation

  virtual void UpdateView(int level, int64_t value);
  virtual void UpdateView();  // draws the animated state

  int GetLevel(int64_t total) const;  // 0 beyond the table
  int64_t GetValue(int64_t total) const;
  const BarLevelInfoData* LevelInfo(int level) const;  // null for a level that the table lacks
  int64_t ShownTotal() const { return cacheValueTotal_; }

  Signal<Ref<BarBase>> OnLevelChangeEvent;  // once for each level that an animation reaches
  Signal<Ref<BarBase>> OnValueChangeEvent;  // after every redraw

  // Each may be absent.
  Ref<engine::Label> levelLabel;
  Ref<engine::Label> maxValueLabel;
  Ref<engine::Label> valueLabel;
  Ref<engine::Sprite> bar;

  static void Describe(engine::TypeInfo<BarBase>& type);

 private:
  bool SumUpLevels();
  bool SetTarget(int level, int64_t value);
  int ShownLevelOf(int64_t total) const;

  std::vector<BarLevelInfoData> levelInfoList_;  // consecutive levels
  int64_t valueTotal_ = 0;                       // the target
  int level_ = 0;
  int64_t cacheValueTotal_ = 0;  // what is shown
  int cacheLevel_ = 0;
  bool isInit_ = false;
  engine::Tween tweener_;
};

}  // namespace Tolvane::Mirel::View::Panel
