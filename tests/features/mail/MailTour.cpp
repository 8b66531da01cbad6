#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

void EmptyMailbox(Player& player) {
  for (const char* step : {"Take all", "Confirm", "Collect", "Collect", "Delete all", "Confirm"}) player.Tap(step);
}

const Tour kMail({
    {"Mail", From::Lobby, {Tap("Mail"), Tap("Festival")}, {"MailPanelController", "MailItemInfo"}},
    {"MailLetter", From::Lobby, {Tap("Mail"), Tap("specialmailItem#1")}, {"MailPanelController", "MailItemInfo"}},
    {"MailEmpty", From::Lobby, {Tap("Mail"), &EmptyMailbox, Wait(1)}, {"MailPanelController"}},
});

}  // namespace
}  // namespace Tolvane::Touring
