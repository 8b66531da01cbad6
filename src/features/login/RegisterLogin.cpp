#include "engine/types/TypeRegistry.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/BindAccountControl.h"
#include "features/login/BindChecks.h"
#include "features/login/EntryOptionView.h"
#include "features/login/LeanCloudReceiver.h"
#include "features/login/LineUpView.h"
#include "features/login/LoginFormal.h"
#include "features/login/NoticeViews.h"
#include "features/login/NotifyJpUserWindow.h"
#include "features/login/RoleLoginView.h"
#include "features/login/SelectServerView.h"
#include "features/login/YijieHelper.h"

namespace Tolvane {

void RegisterLogin(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<NotifyJpUserWindow>();
  types.Add<LoginFormal>();
  types.Add<LoginLoading>();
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
  types.Add<VerificationCodeStep>();
  types.Add<IdentityForm>();
  types.Add<BindCheck>();
  types.Add<UnBindCheck>();
  types.Add<BindAccountControl>();
  types.Add<Mirel::Data::NetIO::JPBindAccount>();
  types.Add<LeanCloudReceiver>();
  types.Add<YijieHelper>();
}

}  // namespace Tolvane
