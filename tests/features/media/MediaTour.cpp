#include "features/login/OtherEditions.h"
#include "features/media/UIStoreScore.h"
#include "features/media/VideoManager.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Step kConsent = [](Player& player) {
  player.WaitFor("NotifyJpUserWindow");
  for (const char* control : {"terms", "privacy", "ConfirmBtn"})
    player.Tap(std::string("NotifyJpUserWindow/") + control);
};

// Lessons open both.
const Step kFilm = [](Player&) {
  VideoManager::GetInstance()->Load("opening", VideoManager::MovieControlMode::CancelOnInput, true, false, 1);
};
const Step kRating = [](Player&) { UIStoreScore::Show4Call(); };

const Tour kMedia({
    {"Film", From::Lobby, {kFilm, Wait(5)}, {"VideoManager"}, {Tap("panel/skip")}},
    {"StoreRating",
     From::Start,
     {kConsent, &OtherEditions::EnterLobbyInJapan, kRating, WaitFor("btnScoreHigh")},
     {"UIStoreScore"},
     {Tap("btnScoreCancle")},
     {.options = {{"channelId", "70"}}}},
});

}  // namespace
}  // namespace Tolvane::Touring
