#include "battle/skills/PropertiesVO.h"

#include "battle/skills/CLRMath.h"

namespace Tolvane {
namespace {

using Set = PropertiesVO;

// In the order of their indexes, which start at 1.
constexpr std::array<PropertyValue Set::*, Set::kAttributeCount> kAttributes{
    &Set::BHP,      &Set::BPATK,   &Set::BMATK,    &Set::BPDEF,    &Set::BMDEF,     // 1
    &Set::AHV,      &Set::DDV,     &Set::AIPDV,    &Set::AIMDV,    &Set::APCV,      // 6
    &Set::AMCV,     &Set::APCMV,   &Set::AMCMV,    &Set::BHR,      &Set::BDR,       // 11
    &Set::BIPDR,    &Set::BIMDR,   &Set::BPCR,     &Set::BMCR,     &Set::BPCM,      // 16
    &Set::BMCM,     &Set::APDmgPM, &Set::AMDmgPM,  &Set::HPP,      &Set::APAP,      // 21
    &Set::AMAP,     &Set::DPDP,    &Set::DMDP,     &Set::HPV,      &Set::APAV,      // 26
    &Set::AMAV,     &Set::DPDV,    &Set::DMDV,     &Set::ACDmgM,   &Set::DMHP,      // 31
    &Set::DMHV,     &Set::AHealPM, &Set::DPPDmgPM, &Set::DPMDmgPM, &Set::DPCDmgPM,  // 36
    &Set::DPHealPM, &Set::APDmgM,  &Set::AMDmgM,   &Set::ERTM,     &Set::ERKTM,     // 41
    &Set::ERAM,     &Set::ERIM,                                                     // 46
};

// Null for an index that is no attribute's.
auto* AttributeAt(auto& set, int index) {
  return index >= 1 && index <= Set::kAttributeCount ? &(set.*kAttributes[index - 1]) : nullptr;
}

float Composite(const PropertyValue& base, const PropertyValue& percent, const PropertyValue& flat) {
  return base.GetValue() * (1 + percent.GetValue()) + flat.GetValue();
}

}  // namespace

float PropertyValue::Additions(int condition) const {
  float sum = 0;
  for (const Addition& addition : additions_) {
    if (CLRMath::BitContaines(condition, addition.condition)) sum += addition.value;
  }
  return sum;
}

float PropertyValue::InternalGetValue(int condition) const {
  if (condition == 0) return basicValue_;
  auto found = std::ranges::find(additions_, condition, &Addition::condition);
  return found == additions_.end() ? 0 : found->value;
}

void PropertyValue::SetValue(float value, int condition) {
  if (condition == 0) return SetBasicValue(value);
  AddAdditionValue(condition, value);
}

int PropertyValue::AddAdditionValue(int condition, float value) {
  auto found = std::ranges::find(additions_, condition, &Addition::condition);
  if (found == additions_.end()) return additions_.emplace_back(Addition{++additionCount_, condition, value}).key;
  if (value == 0) {
    additions_.erase(found);
    return -1;
  }
  found->value = value;
  return found->key;
}

void PropertyValue::RemoveAdditionValue(int key) {
  std::erase_if(additions_, [key](const Addition& addition) { return addition.key == key; });
}

float PropertiesVO::GetValue(int index) const {
  switch (index) {
    case kIndexPhysicAttack:
      return Composite(BPATK, APAP, APAV);
    case kIndexMagicAttack:
      return Composite(BMATK, AMAP, AMAV);
    case kIndexPhysicDefence:
      return Composite(BPDEF, DPDP, DPDV);
    case kIndexMagicDefence:
      return Composite(BMDEF, DMDP, DMDV);
    default:
      return GetValueByAll(index, 0);
  }
}

float PropertiesVO::GetValueByAll(int index, int tag) const {
  if (index == kIndexHP) return HP;
  const PropertyValue* attribute = AttributeAt(*this, index);
  return attribute ? attribute->GetValue(tag) : 0;
}

float PropertiesVO::GetInteralValue(int index, int condition) const {
  const PropertyValue* attribute = AttributeAt(*this, index);
  return attribute ? attribute->InternalGetValue(condition) : 0;
}

void PropertiesVO::SetValue(int index, float value, int condition) {
  if (index == kIndexHP) HP = value;
  if (PropertyValue* attribute = AttributeAt(*this, index)) attribute->SetValue(value, condition);
}

PropertiesVO PropertiesVO::Clone() const {
  PropertiesVO clone{.HP = HP, .PDM = PDM, .MDM = MDM, .PDEFM = PDEFM, .MDEFM = MDEFM, .HM = HM};
  for (auto attribute : kAttributes) (clone.*attribute).SetBasicValue((this->*attribute).GetValue());
  return clone;
}

}  // namespace Tolvane
