#include "engine/types/TypeRegistry.h"
#include "features/login/AccLoginViews.h"
#include "features/login/AccRegisterViews.h"
#include "features/login/AccountNotices.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/BindAccountControl.h"
#include "features/login/BindChecks.h"
#include "features/login/EntryOptionView.h"
#include "features/login/HiddenSwitches.h"
#include "features/login/IdCardCheckControl.h"
#include "features/login/JPCustomerServiceWindow.h"
#include "features/login/LineUpView.h"
#include "features/login/LoginFormal.h"
#include "features/login/NoticeViews.h"
#include "features/login/NotifyJpUserWindow.h"
#include "features/login/ResetCodeViews.h"
#include "features/login/RoleLoginView.h"
#include "features/login/SelectAccView.h"
#include "features/login/SelectServerView.h"
#include "features/login/UILoadingAssetBundle.h"
#include "features/login/UIShare.h"
#include "features/login/YijieHelper.h"

namespace Tolvane {

void RegisterLogin(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<NotifyJpUserWindow>();
  types.Add<LoginFormal>();
  types.Add<LoginLoading>();
  types.Add<HiddenOption>();
  types.Add<HiddenResetBtn>();
  types.Add<RegAndLoginSubView>();
  types.Add<NewRoleStart>();
  types.Add<NoticeViewBase>();
  types.Add<GameNoticeView>();
  types.Add<GameClauseView>();
  types.Add<ZoneNoticeView>();
  types.Add<ZoneNoticeListView>();
  types.Add<NoticeBtn>();
  types.Add<EntryOptionView>();
  types.Add<JPSelectLoginView>();
  types.Add<RoleLoginView>();
  types.Add<LineUpView>();
  types.Add<SelectServerView>();
  types.Add<SelectServerZoneItem>();
  types.Add<SelectAccView>();
  types.Add<PasswordEye>();
  types.Add<VerificationCodeStep>();
  types.Add<AccountView>();
  types.Add<AccLoginByPWView>();
  types.Add<AccLoginBySMSView>();
  types.Add<AccRegisterView>();
  types.Add<AccRegisterByEmailView>();
  types.Add<AccRegisterByPhoneView>();
  types.Add<ResetStep>();
  types.Add<ForgetCodeView>();
  types.Add<ResetCodePhonePassView>();
  types.Add<ResetCodeView>();
  types.Add<ResetCodeSuccessView>();
  types.Add<AccLoginErrorView>();
  types.Add<PassSafetyProblemView>();
  types.Add<ContactUSView>();
  types.Add<IdCardCheckControl>();
  types.Add<IdCardRemind>();
  types.Add<IdentityForm>();
  types.Add<BindCheck>();
  types.Add<UnBindCheck>();
  types.Add<BindAccountControl>();
  types.Add<JPCustomerServiceWindow>();
  types.Add<UILoadingAssetBundle>();
  types.Add<UIShare>();
  types.Add<YijieHelper>();
  types.Add<Mirel::Data::NetIO::JPBindAccount>();
}

}  // namespace Tolvane
