#include "features/guild/GuildStateControl.h"

#include "config/Constants.h"
#include "config/TypeCsvInstallation.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextLayout.h"
#include "features/guild/GuildDonate.h"
#include "features/guild/GuildInfoView.h"
#include "features/guild/GuildJoinedPanel.h"
#include "features/guild/GuildMainPanelContro.h"
#include "features/guild/GuildSelectBuff.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/items/GuildImg.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using engine::TextLayout;
using Mirel::Data::Entity::GuildInfoHelper;

GuildLogData::GuildLogData(int64_t _time, std::string _text)
    : LogDay(GetFormatTime(_time, kDay)), LogTime(GetFormatTime(_time, kTime)), LogText(std::move(_text)) {}

std::string GuildLogData::GetFormatTime(int64_t _time, int _type) {
  return engine::Time::ToLocal(engine::DateTime::FromUnix(_time))
      .Format(_type == kDay ? "MM/dd" : StaticText("HH：mm"));
}

namespace Mirel::View::Panel {

namespace {

constexpr int kLogHeight = 254;  // of its view, without the soft edges

const TypeCsvInstallation& Limits() {
  static const TypeCsvInstallation none;
  const TypeCsvInstallation* row = GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  return row ? *row : none;
}

std::string OutOf(int64_t count, int64_t limit) { return Grouped(count) + Tinted("/" + Grouped(limit), Kit::kMist); }

}  // namespace

// Opening and closing

void GuildStateControl::Awake() {
  UIPanelBase::Awake();
  current = this;
  view = GuildJoinedPanel::current->view;
  OnClick(QuitBtn, {this, [this] {
                      const std::string question = StaticText(GlobalErrorCode::GUILD_QUIT_WARNING);
                      Ask(StaticText("GuildStateQuit"), question, {this, &GuildStateControl::Quit});
                    }});
  OnClick(DisbandedBtn, {this, [this] {
                           const std::string question = StaticText(GlobalErrorCode::GUILD_DISBAND_WARNING);
                           Ask(StaticText(GlobalErrorCode::ARE_YOU_SURE), question,
                               {this, &GuildStateControl::Disbanded});
                         }});
  OnClick(ResetSloganBtn, {this, [this] { sloganPane->Init(); }});
  OnClick(DonateBtn, {this, [this] {
                        if (!CanDonate()) return Warn(GlobalErrorCode::GUILD_DONATE_TIME_OVER_MAX);
                        donatePanel->OpenPanel(nullptr);
                      }});
  for (const Ref<ButtonEx>& button : {ActiveBtn, ChangeBtn, LookBtn})
    OnClick(button, {this, [this] { buffPanel->OpenPanel(nullptr); }});
  OnClick(GoShopBtn, [] { GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::Guild1ID)); });
}

void GuildStateControl::OpenPanel(UIDataPtr mData) {
  UIPanelBase::OpenPanel(std::move(mData));
  Init();
}

void GuildStateControl::Init() {
  donatePanel->ClosePanel({});
  buffPanel->ClosePanel({});
  SetGuildInfoUI();
  ReSetDonateUI();
  SetBuffUI();
  SetGuildLogUI();
}

void GuildStateControl::OnDisable() { CancelCalls("SetBuffTime"); }

void GuildStateControl::FinishOperation(GuildOperateEnum operation) {
  switch (operation) {
    case GuildOperateEnum::Disbanded:
    case GuildOperateEnum::Quit:
      return GuildMainPanelContro::Reopen();
    case GuildOperateEnum::DonateDiamond:
    case GuildOperateEnum::DonateGold:
      Warn(GlobalErrorCode::GUILD_DONATE_SUCCESS);
      donatePanel->SetInit();
      SetGuildLogUI();
      return ReSetDonateUI();
    case GuildOperateEnum::OpenBuff:
      buffPanel->Init();
      SetGuildLogUI();
      return SetBuffUI();
    case GuildOperateEnum::EditSlogan:
      return ReSetSlogan();
    default:
      return;
  }
}

GuildManagerViewModel& GuildStateControl::Guild() const { return view->Model(); }

// The guild

