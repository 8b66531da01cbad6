#include "features/login/SelectAccView.h"

#include "core/UtilLog.h"
#include "engine/ui/TextLayout.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/LoginFormal.h"
#include "net/NetIOErrorCode.h"
#include "net/requests/AccountRequests.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/text/CustomPopList.h"

namespace Tolvane::Mirel::View::Panel {

using Data::Entity::UserAccCache;
using Data::Entity::UserLoginType;
using Data::Local::UserAccCacheMngr;
using Data::NetIO::AccountTokenLogin;
using Data::NetIO::NetIOErrorCode;
using Rules = AccountScreenRules;

namespace {

const char* IconOf(UserLoginType type) {
  switch (type) {
    case UserLoginType::phone:
      return "icon_phone";
    case UserLoginType::unassign:
      UtilLog::LogError("错误的流程");
      [[fallthrough]];
    case UserLoginType::email:
      return "icon_mail_2";
    case UserLoginType::qq:
      return "icon_login_qq";
    case UserLoginType::wechat:
      return "icon_login_weixin";
    default:  // guests, and the platforms, which have no icon of their own
      return "icon_login_tourists";
  }
}

}  // namespace

void SelectAccView::Show() {
  AccountView::Show();
  std::vector<std::string> names, icons;
  if (const auto* accounts = UserAccCacheMngr::GetInstance().GetCacheList()) {
    for (const UserAccCache& each : *accounts) {
      names.push_back(engine::TextLayout::Escape(each.ShownName()));
      icons.emplace_back(IconOf(each.logintype));
    }
  }
  AccountList->SetIconAndText(std::move(names), std::move(icons));
  ShowCurrent();
}

void SelectAccView::AssignUIEvent() {
  AccountList->OnSelectLineDelegate += {this, &SelectAccView::OnSelectAccout};
  AccountList->OnDeleteLineDelegate += {this, &SelectAccView::OnDeleteAccout};
  LoginBtn->onClick.Add({this, &SelectAccView::OnClickLoginBtn});
  BackBtn->onClick.Add({this, &SelectAccView::OnClickBackBtn});
  jumpBtn->onClick.Add({this, &SelectAccView::OnClickJumpBtn});
}

// What signing in will use.
void SelectAccView::ShowCurrent() {
  const UserAccCache* account = UserAccCacheMngr::GetInstance().GetCurrUser();
  currAccItem->Owner()->SetActive(account != nullptr);
  LoginBtn->SetIsEnabled(account != nullptr);
  AccountList->SetValue(account ? engine::TextLayout::Escape(account->ShownName()) : "");
  if (!account) return;
  currAccItem->Icon->SetSpriteName(IconOf(account->logintype));
  currAccItem->Icon->FitPicture();
}

void SelectAccView::OnSelectAccout(int index) {
  if (UserAccCacheMngr::GetInstance().SetCurrUserIndex(index)) ShowCurrent();
}

void SelectAccView::OnDeleteAccout(int index) {
  UserAccCacheMngr::GetInstance().DeleteUserInfo(index);
  ShowCurrent();
}

void SelectAccView::OnClickLoginBtn() {
  if (ScreenTools::IsBusy()) return;
  const UserAccCache* account = UserAccCacheMngr::GetInstance().GetCurrUser();
  if (!account) return;
  ctrl->CurrentSafetyProblemAccType = account->logintype == UserLoginType::email
                                          ? LoginFormal::currentSafetyProblemAccTypeMail
                                          : LoginFormal::currentSafetyProblemAccTypePhonePass;
  const auto request =
      std::make_shared<AccountTokenLogin>(account->name, account->token, account->typeStr(), account->nickName);
  request->OnSuccessfulDelegate += {this, &SelectAccView::LoginByEmailSucc};
  request->OnFailedDelegate += {this, &SelectAccView::checkIsTokenOutOfDate};
  Send(request);
}

void SelectAccView::checkIsTokenOutOfDate(Text text) {
  const auto request = LoginFormal::GuestSignIn();
  if (!request) return ShowRefused(text);
  request->OnSuccessfulDelegate += {this, &SelectAccView::LoginByEmailSucc};
  request->OnFailedDelegate += {this, &SelectAccView::ShowRefused};
  Send(request);
}

void SelectAccView::ShowRefused(Text code) {
  if (code == NetIOErrorCode::TTO0010) GoTo(LoginSubView::accLoginByPWView);
  const UserAccCache* account = UserAccCacheMngr::GetInstance().GetCurrUser();
  FailCheckAccountStatus(code, account ? account->name : "");
}

// A choice without a sign-in is dropped: the next view would show an account that is not the one playing.
void SelectAccView::OnClickBackBtn() {
  if (UserAccCacheMngr::GetInstance().SelectSignedIn())
    ctrl->TryShowGameZoneNotice();
  else
    OnClickJumpBtn();
}

void SelectAccView::OnClickJumpBtn() { GoTo(LoginSubView::entryOptionView); }

void SelectAccView::Describe(engine::TypeInfo<SelectAccView>& type) {
  FIELDS(currAccItem, AccountList, BackBtn, LoginBtn, jumpBtn);
}

}  // namespace Tolvane::Mirel::View::Panel
