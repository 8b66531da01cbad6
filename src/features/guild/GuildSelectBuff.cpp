#include "features/guild/GuildSelectBuff.h"

#include "config/Constants.h"
#include "core/GUtilTime.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "features/guild/GuildInfoView.h"
#include "features/guild/GuildStateControl.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using namespace Mirel::Data::Entity;
using Mirel::View::Panel::GuildStateControl;

namespace {

int64_t SecondsUntil(int64_t time) { return time - GUtilTime::toUtcTimestamp(); }

}  // namespace

void GuildSelectBuff::Awake() {
  GuildWindow::Awake();
  buffItem_ = AssetsManager::LoadResources("UI/Prefab/Guild/BuffItem", AssetsType::UIPrefab);
  OnClick(CloseBtn, {this, &GuildWindow::Close});
  bar->onChange.Add({this, &GuildSelectBuff::Drag});
}

void GuildSelectBuff::OpenPanel(Mirel::View::Panel::UIDataPtr mData) {
  GuildWindow::OpenPanel(std::move(mData));
  Init();
}

void GuildSelectBuff::Init() {
  if (!IsShown(Owner())) return;
  SetCDTime();
  const int count = static_cast<int>(GuildInfoHelper::GetInstance().GetGuildBuffs().size());
  CreatePrefab(grid, count, grid->ChildCount(), buffItem_);
  SetItemInfo(isCDTime_, GetIsMember());
  scroll->ResetPosition();
  Drag();
}

void GuildSelectBuff::Drag() {
  Show(topIcon, bar->Value() > 0.1f);
  Show(bottomIcon, bar->Value() < 0.9f);
}

bool GuildSelectBuff::GetIsMember() const {
  return GuildStateControl::current->view->Office() == GuildPrivilege::Member;
}

void GuildSelectBuff::SetItemInfo(bool _IsCD, bool _IsLook) {
  int index = 0;
  for (const GuildBuffData& buff : GuildInfoHelper::GetInstance().GetGuildBuffs())
    grid->Child(index++)->Get<GuildBuffItem>()->SetInfo(buff, _IsCD, _IsLook);
}

void GuildSelectBuff::SetCDTime() {
  CancelCalls("RefreshTime");
  const auto open = GuildStateControl::current->GetExsitBuff();
  pauseEnd_ = open ? open->StartTime + Constants::Number("GUILD_BUFF_CD") : 0;
  isCDTime_ = open && SecondsUntil(pauseEnd_) > 0;
  Show(CDTime, isCDTime_);
  if (isCDTime_) CallEvery("RefreshTime", 0, 1);
}

void GuildSelectBuff::RefreshTime() {
  const int64_t left = SecondsUntil(pauseEnd_);
  if (left > 0) return SetText(CDTime, StaticText("NextBlessing", Tinted(UIUtil::GetTimeFormat(left), Kit::kGold)));
  SetCDTime();  // ends the countdown
  SetItemInfo(isCDTime_, GetIsMember());
}

void GuildSelectBuff::OnDisable() { CancelCalls("RefreshTime"); }

void GuildSelectBuff::Describe(engine::TypeInfo<GuildSelectBuff>& type) {
  FIELDS(CloseBtn, scroll, grid, bar, topIcon, bottomIcon, CDTime);
  METHODS(RefreshTime);
}

// A blessing

void GuildBuffItem::Awake() {
  for (const Ref<ButtonEx>& button : {changeBtn, activeBtn}) OnClick(button, {this, &GuildBuffItem::Active});
}

void GuildBuffItem::SetInfo(const GuildBuffData& _data, bool _IsCD, bool _IsLook) {
  buffID_ = _data.id;
  SetSpriteName(buffIcon, _data.buff_icon);
  SetText(buffText, _data.buff_name);
  SetText(effect, _data.buff_desc);
  const bool isTooDear = GuildStateControl::current->Guild().Vitalities < _data.buff_vitalities;
  const std::string price = Tinted(Grouped(_data.buff_vitalities), isTooDear ? Kit::kRose : Kit::kMint);
  SetText(payDonateValue, price + StaticText("GuildBuffReputation"));
  Show(closeBg, _IsCD);
  for (const Ref<ButtonEx>& button : {changeBtn, activeBtn})
    button->SetState(_IsCD ? ButtonEx::Disabled : ButtonEx::Normal, true);  // still answers taps
  SetBtnUI(GuildStateControl::current->GetExsitBuff().has_value(), _IsLook);
  SetTime();
}

void GuildBuffItem::SetBtnUI(bool _IsExsitBuff, bool _IsLook) {
  Show(changeBtn, !_IsLook && _IsExsitBuff);
  Show(activeBtn, !_IsLook && !_IsExsitBuff);
}

void GuildBuffItem::SetTime() {
  CancelCalls("BuffTime");
  const auto open = GuildStateControl::current->GetExsitBuff();
  const bool isOpen = open && open->ID == buffID_;
  Show(TimeLabel, isOpen);
  Show(openMark, isOpen);
  end_ = isOpen ? open->StartTime + Constants::Number("GUILD_BUFF_TIME") : 0;
  if (isOpen && SecondsUntil(end_) > 0) CallEvery("BuffTime", 0, 1);
}

void GuildBuffItem::BuffTime() {
  const int64_t left = SecondsUntil(end_);
  if (left <= 0) return CancelCalls("BuffTime");
  SetText(TimeLabel, StaticText("GuildBuffActivate") + Tinted(UIUtil::GetTimeFormat(left), Kit::kMint));
}

void GuildBuffItem::Active() { GuildStateControl::current->ExActiveBuff(buffID_); }

void GuildBuffItem::OnDisable() { CancelCalls("BuffTime"); }

void GuildBuffItem::Describe(engine::TypeInfo<GuildBuffItem>& type) {
  FIELDS(changeBtn, activeBtn, buffIcon, buffText, effect, payDonateValue, TimeLabel, closeBg, openMark);
  METHODS(BuffTime);
}

}  // namespace Tolvane
