#include "features/guild/search/GuildRequestPanel.h"

#include "assets/UtilStringDFA.h"
#include "config/Constants.h"
#include "config/TypeCsvInstallation.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "features/guild/search/GuildRequestView.h"
#include "features/guild/search/GuildSeekItemInfo.h"
#include "features/guild/search/SelectGuildImgControl.h"
#include "features/guild/search/SelectSortingControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::GuildInfoHelper;

namespace {

int64_t SecondsSince(int64_t time) { return GUtilTime::toUtcTimestamp() - time; }

// After leaving a guild, he has to wait.
int64_t SecondsToWait() {
  const int64_t left = CurrentUser().GetGuild().LastTimeLeaveGuild();
  return left == 0 ? 0 : Constants::Number("ASSOCIATION_QUIT_TIME") - SecondsSince(left);
}

bool CanPay() { return CurrentPlayer().TotalDiamond() >= Constants::Number("ASSOCIATION_CREATE_COST"); }

bool HasLengthOfName(const std::string& name) {
  constexpr int kShortest = 2, kLongest = 10;
  const int length = engine::Text::Length16(engine::Text::Trim(name));
  return !UITool::IsJpPlatform() || (length >= kShortest && length <= kLongest);
}

}  // namespace

void GuildRequestPanel::Awake() {
  UIPanelBase::Awake();
  current = this;
  seekPrefab_ = AssetsManager::LoadResources("UI/Prefab/Guild/GuildItem", AssetsType::UIPrefab);
  BindButtons();
}

void GuildRequestPanel::BindButtons() {
  using Self = GuildRequestPanel;
  const std::pair<Ref<ButtonEx>, void (Self::*)()> actions[] = {{requestBtn, &Self::Request},
                                                                {seekBtn, &Self::Seek},
                                                                {clearBtn, &Self::SeekClear},
                                                                {openCreatePanelBtn, &Self::OpenCreatePanel},
                                                                {requestListBtn, &Self::ReFreshRequestList},
                                                                {testRequestBtn, &Self::TestRequest},
                                                                {createBtn, &Self::Create},
                                                                {disCreateBtn, &Self::ExplainCreation},
                                                                {lastBtn, &Self::SelectLastPage},
                                                                {nextBtn, &Self::SelectNextPage}};
  for (const auto& [button, action] : actions) OnClick(button, {this, action});
  OnClick(requestingBtn, [] { Warn(GlobalErrorCode::GUILD_REQUEST_ALREADY_SEND); });
  OnClick(disRequestBtn, [] { Warn(GlobalErrorCode::GUILD_REQUEST_IN_CD); });
  OnClick(closeCreatePanelBtn, {this, [this] { guildImgPanel->Close(); }});
  OnClick(closeRequestViewBtn, {this, [this] { requestView->Close(); }});
  for (const auto& input : {createNameLabel, createTalkLabel}) input->onChange.Add({this, &Self::SetCreateBtnUI});
  toggle->onChange.Add({this, &Self::ReFreshSeekList});
}

void GuildRequestPanel::OpenPanel(UIDataPtr data) {
  UIPanelBase::OpenPanel(std::move(data));
  CloseInfoView();
  guildImgPanel->Close();  // only here: a list that comes later must not take it from the player
  requestView->Close();
  seekLabel->SetValue("");
  ShowSearch(false);
  view->ExecuteGetAllGuild(1);
  sortPanel->Init();
  InitPageIndex();
}

void GuildRequestPanel::OnDisable() { CancelCalls("RemainTime"); }

GuildUserManagerViewModel& GuildRequestPanel::Guilds() const { return view->Model(); }

// The guilds

void GuildRequestPanel::ReFreshSeekList() {
  const bool needsRoom = IsShown(toggle) && toggle->Value();
  if (!IsShown(toggle)) UtilLog::Log("不过滤能不能加入公会");
  std::vector<GuildSimple> guilds;
  for (const GuildSimple& guild : Guilds().CacheGuildList) {
    if (!needsRoom || CanRequest(guild.Count)) guilds.push_back(guild);
  }
  ShowRows(seekGrid, guilds, BtnType::seek);
  seekScroll->ResetPosition();
  Show(seekRemindText, Guilds().CacheGuildList.Count() == 0);
  SetPage(listedPage_ = pageIndex_);  // their number has come with the list
  CloseInfoView();
}

void GuildRequestPanel::ShowRows(Ref<SceneObject> grid, const std::vector<GuildSimple>& guilds, BtnType type) {
  CreatePrefab(grid, static_cast<int>(guilds.size()), grid->ChildCount(), seekPrefab_);
  for (int i = 0; i < std::ssize(guilds); ++i) grid->Child(i)->Get<GuildSeekItemInfo>()->SetInfo(guilds[i], type);
}

