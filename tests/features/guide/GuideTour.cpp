#include "features/guide/Stage.h"
#include "features/guide/stage/LogLayer.h"
#include "support/OnScreen.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using Mirel::Guide::Content::Stage;

// What the greeting does once its portrait has spoken.
void FocusOnAdventure(Player&) {
  Stage::GetInstance()->FocusTrigger(OnScreen::FindControl("Adventure"),
                                     "The mist is back on the old belfry. Tap [F2566E]Adventure[-] to set out!",
                                     Stage::FocusStyle::Default, 85, 0);
}

void FocusOnMail(Player&) {
  Stage::GetInstance()->FocusTrigger(OnScreen::FindControl("Mail"), "Your letters are here.",
                                     Stage::FocusStyle::Default, 0, 0);
}

void OpenLog(Player&) {
  Mirel::Guide::Content::LogLayer& log = *Stage::GetInstance()->logLayer;
  for (int i = 0; i < 6; ++i) {
    log.AddLog("[FFC24B]Lumi[-]\nThe lanterns went out all at once, from the harbour up to the old belfry.");
    log.AddLog("[FFC24B]Mira[-]\nThen somebody has to light them again.");
  }
  log.ShowOrHide(true);
}

const Tour kGuide({
    {"Focus", From::Lobby, {FocusOnAdventure, Wait(1)}, {"FocusLayer"}, {}},
    {"FocusUpperLeft", From::Lobby, {FocusOnMail, Wait(1)}, {"FocusLayer"}, {}},
    {"StoryLog", From::Lobby, {OpenLog, Wait(1)}, {"LogLayer"}, {Tap("box/close")}},
});

}  // namespace
}  // namespace Tolvane::Touring
