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
  _btnMsg = part("BottomLeft/btnMsg");
  _btnMsgView = part("BottomLeft/btnMsgView");
  _btnMsgLabel = Child<engine::Label>(_btnMsg, "label");
  _viewBtnCloseBack = part("BottomLeft/btnClose");
  _viewLeftOffset = part("Left/offset");
  _btnClose = part("Left/offset/btnClose");
  _item = part("Left/offset/scrollView/item");
  _itemSelf = part("Left/offset/scrollView/itemSelf");
  _itemSys = part("Left/offset/scrollView/itemSys");
  _scrollView = part("Left/offset/scrollView")->Get<engine::ScrollView>();
  _scrollVertical = part("Left/offset/scrollVertical")->Get<engine::ScrollBar>();
  _input = part("Left/offset/btnInput")->Get<engine::TextInput>();
  _btnSend = part("Left/offset/btnSend")->Get<ButtonEx>();
  _btnSendLabel = _btnSend->Owner()->GetInChildren<engine::Label>();
  _btnGuild = part("Left/offset/btnGuild")->Get<ButtonEx>();
  for (const Ref<SceneObject>& each : {_btnMsg, _item, _itemSelf, _itemSys}) Hide(each);
  _input->onSubmit.Add({this, &UIChat::btnSend});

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
  const Ref<SceneObject> center = SceneObject::Create(EnumName(type), _item->Parent());
  center->SetLayer(_item->Layer());
  center->SetLocalPosition(_item->LocalPosition());

  const Ref<SceneObject> first =
      _chatTypeDic.empty() ? Owner()->FindChild("Left/offset/btnType") : _chatTypeDic.begin()->second.button();
  const std::string name = fmt::format("btnType_{}", int(type));
  const Ref<SceneObject> button = _chatTypeDic.empty() ? first : cloneObject(first, name);
  button->SetName(name);
  Place(button, PositionOf(first) + Vec2(kTabWidth * float(_chatTypeDic.size()), 0));
  UILabelLanguage::AddDictionaryStatic(Child<engine::Label>(button, "label"), key);

  UIChatItemList& tab = _chatTypeDic.try_emplace(type, center, button).first->second;
  const ServerDataChatMngr::Lines& lines = Store().GetChatList(type);
  for (size_t i = lines.size() - std::min(lines.size(), kHistory); i < lines.size(); ++i) {
    if (!lines[i]->info().empty()) tab.AddItem(TemplateOf(lines[i]), lines[i]);
  }
}

Ref<SceneObject> UIChat::TemplateOf(const Line& line) const {
  if (line->type == System) return _itemSys;
  return line->isSelf ? _itemSelf : _item;
}

void UIChat::btnType(const std::vector<std::string>& sArg) {
  const auto type = Channel(sArg.empty() ? -1 : engine::Text::ToInt(sArg[0]).value_or(-1));
  if (!HasTab(type)) return;
  const int missingLevel = type == World ? MissingLevel(kSeeLevel) : 0;
  const bool isRefused = missingLevel > 0 || (type == Guild && !IsInGuild());
  if (isRefused) Tip(type == World ? kTooLowToSee : kNoGuild, missingLevel);
  ShowTab(isRefused ? _chatType : type);
}

void UIChat::ShowTab(Channel type) {
  if (!HasTab(type)) return;
  if (HasTab(_chatType)) _chatTypeDic.at(_chatType).Hide();
  _chatType = type;
  _chatTypeDic.at(type).Show();
  NoMsgCheck();
  _btnSend->SetIsEnabled(type != System);
  _input->Owner()->Get<engine::Collider>()->SetEnabled(type != System);
  ScrollToEnd();
}

void UIChat::NoMsgCheck() {
  const Ref<SceneObject> label = Owner()->FindChild("Left/offset/labelNoMessage");
  Show(label, HasTab(_chatType) && _chatTypeDic.at(_chatType).Count() == 0);
  if (const auto hide = label->Get<PlatformHide>()) hide->Check();
}

