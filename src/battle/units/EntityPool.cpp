#include "battle/units/EntityPool.h"

#include <ranges>

#include "battle/units/ConstTable.h"
#include "engine/core/Services.h"

namespace Tolvane {

EntityPool& EntityPool::GetInstance() { return engine::Services::Get<EntityPool>(); }

void EntityPool::CreateTable() {
  campTable_.clear();
  for (const auto& row : ConstTable::Instance().campList)
    campTable_.push_back({row.Base, row.Target, static_cast<CampRelationship>(row.Relationship)});
}

CampRelationship EntityPool::Relation(int camp, int other) const {
  for (const CampCell& cell : campTable_ | std::views::reverse) {  // a later row for the same pair wins
    if (cell.camp == camp && cell.other == other) return cell.relationship;
  }
  return CampRelationship::Friendly;
}

}  // namespace Tolvane
