#include "battle/levels/runtime/NPCTool.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/ISavedLevel.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/TriggerText.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/MonsterEntity.h"
#include "core/UtilLog.h"

namespace Tolvane::Mirel::Level {
namespace {

using namespace TriggerText;

bool IsOnField(int status) { return status == NPCTool::NPC_STATUS_INACTIVE || status == NPCTool::NPC_STATUS_INBATTLE; }

void MoveToInterruptedZone(SceneObject& npc) {
  const ISavedLevel* saved = ISavedLevel::Current();
  if (!saved) return;
  const engine::Vec4 entry =
      Playmode::PlayModeMngr::CurrentMode()->GetHeroEntryPR(saved->InterruptedAreaId(), saved->InterruptedZoneId());
  npc.SetLocalPosition(Vec3(entry));
  npc.SetLocalEulerAngles({0, entry.w, 0});
}

}  // namespace

NPCTool& NPCTool::GetInstance() { return engine::Services::Get<NPCTool>(); }

Ref<unit::MonsterEntity> NPCTool::NPCStatus::Unit() const {
  return npc_go ? npc_go->Get<unit::MonsterEntity>() : nullptr;
}

void NPCTool::InitNPCInfo(const std::vector<Model::NPCInfo>& info) {
  npc_status.clear();
  for (const Model::NPCInfo& npc : info)
    npc_status.push_back({npc.npc_spawn_mode, NPC_STATUS_NOT_SPAWNED, npc.npc_related_zoneIdx, npc.npc_monster_info});

  if (const ISavedLevel* saved = ISavedLevel::Current())
    RestoreNPCInfo(saved->SavedNPCs());
  else
    CheckAndLoadNPC(nullptr);
}

void NPCTool::CheckAndLoadNPC(const ZoneState* zone) {
  const int nextZoneIdx = zone ? zone->GetZoneIdx() + 1 : 0;
  for (size_t i = 0; i < npc_status.size(); ++i) {
    NPCStatus& npc = npc_status[i];
    const bool isOwnZone = zone && zone->GetZoneIdx() == npc.npc_zoneIdx;
    if (npc.npc_status == NPC_STATUS_INACTIVE && isOwnZone && npc.npc_go) npc.npc_status = NPC_STATUS_INBATTLE;
    if (npc.npc_status != NPC_STATUS_NOT_SPAWNED) continue;

    const int mode = npc.npc_spawn_mode;
    if (mode == NPC_SPAWN_ONLOAD || (mode == NPC_SPAWN_ONENTERZONE && isOwnZone)) Spawn(i, NPC_STATUS_INBATTLE);
    if (mode == NPC_SPAWN_BEFORE_ENTERZONE && npc.npc_zoneIdx == nextZoneIdx) Spawn(i, NPC_STATUS_INACTIVE);
  }
}

void NPCTool::Spawn(size_t index, int status) {
  NPCStatus& npc = npc_status[index];
  npc.npc_status = status;
  npc.npc_go = MonsterManager::GetInstance().TryLoadNPC(npc.mInfo, static_cast<int>(index), true);
}

bool NPCTool::isNPC(const unit::MonsterEntity& m) const {
  return std::ranges::count(npc_status, m.Owner(), &NPCStatus::npc_go) > 0;
}

void NPCTool::OnMonsterPerished(const unit::MonsterEntity& mon) {
  for (NPCStatus& npc : npc_status) {
    const std::string& bond = npc.mInfo.givenName;
    const bool isBound = !bond.empty() && mon.bornInfo.givenName == bond;
    if (npc.npc_go == mon.Owner() || isBound) npc.npc_status = NPC_STATUS_DEAD;
  }
}

// The saved state

void NPCTool::SaveNPCInfo(Json& array) const {
  array = Json::array();
  for (const NPCStatus& npc : npc_status) {
    const auto monster = IsOnField(npc.npc_status) ? npc.Unit() : nullptr;
    WriteNPCItem(array, npc.npc_status, monster && monster->GetProperty() ? HpToSave(*monster) : 0);
  }
}

void NPCTool::WriteNPCItem(Json& array, int status, float hp) { array.push_back({{"status", status}, {"hp", hp}}); }

void NPCTool::RestoreNPCInfo(const Json& saved) {
  const size_t count = saved.is_array() ? std::min(saved.size(), npc_status.size()) : 0;
  for (size_t i = 0; i < count; ++i) {
    const Json& savedStatus = Member(saved[i], "status");
    const int status = savedStatus.is_number() ? engine::Truncate(NumberOf(savedStatus)) : -1;
    if (status < NPC_STATUS_NOT_SPAWNED || status > NPC_STATUS_DEAD) {
      UtilLog::LogError("The saved state of NPC {} cannot be read and is left out", i);
      continue;
    }
    npc_status[i].npc_status = status;
    if (!IsOnField(status)) continue;

    Spawn(i, status);
    const auto monster = npc_status[i].Unit();
    if (!monster) continue;
    const Json& hp = Member(saved[i], "hp");
    if (hp.is_number() && monster->GetProperty()) monster->GetProperty()->HP = FloatOf(hp);
    MoveToInterruptedZone(*monster->Owner());
  }
}

}  // namespace Tolvane::Mirel::Level
