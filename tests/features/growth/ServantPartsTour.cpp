#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

constexpr int64_t kEilinID = 1001, kEilinsPiece = 3001;

const Step kServants = Tap("dock/servants"), kEilin = Tap("Ember");

void RaiseToLastStar(Player&) { CurrentUser().GetServantInfo().GetObservableServantsByID(kEilinID)->SetStar(5); }
void RaiseUnlockRank(Player&) {
  const_cast<TypeCsvConstant*>(GameTables().GetConstant("SPELL_UNLOCK_PASSIVE1"))->value3 = 3;
}
void SpendPieces(Player&) { CurrentUser().GetPackage().ChangeItemCount(kEilinsPiece, -17); }

const Tour kServantParts(
    {
        {"ServantSkills", From::Lobby, {kServants, kEilin, Tap("Skills"), Wait(0.5f)}, {"SpellPanelController"}},
        {"ServantSkillLocked",
         From::Lobby,
         {&RaiseUnlockRank, kServants, kEilin, Tap("Skills"), Tap("spells/spell2"), Wait(0.5f)},
         {"SpellPanelController"}},
        {"ServantPreviewSkills",
         From::Lobby,
         {kServants, Tap("Red Kite"), Tap("Skills"), Wait(0.5f)},
         {"SpellShowView"}},
        {"ServantStars", From::Lobby, {kServants, kEilin, Tap("Stars"), Wait(0.5f)}, {"StarPanelController"}},
        {"ServantStarLacking",
         From::Lobby,
         {&SpendPieces, kServants, kEilin, Tap("Stars"), Wait(0.5f)},
         {"StarPanelController"}},
        {"ServantNewStar",
         From::Lobby,
         {kServants, kEilin, Tap("Stars"), Tap("Add a star"), Tap("Confirm"), WaitFor("Splendid")},
         {"StarUpSuccPanel"},
         {Tap("Splendid")},
         {},
         1},
        {"ServantLastStar",
         From::Lobby,
         {&RaiseToLastStar, kServants, kEilin, Tap("Stars"), Wait(0.5f)},
         {"StarPanelController"}},
        {"ServantAttributes", From::Lobby, {kServants, kEilin, Tap("Stats"), Wait(0.5f)}, {"PropertyController"}},
        {"ServantVoices",
         From::Lobby,
         {kServants, kEilin, Tap("Stats"), Tap("Voice"), Wait(0.5f)},
         {"PropertyController", "VGU_CvItem"}},
    },
    {
        {"VGU_CvPanel", "no template carries it"},
    });

}  // namespace
}  // namespace Tolvane::Touring
