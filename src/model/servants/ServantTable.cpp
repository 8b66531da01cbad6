#include "model/servants/ServantTable.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr int kColours[] = {0, 1, 1, 2, 2, 2, 3, 3, 3, 3, 4}, kSteps[] = {0, 0, 1, 0, 1, 2, 0, 1, 2, 3, 4};
constexpr const char* kNames[] = {"", "艾琳", "米娅", "", "托文", "伊尔莎", "科万", "蕾雅", "布兰", "妮琳"};

template <class T>
T At(std::span<const T> list, int index) {  // the first one stands for what is not in it
  return index >= 0 && index < std::ssize(list) ? list[index] : list[0];
}

}  // namespace

int ServantStat::rankCol() const { return At<int>(kColours, rank); }
int ServantStat::rankValue() const { return At<int>(kSteps, rank); }
std::string ServantStat::ServantName() const { return At<const char*>(kNames, idx); }

void MainAttr::Describe(engine::TypeInfo<MainAttr>& type) {
  FIELDS(hp, pAtk, pDef, pCrt, pHit, pDdg, pCrtMul, mAtk, mDef, mCrt, mHit, mDdg, mCrtMul);
}

void EnergyAttr::Describe(engine::TypeInfo<EnergyAttr>& type) { FIELDS(erPerSec, erPerAtk, erPerAtked); }

void ServantStat::Describe(engine::TypeInfo<ServantStat>& type) {
  FIELDS(idx, prefabID, starNum, wpType, attrSet, erSet, rank);
}

void ServantTable::Describe(engine::TypeInfo<ServantTable>& type) {
  type.Property("servantList", &ServantTable::List, &ServantTable::SetList);
}

}  // namespace Tolvane
