#include "features/login/LineUpView.h"
#include "features/login/LoginFormal.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using Mirel::View::Panel::LoginFormal;

const Step kSignIn = &Player::SignIn;
const Step kQueue = [](Player&) { LoginFormal::GetInstance()->lineUpView->ShowLineUp(7); };

const Tour kLogin(
    {
        {"GameNotice", From::Start, {WaitFor("gameNotice")}, {"GameNoticeView"}, {Tap("Continue")}},
        {"SignIn", From::Start, {WaitFor("gameNotice"), Tap("Continue")}, {"EntryOptionView"}, {}},
        {"RoleLogin", From::Start, {kSignIn}, {"RoleLoginView"}, {}},
        {"ZoneNotices", From::Start, {kSignIn, Tap("Notices")}, {"UIAnnouncement"}, {Tap("Continue")}},
        {"Zones", From::Start, {kSignIn, Tap("role/zone")}, {"SelectServerView"}, {Tap("popup/close")}},
        {"LoginQueue", From::Start, {kSignIn, kQueue}, {"LineUpView"}, {Tap("Cancel")}},
    },
    {{"BindAccountControl", "opens from the settings screen, which is not built yet"}});

}  // namespace
}  // namespace Tolvane::Touring
