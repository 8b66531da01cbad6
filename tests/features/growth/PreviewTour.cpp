#include "tour/Tour.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/ArticleData.h"

namespace Tolvane::Touring {
namespace {

// A card of the team: Eilin with her second weapon and her second outfit.
void OpenCard(Player& player) {
  using namespace ScreenTools;
  GoTo(UISceneID::BATTLE_SERVANT_PREVIEW_SCENE,
       std::make_shared<Mirel::View::Panel::BattleServantPreviewUIData>(1001, 2102, 2));
  player.Settle();
}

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
    {"ServantArchive", From::Lobby, {kToven[0], &OpenCard, Wait(1)}, {"ServantArchivePanel", "SAP_WeaponSpell"}},
});

}  // namespace
}  // namespace Tolvane::Touring
