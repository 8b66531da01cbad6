#include "features/chapters/daily/ClimbTowerLevelDetail.h"

#include "battle/levels/PlayModeMngr.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "engine/time/Time.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTween.h"
#include "features/chapters/daily/CTLD_SelectWeaponPanel.h"
#include "features/growth/development/DevelopmentViews.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/Progress.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/servants/ObservableSingleServant.h"
#include "rules/ProgressInfoHelper.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/HelpPanelControl.h"
#include "ui/widgets/UIStyle.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ProgressInfoHelper;

namespace {

constexpr int kFloorHeight = 108, kFloorsShown = 5;

std::shared_ptr<CTLD_WeaponButtonData> OwnedWeapon(int64_t id) {
  std::shared_ptr<CTLD_WeaponButtonData> found;
  for (const auto& servant : Data::Entity::ServantInfoHelper::GetAllUnlockServant()) {
    for (const auto& weapon : servant->ServantWeapons()) {
      if (weapon && weapon->WeaponCardID() == id) found = std::make_shared<CTLD_WeaponButtonData>(*weapon);
    }
  }
  return found;
}

}  // namespace

// A floor

void CTLD_LevelButton::Awake() {
  UIPanelSingle::Awake();
  OnClick(Owner()->Get<ButtonEx>(), {this, [this] {
                                       const auto level = DataAs<CTLD_LevelButtonData>();
                                       if (level) ClimbTowerLevelDetail::current->SelectLevel(*level);
                                     }});
}

void CTLD_LevelButton::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto level = DataAs<CTLD_LevelButtonData>();
  if (!level) return;
  const TypeCsvInstance* row = GameTables().GetInstance(level->id);
  const std::string number = std::to_string(level->index + 1);
  const bool isNext = level->canFight && !level->isPass;
  SetText(levelLabel, "LV." + std::to_string(row ? row->instance_enter_level : 0));
  SetText(nameLabel, StaticText("InstanceLayer") + number);
  SetSpriteName(icon, ICON + number);
  SetSpriteName(bg, isNext ? PRESENT : NORMAL);
  Show(select, isNext);
  Show(closeMask, !level->canFight);
  Show(lockIcon, !level->canFight);
  Show(passMark, level->canFight && level->isPass);
  SetKey(Owner()->Get<ButtonEx>(), level->id);
}

void CTLD_LevelButton::Describe(engine::TypeInfo<CTLD_LevelButton>& type) {
  FIELDS(bg, icon, nameLabel, levelLabel, closeMask, select, lockIcon);
  OPTIONALS(passMark);
}

// The tower

void ClimbTowerLevelDetail::Awake() {
  UIPanelSingle::Awake();
  current = this;
  weaponDailyManagerView = Owner()->Get<WeaponDailyManagerView>();
  for (const auto& button : {openSelectPanelButton, weaponName->Owner()->GetInParents<ButtonEx>()})
    OnClick(button, {this, [this] { OpenSelectWeaponPanel(selectWeaponID); }});
  OnClick(helpButton, {this, &ClimbTowerLevelDetail::OpenHelpPanel});
}

void ClimbTowerLevelDetail::AddConfigItem() {
  UIPanelSingle::AddConfigItem();
  btnList.insert(btnList.end(), {openSelectPanelButton, helpButton});
}

void ClimbTowerLevelDetail::OpenPanel(UIDataPtr data) {
  selectWeaponID = CurrentUser().GetProgress().TargetWeapon;  // it stays chosen until a fight has ended
  UIPanelSingle::OpenPanel(std::move(data));
  if (std::ssize(levelDataList) <= kFloorsShown) return;
  // A higher tower shows the floor to fight on, and its top once all are won.
  const auto isOpen = [](const Ref<UIPanelBase>& floor) { return !floor->DataAs<CTLD_LevelButtonData>()->isPass; };
  const auto& floors = levelContainer->Children();
  const auto next = std::find_if(floors.rbegin(), floors.rend(), isOpen);
  column->GetInParents<engine::ScrollView>()->ScrollTo(next == floors.rend() ? nullptr : (*next)->Owner());
}

void ClimbTowerLevelDetail::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  ShowFloors();
  ShowTarget();
}

