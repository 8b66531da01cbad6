#include "engine/types/TypeRegistry.h"
#include "features/guild/GuildDonate.h"
#include "features/guild/GuildInfoView.h"
#include "features/guild/GuildJoinedPanel.h"
#include "features/guild/GuildMainPanelContro.h"
#include "features/guild/GuildSelectBuff.h"
#include "features/guild/GuildStateControl.h"
#include "features/guild/members/GuildMemberControl.h"
#include "features/guild/members/GuildMemberItemInfo.h"
#include "features/guild/members/MemberInfoViewPanelControl.h"
#include "features/guild/mercenaries/GuildMercenaryControl.h"
#include "features/guild/mercenaries/GuildMercenaryServantInfo.h"
#include "features/guild/mercenaries/GuildMyServantInfo.h"
#include "features/guild/mercenaries/LentServantFace.h"
#include "features/guild/search/GuildRequestView.h"
#include "features/guild/search/GuildSeekItemInfo.h"
#include "features/guild/search/GuildUserView.h"
#include "features/guild/search/SelectGuildImgControl.h"
#include "features/guild/search/SelectSortingControl.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterGuild(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<GuildManagerController>();
  MainSceneManager::Provide<GuildMercenaryManagerController>();
  MainSceneManager::Provide<GuildUserManagerController>();
  types.Add<GuildBuffItem>();
  types.Add<GuildChangeSlogan>();
  types.Add<GuildDonate>();
  types.Add<GuildInfoView>();
  types.Add<GuildJoinedPanel>();
  types.Add<GuildMainPanelContro>();
  types.Add<GuildMemberControl>();
  types.Add<GuildMemberItemInfo>();
  types.Add<GuildImgColor>();
  types.Add<GuildMercenaryControl>();
  types.Add<GuildMercenaryManagerView>();
  types.Add<GuildMercenaryServantInfo>();
  types.Add<GuildMyServantInfo>();
  types.Add<GuildRequestPanel>();
  types.Add<GuildRequestView>();
  types.Add<GuildSeekItemInfo>();
  types.Add<GuildSelectedInfoView>();
  types.Add<GuildWindow>();
  types.Add<ImgIconPrefab>();
  types.Add<SelectGuildImgControl>();
  types.Add<SelectSortingControl>();
  types.Add<GuildSelectBuff>();
  types.Add<GuildStateControl>();
  types.Add<GuildUserView>();
  types.Add<LentServantFace>();
  types.Add<MemberInfoViewPanelControl>();
}

}  // namespace Tolvane
