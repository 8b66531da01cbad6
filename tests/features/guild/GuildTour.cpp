#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Step kGuild = Tap("Guild");

void LeaveGuild(Player& player) {
  player.Tap("Leave");
  player.Tap("Confirm");
  player.WaitFor("Harbour Lanterns");
  player.Wait(0.5f);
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
    {"GuildSearch",
     From::Lobby,
     {kGuild, &LeaveGuild, Tap("Moss and Stone")},
     {"GuildMainPanelContro", "GuildRequestPanel", "GuildSeekItemInfo", "GuildSelectedInfoView",
      "SelectSortingControl"}},
    {"GuildApplied", From::Lobby, {kGuild, &LeaveGuild, Tap("Applications")}, {"GuildWindow"}},
    {"GuildFound",
     From::Lobby,
     {kGuild, &LeaveGuild, Tap("Found a guild"), Tap("Sign"), Tap("ImgItem#2"), Tap("colour5")},
     {"SelectGuildImgControl", "ImgIconPrefab", "GuildImgColor"}},
});

}  // namespace
}  // namespace Tolvane::Touring
