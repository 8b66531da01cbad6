#include "features/login/LoginFormal.h"

#include "assets/AssetsBundle.h"
#include "assets/AssetsManager.h"
#include "assets/_Document.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvClientGeneralConfig.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/audio/AudioMixer.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"
#include "engine/native/Device.h"
#include "engine/render/Graphics.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/Toggle.h"
#include "engine/viewmodel/ViewModelContainer.h"
#include "features/guide/GuideLessonProgressMoniter.h"
#include "features/lobby/UIAnnouncement.h"
#include "features/login/EntryOptionView.h"
#include "features/login/LineUpView.h"
#include "features/login/NoticeViews.h"
#include "features/login/RoleLoginView.h"
#include "features/media/VideoManager.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "platforms/JPSDKHelper.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using Data::NetIO::ProtocolConstant;
using engine::Device;
using ScreenTools::StaticText;

namespace {

bool IsJapanese() { return Edition::languageDefault() == Edition::Language::jp; }
bool IsKorean() { return Edition::languageDefault() == Edition::Language::kr; }
bool IsOrvikClient() { return GlobalConstant::CLIENT_VERSION() == GlobalConstant::CLIENT_VERSION_ORVIK; }

bool IsAnnouncement(LoginSubView view) {
  return view == LoginSubView::zoneNoticeView || view == LoginSubView::zoneNoticeListView;
}

bool ShowsOrderButton(LoginSubView view) {
  using enum LoginSubView;
  constexpr LoginSubView kWithout[] = {gameNoticeView, gameClauseView, roleLoginView, selectServerView};
  return !IsJapanese() && !IsAnnouncement(view) && std::ranges::count(kWithout, view) == 0;
}

std::string ShownVersion() {
  const std::string file = engine::Files::PersistentPath() + "/assetbundle/m.version";
  std::string version;
  if (_Document::isCDNLoad()) {
    version = AssetsBundle::GetInstance().GetVersion();
  } else if (engine::Files::Exists(file)) {
    const std::string text = engine::Files::Read(file).value_or(std::string());
    version = engine::Text::Trim(text.substr(0, text.find('\n')));
  }
  return "v" + (version.empty() ? Device::Version() : version);
}

void LogDevice() {
  const engine::Graphics& graphics = engine::Graphics::Instance();
  UtilLog::Log(
      "Model: {}, name: {}, type: {}, memory: {} MB, system: {}, id: {}, graphics id: {}, name: {}, type: {}, "
      "vendor: {}, vendor id: {}, version: {}, memory: {} MB, multithreaded: no, render targets: 1",
      Device::Model(), Device::Name(), Device::Kind(), Device::MemoryMegabytes(), Device::System(), Device::UniqueId(),
      graphics.DeviceId(), graphics.DeviceName(), graphics.Interface(), graphics.Vendor(), graphics.VendorId(),
      graphics.Version(), graphics.MemoryMegabytes());
}

void Ask(const std::string& textKey, Function yes) {
  ScreenTools::Alert(StaticText(GlobalErrorCode::INFO_TITLE), StaticText(textKey), std::move(yes));
}

void OfferCustomerService() {
  Ask(GlobalErrorCode::INFO_TO_CUSTOMER_SERVICE, [] { Device::OpenUrl(engine::Options::Text("contactPage")); });
}

void OfferRepair() {
  UtilLog::Log("清理沙盒");
  Ask("ClearSandbox", [] {
    UtilLog::Log("清理沙盒");
    AssetsBundle::GetInstance().Repair();
  });
}

}  // namespace

Ref<LoginFormal> LoginFormal::GetInstance() {
  if (!instance_) UtilLog::LogError("调用时机有误，这是唯一绑定型");
  return instance_;
}

// The opening

void LoginFormal::Awake() {
  ProtocolConstant::Instance().NeedTrackCreateRole = false;
  engine::ViewModelContainer::Begin();  // ends the lobby's view models, if the player comes from there
  instance_ = Ref<LoginFormal>(this);
  UIWindowsManager::GetInstance().ChangeGameState(UIWindowsManager::GameState::GameStateLogin);

  ListenToPlatform();
  for (const Ref<SceneObject>& logo : {GRB_Logo_Kr, Title_Logo_Kr}) {
    if (logo && IsKorean()) logo->SetActive(true);
  }
  appVersion->SetText(ShownVersion());
  engine::AudioMixer::Instance().SetListenerPaused(false);
  WireButtons();
  ShowBackground();
}

