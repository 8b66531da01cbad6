#include "features/growth/development/VGUMain.h"

#include "audio/CharacterVoice.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "features/growth/development/DevelopmentViews.h"
#include "features/growth/development/VGUBackground.h"
#include "features/growth/elements/CurrentServantWeaponInfoViews.h"
#include "features/growth/favour/ServantLevelUpPanel.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "features/servants/ServantListManager.h"
#include "model/GameState.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

using Core::Manager::Audio::CharacterVoice;

namespace {

constexpr const char *kStar = "Icon_Astrolabe_Star_1", *kNoStar = "Icon_Astrolabe_Star_2";

std::string WeaponNameOf(int64_t weapon) {
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weapon);
  return row ? GameTables().GetName(row->weapon_name) : "";
}

float ShareOf(int64_t part, int64_t whole) {
  return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 1;
}

}  // namespace

// Opening and closing

void VGUMain::Awake() {
  current = this;
  partLoadList = {summaryLoad, skillLoad, propertyLoad, mainLoad, starLoad, favorLoad};
  tagButtons = {summaryButton, skillButton, starButton, propertyButton, favorButton};
  HubPanel::Awake();
  OnClick(intensifyButton, {this, &VGUMain::OpenIntensifyPanel});
  for (const Ref<ButtonEx>& button : tagButtons)
    OnClick(button, {this, [this, button] { OnTagClick(button->Owner()); }});
  OnClick(nextButton, {this, &VGUMain::Next});
  OnClick(prevButton, {this, &VGUMain::Prev});
  OnClick(openLevelUpPanelButton, {this, &VGUMain::OpenLevelUpPanel});
  OnClick(pohtoButton, {this, &VGUMain::Speak});
  servantDevelopMainInfoView = Owner()->Get<ServantDevelopMainInfoView>();
  userInfoForSvDevelopView = Owner()->Get<UserInfoForSvDevelopView>();
  currentServantWeaponInfoView = Owner()->Get<CurrentServantWeaponInfoView>();
}

void VGUMain::AddConfigItem() {
  HubPanel::AddConfigItem();
  btnList.insert(btnList.end(), tagButtons.begin(), tagButtons.end());
}

void VGUMain::OpenPanel(UIDataPtr data) {
  const auto opening = std::dynamic_pointer_cast<ServantDevelopUIData>(data);
  const bool hasServant = ShowServantOf(opening.get());
  HubPanel::OpenPanel(nullptr);
  if (!hasServant) {
    UtilLog::LogError("The growth screen has no servant to show");
    return CallLater("GoBack", 0);  // after the screen manager has finished opening it
  }
  if (opening) servantDevelopUIData = opening;
  ShowPart(opening ? opening->part : kMain);
}

// The lobby is made anew after every battle and then shows nobody, so the record tells whom the player had chosen.
bool VGUMain::ShowServantOf(const ServantDevelopUIData* data) {
  SingleServantViewModel& servant = servantDevelopMainInfoView->Model();
  CurrentServantWeaponInfoViewModel& weapons = currentServantWeaponInfoView->Model();
  if (data && data->ServantID != servant.ServantCardID) {
    if (const auto list = engine::ViewModelContainer::Current().Find<ServantListManagerViewModel>())
      list->SelectSvFoDevelop(data->ServantID);
  }
  if (data && data->WeaponID != 0) weapons.SelectWeapon(data->WeaponID);
  if (servant.ServantCardID == 0) return false;
  SingleServantEvent::GetInstance().Bind(servant, weapons);
  return true;
}

void VGUMain::GoBack() { UIFrame::UISceneManager::getInstance().BackPreScene(); }

void VGUMain::ClosePanel(Function callback) {
  HubPanel::ClosePanel(std::move(callback));
  currentPart.clear();
}

// The parts

void VGUMain::OpenChildPanel(const std::string& childName) {
  if (!IsBusy()) ShowPart(childName == currentPart ? kMain : childName);
}

void VGUMain::ShowPart(std::string childName) {
  const bool isMain = childName == kMain;
  Show(servantImagePanel, isMain);
  for (const Ref<ButtonEx>& button : tagButtons) {
    const bool isOpenTab = button->Owner()->Name() == childName;
    button->SetState(isOpenTab ? ButtonEx::Normal : ButtonEx::Disabled, true);
  }
  for (const Ref<LoadUIPanelSingle>& loader : partLoadList) {
    if (loader->Owner()->Name() != childName) {
      if (const auto part = loader->uiPanelSingle()) part->ClosePanel({});
    } else if (childName != currentPart) {
      currentPart = childName;
      const auto part = loader->GetUIPanelSingle(AssetsType::UIPrefab);
      if (!part) continue;
      part->SetIsOpen(false);
      part->OpenPanel(nullptr);
    }
  }
  bgContainer->OpenChild(childName);
}

// Drawing