void ClimbTowerLevelDetail::ShowFloors() {
  levelDataList.clear();
  for (const auto& chapter : weaponDailyManagerView->Model().WeaponDailyChapters) {
    for (const auto& level : chapter->Levels) {
      const int index = static_cast<int>(levelDataList.size());
      const bool canFight = ProgressInfoHelper::CanFightWeaponMaterialLevel(level->ID) == GlobalErrorCode::kAllowed;
      levelDataList.push_back(std::make_shared<CTLD_LevelButtonData>(level->ID, canFight, index, level->IsPass));
    }
  }
  // The list stands on its head, so that the tower grows upwards.
  levelContainer->Create(std::vector(levelDataList.rbegin(), levelDataList.rend()));
  const int missing = std::max(0, kFloorsShown - static_cast<int>(levelDataList.size()));
  Place(column, {0, static_cast<float>(-missing * kFloorHeight)});  // a low tower stands on the ground, too
}

void ClimbTowerLevelDetail::ShowTarget() {
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(selectWeaponID);
  Show(weaponButton, row != nullptr);
  SetText(weaponName, row ? GameTables().GetName(row->weapon_name) : "");
  if (const auto weapon = row ? OwnedWeapon(selectWeaponID) : nullptr) weaponButton->SetData(weapon);

  const int total = Constants::Number("WEAPON_PIECE_LOOT_NUM");
  const int left = total - weaponDailyManagerView->Model().WeaponChooseTime;
  const std::string count = std::to_string(left);
  SetText(countLabel, (left == 0 ? Tinted(count, UIStyle::Text_Zero) : count) + "/" + std::to_string(total));
  SetText(needGold, Grouped(CTLD_SelectWeaponPanel::GetGoldForReset(selectWeaponID)));

  const bool isChosen = selectWeaponID > 0, canChoose = left > 0;
  Show(selectTips, canChoose);
  Show(select, canChoose && isChosen);
  Show(cannotSelect, !canChoose);
  Show(m_SpriteState, !canChoose || !isChosen);
  SetSpriteName(m_SpriteState, canChoose ? "Icon_Weapon_Add" : "Icon_Weapon_Locked");
  SetText(tipsLabel, GameTables().GetName(!canChoose ? GlobalConstant::WEAPON_MATERIAL_TIPS_3
                                          : isChosen ? GlobalConstant::WEAPON_MATERIAL_TIPS_1
                                                     : GlobalConstant::WEAPON_MATERIAL_TIPS_2));
  ScreenTools::Place(tipsLabel, {300, 0});
}

void ClimbTowerLevelDetail::Update() {
  constexpr float kStart = 630;
  Vec2 place = PositionOf(tipsLabel);
  place.x -= speed * engine::Time::Delta();
  if (place.x + static_cast<float>(tipsLabel->Width()) < 0) place.x = kStart;
  ScreenTools::Place(tipsLabel, place);
}

void ClimbTowerLevelDetail::SelectLevel(const CTLD_LevelButtonData& level) {
  if (WarnIfRefused(ProgressInfoHelper::CanFightWeaponMaterialLevel(level.id))) return;
  Playmode::PlayModeMngr::GetInstance().GetNewWeaponDaily(level.id);
  weaponDailyManagerView->ExecuteSelectlLevelByID(level.id);
  GoTo(UISceneID::LEVEL_DETAIL_SCENE, nullptr, StateOf(UISceneID::WEAPON_MATERIAL_LEVEL_SCENE));
}

std::string ClimbTowerLevelDetail::SelectWeapon(int64_t weapon) {
  std::string answer = ProgressInfoHelper::CanSetTargerWeapon(weapon);
  if (WarnIfRefused(answer)) return answer;
  weaponDailyManagerView->ExecuteSetTargetWeapon(weapon);
  selectWeaponID = weapon;
  UpdatePanel();
  if (m_TPMoveObj) m_TPMoveObj->PlayForward();
  return answer;
}

void ClimbTowerLevelDetail::OpenSelectWeaponPanel(int64_t weapon) {
  if (WarnIfRefused(ProgressInfoHelper::CanOpenSetWeaponPanel())) return;
  const auto panel =
      selectWeaponPanelLoader->GetUIPanelSingle(AssetsManager::AssetsType::UIPrefab).As<CTLD_SelectWeaponPanel>();
  if (!panel) return;
  panel->selectID = weapon;
  panel->OpenPanel(nullptr);
}

void ClimbTowerLevelDetail::OpenHelpPanel() {
  if (const auto help = HelpPanelControl::GetInstance()) help->OpenPanel("ClimbTowerLevelDetail");
}

void ClimbTowerLevelDetail::Describe(engine::TypeInfo<ClimbTowerLevelDetail>& type) {
  FIELDS(levelContainer, weaponButton, weaponName, countLabel, selectWeaponPanelLoader, openSelectPanelButton,
         selectTips, cannotSelect, select, column, tipsLabel, needGold, helpButton, m_SpriteState, speed);
  OPTIONALS(m_TPMoveObj);
}

}  // namespace Tolvane::Mirel::View::Panel