// The handlers fall silent when this component is destroyed.
void LoginFormal::ListenToPlatform() {
  if (IsJapanese()) {
    JPSDKHelper& platform = JPSDKHelper::GetInstance();
    platform.OnFacebookLoginComplete += {this, &LoginFormal::OnJpFacebookLoginComplete};
    platform.OnGoogleLoginComplete += {this, &LoginFormal::OnJpGoogleLoginComplete};
    platform.OnTwitterLoginComplete += {this, &LoginFormal::OnTwitterLoginComplete};
    platform.OnIOSGameCenterLoginComplete += {this, &LoginFormal::OnIOSGameCenterLoginComplete};
  }
  if (IsOrvikClient()) {
    OrvikHelper& platform = OrvikHelper::GetInstance();
    platform.OnUIEvent += {this, &LoginFormal::OrvikUIEvent};
    platform.OrvikLoginResult += {this, &LoginFormal::OrvikLoginResult};
  }
}

void LoginFormal::WireButtons() {
  ContactUsButton->onClick.Add(&OfferCustomerService);
  OrderButton->onClick.Add([] { Device::OpenUrl(engine::Options::Text("homePage")); });
  OrderButton->Owner()->SetActive(false);
  btnBlockWhenOP->onClick.Add({this, &LoginFormal::CloseBlockWhenOP});
  if (clearSandboxButton) clearSandboxButton->onClick.Add(&OfferRepair);
}

void LoginFormal::ShowBackground() {
  using enum AssetsManager::AssetsType;
  std::string picture = "0";
  if (const auto* row = GameTables().GetClientGeneralConfig("Login_Bg"); row && !row->paraVal1.empty()) {
    UtilLog::Log("cfg.paraVal1=" + row->paraVal1);
    picture = row->paraVal1;
  }
  const std::string path = fmt::format("UI/UIImage/Loading/Loading_Bg_{}.jpg", picture);
  const auto kind = AssetsManager::isMemoryUnloadOnClose() ? Temp_1 : UIPrefab;
  if (auto texture = AssetsManager::LoadResources<engine::Texture>(path, kind)) BGUITexture->SetPicture(texture);
}

void LoginFormal::Start() {
  const bool wasOpenedBefore = std::exchange(ProtocolConstant::Instance().IsFinishOP, false);
  const bool isNormal = GlobalConstant::CLIENT_VERSION() == GlobalConstant::CLIENT_VERSION_NORMAL;
  const bool hasFilm = VideoManager::instance && VideoManager::instance->IsPlaying();  // goes on here when it ends
  if (wasOpenedBefore || (isNormal && !hasFilm)) CloseBlockWhenOP();
  if (IsOrvikClient()) {
    orvikButton->Owner()->SetActive(true);
    orvikButton->onClick.Add({this, &LoginFormal::OnClickOrvikButton});
  }
  connRemoteCheckBox->Owner()->SetActive(false);
  CreateRoleSkipGuildCheckBox->Owner()->SetActive(true);
  CreateRoleSkipGuildCheckBox->SetValue(ProtocolConstant::Instance().IsCreateRoleSkipGuid);  // signing out keeps it
  LogDevice();
}

void LoginFormal::CloseBlockWhenOP() {
  if (std::exchange(ProtocolConstant::Instance().IsFinishOP, true)) return;
  btnBlockWhenOP->Owner()->SetActive(false);

  if (IsKorean()) {
    if (ProtocolConstant::HaveShowAuthNoticeState() == 1) return OrvikHelper::GetInstance().OrvikShowAnnouce();
    OrvikHelper::GetInstance().OrvikShowPermissionWindow();
    ProtocolConstant::SetHaveShowAuthNoticeState();
  } else if (IsJapanese() && !Data::Local::UserAccCacheMngr::GetInstance().GetCurrUser()) {
    ChoosePlatform();
  } else {
    FetchGameNotice();
  }
}

void LoginFormal::FetchGameNotice() { gameNoticeView->TryFetchAndShowGameNotice(); }

void LoginFormal::OnClickOrvikButton() {
  OrvikHelper::GetInstance().OrvikLogout();
  OrvikHelper::GetInstance().OrvikLogin();
}