void GuildStateControl::SetGuildInfoUI() {
  const GuildManagerViewModel& guild = Guild();
  SetText(Name, TextLayout::Escape(guild.Name.Get()));
  ReSetSlogan();
  imgWidget->SetView(guild.EmblemBorder, guild.EmblemBackground, guild.Emblem, guild.emblemborderColor,
                     guild.emblembackgroundColor, guild.emblemColor);
  const auto president = GetPresident();
  SetText(BossLv, president ? fmt::format("Lv.{}", president->Level()) : "");
  SetText(GuildBoss, president ? TextLayout::Escape(president->Name()) : "");
  SetText(GuildMemberCount, OutOf(guild.GuildMember.Count(), Limits().population_upper_limit));
  SetText(GuildFighting, Grouped(guild.CombatEffectiveness));

  const GuildPrivilege office = view->Office();
  Show(QuitBtn, office != GuildPrivilege::President);
  Show(DisbandedBtn, office == GuildPrivilege::President);
  Show(ResetSloganBtn, office != GuildPrivilege::Member);
}

std::shared_ptr<const GuildMember> GuildStateControl::GetPresident() const {
  for (const auto& member : Guild().GuildMember) {
    if (member->ID() == Guild().President) return member;
  }
  return nullptr;
}

void GuildStateControl::ReSetSlogan() {
  sloganPane->Close();
  SetText(GuildSlogan, TextLayout::Escape(Guild().Slogan.Get()));
}

void GuildStateControl::ExChangeSlogan(const std::string& _slogan) {
  UtilLog::Log("改宣言");
  view->Operate(GuildOperateEnum::EditSlogan, _slogan);
}

void GuildStateControl::Quit() { view->Operate(GuildOperateEnum::Quit); }
void GuildStateControl::Disbanded() { view->Operate(GuildOperateEnum::Disbanded); }

// The log

void GuildStateControl::SetGuildLogUI() {
  GetDictionary();
  RefreshLog();
}

void GuildStateControl::GetDictionary() {
  logs_.clear();
  for (const auto& entry : GuildInfoHelper::GetInstance().GetGuildLogContentList()) {
    const GuildLogData line(entry.Time, TextLayout::Escape(entry.GuidLogContent));
    auto day = std::ranges::find(logs_, line.LogDay, [](const auto& each) { return each.first; });
    if (day == logs_.end()) day = logs_.insert(day, {line.LogDay, {}});
    day->second.push_back(line);
  }
}

void GuildStateControl::RefreshLog() {
  std::vector<std::string> lines;
  for (const auto& [day, entries] : logs_) {
    lines.push_back(day);
    for (const GuildLogData& entry : entries)
      lines.push_back(fmt::format("[{}] {}", entry.LogTime, Tinted(entry.LogText, Kit::kCream)));
  }
  SetText(scrollText, engine::Text::Join(lines, "\n"));
  scroll->ResetPosition();
  if (scrollText->Height() > kLogHeight) scroll->SetDragAmount(0, 1, false);  // to the latest entry
}

// Donations

bool GuildStateControl::CanDonate() const { return Guild().DonateTime < Limits().donate_times; }

std::string GuildStateControl::DonationCount() const {
  const std::string count = fmt::format("{}/{}", Guild().DonateTime.Get(), Limits().donate_times);
  return Tinted(count, CanDonate() ? Kit::kMint : Kit::kMist);
}

void GuildStateControl::ReSetDonateUI() {
  SetText(CurrencyValue, Grouped(CurrentPlayer().GuildCurrency()));
  SetText(DonateNumber, DonationCount());
  DonateBtn->SetState(CanDonate() ? ButtonEx::Normal : ButtonEx::Disabled, true);
  SetVitality();
  SetText(TodayValue, StaticText("GuildGivenToday", Tinted(Grouped(Guild().DailyVitality), Kit::kCream)));
  SetText(TotalValue, StaticText("GuildGivenInAll", Tinted(Grouped(Guild().TotalVitality), Kit::kCream)));
}

void GuildStateControl::SetVitality() {
  const int vitality = Guild().Vitalities, limit = Limits().vitalities_upper_limit;
  SetText(GuildTotalValue, OutOf(vitality, limit));
  Slider->SetValue(limit > 0 ? static_cast<float>(vitality) / static_cast<float>(limit) : 0);
}

void GuildStateControl::ExGoldDonate() { Donate(GuildOperateEnum::DonateGold); }
void GuildStateControl::ExDiamondDonate() { Donate(GuildOperateEnum::DonateDiamond); }
void GuildStateControl::Donate(GuildOperateEnum operation) { view->Operate(operation); }