void GuildRequestPanel::InitPageIndex() { SetPage(1); }
void GuildRequestPanel::KeepPage() { SetPage(listedPage_); }

void GuildRequestPanel::SetPage(int page) {
  pageIndex_ = page;
  SetText(pageText, fmt::format("{}/{}", page, Guilds().GuildListPageNum.Get()));
}

void GuildRequestPanel::ShowPage(int page) {
  SetPage(page);
  switch (sortPanel->currentSort) {
    case SelectSortingControl::SortGuild::Default:
      return view->ExecuteGetAllGuild(page);
    case SelectSortingControl::SortGuild::Fighting:
      return view->ExecuteSearchGuildByCE(page);
    case SelectSortingControl::SortGuild::Number:
      return view->ExecuteSearchGuildByMember(page);
  }
}

void GuildRequestPanel::SelectLastPage() {
  if (pageIndex_ < 2) return Warn(GlobalErrorCode::GUILD_SEARCH_FIRST_PAGE);
  if (!IsBusy()) ShowPage(pageIndex_ - 1);
}

void GuildRequestPanel::SelectNextPage() {
  if (pageIndex_ >= Guilds().GuildListPageNum) return Warn(GlobalErrorCode::GUILD_SEARCH_LAST_PAGE);
  if (!IsBusy()) ShowPage(pageIndex_ + 1);
}

void GuildRequestPanel::ShowSearch(bool isSearching) {
  Show(sortPanel, !isSearching);
  Show(toggle, !isSearching);
  Show(paging, !isSearching);
  Show(clearBtn, isSearching);
  Hide(seekRemindText);
}

void GuildRequestPanel::Seek() {
  if (IsBusy()) return;
  if (seekLabel->Value().empty()) {
    UtilLog::Log("缺提示");
    return Warn(GlobalErrorCode::GUILD_SEARCH_NULL_WARNING);
  }
  ShowSearch(true);
  view->ExecuteSearchGuild(seekLabel->Value());
}

void GuildRequestPanel::SeekClear() {
  UtilLog::Log("Clear");
  seekLabel->SetValue("");
  ShowSearch(false);
  sortPanel->Init();
  InitPageIndex();
  view->ExecuteGetAllGuild(1);
}

// The chosen guild

bool GuildRequestPanel::CanRequest(int count) const {
  const TypeCsvInstallation* row = GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  return row && count < row->population_upper_limit;
}

bool GuildRequestPanel::IsRequest(const std::string& id) const {
  const auto& applications = Guilds().GuildRequestList;
  return std::ranges::any_of(applications, [&](const GuildSimple& guild) { return guild.ID == id; });
}

void GuildRequestPanel::OpenInfoView(const std::string& id, const GuildSimple& info) {
  currentRequestGuildID_ = id;
  count_ = info.Count;
  infoView->SetInfo(info);
  Show(infoView);
  SetRequestBtn();
}

void GuildRequestPanel::CloseInfoView() {
  CancelCalls("RemainTime");
  Hide(infoView);
  for (const Ref<ButtonEx>& button : {requestBtn, requestingBtn, disRequestBtn}) Hide(button);
  if (GuildSeekItemInfo::current) GuildSeekItemInfo::current->DisSelect();
}

void GuildRequestPanel::SetRequestBtn() {
  const bool mustWait = SecondsToWait() > 0, hasRoom = CanRequest(count_),
             hasApplied = IsRequest(currentRequestGuildID_);
  Show(disRequestBtn, mustWait);
  Show(requestingBtn, !mustWait && hasRoom && hasApplied);
  Show(requestBtn, !mustWait && hasRoom && !hasApplied);
  SetText(infoView->requestRemainTime, "");
  CancelCalls("RemainTime");
  if (mustWait) CallEvery("RemainTime", 0, 1);
}

void GuildRequestPanel::RemainTime() {
  const int64_t wait = SecondsToWait();
  if (wait <= 0) return SetRequestBtn();
  SetText(infoView->requestRemainTime,
          StaticText(GlobalErrorCode::GUILD_REQUEST_REMAIN_INFO) + UIUtil::GetTimeFormat(wait));
}

// Applying

void GuildRequestPanel::Request() { Apply(currentRequestGuildID_); }

void GuildRequestPanel::TestRequest() {
  if (!requestLabel->Value().empty()) Apply(requestLabel->Value());
}

