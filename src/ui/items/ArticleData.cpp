/*
 * Supplies the logic of the cell records: parsing ids, naming attributes and counting what is set
 * aside from a stack. ConsumeOne and ReturnOne both go through SetAside, so count, money and
 * experience move together.
 */
#include "ui/items/ArticleData.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::View::Panel {

int64_t CommonEquipmentData::IdOf(const std::string& text) { return engine::Text::ToInt64(text).value_or(0); }

void ClothUIData::Describe(engine::TypeInfo<ClothUIData>& type) {
  type.Constructor<int64_t>();
  FIELDS(ClothID);
}

std::string AddPropertyDataForHeroId::GetName(int type) {
  static constexpr const char* kNames[] = {
      "生命值",           "命中",       "闪避",       "每秒能量恢复", "每击能量恢复", "每被击能量恢复",
      "损失生命能量恢复", "物理攻击力", "物理防御力", "物理暴击",     "物理暴击倍值", "忽视物理防御",
      "魔法攻击力",       "魔法防御力", "魔法暴击",   "魔法暴击倍值", "忽视魔法防御"};
  return type >= 1 && type <= std::ssize(kNames) ? kNames[type - 1] : "";
}

void BagItemData::reset() {
  consumedNum = 0;
  consumedMoney = 0;
  increasedTotalExp = 0;
}

// A negative count puts items back: at a moneyValue of 50, two set aside make 100, and -1 brings
// that down to 50.
void BagItemData::SetAside(int count) {
  consumedNum += count;
  consumedMoney += count * moneyValue;
  increasedTotalExp += static_cast<float>(count) * itemFavExp;
}

void BagItemData::ConsumeOne() {
  if (consumedNum < stackNum) SetAside(1);
}

void BagItemData::ReturnOne() {
  if (consumedNum > 0) SetAside(-1);
}

void BagItemData::ExecConsume() {
  // With 2 of 5 set aside the stack drops to 3; with all 5 set aside nothing changes, and the
  // counts stay set.
  if (consumedNum <= 0 || consumedNum >= stackNum) return;
  stackNum -= consumedNum;
  reset();
}

std::string BagItemData::getItemLabel() const {
  if (stackNum <= 0) {
    UtilLog::LogError(" getItemLabel stackNum<=0 but called");
    return "";
  }
  return consumedNum == 0 ? std::to_string(stackNum) : fmt::format("{}/{}", consumedNum, stackNum);
}

}  // namespace Tolvane::Mirel::View::Panel
