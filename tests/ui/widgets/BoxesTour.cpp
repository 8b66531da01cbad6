#include "support/OnScreen.h"
#include "tour/Tour.h"
#include "ui/framework/tips/TipsPanel.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/UIAlert.h"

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

void OpenLoadingTip(Player&) { LoadingTipsPanel::GetInstance()->OpenPanel(); }
void CloseLoadingTip(Player&) { LoadingTipsPanel::GetInstance()->ClosePanel({}); }

// Incomplete: these are opened directly until the screens that use them are built.
const Tour kBoxes(
    {
        {"Alert", From::Lobby, {OpenAlert}, {"UIAlert"}},
        {"AlertWithLines", From::Lobby, {OpenLongAlert}, {"UIAlert"}, {Tap("Download")}},
        {"Confirm", From::Lobby, {AskForGems}, {"ConfirmPanel"}},
        {"TextTip", From::Lobby, {OpenTip}, {"TipsPanel", "GeneralTips"}, {Tap("TipsPanel/close")}},
        {"LoadingTip", From::Lobby, {OpenLoadingTip}, {"LoadingTipsPanel"}, {CloseLoadingTip}},
    },
    {
        {"ChapterLevelUpPanel", "Incomplete: has no window"},
        {"StarUpSuccPanel", "Incomplete: has no window"},
    });

}  // namespace
}  // namespace Tolvane::Touring