void GuildRequestPanel::Apply(const std::string& guild) {
  if (IsBusy()) return;
  if (IsRequest(guild)) return Warn(GlobalErrorCode::GUILD_REQUEST_ALREADY_SEND);
  if (WarnIfRefused(GuildInfoHelper::GetInstance().CanRequestGuild(guild))) return;
  view->ExecuteRequestGuild(guild);
}

void GuildRequestPanel::CannelRequest() {
  UtilLog::LogError("currentCannelRequestGuildID={}", currentRequestGuildID_);
  if (!IsBusy() && !currentRequestGuildID_.empty()) view->ExecuteCancelRequest(currentRequestGuildID_);
}

void GuildRequestPanel::ReFreshRequestList() {
  CloseInfoView();
  if (!requestView->IsOpen()) requestView->OpenPanel(nullptr);
  const auto& all = Guilds().GuildRequestList;
  SetText(numberText, fmt::format("{}/{}", all.Count(), Constants::Number("ASSOCIATION_ADMITTANCE_NUMBER")));
  const int64_t term = Constants::Number("ASSOCIATION_ADMITTANCE_TIME");
  std::vector<GuildSimple> waiting;
  for (const GuildSimple& guild : all) {
    if (SecondsSince(guild.RequestTime) < term) waiting.push_back(guild);
  }
  ShowRows(requestGrid, waiting, BtnType::request);
  Show(requestRemindText, waiting.empty());
}

// Founding a guild

void GuildRequestPanel::OpenCreatePanel() {
  if (WarnIfRefused(GuildInfoHelper::GetInstance().CanCreateGuild())) return;
  SetText(needDiamond, Grouped(Constants::Number("ASSOCIATION_CREATE_COST")));
  SetTint(needDiamond, CanPay() ? Kit::kCream : Kit::kRose);
  guildImgPanel->OpenPanel(nullptr);
  for (const auto& input : {createNameLabel, createTalkLabel}) input->SetValue("");
  SetCreateBtnUI();
}

void GuildRequestPanel::SetCreateBtnUI() {
  const bool isComplete = !createNameLabel->Value().empty() && !createTalkLabel->Value().empty() && CanPay();
  Show(createBtn, isComplete);
  Show(disCreateBtn, !isComplete);
}

void GuildRequestPanel::ExplainCreation() {
  if (createNameLabel->Value().empty()) return Warn(GlobalErrorCode::GUILD_NAME_NOT_NULL);
  if (createTalkLabel->Value().empty()) return Warn(GlobalErrorCode::GUILD_SLOGAN_NOT_NULL);
  if (!CanPay()) Warn(GlobalErrorCode::GUILD_CREATE_GUILD_NEED_DIAMOND);
}

void GuildRequestPanel::Create() {
  if (IsBusy()) return;
  const std::string &name = createNameLabel->Value(), &slogan = createTalkLabel->Value();
  if (!HasLengthOfName(name)) return Warn(GlobalErrorCode::GUILD_NAME_LENGTH_ILLEGAL);
  if (UtilStringDFA::IsHasFuck(name) || UtilStringDFA::IsHasFuck(slogan)) return Warn(GlobalErrorCode::NAME_ILLEGAL);
  using Btns = SelectGuildImgControl::Btns;
  const auto &border = guildImgPanel->Chosen(Btns::frame), &ground = guildImgPanel->Chosen(Btns::shading),
             &sign = guildImgPanel->Chosen(Btns::img);
  view->ExecuteCreateGuild({.Name = name,
                            .Slogan = slogan,
                            .emblem = sign.ID(),
                            .emblemborder = border.ID(),
                            .emblembackground = ground.ID(),
                            .emblemColor = sign.colorIndex,
                            .emblemborderColor = border.colorIndex,
                            .emblembackgroundColor = ground.colorIndex});
}

void GuildRequestPanel::Describe(engine::TypeInfo<GuildRequestPanel>& type) {
  FIELDS(view, sortPanel, toggle, seekLabel, seekBtn, clearBtn, seekScroll, seekGrid, seekRemindText, paging, lastBtn,
         nextBtn, pageText, infoView, requestBtn, requestingBtn, disRequestBtn, requestView, requestListBtn,
         closeRequestViewBtn, testRequestBtn, requestGrid, requestRemindText, requestLabel, numberText, guildImgPanel,
         openCreatePanelBtn, closeCreatePanelBtn, createBtn, disCreateBtn, createNameLabel, createTalkLabel,
         needDiamond);
  METHODS(RemainTime, CannelRequest);
}

}  // namespace Tolvane::Mirel::View::Panel
