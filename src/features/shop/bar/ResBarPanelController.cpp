#include "features/shop/bar/ResBarPanelController.h"

#include <cmath>

#include "battle/levels/PlayModeMngr.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/GlobalObjects.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/PlayerTimeWithVit.h"
#include "features/profile/UserPlayerManagerView.h"
#include "features/shop/bar/AddActivityVit.h"
#include "features/shop/bar/AddVit.h"
#include "features/shop/bar/ResouceItem.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/IPlayMode.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/MoneyUIData.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace UIFrame;
using Data::Entity::PlayerTimeWithVit;

void ResBarPanelController::Awake() {
  UIPanelBase::Awake();
  current = this;
  const Ref<SceneObject> cell = AssetsManager::LoadResources("UI/Prefab/Buy/ResouceItem", AssetsType::UIPrefab);
  for (int i = 0; cell && bar_bg && i < GetMaxResouceCount; ++i)
    cells_.push_back(engine::AddChild(bar_bg, cell)->Get<ResouceItem>());
  SetResouce({});
}

void ResBarPanelController::UpdatePanel() {
  UIPanelBase::UpdatePanel();
  const auto data = DataAs<MoneyUIData>();
  if (!data || !data->uiscene) return;
  const UIScene& screen = *data->uiscene;
  const bool hasOwnPhone = screen.uISceneID == UISceneID::MAIN_SCENE_NEW;
  if (AddVitPanel->IsOpen()) AddVitPanel->Close();
  addActivityVit->ClosePanel({});
  Show(phone, screen.uIShowPhoneMode == UIShowPhoneMode::ShowPhone && !hasOwnPhone);  // before what stands beside it
  SetResouceItems(*data);
  Show(bar_bg, screen.uITopBarType != UITopBarType::NoTopBar);
  Show(returnBtn, screen.uIBackButtonType == UIBackButtonType::ShowBackButton);
  Show(goMainBtn, screen.uIHomeButtonType == UIHomeButtonType::ShowHomeButton);
  Hide(bigBg);
  Show(smallBg, screen.uITopBarBackgroundType == UITopBarBackgroundType::ShowTopBarBackground);
}

void ResBarPanelController::GoBack() { GlobalObjects::MainUIRoot->DoGoBackAction(); }

// Not from the team while its battle starts, which would load over the lobby.
void ResBarPanelController::GoHome() {
  if (!Playmode::PlayModeMngr::IsPlayModeInCoreCombat()) return GlobalObjects::MainUIRoot->DoGoBackMain();
  IsBusy();  // shows that an answer is awaited
}

void ResBarPanelController::OpenPhone() { UISceneManager::getInstance().OpenPhone(); }

void ResBarPanelController::PhoneRemind(bool _isPlay) {
  if (!NewRemind) return;
  Show(NewRemind, _isPlay);
  NewRemind->SetEnabled(_isPlay);
  if (_isPlay) NewRemind->Play("Remind");
}

// The cells

namespace {

using enum GlobalEnum::ResouceType;

const TypeCsvActivityGames* RunningActivity() {
  return GameTables().GetActivityGames(CurrentUser().getActivityPlay().Serial());
}

// The level detail belongs to the main story or to the activity.
bool ShowsLevelOfActivity(const UIScene& screen) {
  using Playmode::ModeType;
  const Playmode::IPlayMode* mode = Playmode::PlayModeMngr::CurrentMode();
  if (screen.uISceneID != UISceneID::LEVEL_DETAIL_SCENE || !mode) return false;
  return mode->GetModeType() == ModeType::activityAccelerate || mode->GetModeType() == ModeType::activity;
}

}  // namespace