void VGUMain::UpdatePanel() {
  HubPanel::UpdatePanel();
  servantInfo = SingleServantEvent::GetInstance().servantInfo;
  weaponInfo = servantInfo->GetWeapon(servantInfo->currentWeaponID);
  SingleServantViewModel& servant = servantDevelopMainInfoView->Model();
  if (servant.ServantCardID == 0) return;

  ShowWeapons();
  SetText(svLevelLabel, std::to_string(servantInfo->level));
  SetFill(svExpBar, ShareOf(servantInfo->exp, servantInfo->expLimt));
  const auto& property = servant.ServantPropertyComputedProperty.Get();
  SetText(atkLabel, Grouped(property ? property->SVCS : 0));
  for (int i = 0; i < starContent->ChildCount(); ++i)
    SetSpriteName(ChildAt<engine::Sprite>(starContent, i), i < servantInfo->star ? kStar : kNoStar);
  ShowMarks();
  const TypeCsvServantClient* client = ServantClientOf(servant.ServantCardID);
  SetText(nameLabel, client ? GameTables().GetName(client->name) : "");
  bgContainer->UpdatePanel();
}

void VGUMain::ShowWeapons() {
  WeaponButtonItem::ShowRow(*weaponContainer, servantInfo->weaponInfos, servantInfo->currentWeaponID,
                            {this, &VGUMain::OpenWeaponPanel});
  SetText(weaponNameLabel, weaponInfo ? WeaponNameOf(weaponInfo->id) : "");
  SetText(weaponLevelLabel, weaponInfo ? std::to_string(weaponInfo->level) : "");
  // Her weapons gain experience together, but only those that she has tell how much their level takes.
  const auto owned = std::ranges::find(servantInfo->weaponInfos, true, &SingleWeaponInfo::isUnlock);
  SetFill(weaponExpBar, owned != servantInfo->weaponInfos.end() ? ShareOf((*owned)->exp, (*owned)->expLimit) : 0);
}

void VGUMain::ShowMarks() {
  const SingleServantViewModel& servant = servantDevelopMainInfoView->Model();
  Show(summaryPoint, servant.ShowCanRankup);
  Show(starPoint, servant.ShowCanStarUp);
  Show(favorPoint, servant.FavQuestStatus == 0 || servant.ShowFavRedStar || servant.ShowNewImage);
}

// Buttons

void VGUMain::Prev() {
  if (IsBusy()) return;
  servantDevelopMainInfoView->ExecuteGotoPreServant();
  SingleServantEvent::GetInstance().Rebind();
}

void VGUMain::Next() {
  if (IsBusy()) return;
  servantDevelopMainInfoView->ExecuteGotoNextServant();
  SingleServantEvent::GetInstance().Rebind();
}

void VGUMain::OpenWeaponPanel(int64_t weaponID) {
  currentServantWeaponInfoView->ExecuteSelectWeapon(weaponID);
  SingleServantEvent::GetInstance().Rebind();
  // Both screens step from one servant to the next, and the way back leads to the one who is shown by then.
  GoTo(UISceneID::SERVANT_WEAPON_DEV_SCENE, nullptr, StateOf(UISceneID::SERVANT_DEVELOP_SCENE));
}

void VGUMain::OpenLevelUpPanel() {
  const auto panel = levelUpPanelLoad->GetUIPanelSingle(AssetsType::UIPrefab).As<ServantLevelUpPanel>();
  if (panel) panel->OpenPanel([] { SingleServantEvent::GetInstance().Rebind(); });
}

void VGUMain::OpenIntensifyPanel() {
  if (!weaponInfo) return;
  if (const auto panel = intensifyLoader->GetUIPanelSingle(AssetsType::UIPrefab)) panel->OpenPanel(nullptr);
}

void VGUMain::Speak() {
  using Voice = CharacterVoice::CVEventType;
  constexpr Voice kLines[] = {Voice::CV_TYPE_FAVORABILITY0, Voice::CV_TYPE_FAVORABILITY1, Voice::CV_TYPE_FAVORABILITY2,
                              Voice::CV_TYPE_FAVORABILITY3};
  const int64_t favour = servantDevelopMainInfoView->Model().FavLv;
  if (weaponInfo && favour >= 0 && favour < std::ssize(kLines))
    CharacterVoice::GetInstance().PlayCV(weaponInfo->servantID, kLines[favour], -1, -1, false, false);
  OpenChildPanel(kMain);
}

void VGUMain::Describe(engine::TypeInfo<VGUMain>& type) {
  FIELDS(summaryLoad, skillLoad, propertyLoad, mainLoad, starLoad, favorLoad, levelUpPanelLoad, intensifyLoader);
  FIELDS(summaryButton, skillButton, starButton, propertyButton, favorButton, summaryPoint, starPoint, favorPoint);
  FIELDS(nextButton, prevButton, openLevelUpPanelButton, intensifyButton, pohtoButton, nameLabel, svLevelLabel,
         atkLabel, weaponNameLabel, weaponLevelLabel, svExpBar, weaponExpBar, starContent, weaponContainer,
         bgContainer);
  OPTIONALS(servantImagePanel);
  METHODS(GoBack);
}

}  // namespace Tolvane::Mirel::View::Panel
