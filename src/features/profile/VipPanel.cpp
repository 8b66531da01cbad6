#include "features/profile/VipPanel.h"

#include "assets/AssetsManager.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvVip.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTween.h"
#include "features/profile/UserPlayerManagerView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ObservablePlayer.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ShopInfoHelper;
using Data::Entity::UserInfoHelper;

namespace {

constexpr float kLineHeight = 50;

int HighestLevel() { return Constants::Number("CHARACTER_MAX_VIP_LEVEL"); }
std::string Text(int id) { return GameTables().GetName(id); }

void Trim(const SceneObject& parent, int children) {
  while (parent.ChildCount() > children) engine::DestroyNow(parent.Child(parent.ChildCount() - 1));
}

}  // namespace

void VipPanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  partsOfToday_ = finishPoints->Child(0)->ChildCount();
  finishPoint_ = AssetsManager::LoadResources("UI/Prefab/Vip/finishPoint", AssetsType::UIPrefab);
  finishSmallPoint_ = AssetsManager::LoadResources("UI/Prefab/Vip/finishSmallPoint", AssetsType::UIPrefab);
  OnClick(LookBtn, {this, &VipPanel::InitFinishedView});
  OnClick(returnVipMainBtn, {this, [this] { ShowMain(true); }});
  OnClick(returnBtn, [] { UIFrame::UISceneManager::getInstance().BackPreScene(); });
  OnClick(goShopBtn, {this, &VipPanel::OpenShop});
  const auto take = [this](void (UserPlayerManagerViewBase::*gift)()) {
    return Function(this, [this, gift] {
      if (!IsBusy()) (*Owner()->Get<UserPlayerManagerView>().*gift)();
    });
  };
  OnClick(vip2Gift, take(&UserPlayerManagerViewBase::ExecuteReceiveVip2Gift));
  OnClick(vip5Gift, take(&UserPlayerManagerViewBase::ExecuteReceiveVip5Gift));
  const auto showFuture = [this](bool isFuture) {
    Show(willView, isFuture);
    Show(finishedView, !isFuture);
  };
  OnClick(lastBtn, {this, [=] { showFuture(true); }});
  OnClick(nextBtn, {this, [=] { showFuture(false); }});
}

void VipPanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  Init();
  Show(closeShopTitle, !Data::Entity::UserInfo::GetInstance().getActivityPlay().ActOpen());
}

int64_t VipPanel::GetLimit(int level) {
  int64_t limit = 0;
  for (int passed = 0; passed <= level; ++passed) {
    if (const TypeCsvVip* row = GameTables().GetVip(passed)) limit += row->exp;
  }
  return limit;
}

void VipPanel::ShowMain(bool isMain) {
  Show(mainView, isMain);
  Show(developView, !isMain);
  Show(returnBtn, isMain);
  Show(returnVipMainBtn, !isMain);
  UIWindowsManager& windows = UIWindowsManager::GetInstance();
  if (isMain) return windows.Close(*returnVipMainBtn);
  windows.Open(returnVipMainBtn, {this, [this] { ShowMain(true); }});
}

void VipPanel::Init() {
  const Data::Entity::ObservablePlayer& player = CurrentPlayer();
  const int reached = player.Vip();
  const int64_t limit = GetLimit(reached);
  const bool isHighest = reached == HighestLevel();
  exp_ = UserInfoHelper::GetTotalVipExp();
  ShowMain(true);
  SetSpriteName(level, fmt::format("lv{}-light", reached));
  SetText(nextLevel, isHighest ? "MAX" : fmt::format("Lv.{}", reached + 1));
  SetText(exp, Grouped(exp_) + "/" + Grouped(limit));
  SetFill(slider, isHighest ? 1 : limit > 0 ? static_cast<float>(exp_) / static_cast<float>(limit) : 0);
  SetText(point, CountText(player.VipPoint()));
  for (int i = 0; i < std::ssize(lvs); ++i) {
    constexpr int kFirstPrivilege = 11000;
    const bool isReached = reached > i;
    const auto label = Child<engine::Label>(lvs[i], "label");
    SetText(label, Text(kFirstPrivilege + i));
    SetTint(label, isReached ? Kit::kCream : Kit::kMist);
    SetSpriteName(Child<engine::Sprite>(lvs[i], "state"), isReached ? "received1" : "received2");
    Show(Child(lvs[i], "state/reached"), isReached);
    Show(Child(lvs[i], "state/open"), !isReached);
  }
  ShowGifts();
  ShowReminder();
}

// In the place of the mark of a privilege that is reached.
void VipPanel::ShowGifts() {
  const struct {
    Ref<ButtonEx> button;
    std::string refusal;
  } gifts[] = {{vip2Gift, UserInfoHelper::CanReceiveVip2Gift()}, {vip5Gift, UserInfoHelper::CanReceiveVip5Gift()}};
  for (const auto& [button, refusal] : gifts) {
    const bool waits = refusal == GlobalErrorCode::kAllowed;
    Show(button, waits);
    if (waits) Hide(Child(button->Owner()->Parent(), "state/reached"));
  }
}

