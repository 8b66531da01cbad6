#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/profile/ChangeHeadIcon.h"
#include "features/profile/ChangeNameControl.h"
#include "features/profile/ChangeTitleControl.h"
#include "features/profile/HeroIconItem.h"
#include "features/profile/QuitPanelBehaviour.h"
#include "features/profile/TitleItem.h"
#include "features/profile/UserPlayerManagerController.h"
#include "features/profile/UserPlayerManagerView.h"
#include "features/profile/UserSettingComponent.h"
#include "features/profile/UserSettingControl.h"
#include "features/profile/VipPanel.h"
#include "features/profile/retired/UserSettingAnim.h"

namespace Tolvane {

void RegisterProfile(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<UserPlayerManagerController>();
  types.AddEnum<SettingType>("SettingType", VALUES(SettingType, telphone, emial, idCard));
  types.Add<UserPlayerManagerView>();
  types.Add<UserPlayerManagerViewBase>();
  types.Add<ChangeHeadIcon>();
  types.Add<ChangeNameControl>();
  types.Add<ChangeTitleControl>();
  types.Add<HeroIconItem>();
  types.Add<QuitPanelBehaviour>();
  types.Add<TitleItem>();
  types.Add<UserSettingAnim>();
  types.Add<UserSettingComponent>();
  types.Add<UserSettingControl>();
  types.Add<VipPanel>();
}

}  // namespace Tolvane
