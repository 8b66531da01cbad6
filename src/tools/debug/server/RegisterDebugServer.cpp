#include "battle/hud/LogView.h"
#include "engine/types/TypeRegistry.h"
#include "net/requests/ActivityRequests.h"
#include "tools/debug/server/DeveloperMenu.h"
#include "tools/debug/server/MirrorCtrl.h"
#include "tools/debug/server/UIBugCommitPoint.h"
#include "tools/debug/server/UIToolGM.h"

namespace Tolvane {

void RegisterDebugServer(engine::TypeRegistry& types) {
  types.Add<DeveloperMenu>();
  types.Add<LevelDesign::MirrorCtrl>();
  types.Add<UIBugCommitPoint>();
  types.Add<UIToolGM>();
  types.Add<UIToolGM::GMToolCommand>();
}

void InstallDebugServer() {
  using LevelDesign::MirrorIndex;
  Mirel::Data::NetIO::OnMirrorExists() += [](int64_t id) { MirrorIndex::GetInstance().MarkMirrorInfoAsExisted(id); };
  Mirel::Data::NetIO::OnMirrorsListed() +=
      [](const rolemod::RoleMirror& reply) { MirrorIndex::GetInstance().ParseMirrorProtobufData(reply); };

  LogView::Keep();  // so that reports bring the whole log
  DeveloperMenu::AddTool("Log", [] { LogView::ToggleInMainUI(); });
  DeveloperMenu::AddTool("GM", [] { GUtilUISuper::show<UIToolGM>("UIToolGM"); });
  DeveloperMenu::AddTool("Report", [] { GUtilUISuper::show<UIBugCommitPoint>("UIBugCommitPoint"); });
}

}  // namespace Tolvane
