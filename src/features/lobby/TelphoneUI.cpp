#include "features/lobby/TelphoneUI.h"

#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiEvents.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "net/NetworkAlertUI.h"
#include "rules/ReminderInfoHelper.h"
#include "scripting/LuaManager.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/QuestUIData.h"
#include "ui/framework/screens/ShopData.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace UIFrame;
using enum UISceneID;

namespace {

const Vec3 kUpsideDown{0, 0, 180};

}  // namespace

void TelphoneUI::Awake() {
  UIPanelSingle::Awake();
  using Self = TelphoneUI;
  const std::pair<Ref<ButtonEx>, void (Self::*)()> clicks[] = {
      {toggleButton, &Self::SwitchState},
      {closeButton, &Self::Close},
      {servantListButton, &Self::GoServantList},
      {achievementButton, &Self::GoAchievement},
      {quastButton, &Self::GoTask},
      {mailButton, &Self::GoMail},
      {shopButton, &Self::GoShop},
      {guildButton, &Self::GotoGuild},
      {clothingButton, &Self::GoClothing},
      {libraryButton, &Self::GoLibrary},
  };
  for (const auto& [button, handler] : clicks) OnClick(button, {this, handler});
  Init();
  engine::UiEvents::OnAnyClick() += {this, &Self::OnAnyClick};
}

void TelphoneUI::AddConfigItem() {
  UIPanelSingle::AddConfigItem();
  btnList.insert(btnList.end(), {toggleButton, servantListButton, achievementButton, quastButton, shopButton,
                                 mailButton, closeButton, clothingButton});
}

void TelphoneUI::OnEnable() {
  UIPanelSingle::OnEnable();
  SetRedPoint();
}

void TelphoneUI::OnDisable() {
  UIPanelSingle::OnDisable();
  Init();
}

void TelphoneUI::OnDestroy() {
  UIPanelSingle::OnDestroy();
  engine::UiEvents::OnAnyClick() -= {this, &TelphoneUI::OnAnyClick};
}

// Opening and closing

void TelphoneUI::Init() {
  for (const Part& part : {Part(screen), Part(closeButton), Part(timeContainer)}) Hide(part);
  toggleButton->Owner()->SetLocalEulerAngles(kUpsideDown);
  isOpen = false;
}

TelphoneUI::TelphoneState TelphoneUI::currentState() {
  return TelphoneState(UISceneManager::getInstance().GetCurrentUISceneState()->SceneID != MAIN_SCENE_NEW);
}

void TelphoneUI::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  SetRedPoint();
  Show(closeButtonContainer, currentState().showBlackBg);
}

void TelphoneUI::SwitchState() {
  if (isOpen)
    Close();
  else
    OpenPanel(nullptr);
}

void TelphoneUI::OnAnyClick(Ref<SceneObject> go) {
  if (isOpen && go->Get<ButtonEx>() && !go->GetInParents<TelphoneUI>()) Close();
}

// What it shows

void TelphoneUI::SetRedPoint() {
  using Waits = Data::Entity::ReminderInfoHelper;
  const std::pair<Ref<SceneObject>, bool> points[] = {
      {servantRedPoint, Waits::IsNeedToShowSvRedStarOnMainUIOrPhone()},
      {achivementRedPoint, Waits::CanReceiveAchivement()},
      {newMailRedPoint, Waits::HaveNewMail()},
      {receiveQuestPoint, Waits::CanReceiveQuest()},
      {guildPoint, Waits::HaveNewGuildRequest()},
  };
  for (const auto& [point, isLit] : points) Show(point, isLit);
  Show(mainRedPoint, std::ranges::any_of(points, [](const auto& each) { return each.second; }));
}

void TelphoneUI::Update() {
  const engine::DateTime now = GUtilTime::serverTimeLocalTime();
  const auto noon = engine::DateTime::Of(now.Year(), now.Month(), now.Day(), 12);
  dateLabel->SetText(fmt::format("{}/{}", now.Month(), now.Day()));
  timeLabel->SetText(now.Format("hh:mm"));
  amPmLabel->SetText(now > noon ? "PM" : "AM");
}

// Where it leads

void TelphoneUI::Go(UISceneID target, UIDataPtr data) {
  Close();
  GoTo(target, std::move(data));
}

void TelphoneUI::GoUnlessThere(UISceneID target, UIDataPtr data) {
  if (UISceneManager::getInstance().GetCurrentUISceneState()->SceneID != target) Go(target, std::move(data));
}

void TelphoneUI::GoServantList() { GoUnlessThere(HERO_LIST_SCENE); }
void TelphoneUI::GoTask() { GoUnlessThere(TASK_SCENE); }
void TelphoneUI::GoMail() { Go(MAIL_SCENE); }
void TelphoneUI::GoShop() { GoUnlessThere(SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::BagID)); }
void TelphoneUI::GoClothing() { Go(PACKAGE_SCENE); }

void TelphoneUI::GoAchievement() {
  GoUnlessThere(TASK_SCENE, std::make_shared<QuestUIData>(QuestUIData::TaskMode::AchievTask));
}

void TelphoneUI::GotoGuild() {
  if (!CurrentUser().GetGuild().IsOpen())
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::GUILD_NOT_OPEN);
  Go(GUILD_SCENE);
}

void TelphoneUI::GoLibrary() {
  constexpr const char* kShowLibrary = "UIBigLibrary.AddShow";
  const Ref<Lunvale::LuaManager> scripts = Lunvale::LuaManager::GetInstance();
  if (scripts && scripts->GetLuaFunction(kShowLibrary)) scripts->CallFunction(kShowLibrary);
}

void TelphoneUI::Describe(engine::TypeInfo<TelphoneUI>& type) {
  FIELDS(toggleButton, closeButton, servantListButton, achievementButton, quastButton, mailButton, shopButton,
         guildButton, clothingButton, mainRedPoint, servantRedPoint, achivementRedPoint, newMailRedPoint,
         receiveQuestPoint, guildPoint, dateLabel, timeLabel, amPmLabel, timeContainer, closeButtonContainer, screen);
  OPTIONALS(libraryButton);
  METHODS(SwitchState, SetRedPoint);
}

}  // namespace Tolvane::Mirel::View::Panel