void LoginFormal::OnDestroy() {
  if (!IsJapanese()) return;
  JPSDKHelper& platform = JPSDKHelper::GetInstance();
  platform.OnFacebookLoginComplete -= {this, &LoginFormal::OnJpFacebookLoginComplete};
  platform.OnGoogleLoginComplete -= {this, &LoginFormal::OnJpGoogleLoginComplete};
  platform.OnTwitterLoginComplete -= {this, &LoginFormal::OnTwitterLoginComplete};
  platform.OnIOSGameCenterLoginComplete -= {this, &LoginFormal::OnIOSGameCenterLoginComplete};
}

// Views

void LoginFormal::SwitchSubView(LoginSubView fromView, LoginSubView toView) {
  const Ref<RegAndLoginSubView> from = ViewOf(fromView);
  const Ref<RegAndLoginSubView> to = ViewOf(toView);
  if (!to && toView != LoginSubView::uninit && !IsAnnouncement(toView)) return OnMissingView(toView);

  if (IsAnnouncement(fromView)) GUtilUISuper::close<UIAnnouncement>();
  if (IsAnnouncement(toView) && !GUtilUISuper::show<UIAnnouncement>("UIAnnouncement")) return OnMissingView(toView);
  OrderButton->Owner()->SetActive(ShowsOrderButton(toView));

  if (from) from->Hide();
  if (from || IsAnnouncement(fromView)) PreView = fromView;
  if (toView == LoginSubView::uninit) return;
  if (toView == LoginSubView::passSafetyProblemView) LoginSubViewBeforeSafetyProblem = currView_;
  if (to) to->Show();
  currView_ = toView;
}

void LoginFormal::OnMissingView(LoginSubView view) {
  UtilLog::Log("The login scene has no view {}", static_cast<int>(view));
  const Ref<RegAndLoginSubView> current = ViewOf(currView_);
  const bool isScreenEmpty = !current || !current->Owner()->ActiveSelf();
  if (isScreenEmpty && entryOptionView) SwitchSubView(currView_, LoginSubView::entryOptionView);
}

Ref<RegAndLoginSubView> LoginFormal::ViewOf(LoginSubView view) const {
  using Id = LoginSubView;
  const std::pair<Id, Ref<RegAndLoginSubView>> views[] = {{Id::uninit, {}},
                                                          {Id::zoneNoticeView, {}},
                                                          {Id::zoneNoticeListView, {}},
                                                          {Id::gameNoticeView, gameNoticeView},
                                                          {Id::gameClauseView, gameClauseView},
                                                          {Id::accLoginErrorView, accLoginErrorView},
                                                          {Id::roleLoginView, roleLoginView},
                                                          {Id::selectServerView, selectServerView},
                                                          {Id::selectAccView, selectAccView},
                                                          {Id::entryOptionView, entryOptionView},
                                                          {Id::passSafetyProblemView, passSafetyProblemView},
                                                          {Id::resetCodeSuccessView, resetCodeSuccessView},
                                                          {Id::resetCodeView, resetCodeView},
                                                          {Id::resetCodePhonePassView, resetCodePhonePassView},
                                                          {Id::accLoginByPWView, accLoginByPWView},
                                                          {Id::accLoginBySMSView, accLoginBySmsView},
                                                          {Id::contactUSView, contactUSView},
                                                          {Id::forgetCodeView, forgetCodeView},
                                                          {Id::accRegisterByPhoneView, accRegisterByPhoneView},
                                                          {Id::accRegisterByEmailView, accRegisterByEmailView}};
  for (const auto& [id, object] : views) {
    if (id == view) return object;
  }
  UtilLog::LogError("输入的view 未配置：{}", static_cast<int>(view));
  return {};
}

void LoginFormal::ChoosePlatform() {
  SwitchSubView(currView_, LoginSubView::uninit);
  jPSelectLoginView->ShowSelectJPLogin({this, &LoginFormal::FetchGameNotice});
}

void LoginFormal::ShowTipsBox(Text text) { NetworkAlertUI::TryShowWarningTipBox(text); }

void LoginFormal::ShowConfrim(Text title, Text desc, Function yesCallback) {
  ScreenTools::Ask(title, desc, std::move(yesCallback));
}

void LoginFormal::ShowGameClause() { gameClauseView->Show(); }

