#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Tour kScreens({
    {"PlainStories",
     From::Lobby,
     {Tap("Options"), Tap("UserSettingPanel/tab1"), Tap("Stories")},
     {"PlainScreen", "ResBarPanelController"}},
});

}  // namespace
}  // namespace Tolvane::Touring
