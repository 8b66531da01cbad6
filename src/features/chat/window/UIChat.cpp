#include "features/chat/window/UIChat.h"

#include "assets/UtilStringDFA.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "core/EnumName.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/files/Settings.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextLayout.h"
#include "engine/ui/UiTween.h"
#include "features/chat/LeanCloudChatSystemManager.h"
#include "features/chat/window/UIChatPlayerInfo.h"
#include "features/guild/GuildInfoHelper.h"
#include "features/lobby/MainScenePanel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/GuildRequests.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIMenu.h"
#include "ui/widgets/text/PlatformHide.h"
#include "ui/widgets/text/UILabelLanguage.h"

namespace Tolvane {

using namespace ScreenTools;
using engine::TweenPosition;
using Mirel::Core::Manager::LeanCloudChatSystemManager;
using Mirel::Data::Entity::GuildInfoHelper;
using Mirel::View::Panel::MainScenePanel;
using enum ServerDataChatMngr::ServerDataChatType;

namespace {

constexpr const char *kSeeLevel = "CHAT_CAN_SEE_LEVEL", *kSpeakLevel = "CHAT_SPEAK_LEVEL";
constexpr int kInvitationText = 10084, kTooLowToSpeak = 10700, kTooLowToSee = 10701, kNoGuild = 10702;

constexpr float kSlideTime = 0.3f;
constexpr Vec3 kBodyOpen{0, 0, 0}, kBodyClosed{-700, 0, 0};
constexpr Vec3 kTabOpen{496, 0, 0}, kTabClosed{296, 0, 0};  // of the tab that closes the window

ServerDataChatMngr& Store() { return MngrDataServer::GetData<ServerDataChatMngr>(); }
LeanCloudChatSystemManager& Service() { return LeanCloudChatSystemManager::GetInstance(); }

// 0: high enough
int MissingLevel(const char* constant) {
  const TypeCsvConstant* level = GameTables().GetConstant(constant);
  return level && CurrentPlayer().Level() < level->value3 ? level->value3 : 0;
}

bool IsInGuild() { return CurrentUser().GetGuild().GuildState() != 0; }

// The other channels' lines are not typed.
bool IsForTalk(UIChat::Channel type) { return type == World || type == Guild; }

void Tip(int textID, int level = 0) {
  NetworkAlertUI::TryShowWarningTipBox(
      engine::Text::Replace(GameTables().GetName(textID), "%d", std::to_string(level)));
}

void HoldLobby(bool held) {
  if (!MainScenePanel::current) return;
  if (held)
    MainScenePanel::current->CloseDrag();
  else
    MainScenePanel::current->OpenDrag();
}

}  // namespace

void UIChat::Start() {
  GUtilUISuper::Start();  // wires the templates, and so their copies
  initView();
}

void UIChat::initView() {
  const auto part = [this](const char* path) { return Owner()->FindChild(path); };
  btnMsg_ = part("BottomLeft/btnMsg");
  btnMsgView_ = part("BottomLeft/btnMsgView");
  btnMsgLabel_ = Child<engine::Label>(btnMsg_, "label");
  viewBtnCloseBack_ = part("BottomLeft/btnClose");
  viewLeftOffset_ = part("Left/offset");
  btnClose_ = part("Left/offset/btnClose");
  item_ = part("Left/offset/scrollView/item");
  itemSelf_ = part("Left/offset/scrollView/itemSelf");
  itemSys_ = part("Left/offset/scrollView/itemSys");
  scrollView_ = part("Left/offset/scrollView")->Get<engine::ScrollView>();
  scrollVertical_ = part("Left/offset/scrollVertical")->Get<engine::ScrollBar>();
  input_ = part("Left/offset/btnInput")->Get<engine::TextInput>();
  btnSend_ = part("Left/offset/btnSend")->Get<ButtonEx>();
  btnSendLabel_ = btnSend_->Owner()->GetInChildren<engine::Label>();
  btnGuild_ = part("Left/offset/btnGuild")->Get<ButtonEx>();
  for (const Ref<SceneObject>& each : {btnMsg_, item_, itemSelf_, itemSys_}) Hide(each);
  input_->onSubmit.Add({this, &UIChat::btnSend});

  GUtilListener::addEventListener(ServerDataChatMngr::CHAT_LISTENER, {this, &UIChat::chatHD});
  for (const Channel type : {World, Guild, System, GuildLink}) {
    const std::string key = fmt::format("ServerDataChatMngr.ServerDataChatType.{}", EnumName(type));
    if (GameTables().GetNameStatic(key) != key) AddTab(type, key);
  }
  ShowTab(World);
  HideChat(true);
  DrawBtnMsgView();
  if (MissingLevel(kSeeLevel) > 0) ShowTab(System);
}

// Tabs

void UIChat::AddTab(Channel type, const std::string& key) {
  constexpr float kTabWidth = 120;
  constexpr size_t kHistory = 80;
  const Ref<SceneObject> center = SceneObject::Create(EnumName(type), item_->Parent());
  center->SetLayer(item_->Layer());
  center->SetLocalPosition(item_->LocalPosition());

  const Ref<SceneObject> first =
      chatTypeDic_.empty() ? Owner()->FindChild("Left/offset/btnType") : chatTypeDic_.begin()->second.button();
  const std::string name = fmt::format("btnType_{}", int(type));
  const Ref<SceneObject> button = chatTypeDic_.empty() ? first : cloneObject(first, name);
  button->SetName(name);
  Place(button, PositionOf(first) + Vec2(kTabWidth * float(chatTypeDic_.size()), 0));
  UILabelLanguage::AddDictionaryStatic(Child<engine::Label>(button, "label"), key);

  UIChatItemList& tab = chatTypeDic_.try_emplace(type, center, button).first->second;
  const ServerDataChatMngr::Lines& lines = Store().GetChatList(type);
  for (size_t i = lines.size() - std::min(lines.size(), kHistory); i < lines.size(); ++i) {
    if (!lines[i]->info().empty()) tab.AddItem(TemplateOf(lines[i]), lines[i]);
  }
}

Ref<SceneObject> UIChat::TemplateOf(const Line& line) const {
  if (line->type == System) return itemSys_;
  return line->isSelf ? itemSelf_ : item_;
}

void UIChat::btnType(const std::vector<std::string>& sArg) {
  const auto type = Channel(sArg.empty() ? -1 : engine::Text::ToInt(sArg[0]).value_or(-1));
  if (!HasTab(type)) return;
  const int missingLevel = type == World ? MissingLevel(kSeeLevel) : 0;
  const bool isRefused = missingLevel > 0 || (type == Guild && !IsInGuild());
  if (isRefused) Tip(type == World ? kTooLowToSee : kNoGuild, missingLevel);
  ShowTab(isRefused ? chatType_ : type);
}

void UIChat::ShowTab(Channel type) {
  if (!HasTab(type)) return;
  if (HasTab(chatType_)) chatTypeDic_.at(chatType_).Hide();
  chatType_ = type;
  chatTypeDic_.at(type).Show();
  NoMsgCheck();
  btnSend_->SetIsEnabled(IsForTalk(type));
  input_->Owner()->Get<engine::Collider>()->SetEnabled(IsForTalk(type));
  ScrollToEnd();
}

void UIChat::NoMsgCheck() {
  const Ref<SceneObject> label = Owner()->FindChild("Left/offset/labelNoMessage");
  Show(label, HasTab(chatType_) && chatTypeDic_.at(chatType_).Count() == 0);
  if (const auto hide = label->Get<PlatformHide>()) hide->Check();
}

// The end of the list is where its newest line is. A bar without a way to go stands at 0.
bool UIChat::IsAtEnd() const {
  constexpr float kNearlyAll = 0.99f;
  return scrollVertical_->Value() >= kNearlyAll || scrollVertical_->BarSize() >= kNearlyAll;
}

void UIChat::ScrollToEnd() {
  scrollView_->UpdateBars(true);
  scrollView_->SetDragAmount(0, scrollVertical_->BarSize() < 1 ? 1 : 0, true);
}

// On a screen of another shape the newest line stays at the bottom.
void UIChat::Update() {
  DrawSendButton();
  const float height = scrollView_->Owner()->Get<engine::Panel>()->LocalArea().Size().y;
  if (std::exchange(viewHeight_, height) != height && IsAtEnd()) ScrollToEnd();
}

// Opening and closing

// It may have been hidden since before the start, and so without controls that could be wired.
void UIChat::ShowMain() {
  Show(Child(Owner(), "BottomLeft"));
  initListener();
}

void UIChat::HideMain() {
  Hide(Child(Owner(), "BottomLeft"));
  HideChat(false);
}

void UIChat::btnMsgView() {
  if (isShowChat_)
    HideChat(false);
  else
    ShowChat();
}

Function UIChat::BackAction() { return isShowChat_ ? Function(this, &UIChat::btnClose) : Function(); }

void UIChat::ShowChat() {
  constexpr float kTabDelay = 0.2f;
  if (std::exchange(isShowChat_, true)) return;
  Store().SetUnReadEmpty();
  Show(viewLeftOffset_);
  Show(btnClose_);
  TweenPosition::Begin(viewLeftOffset_, kSlideTime, kBodyOpen);
  TweenPosition::Begin(btnClose_, kSlideTime, kTabOpen)->delay = kTabDelay;
  btnGuild_->SetIsEnabled(GuildInfoHelper::GetInstance().CanSendGuildInvite());
  Hide(btnMsg_);
  DrawBtnMsgView();
  ScrollToEnd();
  Show(viewBtnCloseBack_);
  initListener();  // which passes over what is hidden
  HoldLobby(true);
  NoMsgCheck();
  TakeBackKey();
}

void UIChat::HideChat(bool sIsInit) {
  constexpr float kTabDelay = 0.1f;
  if (sIsInit) {
    Store().SetUnReadEmpty();
    viewLeftOffset_->SetLocalPosition(kBodyClosed);
    btnClose_->SetLocalPosition(kTabClosed);
    HideChatTweenHD();
  } else {
    if (!std::exchange(isShowChat_, false)) return;
    TweenPosition::Begin(viewLeftOffset_, kSlideTime, kBodyClosed)->onFinished.Add({this, &UIChat::HideChatTweenHD});
    TweenPosition::Begin(btnClose_, kSlideTime, kTabClosed)->delay = kTabDelay;
    DrawBtnMsgView();
    close<UIChatPlayerInfo>();
    close<UIMenu>();
    LeaveBackKey();
  }
  Hide(viewBtnCloseBack_);
  HoldLobby(false);
}

void UIChat::HideChatTweenHD() {
  Hide(viewLeftOffset_);
  Hide(btnClose_);
}

// New lines

void UIChat::chatHD(const GUtilListenerEvent& sEvent) {
  const Line line = sEvent.GetEventArgs<Line>();
  if (!line || line->info().empty() || (line->type == World && MissingLevel(kSeeLevel) > 0)) return;
  if (isShowChat_)
    Store().SetUnReadEmpty();
  else
    btnMsgShow(line);
  const bool wasAtEnd = IsAtEnd();
  const bool isForAll = line->type == System || line->type == GuildLink;
  for (auto& [type, tab] : chatTypeDic_) {
    if (type == line->type || (type == World && isForAll)) tab.AddItem(TemplateOf(line), line);
  }
  if (wasAtEnd)
    ScrollToEnd();
  else
    scrollView_->RestrictWithinBounds(true);  // what was read may have been the oldest line, which has gone
  NoMsgCheck();
}

namespace {

// A text that is too long for the label ends in dots.
std::string Shortened(const std::string& text, const engine::Label& label) {
  constexpr int kDots = 16;
  engine::TextStyle style = label.GetTextStyle();
  if (engine::TextLayout::Wrap(text, style).all) return text;
  style.width -= kDots;
  return engine::Text::Trim(text.substr(0, engine::TextLayout::Wrap(text, style).fitted)) + "...";
}

}  // namespace

void UIChat::btnMsgShow(const Line& sData) {
  constexpr double kShown = 10;
  if (sData->type == Guild && !IsInGuild()) return;
  const std::string text = IsForTalk(sData->type) ? engine::TextLayout::Escape(sData->info()) : sData->info();
  const std::string sender =
      sData->type == System ? "" : Tinted(engine::TextLayout::Escape(sData->name) + ":", Kit::kSky) + " ";
  Show(btnMsg_);
  SetText(btnMsgLabel_, Shortened(sender + text, *btnMsgLabel_));
  GUtilListener::removeListener(btnMsgHideHD_);
  btnMsgHideHD_ = GUtilListener::calledTime({this, &UIChat::btnMsgHideHD}, kShown);
  DrawBtnMsgView();
}

void UIChat::btnMsgHideHD() {
  if (IsClosing()) return;
  Hide(btnMsg_);
  DrawBtnMsgView();
}

void UIChat::DrawBtnMsgView() {
  constexpr float kGrowTime = 0.3f, kSmall = 0.1f;
  if (isShowChat_) return Hide(btnMsgView_);
  const bool hasNotice = IsShown(btnMsg_);
  if (IsShown(btnMsgView_) == hasNotice) {
    Show(btnMsgView_, !hasNotice);
    if (!hasNotice) {
      Scale(btnMsgView_, kSmall);
      engine::TweenScale::Begin(btnMsgView_, kGrowTime, Vec3(1));
    }
  }
  const bool hasNews = Store().GetUnReadCount() > 0;
  const Ref<ButtonEx> button = btnMsgView_->Get<ButtonEx>();
  button->normalSprite = button->hoverSprite = hasNews ? "Button_Talk_New_Normal" : "Button_Talk_Normal";
  button->pressedSprite = button->disabledSprite = hasNews ? "Button_Talk_New_Pressed" : "Button_Talk_Pressed";
  SetSpriteName(btnMsgView_->Get<engine::Sprite>(), button->normalSprite);
}

// Writing

namespace {

constexpr double kWorldWait = 10;

std::string OnOneLine(std::string text) {
  std::erase_if(text, [](char c) { return c == '\n' || c == '\r' || c == '\t'; });
  return text;
}

}  // namespace

void UIChat::btnSend() {
  const double now = GUtilTime::serverTime();
  if (!IsForTalk(chatType_) || (chatType_ == World && now - timeTeampWorld_ <= kWorldWait)) return;
  const std::string text = OnOneLine(input_->Value());
  if (text.empty()) return;
  const int missingLevel = chatType_ == World ? MissingLevel(kSpeakLevel) : 0;
  if (missingLevel > 0) return Tip(kTooLowToSpeak, missingLevel);
  if (!Service().SendMsg(UtilStringDFA::RepaceFuck(text, "*"), chatType_)) return;
  input_->SetValue("");
  if (chatType_ == World) timeTeampWorld_ = now;
}

// Runs in every frame, so that it makes a text only for another number.
void UIChat::DrawSendButton() {
  const double wait = chatType_ == World ? kWorldWait - (GUtilTime::serverTime() - timeTeampWorld_) : 0;
  const int shown = wait > 0 ? engine::RoundEven(wait) : -1;
  if (std::exchange(shownWait_, shown) == shown) return;
  if (shown >= 0)
    SetText(btnSendLabel_, fmt::format("[b]{}s", shown));
  else
    UILabelLanguage::AddDictionaryStatic(btnSendLabel_, "[b]发送");
}

void UIChat::btnGuild() {
  constexpr Vec3 kBesideButton{40, 0, 0};
  close<UIMenu>();
  const Ref<UIMenu> menu = show<UIMenu>("UIMenu");
  if (!menu) return;
  menu->AddButton(StaticText("集会所邀请"), {this, &UIChat::btnGuildHD}, {});
  menu->Owner()->SetPosition(btnGuild_->Owner()->Position());
  menu->Owner()->SetLocalPosition(menu->Owner()->LocalPosition() + kBesideButton);
}

void UIChat::btnGuildHD(const GUtilListenerEvent&) {
  constexpr const char* kLastInvitation = "com.dorn.mireL.UIChat.btnGuild";
  constexpr double kInvitationWait = 300, kMinute = 60;
  const double now = GUtilTime::serverTime();
  const std::string nowText = fmt::format("{:.0f}", now);
  if (const auto last = engine::Text::ToDouble(engine::Settings::GetText(kLastInvitation))) {
    const double elapsed = std::max(now - *last, 0.0);
    if (elapsed <= kInvitationWait) {
      if (now < *last) engine::Settings::SetText(kLastInvitation, nowText);  // the clock went back
      const double minutes = std::max(std::ceil((kInvitationWait - elapsed) / kMinute), 1.0);
      return NetworkAlertUI::TryShowWarningTipBox(
          engine::Text::Replace(StaticText("&x 分后解锁"), "&x", fmt::format("{:.0f}", minutes)));
    }
  }
  const std::string invitation = fmt::format("{}|{}", kInvitationText, CurrentUser().GetGuild().GuildInfo()->Name);
  if (Service().SendMsg(invitation, GuildLink)) engine::Settings::SetText(kLastInvitation, nowText);
}

// The sender's card

void UIChat::btnHead(const std::vector<std::string>& sArgs) {
  const Line line = Store().GetChat(engine::Text::Join(sArgs, "_"));
  if (!line) return;
  close<UIChatPlayerInfo>();
  const Ref<UIChatPlayerInfo> card = show<UIChatPlayerInfo>("UIChatPlayerInfo");
  if (!card) return;
  card->data = line;
  if (line->type == GuildLink) card->AddButton(StaticText("申请入会"), {this, &UIChat::btnHeadHDGuildJoin}, line);
}

void UIChat::btnHeadHDGuildJoin(const GUtilListenerEvent& sEvent) {
  if (IsBusy()) return;
  const std::string guild = sEvent.GetEventArgs<Line>()->idGuild;
  if (WarnIfRefused(GuildInfoHelper::GetInstance().CanRequestGuild(guild))) return;
  const auto request = std::make_shared<Mirel::Data::NetIO::ApplyGuild>(guild);
  request->OnSuccessfulDelegate += [] { Warn(GlobalErrorCode::GUILD_REQUEST_SUCCESS); };
  Mirel::Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(request);
}

void UIChat::btnHeadHDUnOpen(const GUtilListenerEvent&) { Warn(GlobalErrorCode::COMMON_FUNCTION_NOT_OPEN); }

void UIChat::Describe(engine::TypeInfo<UIChat>& type) {
  METHODS(btnMsgView, btnMsg, btnClose, btnClose2, btnType, btnHead, btnSend, btnGuild);
}

}  // namespace Tolvane
