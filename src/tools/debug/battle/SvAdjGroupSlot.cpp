#include "tools/debug/battle/SvAdjGroupSlot.h"

#include <fmt/ranges.h>

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "tools/debug/battle/SVConfig.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

// AdjustedValue

AdjustedValue& AdjustedValue::operator=(int value) {
  current_ = std::clamp(value, min, max);
  if (!std::exchange(hasBaseline_, true)) baseline_ = current_;
  ScreenTools::SetText(label, std::to_string(current_));
  ScreenTools::SetTint(label, IsDirty() ? SvAdjGroupSlot::dirtyColor : SvAdjGroupSlot::origColor);
  return *this;
}

void AdjustedValue::Reset() {
  hasBaseline_ = false;
  ScreenTools::SetTint(label, SvAdjGroupSlot::origColor);
}

// SvAdjGroupSlot

// Equipment changes only from outside: its buttons do nothing.
void SvAdjGroupSlot::Awake() {
  using Self = SvAdjGroupSlot;
  const struct {
    AdjustedValue& value;
    Ref<engine::Label> label;
    Ref<ButtonEx> up, down;
    void (Self::*raise)() = nullptr;
    void (Self::*lower)() = nullptr;
  } rows[] = {
      {star, starValLabel, starAddBtn, starSubBtn, &Self::starAdd, &Self::starSub},
      {rank, rankValLabel, rankAddBtn, rankSubBtn, &Self::rankAdd, &Self::rankSub},
      {lv, lvValLabel, lvAddBtn, lvSubBtn, &Self::lvAdd, &Self::lvSub},
      {eq, eqValLabel},
      {activeSkillLv, activeSkillValLabel, activeSkillAddBtn, activeSkillSubBtn, &Self::siAdd, &Self::siSub},
      {startPoint, starPointValLabel, starPointAddBtn, starPointSubBtn, &Self::slAdd, &Self::slSub},
      {passiveSkill, passiveSkillValLabel, passiveSkillAddBtn, passiveSkillSubBtn, &Self::ps1Add, &Self::ps1Sub},
      {weaponLv, wpValLabel, wpAddBtn, wpSubBtn, &Self::wpAdd, &Self::wpSub},
      {wpPromoteLv, wpmValLabel, wpmAddBtn, wpmSubBtn, &Self::wpmAdd, &Self::wpmSub},
      {wpSkillPromoteLv, wspmValLabel, wspmAddBtn, wspmSubBtn, &Self::wspmAdd, &Self::wspmSub}};
  for (const auto& row : rows) {
    row.value.label = row.label;
    ScreenTools::SetText(row.label, "");
    if (row.raise) ScreenTools::OnClick(row.up, {this, row.raise});
    if (row.lower) ScreenTools::OnClick(row.down, {this, row.lower});
  }
  Owner()->SetActive(false);
}

std::array<AdjustedValue*, 10> SvAdjGroupSlot::Values() {
  return {&star,       &rank,         &lv,       &eq,          &activeSkillLv,
          &startPoint, &passiveSkill, &weaponLv, &wpPromoteLv, &wpSkillPromoteLv};
}

void SvAdjGroupSlot::Reset() {
  for (AdjustedValue* value : Values()) value->Reset();
}

int SvAdjGroupSlot::dirtyCounter() const {
  const auto values = const_cast<SvAdjGroupSlot*>(this)->Values();
  return static_cast<int>(std::ranges::count_if(values, &AdjustedValue::IsDirty));
}

void SvAdjGroupSlot::show(int s, int r, int lv, int eq) {
  Reset();
  star = s;
  UtilLog::Log(" show rank :{}", r);
  rank = r;
  this->lv = lv;
  this->eq = eq;
  Owner()->SetActive(true);
}

void SvAdjGroupSlot::show(int s, int r, int lv, int starPoint, int activeSkillLv, int passiveSkillLv, int weaponLv,
                          int weaponPromoteLv, int weaponSkillPromoteLv) {
  Reset();
  star = s;
  UtilLog::Log(" show rank :{}", r);
  rank = r;
  this->lv = lv;
  startPoint = starPoint;
  this->activeSkillLv = activeSkillLv;
  passiveSkill = passiveSkillLv;
  this->weaponLv = weaponLv;
  wpPromoteLv = weaponPromoteLv;
  wpSkillPromoteLv = weaponSkillPromoteLv;
  Owner()->SetActive(true);
}

std::string SvAdjGroupSlot::GetSvStateStr() const {
  UtilLog::Log("s-r-v-e:{}-{}-{}-{}", star.Get(), rank.Get(), lv.Get(), eq.Get());
  return "";
}

void SvAdjGroupSlot::Describe(engine::TypeInfo<SvAdjGroupSlot>& type) {
  FIELDS(starValLabel, rankValLabel, lvValLabel, activeSkillValLabel, starPointValLabel, passiveSkillValLabel,
         wpValLabel, wpmValLabel, wspmValLabel);
  FIELDS(starAddBtn, starSubBtn, rankAddBtn, rankSubBtn, lvAddBtn, lvSubBtn, activeSkillAddBtn, activeSkillSubBtn,
         starPointAddBtn, starPointSubBtn, passiveSkillAddBtn, passiveSkillSubBtn);
  FIELDS(wpAddBtn, wpSubBtn, wpmAddBtn, wpmSubBtn, wspmAddBtn, wspmSubBtn);
  OPTIONALS(eqValLabel, enAddBtn, enSubBtn);
}

// SvCheckBox

void SvCheckBox::OnTrySelectNewSVIcon() {
  constexpr int kFirstBox = 100;
  const Ref<engine::Toggle> box = engine::Toggle::Current();
  const std::optional<int> number = engine::Text::ToInt(box->Owner()->Name());
  if (!number) return;
  const int servant = *number - kFirstBox;
  if (!box->Value())
    std::erase(selectedSVList, servant);
  else if (std::ssize(selectedSVList) >= LevelDesign::SVConfig::ServantMaxNumInFight)
    return box->SetValue(false);
  else
    selectedSVList.push_back(servant);
  svIDInput->SetValue(fmt::format("{}", fmt::join(selectedSVList, ",")));
}

void SvCheckBox::Describe(engine::TypeInfo<SvCheckBox>& type) {
  FIELDS(svIDInput);
  METHODS(OnTrySelectNewSVIcon);
}

}  // namespace Tolvane
