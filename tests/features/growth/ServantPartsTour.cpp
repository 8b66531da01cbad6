#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/SampleRole.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

void RaiseToLastStar(Player&) { Servant(kEmber).SetStar(5); }
void RaiseUnlockRank(Player&) {
  const_cast<TypeCsvConstant*>(GameTables().GetConstant("SPELL_UNLOCK_PASSIVE1"))->value3 = 3;
}
void SpendPieces(Player&) { Bag().ChangeItemCount(kEmbersShard, -17); }

const Tour kServantParts(
    {
        {"ServantSkills",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Skills"), Wait(0.5f)},
         {"SpellPanelController"}},
        {"ServantSkillLocked",
         From::Lobby,
         {&RaiseUnlockRank, Tap("dock/servants"), Tap("Ember"), Tap("Skills"), Tap("spells/spell2"), Wait(0.5f)},
         {"SpellPanelController"}},
        {"ServantPreviewSkills",
         From::Lobby,
         {Tap("dock/servants"), Tap("Red Kite"), Tap("Skills"), Wait(0.5f)},
         {"SpellShowView"}},
        {"ServantStars",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Stars"), Wait(0.5f)},
         {"StarPanelController"}},
        {"ServantStarLacking",
         From::Lobby,
         {&SpendPieces, Tap("dock/servants"), Tap("Ember"), Tap("Stars"), Wait(0.5f)},
         {"StarPanelController"}},
        {"ServantNewStar",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Stars"), Tap("Add a star"), Tap("Confirm"), WaitFor("Splendid")},
         {"StarUpSuccPanel"},
         {Tap("Splendid")},
         {},
         1},
        {"ServantLastStar",
         From::Lobby,
         {&RaiseToLastStar, Tap("dock/servants"), Tap("Ember"), Tap("Stars"), Wait(0.5f)},
         {"StarPanelController"}},
        {"ServantAttributes",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Stats"), Wait(0.5f)},
         {"PropertyController"}},
        {"ServantVoices",
         From::Lobby,
         {Tap("dock/servants"), Tap("Ember"), Tap("Stats"), Tap("Voice"), Wait(0.5f)},
         {"PropertyController", "VGU_CvItem"}},
    },
    {
        {"VGU_CvPanel", "no template carries it"},
    });

}  // namespace
}  // namespace Tolvane::Touring
