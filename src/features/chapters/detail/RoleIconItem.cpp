#include "features/chapters/detail/RoleIconItem.h"

#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvMob.h"
#include "config/TypeCsvMobHandbook.h"
#include "engine/physics/Collider.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

RoleIconItemData::RoleIconItemData(int64_t id, int64_t levelID, int level, int slotIdx, int type, bool isEnemy)
    : UIDataBase(id), levelID(levelID), level(level), type(type), slotIdx(slotIdx), isEnemy(isEnemy) {
  ResolveDataDetail(*this);
}

void RoleIconItemData::ResolveDataDetail(RoleIconItemData& roleData) {
  const TypeCsvMob* unit = NeededRow(&ManagerCsv::GetMob, roleData.id);
  if (!unit) return;
  roleData.icon = unit->icon;
  roleData.mobStage = "Icon_Enemy_Level_" + std::to_string(unit->mob_stage - 1);
  if (const TypeCsvInstance* level = GameTables().GetInstance(roleData.levelID)) {
    roleData.quality = level->instance_mob_rank;
    roleData.star = level->instance_mob_client;
  }
}

void RoleIconItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  roleData = DataAs<RoleIconItemData>();
  if (!roleData) return;
  SetIcon(photo, roleData->icon);
  SetText(levelLabel, "Lv." + std::to_string(roleData->level));
  SetSpriteName(mobStage, roleData->mobStage);
  DrawRank();
  if (const auto button = Owner()->Get<ButtonEx>()) {
    button->btnType = roleData->isEnemy ? UIBtnType::levelinfo_enemyIconSlots : UIBtnType::levelinfo_alliesIconSlots;
    ScreenTools::SetKey(button, roleData->slotIdx);
  }
}

void RoleIconItem::DrawRank() {
  constexpr const char* kNoBadge = "empty";
  const bool isEnemy = roleData->isEnemy;
  const char* frame = FREME_NORMAL;
  const char* badge = kNoBadge;
  if (roleData->type == RoleIconItemData::kElite) {
    frame = FREME_ELITE;
    badge = isEnemy ? TYPE_ICON_ENEMY_ELITE : kNoBadge;
  } else if (roleData->type == RoleIconItemData::kBoss) {
    frame = FREAM_BOSS;
    badge = isEnemy ? TYPE_ICON_ENEMY_BOSS : TYPE_ICON_ALLIES_BOSS;
  }
  SetSpriteName(quality, frame);
  SetSpriteName(typeIcon, badge);
}

void RoleIconItem::SetBgState(bool isActive) { Show(bg, isActive); }

void RoleIconItem::OnPress(bool isPress) {
  if (!isPress || !roleData) return;
  if (auto tips = TipsPanel::GetInstance()) tips->OpenPanel(std::make_shared<MobTipsData>(*roleData), Owner());
}

void RoleIconItem::Describe(engine::TypeInfo<RoleIconItem>& type) {
  FIELDS(quality, photo, typeIcon, mobStage, levelLabel, bg);
}

// The tip

namespace {

// A stronger stage of a model has texts of its own.
std::pair<int64_t, int64_t> NameAndDescriptionOf(const TypeCsvMobHandbook& book, int stage) {
  if (stage == 2) return {book.name_2, book.decs_instance_2};
  if (stage == 3) return {book.name_3, book.decs_instance_3};
  return {book.name, book.decs_instance};
}

}  // namespace

void MobTips::OpenPanel(TipsDataPtr data, Ref<SceneObject> target) {
  if (const auto pressed = std::dynamic_pointer_cast<MobTipsData>(data)) Draw(pressed->roleIconItemData);
  TipsBase::OpenPanel(std::move(data), target);
}

void MobTips::Draw(const RoleIconItemData& unit) {
  const TypeCsvMob* row = NeededRow(&ManagerCsv::GetMob, unit.id);
  const TypeCsvMobHandbook* book = row ? GameTables().GetMobHandbook(row->model) : nullptr;
  static const TypeCsvMobHandbook kUnknown;
  if (!book) book = &kUnknown;

  ManagerCsv& texts = GameTables();
  const auto [name, description] = NameAndDescriptionOf(*book, row ? row->mob_stage : 0);
  SetText(nameLabel, texts.GetName(name));
  SetText(descLabel, texts.GetName(description));
  SetText(levelLabel, "Lv. " + std::to_string(unit.level));
  SetText(atkTypeLabel, texts.GetName(book->atk_type));
  SetText(hpLabel, texts.GetName(book->hp_type));
  SetText(pdLabel, texts.GetName(book->pd_type));
  SetText(mdLabel, texts.GetName(book->md_type));
  Show(bossIcon, unit.type == RoleIconItemData::kBoss);
  DrawPortrait(unit);
}

void MobTips::DrawPortrait(const RoleIconItemData& unit) {
  UITool::DestroyChildren(icon);
  const auto portrait =
      UIPanelBase::Create(std::make_shared<RoleIconItemData>(unit), 1, icon, AssetsManager::AssetsType::UIPrefab)
          .As<RoleIconItem>();
  if (!portrait) return;
  portrait->SetBgState(false);
  for (const auto& collider : icon->GetAllInChildren<engine::Collider>(true)) collider->SetEnabled(false);
}

void MobTips::Describe(engine::TypeInfo<MobTips>& type) {
  FIELDS(nameLabel, descLabel, levelLabel, atkTypeLabel, hpLabel, pdLabel, mdLabel, bossIcon, icon);
}

}  // namespace Tolvane::Mirel::View::Panel
