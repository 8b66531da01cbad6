#include "ui/widgets/BarBase.h"

#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

void BarBase::Init(int level, int64_t value, std::vector<BarLevelInfoData> levels) {
  isInit_ = true;
  levelInfoList_ = std::move(levels);
  if (!SumUpLevels() || !SetTarget(level, value)) return;
  if (value > LevelInfo(level)->max) engine::Log::Warning("本级经验值大于本级最大经验值！");
  cacheValueTotal_ = valueTotal_;
  cacheLevel_ = level;
  UpdateView(level, value);
}

// Cuts the table off at a gap or a repeated level, and then returns false.
bool BarBase::SumUpLevels() {
  std::ranges::sort(levelInfoList_, {}, &BarLevelInfoData::level);
  int64_t total = 0;
  for (auto entry = levelInfoList_.begin(); entry != levelInfoList_.end(); ++entry) {
    if (entry != levelInfoList_.begin() && entry->level != entry[-1].level + 1) {
      UtilLog::LogError("数据出错，等级不连续！！！！");
      levelInfoList_.erase(entry, levelInfoList_.end());
      return false;
    }
    entry->lowLimitTotal = total;
    total = GMath::Sum(total, entry->max);
    entry->upperLimitTotal = total;
  }
  return true;
}

bool BarBase::SetTarget(int level, int64_t value) {
  const BarLevelInfoData* info = LevelInfo(level);
  if (!info) {
    UtilLog::LogError("the bar has no level {}", level);
    return false;
  }
  level_ = level;
  valueTotal_ = GMath::Sum(info->lowLimitTotal, value);
  return true;
}

void BarBase::SetValue(int level, int64_t value, float duration) {
  if (!isInit_) return UtilLog::LogError("请先执行Init方法！");
  if (!SetTarget(level, value)) return;
  tweener_.Kill();
  if (valueTotal_ == cacheValueTotal_) return;
  tweener_ = engine::Tween::Of<int64_t>(cacheValueTotal_, valueTotal_, duration, [this](int64_t total) {
    cacheValueTotal_ = total;
    UpdateView();
  });
  tweener_.Owner(this).By(engine::Ease::Linear).OnComplete([this, level, value] { UpdateView(level, value); });
}

// An animation that goes down shows its target at once.
void BarBase::UpdateView() {
  cacheValueTotal_ = std::min(cacheValueTotal_, valueTotal_);
  const int shown = ShownLevelOf(cacheValueTotal_);
  UpdateView(shown, GetValue(cacheValueTotal_));
  while (cacheLevel_ != shown) {
    cacheLevel_ = std::min(cacheLevel_ + 1, shown);
    OnLevelChangeEvent(this);
  }
}

void BarBase::UpdateView(int level, int64_t value) {
  const BarLevelInfoData* info = LevelInfo(level);
  if (!info) return;
  const bool isTop = info == &levelInfoList_.back();
  const float share = info->max > 0 ? static_cast<float>(value) / static_cast<float>(info->max) : 0;
  if (bar) bar->SetFillAmount(isTop ? 1 : share);
  if (levelLabel) levelLabel->SetText(std::to_string(level));
  if (valueLabel) valueLabel->SetText(isTop ? "Max" : ScreenTools::Grouped(std::min(value, info->max)));
  if (maxValueLabel) maxValueLabel->SetText(isTop ? "Max" : ScreenTools::Grouped(info->max));
  OnValueChangeEvent(this);
}

int BarBase::GetLevel(int64_t total) const {
  const auto info = std::ranges::upper_bound(levelInfoList_, total, {}, &BarLevelInfoData::upperLimitTotal);
  return info != levelInfoList_.end() && total >= info->lowLimitTotal ? info->level : 0;
}

int BarBase::ShownLevelOf(int64_t total) const {
  const bool isBeyond = levelInfoList_.empty() || total >= levelInfoList_.back().upperLimitTotal;
  return isBeyond ? level_ : std::min(GetLevel(total), level_);
}

int64_t BarBase::GetValue(int64_t total) const {
  const BarLevelInfoData* info = LevelInfo(ShownLevelOf(total));
  return info ? GMath::Difference(total, info->lowLimitTotal) : 0;
}

const BarLevelInfoData* BarBase::LevelInfo(int level) const {
  const auto info = std::ranges::find(levelInfoList_, level, &BarLevelInfoData::level);
  return info == levelInfoList_.end() ? nullptr : &*info;
}

void BarBase::Describe(engine::TypeInfo<BarBase>& type) { OPTIONALS(levelLabel, maxValueLabel, valueLabel, bar); }

}  // namespace Tolvane::Mirel::View::Panel
