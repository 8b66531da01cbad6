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
  type.Field("hp", &MainAttr::hp);
  type.Field("pAtk", &MainAttr::pAtk).Field("pDef", &MainAttr::pDef).Field("pCrt", &MainAttr::pCrt);
  type.Field("pHit", &MainAttr::pHit).Field("pDdg", &MainAttr::pDdg).Field("pCrtMul", &MainAttr::pCrtMul);
  type.Field("mAtk", &MainAttr::mAtk).Field("mDef", &MainAttr::mDef).Field("mCrt", &MainAttr::mCrt);
  type.Field("mHit", &MainAttr::mHit).Field("mDdg", &MainAttr::mDdg).Field("mCrtMul", &MainAttr::mCrtMul);
}

void EnergyAttr::Describe(engine::TypeInfo<EnergyAttr>& type) {
  type.Field("erPerSec", &EnergyAttr::erPerSec).Field("erPerAtk", &EnergyAttr::erPerAtk);
  type.Field("erPerAtked", &EnergyAttr::erPerAtked);
}

void ServantStat::Describe(engine::TypeInfo<ServantStat>& type) {
  using Self = ServantStat;
  type.Field("idx", &Self::idx).Field("prefabID", &Self::prefabID).Field("starNum", &Self::starNum);
  type.Field("wpType", &Self::wpType).Field("attrSet", &Self::attrSet).Field("erSet", &Self::erSet);
  type.Field("rank", &Self::rank);
}

void ServantTable::Describe(engine::TypeInfo<ServantTable>& type) {
  type.Property("servantList", &ServantTable::List, &ServantTable::SetList);
}

}  // namespace Tolvane