void LoginFormal::ShowResetConfirm() {
  if (ResetConfirmPanel) ResetConfirmPanel->SetActive(true);
}

void LoginFormal::HideResetConfirm() {
  if (ResetConfirmPanel) ResetConfirmPanel->SetActive(false);
}

void LoginFormal::ResetAccounts() {
  HideResetConfirm();
  Data::Local::UserAccCacheMngr::GetInstance().DeleteAllUserInfo();
  NetworkAlertUI::RestartGame();
}

// Cool-downs

void LoginFormal::SMSStartRegistCD() {
  SMSRegistRegainCD = SMSRegistRegainCDMax;
  StartCoolDown("RefreshDuringSMSRegistCD");
}

void LoginFormal::SMSStartLoginCD() {
  SMSLoginRegainCD = SMSLoginRegainCDMax;
  StartCoolDown("RefreshDuringSMSLoginCD");
}

void LoginFormal::StartMailCD() {
  MailRegainCD = MailRegainCDMax;
  StartCoolDown("RefreshDuringMailCD");
}

void LoginFormal::StartCoolDown(const char* tick) {
  CancelCalls(tick);  // two timers would count twice as fast
  CallEvery(tick, 0, 1);
}

void LoginFormal::CountDown(int& seconds, bool& isRunning, const char* tick) {
  isRunning = --seconds > 0;
  if (!isRunning) CancelCalls(tick);
}

void LoginFormal::RefreshDuringSMSRegistCD() {
  CountDown(SMSRegistRegainCD, isSMSRegistRegainInCD, "RefreshDuringSMSRegistCD");
}

void LoginFormal::RefreshDuringSMSLoginCD() {
  CountDown(SMSLoginRegainCD, isSMSLoginRegainInCD, "RefreshDuringSMSLoginCD");
}

void LoginFormal::RefreshDuringMailCD() { CountDown(MailRegainCD, isMailRegainInCD, "RefreshDuringMailCD"); }

// Check boxes

void LoginFormal::OnConnRemoteSelectionChanged() { ProtocolConstant::SetURLBase(engine::Toggle::Current()->Value()); }

void LoginFormal::OnSkipGuideSelectionChanged() {
  Guide::GuideLessonProgressMoniter::isSkipAllGuide() = engine::Toggle::Current()->Value();
}

void LoginFormal::OnCreateRoleSkipGuideSelectionChanged() {
  ProtocolConstant::Instance().IsCreateRoleSkipGuid = engine::Toggle::Current()->Value();
}

void LoginFormal::Describe(engine::TypeInfo<LoginFormal>& type) {
  FIELDS(gameNoticeView, gameClauseView, jPSelectLoginView, lineUpView, entryOptionView, roleLoginView,
         selectServerView, ContactUsButton, OrderButton, orvikButton, btnBlockWhenOP, connRemoteCheckBox,
         CreateRoleSkipGuildCheckBox, appVersion, BGUITexture);
  OPTIONALS(zoneNoticeView, zoneNoticeListView, selectAccView, accLoginErrorView, accLoginByPWView, accLoginBySmsView,
            accRegisterByPhoneView, accRegisterByEmailView, forgetCodeView, contactUSView, passSafetyProblemView,
            resetCodeView, resetCodePhonePassView, resetCodeSuccessView, ResetConfirmPanel, ContactUsPanel, GRB_Logo_Kr,
            Title_Logo_Kr, clearSandboxButton);
  METHODS(ShowGameClause, ShowResetConfirm, HideResetConfirm, ResetAccounts, OnConnRemoteSelectionChanged,
          OnSkipGuideSelectionChanged, OnCreateRoleSkipGuideSelectionChanged, RefreshDuringSMSRegistCD,
          RefreshDuringSMSLoginCD, RefreshDuringMailCD, StartYijieLogin, StartOrvikLogin);
}

// LoginLoading

void LoginLoading::Start() { instance_ = Ref<LoginLoading>(this); }

void LoginLoading::OnDestroy() {
  const auto now = static_cast<float>(engine::Time::Real());
  const float start = std::exchange(Data::NetIO::ProtocolManager::GetInstance().netMsgStartTime, now);
  UtilLog::Log("Loading took {} s", now - start);
}

void LoginLoading::Describe(engine::TypeInfo<LoginLoading>& type) { OPTIONALS(box); }

}  // namespace Tolvane::Mirel::View::Panel