// The blessing

// One whose time is over counts as closed, whether or not the record has heard of it; one of the future begins now.
std::optional<Data::Entity::GuildBuff> GuildStateControl::GetExsitBuff() const {
  const int64_t now = GUtilTime::toUtcTimestamp();
  for (const Data::Entity::GuildBuff& buff : CurrentUser().GetGuild().GuildInfo()->GuildBuffList) {
    const int64_t start = std::min(buff.StartTime, now);
    if (buff.IsOpen && start + Constants::Number("GUILD_BUFF_TIME") > now) return {{buff.ID, true, start}};
  }
  return {};
}

void GuildStateControl::SetBuffUI() {
  const auto open = GetExsitBuff();
  SetVitality();
  SetBtnUI(open.has_value());
  SetOhterTime(open.has_value());
  Show(buffIcon, open.has_value());
  Show(noBuff, !open);
  SetText(buffText, "");
  if (!open) return;
  for (const auto& buff : GuildInfoHelper::GetInstance().GetGuildBuffs()) {
    if (buff.id != open->ID) continue;
    SetText(buffText, buff.buff_name);
    SetSpriteName(buffIcon, buff.buff_icon);
  }
}

void GuildStateControl::SetBtnUI(bool _IsBuff) {
  const bool isMember = view->Office() == GuildPrivilege::Member;
  Show(otherTime, !isMember && _IsBuff);
  Show(ChangeBtn, !isMember && _IsBuff);
  Show(ActiveBtn, !isMember && !_IsBuff);
  Show(LookBtn, isMember);
}

void GuildStateControl::SetOhterTime(bool _IsBuff) {
  CancelCalls("SetBuffTime");
  const auto open = GetExsitBuff();
  if (!_IsBuff || !open) return;
  buffEnd_ = open->StartTime + Constants::Number("GUILD_BUFF_TIME");
  CallEvery("SetBuffTime", 0, 1);
}

void GuildStateControl::SetBuffTime() {
  const int64_t left = buffEnd_ - GUtilTime::toUtcTimestamp();
  if (left > 0) return SetText(otherTime, StaticText("BlessingLeft", Tinted(UIUtil::GetTimeFormat(left), Kit::kMint)));
  SetBuffUI();  // ends the countdown
  if (IsShown(buffPanel)) buffPanel->Init();
}

void GuildStateControl::ExActiveBuff(int64_t _id) { view->Operate(GuildOperateEnum::OpenBuff, std::to_string(_id)); }

void GuildStateControl::Describe(engine::TypeInfo<GuildStateControl>& type) {
  FIELDS(donatePanel, buffPanel, sloganPane, imgWidget, Name, BossLv, GuildBoss, GuildSlogan, GuildMemberCount,
         GuildFighting, QuitBtn, DisbandedBtn, ResetSloganBtn, scroll, scrollText, GuildTotalValue, TodayValue,
         TotalValue, DonateNumber, CurrencyValue, otherTime, buffText, Slider, buffIcon, noBuff, DonateBtn, ActiveBtn,
         ChangeBtn, LookBtn, GoShopBtn);
  METHODS(SetBuffTime);
}

}  // namespace Mirel::View::Panel

// The slogan

using Mirel::View::Panel::GuildStateControl;

void GuildChangeSlogan::Awake() {
  GuildWindow::Awake();
  OnClick(changeBtn, {this, &GuildChangeSlogan::Change});
  OnClick(closeBtn, {this, &GuildWindow::Close});
  input->onChange.Add({this, &GuildChangeSlogan::SetBtnUI});
}

void GuildChangeSlogan::Init() {
  OpenPanel(nullptr);
  input->SetValue(GuildStateControl::current->Guild().Slogan.Get());
  SetBtnUI();
}

void GuildChangeSlogan::SetBtnUI() {
  const std::string& slogan = input->Value();
  changeBtn->SetIsEnabled(!slogan.empty() && slogan != GuildStateControl::current->Guild().Slogan.Get());
}

void GuildChangeSlogan::Change() { GuildStateControl::current->ExChangeSlogan(input->Value()); }

void GuildChangeSlogan::Describe(engine::TypeInfo<GuildChangeSlogan>& type) { FIELDS(input, changeBtn, closeBtn); }

}  // namespace Tolvane
