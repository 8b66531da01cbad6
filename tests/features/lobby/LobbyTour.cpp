#include "features/lobby/UnlockNotificationPanel.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

void TellOfChapter(Player&) {
  using Data = UnlockNotificationPanelData;
  const Data news{"Chapter 2 is open", Data::EffectColor::Blue};
  Mirel::View::Panel::UnlockNotificationPanel::GetInstance()->OpenPanel(news, {}, {});
}

const Tour kLobby(
    {
        {"MainScreen", From::Lobby, {Wait(1)}, {"MainScenePanel", "HeroInfoControl", "StoryMiniPanel"}, {}},
        {"Explore", From::Lobby, {Tap("Explore"), WaitFor("Tower"), Wait(1)}, {"MainScenePanel"}, {}},
        {"ChapterOpened", From::Lobby, {TellOfChapter, Wait(0.5f)}, {"UnlockNotificationPanel"}, {Wait(3)}},
        {"Vip", From::Lobby, {Tap("rank")}, {"VipPanel"}},
        {"VipGrowth", From::Lobby, {Tap("rank"), Tap("My growth")}, {"VipPanel"}, {Back(), Back()}},
        {"VipAhead", From::Lobby, {Tap("rank"), Tap("My growth"), Tap("Ahead")}, {"VipPanel"}, {Back(), Back()}},
        {"Quit", From::Lobby, {Back()}, {"QuitPanelBehaviour"}, {Tap("QuitPanel/window/close")}},
        {"Phone", From::Lobby, {Tap("Menu"), WaitFor("Honours")}, {"TelphoneUI"}},
    },
    {
        {"MPElement", "an older counter, which nothing opens"},
        {"MoneyPanelUI", "an older bar of counters, which nothing opens"},
        {"UserLevelUp", "an older level-up, which nothing opens"},
        {"UserSettingAnim", "the older form of the account's bindings, which no template carries"},
        {"MailShow", "has no behaviour, and no template carries it"},
        {"MainMenuUI", "only writes to the log, and no template carries it"},
    });

}  // namespace
}  // namespace Tolvane::Touring
