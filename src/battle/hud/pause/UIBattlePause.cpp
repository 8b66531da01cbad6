#include "battle/hud/pause/UIBattlePause.h"

#include "battle/hud/AndroidBattleActionBack.h"
#include "battle/hud/pause/UIBattlePausePageMonster.h"
#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvBattleEnvironment.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "core/GUtilListener.h"
#include "core/GlobalErrorCode.h"
#include "core/PausePool.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

constexpr const char* kMenuButtons[] = {"Right/menu_Monster", "Right/menu_System", "Right/menu_Control"};
constexpr const char* kActionButtons[] = {"Right/btnReset", "Right/btnQuit"};
constexpr const char* kLevelName = "TopLeft/labelName";

}  // namespace

void UIBattlePause::Start() {
  PauseWindow::Start();
  initView();
  AndroidBattleActionBack::AddAction({this, &UIBattlePause::btnBack});
}

void UIBattlePause::initView() {
  ShowLevelName(kLevelName);
  ShowEnvironment();
  AddPage<UIBattlePausePageMonster>("Monster");
  AddPage<UIBattlePausePageSystem>("System");
  AddPage<UIBattlePausePageControl>("Control");
  menu({"Monster"});
  if (const Ref<ButtonEx> back = addButtonEx(Part("TopLeft/btnBack"))) {
    back->btnType = UIBtnType::battleui_returnbutton;
    ButtonExRegCenter::GetInstance().Reg(back->btnType, "", back->Owner());
  }
}

void UIBattlePause::ShowEnvironment() const {
  const TypeCsvInstance* level = CurrentLevel();
  if (!level) return;
  const TypeCsvInstanceMobList* mobs = GameTables().GetInstanceMobList(level->ID);
  const TypeCsvBattleEnvironment* row = mobs ? GameTables().GetBattleEnvironment(mobs->globalbuff) : nullptr;
  Hud::SetText(Part<engine::Label>("TopLeft/battleEnvironment/labelInfo"),
               row ? GameTables().GetName(row->description) : "");
  Hud::SetSpriteName(Part<engine::Sprite>("TopLeft/battleEnvironment/icon"), row ? row->icon : "Battle_Environment_0");
}

// Pages

template <class Page>
void UIBattlePause::AddPage(const std::string& key) {
  if (const Ref<SceneObject> object = Part("Center/UIBattlePausePage" + key)) page_[key] = object->Add<Page>();
}

void UIBattlePause::menu(const std::vector<std::string>& sArg) {
  if (sArg.empty() || sArg.front() == pageCurrent_) return;
  if (page_.contains(pageCurrent_)) page_[pageCurrent_]->animPageClose();
  pageCurrent_ = sArg.front();
  if (page_.contains(pageCurrent_)) page_[pageCurrent_]->animPageShow();
  drawMenuLabel();
}

void UIBattlePause::drawMenuLabel() const {
  for (const std::string_view path : kMenuButtons) {
    const bool isCurrent = path.ends_with(pageCurrent_);
    if (const Ref<engine::Button> button = Part<engine::Button>(path)) button->SetIsEnabled(!isCurrent);
    Hud::SetTint(Hud::Child<engine::Label>(Part(path), "labelNameCh"), isCurrent ? Kit::kOnGold : Kit::kMist);
  }
}

// Opening and closing

void UIBattlePause::animShow() {
  constexpr float kMenuWay = 50, kActionWay = 500;
  if (isDestroy_) return;
  RiseIn(kMenuButtons, kMenuWay, kQuick);
  RiseIn(kActionButtons, kActionWay, kSlow);
}

void UIBattlePause::animClose() {
  if (!BeginClosing()) return;
  AndroidBattleActionBack::RemoveAction({this, &UIBattlePause::btnBack});
  RiseOut(kMenuButtons);
  DropOut(kActionButtons);
  FadeOut(kLevelName, Owner(), std::size(kMenuButtons));
}

// The pages go first: they test false as soon as the window's object is destroyed, and one has volumes to store.
void UIBattlePause::destroy() {
  for (const auto& [key, page] : std::exchange(page_, {})) {
    if (page) page->destroy();
  }
  ApplyLayout();
  PauseWindow::destroy();
}

void UIBattlePause::ApplyLayout() {
  constexpr double kSecondsUntilBuilt = 0.1;
  const auto chosen = MngrData::instance().UIBattleSkillType();
  if (std::exchange(preSkillType_, chosen) == chosen) return;
  if (const Ref<UIBattleSkill> skills = getUI<UIBattleSkill>()) {
    skills->destroy();
    UIBattleSkill::RESET_FOR_PAUSE() = true;
    UIBattleSkill::Open();
  }
  GUtilListener::dispatchTime("GUILD_UI_SKILL_CHANGE", kSecondsUntilBuilt);
}

// The roads out

void UIBattlePause::btnBack() {
  PausePool::ResumeButton();
  animClose();
}

void UIBattlePause::btnReset() {
  if (!HasStaminaToRestart()) return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::INSTANCE_NEED_STAMINA);
  if (const Ref<UIAlert> alert = AskToRestart({this, &UIBattlePause::resetYesHD}, {}))
    AndroidBattleActionBack::AddAction({alert, &UIAlert::destroy});
}

bool UIBattlePause::HasStaminaToRestart() {
  const TypeCsvInstance* level = CurrentLevel();
  if (!level) return true;
  const int64_t cost = static_cast<int64_t>(level->instance_stamina_victory) + level->instance_stamina_enter;
  if (Mirel::Playmode::PlayModeMngr::CurrentMode()->GetModeType() != Mirel::Playmode::ModeType::activity)
    return CurrentPlayer().Stamina() >= cost;
  return CurrentPlayer().ActivityStamina() >=
         cost * Mirel::Data::Entity::APInfoHelper::GetCurrentApMultyTime(level->ID);
}

// The new run may begin before this window is gone. Buttons that came only then would charge it for a weapon switch.
void UIBattlePause::resetYesHD() {
  ApplyLayout();
  animClose();
  Restart();
  UIBattleSkill::RESET_FOR_PAUSE() = false;
}

// A battle that is decided is left through its settlement.
void UIBattlePause::QuitBattle() {
  if (!CanQuit() || !AskToQuit(&quitYesHD, &quitNoHD)) return;
  if (!getUI<UIBattlePause>()) PausePool::PauseButton();
  if (const auto skills = UIBattleSkill::instance()) skills->clearReleaseData();
  AndroidBattleActionBack::AddAction(&quitNoHD);
}

bool UIBattlePause::HoldsBattle() { return getUI<UIBattlePause>() || getUI<UIAlert>(); }

void UIBattlePause::quitNoHD() {
  if (!getUI<UIBattlePause>()) PausePool::ResumeButton();
  if (const Ref<UIAlert> alert = getUI<UIAlert>()) alert->destroy();
  AndroidBattleActionBack::RemoveAction(&quitNoHD);
}

void UIBattlePause::quitYesHD() {
  if (const Ref<UIBattlePause> window = getUI<UIBattlePause>()) window->destroy();
  Quit();
  UIBattleSkill::RESET_FOR_PAUSE() = false;
  AndroidBattleActionBack::RemoveAction(&quitNoHD);
}

void UIBattlePause::Describe(engine::TypeInfo<UIBattlePause>& type) { METHODS(menu, btnBack, btnReset, btnQuit); }

}  // namespace Tolvane