void ResBarPanelController::SetResouceItems(const MoneyUIData& _data) {
  switch (_data.uiscene->uITopBarType) {
    case UITopBarType::NoTopBar:
      return;
    case UITopBarType::NormalTopBar:
      if (ShowsLevelOfActivity(*_data.uiscene)) return SetResouce({ActivityStamina, ActivitySpeedUp, ActivityCurrency});
      return MainSceneSetResouce();
    case UITopBarType::LotteryTopBar:
      return SetResouce({Gold, DrawItem});
    case UITopBarType::ShopTopBar:
      return SetResouce({Stamina, Gold, Diamond, DrawItem});
    case UITopBarType::StoryTopBar:
      return HeroPanelSetRessouce();
    case UITopBarType::RecycleTopBar:
      return SetResouce({RecycleCurrency});
    default:
      break;
  }
  Resources activity{ActivityStamina, ActivitySpeedUp, ActivityCurrency};
  if (ActivityItemOf(ActivityCurrency2) != 0) activity.push_back(ActivityCurrency2);
  SetResouce(activity);
}

void ResBarPanelController::MainSceneSetResouce() { SetResouce({Stamina, Gold, Diamond}); }
void ResBarPanelController::HeroPanelSetRessouce() { SetResouce({Fashion, ActivityStory}); }
void ResBarPanelController::ActivityStorySetResouce() { SetResouce({ActivityStory}); }

void ResBarPanelController::SetResouce(const Resources& _types) {
  constexpr float kRight = -118, kStep = 196, kPhoneGap = 140, kCorner = 54, kMiddle = -42;
  HideTips();
  const int count = std::min<int>(std::ssize(_types), std::ssize(cells_));
  for (int i = 0; i < std::ssize(cells_); ++i) {
    Show(cells_[i], i < count);
    if (i >= count) continue;
    Place(cells_[i], {kRight - kStep * static_cast<float>(count - 1 - i), kMiddle});
    cells_[i]->SetInfo(_types[i]);
    ReSet(_types[i]);
  }
  Place(phone, {count == 0 ? -kCorner : kRight - kStep * static_cast<float>(count - 1) - kPhoneGap, kMiddle});
}

void ResBarPanelController::SetResBar(bool _showPhone, bool _showComeBackMainScene, bool _showComeBack,
                                      const Resources* _list, bool _showBigBg, bool _showSmallBg) {
  Show(bar_bg, _list != nullptr);
  Show(phone, _showPhone);
  if (_list) SetResouce(*_list);
  Show(goMainBtn, _showComeBackMainScene);
  Show(returnBtn, _showComeBack);
  Show(bigBg, _showBigBg);
  Show(smallBg, _showSmallBg);
}

Ref<ResouceItem> ResBarPanelController::CellOf(Resource type) const {
  const auto found = std::ranges::find_if(
      cells_, [type](const auto& cell) { return cell->Owner()->ActiveSelf() && cell->Resource() == type; });
  return found == cells_.end() ? nullptr : *found;
}

// The numbers

void ResBarPanelController::ReSet(Resource type) {
  if (const auto cell = CellOf(type)) SetText(cell->valueText, TextOf(type));
}

std::string ResBarPanelController::TextOf(Resource type) const {
  const UserPlayerManagerViewModel& player = user->Model();
  const auto activity = engine::ViewModelContainer::Current().Find<ActivityPlaySystemManagerViewModel>();
  switch (type) {
    case Stamina: {
      const TypeCsvCharacterLevelInfo* level = GameTables().GetCharacterLevelInfo(player.Level);
      const bool isFull = player.Vit >= Constants::Number("STAMINA_CAP_INSIDE");
      const std::string now = Tinted(Grouped(player.Vit), isFull ? Kit::kEmber : Kit::kCream);
      return level ? fmt::format("{}/{}", now, level->stamina_cap) : now;
    }
    case Gold:
      return GoldText(player.Gold);
    case Diamond:
      return Grouped(player.RMB);
    case DrawItem:
      return Grouped(Data::Entity::UserInfoHelper::GetGiftCouponNum());
    case Fashion:
      return Grouped(player.FashionItemNum);
    case ActivityStory:
      return Grouped(player.ActivityStoryCurrency);
    case RecycleCurrency:
      return Grouped(player.RecycleCurrency);
    case ActivityStamina:
      return Grouped(activity ? activity->ActivityStamina.Get() : 0);
    case ActivitySpeedUp:
      return Grouped(activity ? activity->Ticket.Get() : 0);
    case ActivityCurrency:
      return Grouped(activity ? activity->Currency.Get() : 0);
    case ActivityCurrency2:
      return Grouped(activity ? activity->Currency2.Get() : 0);
    default:
      return "";
  }
}

