#include "battle/levels/modes/ChallengeModes.h"
#include "features/teams/TeamSteps.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

// The team screen of a trial, whose cards lead to the archive.
const Step kTrial = [](Player& player) {
  using namespace TeamSteps;
  OpenDetail(player, Modes().GetNewChallenge(kChallengeLevel));
};

const std::vector<Step> kToven = {Tap("dock/servants"), Tap("Red Kite"), Wait(0.5f)};
const std::vector<Step> kFern = {Tap("dock/servants"), Tap("White Hart"), Wait(0.5f)};

const Tour kPreviews({
    {"ServantPreview", From::Lobby, kToven, {"ServantPreviewMain"}},
    {"ServantPreviewStats",
     From::Lobby,
     {kToven[0], kToven[1], Tap("Button_Prop"), Wait(0.5f)},
     {"ServantPreviewMain", "PropertyShowView"}},
    {"WeaponPreview", From::Lobby, kFern, {"SvPreWeaponPanel", "WPP_Compound"}},
    {"WeaponPreviewSkills", From::Lobby, {kFern[0], kFern[1], Tap("Button_Skill"), Wait(0.5f)}, {"WPP_Skill"}},
    {"ServantArchive",
     From::Lobby,
     {kTrial, &Road::OpenTeam, Tap("trial/preview"), Wait(0.5f)},
     {"ServantArchivePanel", "SAP_WeaponSpell"}},
});

}  // namespace
}  // namespace Tolvane::Touring
