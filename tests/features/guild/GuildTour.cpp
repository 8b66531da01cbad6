#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Tour kGuild({
    {"Guild",
     From::Lobby,
     {Tap("Guild"), WaitFor("Vitality")},
     {"GuildMainPanelContro", "GuildJoinedPanel", "GuildStateControl"}},
    {"GuildDonation", From::Lobby, {Tap("Guild"), Tap("Donate")}, {"GuildDonate"}},
    {"GuildBlessings", From::Lobby, {Tap("Guild"), Tap("window/change")}, {"GuildSelectBuff", "GuildBuffItem"}},
    {"GuildSlogan", From::Lobby, {Tap("Guild"), Tap("edit")}, {"GuildChangeSlogan"}},
    {"GuildMembers",
     From::Lobby,
     {Tap("Guild"), Tap("tabs/members"), Tap("Sanne")},
     {"GuildMemberControl", "GuildMemberItemInfo", "MemberInfoViewPanelControl"}},
    {"GuildApplications",
     From::Lobby,
     {Tap("Guild"), Tap("tabs/members"), Tap("requests"), Tap("Pavel")},
     {"GuildMemberControl"}},
    {"GuildSearch",
     From::Lobby,
     {Tap("Guild"), Tap("Leave"), Tap("Confirm"), Wait(1)},
     {"GuildMainPanelContro", "GuildRequestPanel"}},
});

}  // namespace
}  // namespace Tolvane::Touring
