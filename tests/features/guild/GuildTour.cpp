#include "tour/Tour.h"

#include "features/guild/search/GuildRequestPanel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"

namespace Tolvane::Touring {
namespace {

using Mirel::View::Panel::GuildRequestPanel;

const Step kGuild = Tap("Guild");

void LeaveGuild(Player& player) {
  player.Tap("Leave");
  player.Tap("Confirm");
  player.WaitFor("Harbour Lanterns");
  player.Wait(0.5f);
}

void Apply(Player& player) {
  CurrentUser().GetGuild().SetLastTimeLeaveGuild(0);
  for (const char* guild : {"Paper Kites", "Fox Parade"}) {
    player.Tap(guild);
    player.Tap("foot/apply");
    player.Wait(0.5f);
  }
}

// As the guild's leader sees the page of a member.
void Lead(Player&) { CurrentUser().GetGuild().SetPrivilege(Mirel::Data::Entity::GuildPrivilege::President); }

void FindNothing(Player& player) {
  player.Type("find", "Moon Mice");
  player.Tap("seek/go");
  player.Wait(0.5f);
  engine::ViewModelContainer::Current().Find<GuildUserManagerViewModel>()->CacheGuildList.Clear();
  GuildRequestPanel::current->ReFreshSeekList();
}

const Tour kGuildTour({
    {"Guild",
     From::Lobby,
     {kGuild, WaitFor("Vitality")},
     {"GuildMainPanelContro", "GuildJoinedPanel", "GuildStateControl"}},
    {"GuildDonation", From::Lobby, {kGuild, Tap("Donate")}, {"GuildDonate"}},
    {"GuildBlessings", From::Lobby, {kGuild, Tap("window/change")}, {"GuildSelectBuff", "GuildBuffItem"}},
    {"GuildSlogan", From::Lobby, {kGuild, Tap("edit")}, {"GuildChangeSlogan"}},
    {"GuildMembers",
     From::Lobby,
     {kGuild, Tap("tabs/members"), Tap("Sanne")},
     {"GuildMemberControl", "GuildMemberItemInfo", "MemberInfoViewPanelControl"}},
    {"GuildApplications",
     From::Lobby,
     {kGuild, Tap("tabs/members"), Tap("requests"), Tap("Pavel")},
     {"GuildMemberControl"}},
    {"GuildLending",
     From::Lobby,
     {kGuild, Tap("tabs/lending"), Wait(0.5f)},
     {"GuildMercenaryControl", "OwnServantControl", "LentServantFace"}},
    {"GuildLendingAll",
     From::Lobby,
     {kGuild, Tap("tabs/lending"), Tap("For the guild")},
     {"GuildMercenaryServantInfo"}},
    {"GuildLend",
     From::Lobby,
     {kGuild, Tap("tabs/lending"), Tap("place1/empty"), Tap("GuildMyServantItem")},
     {"GuildMyServantInfo"}},
    {"GuildLeader", From::Lobby, {kGuild, &Lead, Tap("tabs/members"), Tap("Sanne")}, {"GuildMemberControl"}},
    {"GuildShop", From::Lobby, {kGuild, Tap("Guild shop"), Wait(1)}, {"NewShopPanelControl"}, {Back()}, {}, 1},
    {"GuildHelp", From::Lobby, {kGuild, Tap("help")}, {"HelpPanelControl"}},
    {"GuildNone", From::Lobby, {kGuild, &LeaveGuild, &FindNothing}, {"GuildMainPanelContro", "GuildRequestPanel"}},
    {"GuildSearch",
     From::Lobby,
     {kGuild, &LeaveGuild, Tap("Moss and Stone")},
     {"GuildMainPanelContro", "GuildRequestPanel", "GuildSeekItemInfo", "GuildSelectedInfoView",
      "SelectSortingControl"}},
    {"GuildNotApplied", From::Lobby, {kGuild, &LeaveGuild, Tap("Applications")}, {"GuildWindow"}},
    {"GuildApplied", From::Lobby, {kGuild, &LeaveGuild, &Apply, Tap("Applications")}, {"GuildWindow"}},
    {"GuildFound",
     From::Lobby,
     {kGuild, &LeaveGuild, Tap("Found a guild"), Tap("Sign"), Tap("ImgItem#2"), Tap("colour5")},
     {"SelectGuildImgControl", "ImgIconPrefab", "GuildImgColor"}},
});

}  // namespace
}  // namespace Tolvane::Touring