// Experience expires with the day on which it was earned.
void VipPanel::ShowReminder() {
  constexpr size_t kDays = 15;
  const Data::Entity::ObservablePlayer& player = CurrentPlayer();
  const auto& days = player.DayVipExps();
  const int expired = player.TotalExpireVipExp();
  const int64_t soon = days.size() >= kDays ? int64_t{days.back().Exp} + expired : 0;
  Show(remindValue, soon != 0);
  SetText(remindValue, fmt::format("[FF5A00]{}[-][D8A348]{}[-][FF5A00]{}[-][D8A348]{}[-]", soon,
                                   StaticText("VIPExpiration1"), expired, StaticText("VIPExpiration2")));
}

void VipPanel::InitFinishedView() {
  constexpr int kFirstCaption = 11005;
  constexpr float kSlide = 0.2f;
  constexpr Vec3 kAway{-900, -327, 0}, kPlace{-125, -327, 0};
  if (anim) {
    anim->SetLocalPosition(kAway);
    engine::TweenPosition::Begin(anim, kSlide, kPlace);
  }
  SetText(payValue, Grouped(CurrentPlayer().RechargeVipExp()));
  SetText(payText, StaticText("VIPRMB"));
  ShowMain(false);
  for (int i = 0; i < std::ssize(texts); ++i) SetText(texts[i], Text(kFirstCaption + i));
  exp_ = UserInfoHelper::GetTotalVipExp();
  ShowHistory();
  ShowProspects();
}

void VipPanel::ShowHistory() {
  Trim(*finishPoints, 1);
  Trim(*finishPoints->Child(0), partsOfToday_);
  const auto& days = CurrentPlayer().DayVipExps();
  Ref<SceneObject> point = finishPoints->Child(0);
  int64_t value = days.empty() ? 0 : exp_ - CurrentPlayer().RechargeVipExp();
  float y = PositionOf(point).y;
  for (size_t day = 0; day < days.size(); ++day) {
    if (day > 0) {
      y -= kLineHeight;
      point = engine::AddChild(finishPoints, finishPoint_);
      Place(point, {PositionOf(finishPoints->Child(0)).x, y});
      const engine::DateTime date = GUtilTime::serverTimeLocalTime().AddSeconds(-86400.0 * static_cast<double>(day));
      SetText(Child<engine::Label>(point, "date"), date.Format("MM-dd"));
    }
    SetText(Child<engine::Label>(point, "value"), Grouped(value));
    Show(Child(point, "value"), day == 0 || value != 0);
    float line = 0;
    for (const Data::Entity::VipExp& gain : days[day].ExpBySource) {
      const Ref<SceneObject> source = engine::AddChild(point, finishSmallPoint_);
      Place(source, {0, line -= kLineHeight});
      SetText(Child<engine::Label>(source, "gain"), "+" + Grouped(gain.Exp));
      SetText(Child<engine::Label>(source, "source"), UIUtil::GetVipType(gain.Source));
      value -= gain.Exp;
    }
    y += line;
  }
  if (days.empty()) SetText(Child<engine::Label>(point, "value"), "0");
  finishScroll->ResetPosition();
  if (finishBar) finishBar->SetValue(0);
}

void VipPanel::ShowProspects() {
  constexpr int64_t kStep = 1000;
  const int reached = CurrentPlayer().Vip();
  for (int i = 0; i < willLine->ChildCount(); ++i) {
    const Ref<SceneObject> row = willLine->Child(i);
    const int64_t total = i == 0 ? exp_ : exp_ - exp_ % kStep + kStep * i;
    int medal = i == 0 ? reached : 0;
    for (int next = reached; i > 0 && medal == 0 && next < HighestLevel(); ++next) {
      if (GetLimit(next) == total) medal = next + 1;
    }
    SetText(Child<engine::Label>(row, "value"), Grouped(total));
    SetSpriteName(Child<engine::Sprite>(row, "badge"), fmt::format("g-lv{}", medal));
    Show(Child(row, "badge"), i == 0 || medal > 0);
  }
}

void VipPanel::OpenShop() {
  if (WarnIfRefused(ShopInfoHelper::IsVipShopOpen())) return;
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::VipID), StateOf(UISceneID::VIP_SCENE));
}

void VipPanel::Describe(engine::TypeInfo<VipPanel>& type) {
  FIELDS(mainView, developView, level, nextLevel, exp, point, remindValue, slider, lvs, closeShopTitle, vip2Gift,
         vip5Gift, LookBtn, returnBtn, goShopBtn, returnVipMainBtn, anim, finishedView, willView, finishScroll,
         willScroll, finishPoints, finishBar, finishedLine, willLine, texts, payValue, payText, lastBtn, nextBtn);
}

}  // namespace Tolvane::Mirel::View::Panel
