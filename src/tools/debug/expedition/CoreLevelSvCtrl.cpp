#include "tools/debug/expedition/CoreLevelSvCtrl.h"

#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "tools/debug/battle/PlayerCfgSimulator.h"
#include "tools/debug/battle/SVConfig.h"
#include "tools/debug/expedition/DebugCore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using LevelDesign::PlayerCfgSimulator;
using LevelDesign::ServantAblitySetting;

// The role's level

void RoleLvAdjSlot::Awake() {
  roleLv.label = roleLvValLabel;
  ScreenTools::SetText(roleLvValLabel, "");
  ScreenTools::OnClick(roleLvAddBtn, {this, &RoleLvAdjSlot::roleLvAdd});
  ScreenTools::OnClick(roleLvSubBtn, {this, &RoleLvAdjSlot::roleLvSub});
}

void RoleLvAdjSlot::show(int lv) {
  roleLv.Reset();
  UtilLog::Log("show={}", lv);
  roleLv = lv;
  Owner()->SetActive(true);
}

void RoleLvAdjSlot::Step(int by) {
  roleLv = roleLv + by;
  if (const auto servants = CoreLevelSvCtrl::GetInstance()) servants->SetSelect();
}

void RoleLvAdjSlot::Describe(engine::TypeInfo<RoleLvAdjSlot>& type) {
  FIELDS(roleLvValLabel, roleLvAddBtn, roleLvSubBtn);
}

// The servants

Ref<CoreLevelSvCtrl> CoreLevelSvCtrl::GetInstance() { return current_; }

void CoreLevelSvCtrl::Start() {
  servant = AssetsManager::LoadResources("UI/Prefab/Expedition/SelectServantBattle/servant",
                                         AssetsManager::AssetsType::UIPrefab);
  ScreenTools::OnClick(updateDataBtn, {this, &CoreLevelSvCtrl::OnUpdateDataBtnClick});
  ScreenTools::Hide(svPickup);
  ScreenTools::Hide(updateDataBtn);
  ScreenTools::Hide(svAdjSlots);  // until the developer wants to adjust something
  CallEvery("CheckSvAdjDirty", 1, 1);
}

void CoreLevelSvCtrl::FillData() {
  svPickup->OpenPanel(nullptr);
  limitedHP = GetLimitedHP();
  roleLvAdjSlot->show(CurrentPlayer().Level());
  hpArr.assign(CurrentUser().GetServantInfo().ObservableServants().Count(), 0);
  updateRoleHP();
}

int CoreLevelSvCtrl::GetLimitedHP() const {
  const TypeCsvCharacterLevelInfo* level = GameTables().GetCharacterLevelInfo(CurrentPlayer().Level());
  return level ? level->core_instance_hp_cap : 0;
}

void CoreLevelSvCtrl::updateRoleHP() {
  int total = CurrentUser().GetExpedition().Hp();
  for (int index : indexUsingArr) {
    if (index >= 0 && index < std::ssize(hpArr)) total += hpArr[index];
  }
  ScreenTools::SetText(roleHPValLabel, std::to_string(std::min(total, limitedHP)));
}

void CoreLevelSvCtrl::ClearAllSVEnergy() { CurrentUser().GetExpedition().Reset2InitWithoutNodes(); }

std::vector<Ref<SvAdjGroupSlot>> CoreLevelSvCtrl::AdjustSlots() const {
  std::vector<Ref<SvAdjGroupSlot>> slots;
  for (int i = 0; i < pickedMaxNum; ++i) slots.push_back(svAdjSlots->Child(i)->Get<SvAdjGroupSlot>());
  return slots;
}

void CoreLevelSvCtrl::SetSelect(std::span<const int64_t> weapons, std::span<const int64_t> cads) {
  for (int place = 0; place < std::min<int>(pickedMaxNum, cads.size()); ++place) {
    sidUsingArr[place] = cads[place];
    if (cads[place] != 0) {
      weaponIdUsingArr[place] = weapons[place];
      Fill(place);
    } else {
      ScreenTools::Hide(svAdjSlots->Child(place));
      indexUsingArr[place] = -1;
    }
  }
  updateRoleHP();
}