// The end of the list is where its newest line is. A bar without a way to go stands at 0.
bool UIChat::IsAtEnd() const {
  constexpr float kNearlyAll = 0.99f;
  return _scrollVertical->Value() >= kNearlyAll || _scrollVertical->BarSize() >= kNearlyAll;
}

void UIChat::ScrollToEnd() {
  _scrollView->UpdateBars(true);
  _scrollView->SetDragAmount(0, _scrollVertical->BarSize() < 1 ? 1 : 0, true);
}

// On a screen of another shape the newest line stays at the bottom.
void UIChat::Update() {
  DrawSendButton();
  const float height = _scrollView->Owner()->Get<engine::Panel>()->LocalArea().Size().y;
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
  if (_isShowChat)
    HideChat(false);
  else
    ShowChat();
}

Function UIChat::BackAction() { return _isShowChat ? Function(this, &UIChat::btnClose) : Function(); }

void UIChat::ShowChat() {
  constexpr float kTabDelay = 0.2f;
  if (std::exchange(_isShowChat, true)) return;
  Store().SetUnReadEmpty();
  Show(_viewLeftOffset);
  Show(_btnClose);
  TweenPosition::Begin(_viewLeftOffset, kSlideTime, kBodyOpen);
  TweenPosition::Begin(_btnClose, kSlideTime, kTabOpen)->delay = kTabDelay;
  _btnGuild->SetIsEnabled(GuildInfoHelper::GetInstance().CanSendGuildInvite());
  Hide(_btnMsg);
  DrawBtnMsgView();
  ScrollToEnd();
  Show(_viewBtnCloseBack);
  initListener();  // which passes over what is hidden
  HoldLobby(true);
  NoMsgCheck();
  TakeBackKey();
}

void UIChat::HideChat(bool sIsInit) {
  constexpr float kTabDelay = 0.1f;
  if (sIsInit) {
    Store().SetUnReadEmpty();
    _viewLeftOffset->SetLocalPosition(kBodyClosed);
    _btnClose->SetLocalPosition(kTabClosed);
    HideChatTweenHD();
  } else {
    if (!std::exchange(_isShowChat, false)) return;
    TweenPosition::Begin(_viewLeftOffset, kSlideTime, kBodyClosed)->onFinished.Add({this, &UIChat::HideChatTweenHD});
    TweenPosition::Begin(_btnClose, kSlideTime, kTabClosed)->delay = kTabDelay;
    DrawBtnMsgView();
    close<UIChatPlayerInfo>();
    close<UIMenu>();
    LeaveBackKey();
  }
  Hide(_viewBtnCloseBack);
  HoldLobby(false);
}

void UIChat::HideChatTweenHD() {
  Hide(_viewLeftOffset);
  Hide(_btnClose);
}

// New lines

void UIChat::chatHD(const GUtilListenerEvent& sEvent) {
  const Line line = sEvent.GetEventArgs<Line>();
  if (!line || line->info().empty() || (line->type == World && MissingLevel(kSeeLevel) > 0)) return;
  if (_isShowChat)
    Store().SetUnReadEmpty();
  else
    btnMsgShow(line);
  const bool wasAtEnd = IsAtEnd();
  const bool isForAll = line->type == System || line->type == GuildLink;
  for (auto& [type, tab] : _chatTypeDic) {
    if (type == line->type || (type == World && isForAll)) tab.AddItem(TemplateOf(line), line);
  }
  if (wasAtEnd) ScrollToEnd();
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
  const bool isPlain = sData->type == World || sData->type == Guild;
  const std::string text = isPlain ? engine::TextLayout::Escape(sData->info()) : sData->info();
  const std::string sender =
      sData->type == System ? "" : Tinted(engine::TextLayout::Escape(sData->name) + ":", Kit::kSky) + " ";
  Show(_btnMsg);
  SetText(_btnMsgLabel, Shortened(sender + text, *_btnMsgLabel));
  GUtilListener::removeListener(_btnMsgHideHD);
  _btnMsgHideHD = GUtilListener::calledTime({this, &UIChat::btnMsgHideHD}, kShown);
  DrawBtnMsgView();
}