std::string ResBarPanelController::GoldText(int64_t gold) {
  constexpr int64_t kShortenedFrom = 1'000'000;
  return gold < kShortenedFrom ? Grouped(gold) : UIUtil::TextToString(gold);
}

int64_t ResBarPanelController::ActivityItemOf(Resource type) {
  const TypeCsvActivityGames* activity = RunningActivity();
  if (!activity) return 0;
  return type == ActivityCurrency ? activity->currency_id : activity->currency_id2;
}

// Stamina

void ResBarPanelController::SetVit() { AddVitPanel->Open(); }

void ResBarPanelController::Return() {
  if (!IsBusy()) AddVitPanel->Close();
}

void ResBarPanelController::OpenVitTips() {
  Show(CellOf(Stamina)->vitTips);
  CancelCalls("SetVitTime");
  CallEvery("SetVitTime", 0, 1);
}

void ResBarPanelController::SetVitTime() {
  const auto cell = CellOf(Stamina);
  if (!cell) return CancelCalls("SetVitTime");
  const PlayerTimeWithVit& time = PlayerTimeWithVit::GetInstance();
  const TypeCsvCharacterLevelInfo* level = GameTables().GetCharacterLevelInfo(CurrentPlayer().Level());
  const int missing = level ? level->stamina_cap - CurrentPlayer().Stamina() : 0;
  float next = 0, all = 0;
  if (missing > 0) {
    const float remaining = time.CurrentStaminaRemainSeconds(),
                period = static_cast<float>(time.STAMINA_RESTORE_PERIOD);
    next = std::nearbyint(remaining) < 0 ? period - 1 : remaining;
    all = next + period * static_cast<float>(missing - 1);
  }
  SetText(cell->vitTimeText, ClockText(next));
  SetText(cell->allVitTimeText, ClockText(all));
}

void ResBarPanelController::OpenActivityVitTips() {
  Show(CellOf(ActivityStamina)->activityVitTips);
  CancelCalls("SetActivityVitTime");
  CallEvery("SetActivityVitTime", 0, 1);
}

void ResBarPanelController::SetActivityVitTime() {
  const auto cell = CellOf(ActivityStamina);
  if (!cell) return CancelCalls("SetActivityVitTime");
  const PlayerTimeWithVit& time = PlayerTimeWithVit::GetInstance();
  const float remaining = time.CurrentAPStaminaRemainSeconds();
  const bool isOver = std::nearbyint(remaining) < 0;
  SetText(cell->activityVitTimeText,
          ClockText(isOver ? static_cast<float>(time.ACTIVITY_STAMINA_RESTORE_PERIOD - 1) : remaining));
}

std::string ResBarPanelController::ClockText(float seconds) {
  const auto whole = static_cast<int64_t>(std::nearbyint(seconds));
  return fmt::format("{:02}:{:02}:{:02}", whole / 3600, whole % 3600 / 60, whole % 60);
}

void ResBarPanelController::HideTips() {
  CancelCalls("SetVitTime");
  CancelCalls("SetActivityVitTime");
  for (const Ref<ResouceItem>& cell : cells_) cell->HideTips();
}

void ResBarPanelController::Update() {
  if (engine::Input::ButtonDown(0)) HideTips();
}

void ResBarPanelController::Describe(engine::TypeInfo<ResBarPanelController>& type) {
  FIELDS(user, bar_bg, phone, returnBtn, goMainBtn, AddVitPanel, addActivityVit);
  OPTIONALS(NewRemind, bigBg, smallBg);
  METHODS(GoBack, GoHome, OpenPhone, SetVitTime, SetActivityVitTime);
}

}  // namespace Tolvane::Mirel::View::Panel
