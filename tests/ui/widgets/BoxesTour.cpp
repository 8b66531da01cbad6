#include "net/NetworkAlertUI.h"
#include "support/OnScreen.h"
#include "tour/Tour.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/tips/TipsPanel.h"
#include "ui/widgets/CommonBoxes.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/UIAlert.h"
#include "ui/widgets/UIMenu.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::View::Panel;

void OpenAlert(Player&) {
  Ref<UIAlert> alert = GUtilUISuper::show<UIAlert>("UIAlert");
  alert->setData("Leave", "Do you want to leave the battle?");
  alert->setButton(true, "Leave", "Stay");
}

void OpenLongAlert(Player&) {
  Ref<UIAlert> alert = GUtilUISuper::show<UIAlert>("UIAlert");
  alert->setDataFormat("Update", {{30, "New content is ready: 48 MB", 4},
                                  {24, "We advise a wireless network.", 10},
                                  {24, "Download it now?", 10}});
  alert->setButton(true, "Download", "");
}

void AskForGems(Player&) {
  ConfirmPanel::GetInstance()->OpenDiamondPanel("Buy stamina", "Spend [FFC24B]50 gems[-] on 120 stamina?",
                                                ConfirmPanel::SkinConfirm::Diamond, {});
}

void OpenTip(Player&) {
  const auto text =
      std::make_shared<GeneralTipsData>("Everything that you have gathered on the isles is kept in the bag.");
  TipsPanel::GetInstance()->OpenPanel(text, OnScreen::FindControl("Bag"));
}

void OpenMenu(Player& player) {
  Ref<UIMenu> menu = GUtilUISuper::show<UIMenu>("UIMenu");
  for (const char* caption : {"Whisper", "Visit", "Block"}) menu->AddButton(caption, {}, {});
  menu->Owner()->SetLocalPosition({-94, 120, 0});
  player.Wait(1);
}

void ShowNetworkTip(Player& player) {
  NetworkAlertUI::TryShowWarningTipBox("You need more gold for this.");
  player.Wait(0.2f);
}

void ShowWaitingBox(Player&) { NetworkAlertUI::GetBox()->WaitBox->OpenPanel(nullptr); }
void ShowTimeOut(Player&) { NetworkAlertUI::ShowRetry(); }
void ShowRestart(Player&) { NetworkAlertUI::ShowRestart("timeout"); }

void OpenLoadingTip(Player&) { LoadingTipsPanel::GetInstance()->OpenPanel(); }
void CloseLoadingTip(Player&) { LoadingTipsPanel::GetInstance()->ClosePanel({}); }

// Opened directly: what they say and ask is up to the screens that use them.
const Tour kBoxes(
    {
        {"Alert", From::Lobby, {OpenAlert}, {"UIAlert"}},
        {"AlertWithLines", From::Lobby, {OpenLongAlert}, {"UIAlert"}, {Tap("Download")}},
        {"Confirm", From::Lobby, {AskForGems}, {"ConfirmPanel"}},
        {"TextTip", From::Lobby, {OpenTip}, {"TipsPanel", "GeneralTips"}, {Tap("TipsPanel/close")}},
        {"LoadingTip", From::Lobby, {OpenLoadingTip}, {"LoadingTipsPanel"}, {CloseLoadingTip}},
        {"Menu", From::Lobby, {OpenMenu}, {"UIMenu"}, {Tap("Visit")}},
        {"NetworkTip", From::Lobby, {ShowNetworkTip}, {"CommonTipsBox"}, {Wait(1)}},
        {"NetworkWaiting", From::Lobby, {ShowWaitingBox}, {"CommonWaitingBox"}, {}},
        {"NetworkTimeOut", From::Lobby, {ShowTimeOut}, {"NetworkWatingBoxBase"}, {}},
        {"NetworkRestart", From::Lobby, {ShowRestart}, {"NetworkWatingBoxBase"}, {}},
    },
    {
        {"ConfirmBoxPanel", "no template carries it"},
        {"MessageBoxPanel", "no template carries it"},
        {"SelectNumItem", "no template carries it"},
    });

}  // namespace
}  // namespace Tolvane::Touring