void CoreLevelSvCtrl::SetSelect() { SetSelect(weaponIdUsingArr, sidUsingArr); }

void CoreLevelSvCtrl::Fill(int place) {
  const auto slot = svAdjSlots->Child(place)->Get<SvAdjGroupSlot>();
  const ServantAblitySetting* setting =
      PlayerCfgSimulator::GetInstance().GetAbilitySettings(roleLvAdjSlot->GetRoleLv(), place);
  if (!setting) return;
  slot->setting = *setting;
  std::array<int, 8> values{};
  const auto texts = PlayerCfgSimulator::GetServantDataFromConfig(*setting);
  for (size_t i = 0; i < values.size(); ++i) values[i] = engine::Text::ToInt(texts[i]).value_or(0);
  slot->show(values[0], values[1], values[2], 0, values[3], values[4], values[5], values[6], values[7]);
}

void CoreLevelSvCtrl::CheckSvAdjDirty() {
  const auto slots = AdjustSlots();
  const bool isSlotDirty = std::ranges::any_of(
      slots, [](const auto& slot) { return slot->Owner()->ActiveInHierarchy() && slot->isDirty(); });
  ScreenTools::Show(updateDataBtn, isSlotDirty || roleLvAdjSlot->isDirty());
}

void CoreLevelSvCtrl::OnUpdateDataBtnClick() { DebugCore::GetInstance()->updateServants(); }

// Nothing calls these

void CoreLevelSvCtrl::OnCancelPickedSvClick(Ref<SceneObject> canceledSVSlot) {
  if (pickedNum < 1) return UtilLog::LogError("计数 逻辑错误");
  const std::vector<std::string> parts = engine::Text::Split(canceledSVSlot->Name(), "_");
  const int place = parts.size() > 1 ? engine::Text::ToInt(parts[1]).value_or(-1) : -1;
  if (place < 0 || place >= pickedMaxNum) return;
  --pickedNum;
  canceledSVSlot->SetActive(false);
  ScreenTools::Hide(svAdjSlots->Child(place));
  sidUsingArr[place] = 0;
  indexUsingArr[place] = -1;
  updateRoleHP();
}

int CoreLevelSvCtrl::GetNextAvailablePickSlotIdx() const {
  const auto free = std::ranges::find(sidUsingArr, 0);
  return free == sidUsingArr.end() ? -1 : static_cast<int>(free - sidUsingArr.begin());
}

std::string CoreLevelSvCtrl::GetWeaponType(int num) {
  constexpr const char* kIcons[] = {"Weapon_Icon_Two_Handed", "Weapon_Icon_Dual_Wield", "Weapon_Icon_Single_Handed"};
  return num >= 1 && num <= 3 ? kIcons[num - 1] : "";
}

int CoreLevelSvCtrl::GetEqLevel(const Mirel::Data::Entity::ObservableSingleServant& svBasic) {
  const auto pieces = svBasic.GetEquipIDArr();
  const auto end = std::ranges::find_if(pieces, [](int64_t piece) { return piece <= 0; });
  return std::min<int>(LevelDesign::SVConfig::EqSlot, end - pieces.begin());
}

std::string CoreLevelSvCtrl::prepareSvUpdateStr(int star, int rank, int lv, int eq) {
  std::vector<std::string> texts;
  for (int value : {lv, rank, star, lv}) texts.push_back(std::to_string(value));
  for (int threshold : {1, 3, 6}) texts.push_back(rank > threshold ? std::to_string(lv) : "1");
  texts.push_back("1");
  for (int i = 0; i < LevelDesign::SVConfig::EqSlot; ++i) texts.push_back(eq > i ? std::to_string(i + 1) : "0");
  return engine::Text::Join(texts, LevelDesign::SVConfig::DebugArgSpliter);
}

void CoreLevelSvCtrl::Describe(engine::TypeInfo<CoreLevelSvCtrl>& type) {
  FIELDS(svPickup, svAdjSlots, updateDataBtn, roleLvAdjSlot, roleHPValLabel);
  METHODS(CheckSvAdjDirty);
}

}  // namespace Tolvane