void UIChat::btnMsgHideHD() {
  if (IsClosing()) return;
  Hide(_btnMsg);
  DrawBtnMsgView();
}

void UIChat::DrawBtnMsgView() {
  constexpr float kGrowTime = 0.3f, kSmall = 0.1f;
  if (_isShowChat) return Hide(_btnMsgView);
  const bool hasNotice = IsShown(_btnMsg);
  if (IsShown(_btnMsgView) == hasNotice) {
    Show(_btnMsgView, !hasNotice);
    if (!hasNotice) {
      Scale(_btnMsgView, kSmall);
      engine::TweenScale::Begin(_btnMsgView, kGrowTime, Vec3(1));
    }
  }
  const bool hasNews = Store().GetUnReadCount() > 0;
  const Ref<ButtonEx> button = _btnMsgView->Get<ButtonEx>();
  button->normalSprite = button->hoverSprite = hasNews ? "Button_Talk_New_Normal" : "Button_Talk_Normal";
  button->pressedSprite = button->disabledSprite = hasNews ? "Button_Talk_New_Pressed" : "Button_Talk_Pressed";
  SetSpriteName(_btnMsgView->Get<engine::Sprite>(), button->normalSprite);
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
  if (_chatType == System || (_chatType == World && now - _timeTeampWorld <= kWorldWait)) return;
  const std::string text = OnOneLine(_input->Value());
  if (text.empty()) return;
  const int missingLevel = _chatType == World ? MissingLevel(kSpeakLevel) : 0;
  if (missingLevel > 0) return Tip(kTooLowToSpeak, missingLevel);
  if (!Service().SendMsg(UtilStringDFA::RepaceFuck(text, "*"), _chatType)) return;
  _input->SetValue("");
  if (_chatType == World) _timeTeampWorld = now;
}

// Runs in every frame, so that it makes a text only for another number.
void UIChat::DrawSendButton() {
  const double wait = _chatType == World ? kWorldWait - (GUtilTime::serverTime() - _timeTeampWorld) : 0;
  const int shown = wait > 0 ? engine::RoundEven(wait) : -1;
  if (std::exchange(shownWait_, shown) == shown) return;
  if (shown >= 0)
    SetText(_btnSendLabel, fmt::format("[b]{}s", shown));
  else
    UILabelLanguage::AddDictionaryStatic(_btnSendLabel, "[b]发送");
}

void UIChat::btnGuild() {
  constexpr Vec3 kBesideButton{40, 0, 0};
  close<UIMenu>();
  const Ref<UIMenu> menu = show<UIMenu>("UIMenu");
  if (!menu) return;
  menu->AddButton(StaticText("集会所邀请"), {this, &UIChat::btnGuildHD}, {});
  menu->Owner()->SetPosition(_btnGuild->Owner()->Position());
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
  const std::string refusal = GuildInfoHelper::GetInstance().CanRequestGuild(guild);
  if (refusal != GlobalErrorCode::kAllowed) return Warn(refusal);
  const auto request = std::make_shared<Mirel::Data::NetIO::ApplyGuild>(guild);
  request->OnSuccessfulDelegate += [] { Warn(GlobalErrorCode::GUILD_REQUEST_SUCCESS); };
  Mirel::Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(request);
}

void UIChat::btnHeadHDUnOpen(const GUtilListenerEvent&) { Warn(GlobalErrorCode::COMMON_FUNCTION_NOT_OPEN); }

void UIChat::Describe(engine::TypeInfo<UIChat>& type) {
  METHODS(btnMsgView, btnMsg, btnClose, btnClose2, btnType, btnHead, btnSend, btnGuild);
}

}  // namespace Tolvane
