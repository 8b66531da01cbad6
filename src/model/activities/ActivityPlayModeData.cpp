#include "model/activities/ActivityPlayModeData.h"

#include "core/UtilLog.h"
#include "model/activities/RuleData.h"

namespace Tolvane::Mirel::Data::Entity {

using Mode = ActivityPlayModeData;
using Type = ActivityPlayModeType;

namespace {

template <class Record, class Message>
Mode::Ptr Made(Type type, std::shared_ptr<Record> Mode::* record, const Message& data) {
  auto mode = std::make_shared<Mode>(type);
  (*mode).*record = std::make_shared<Record>(data);
  return mode;
}

}  // namespace

Mode::Ptr Mode::FromR1DataExtra(const actionmod::R1DataExtra& data) {
  return Made(Type::ActivityPlayMode1, &Mode::Rule1Data, data);
}
Mode::Ptr Mode::FromRule2Data(const apmod::R2Data&) { return std::make_shared<Mode>(Type::ActivityPlayMode2); }
Mode::Ptr Mode::FromR2DataExtra(const actionmod::R2DataExtra&) {
  return std::make_shared<Mode>(Type::ActivityPlayMode2);
}
Mode::Ptr Mode::FromRule3Data(const apmod::R3Data& data) {
  return Made(Type::ActivityPlayMode3, &Mode::Rule3Data, data);
}
Mode::Ptr Mode::FromR3DataExtra(const actionmod::R3DataExtra& data) {
  return Made(Type::ActivityPlayMode3, &Mode::Rule3Data, data);
}
Mode::Ptr Mode::FromRule4Data(const apmod::R4Data& data) {
  return Made(Type::ActivityPlayMode4, &Mode::Rule4Data, data);
}
Mode::Ptr Mode::FromR4DataExtra(const actionmod::R4DataExtra& data) {
  return Made(Type::ActivityPlayMode4, &Mode::Rule4Data, data);
}
Mode::Ptr Mode::FromRule5Data(const apmod::R5Data& data) {
  return Made(Type::ActivityPlayMode5, &Mode::Rule5Data, data);
}
Mode::Ptr Mode::FromR5DataExtra(const actionmod::R5DataExtra& data) {
  return Made(Type::ActivityPlayMode5, &Mode::Rule5Data, data);
}

// Rules 1, 3 and 4

namespace {

// A part that their records have in common; null where there is none.
template <class Pick>
auto PartOf(const Mode& mode, Pick pick) -> decltype(pick(*mode.Rule1Data)) {
  if (mode.Rule1Data) return pick(*mode.Rule1Data);
  if (mode.Rule3Data) return pick(*mode.Rule3Data);
  if (mode.Rule4Data) return pick(*mode.Rule4Data);
  return nullptr;
}

template <class T>
const T& OrEmpty(const T* part) {
  static const T none;
  return part ? *part : none;
}

int* FloorOf(const Mode& mode) {
  return PartOf(mode, [](auto& record) { return &record.Floor; });
}

}  // namespace

int Mode::Floor() const {
  const int* floor = FloorOf(*this);
  return floor ? *floor : -1;
}

int Mode::MaxFloor() const {
  const int* floor = PartOf(*this, [](auto& record) { return &record.MaxFloor; });
  return floor ? *floor : -1;
}

void Mode::SetFloor(int floor) {
  int* current = FloorOf(*this);
  if (!current) return UtilLog::LogError("Wrong mode type");
  *current = floor;
}

const std::string& Mode::MobEnhance() const {
  return OrEmpty(PartOf(*this, [](auto& record) { return &record.MobEnhance; }));
}
const Mode::Buffs& Mode::CurrentFloorBuffs() const {
  return OrEmpty(PartOf(*this, [](auto& record) { return &record.CurrentFloorBuffs; }));
}
const Mode::Levels& Mode::CurrentFloorLevels() const {
  return OrEmpty(PartOf(*this, [](auto& record) { return &record.CurrentFloorLevels; }));
}
const std::vector<bool>& Mode::GetBuffFinishState() const {
  return OrEmpty(Rule1Data ? &Rule1Data->BuffsFinishState : nullptr);
}

// Rule 5

namespace {

bool IsUpper(int round) { return round > 2; }
bool IsFinal(int round) { return round % 2 == 0; }

}  // namespace

R5RoundData* Mode::GetR5RoundDataByType(int r5RoundType) const {
  if (!Rule5Data || r5RoundType < 1 || r5RoundType > 4) return nullptr;
  R5BaseData& tower = IsUpper(r5RoundType) ? Rule5Data->R5DataUpper : Rule5Data->R5DataLower;
  return IsFinal(r5RoundType) ? &tower.FinalRound : &tower.CommonRound;
}

bool Mode::GetR5RoundDataUnlockStateByType(int r5RoundType) const {
  if (!GetR5RoundDataByType(r5RoundType)) return false;
  const R5BaseData& tower = IsUpper(r5RoundType) ? Rule5Data->R5DataUpper : Rule5Data->R5DataLower;
  return (!IsUpper(r5RoundType) || Rule5Data->UpperUnlock) && (!IsFinal(r5RoundType) || tower.FinalUnlock);
}

}  // namespace Tolvane::Mirel::Data::Entity
