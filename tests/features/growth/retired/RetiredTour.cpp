#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

constexpr const char *kOlder = "nothing opens it: an older screen's part",
                     *kRunes = "nothing opens it: runes have no screen";

const Tour kRetiredParts({}, {
                                 {"ARPRuneDetail", kRunes},
                                 {"ARPRuneIcon", kRunes},
                                 {"ARPSlotsItem", kRunes},
                                 {"AdornRunePanel", kRunes},
                                 {"CommonProps", kOlder},
                                 {"CommonSkill", kOlder},
                                 {"CosplayButtonItem", kOlder},
                                 {"FIEquipmentContainer", kOlder},
                                 {"ForgeItemsPanel", kOlder},
                                 {"HeroDevelopPanel", kOlder},
                                 {"IntensifyTreeItem", kOlder},
                                 {"LevelDetailUI", kOlder},
                                 {"LevelSelectScenePanel", kOlder},
                                 {"MPC_Chapter", kOlder},
                                 {"MPC_LevelIcon", kOlder},
                                 {"MPC_Main", kOlder},
                                 {"MobIcon", kOlder},
                                 {"RuneDevPanel", kRunes},
                                 {"RuneEnchantmentPanel", kRunes},
                                 {"RuneEnchantmentSuccessfulPanel", kRunes},
                                 {"RuneIcon", kRunes},
                                 {"RuneIntensifyPanel", kRunes},
                                 {"RuneItem", kRunes},
                                 {"RuneQualitativeChangePanel", kRunes},
                                 {"RuneSuitItem", kRunes},
                                 {"SelectCardPanelControl", kOlder},
                                 {"SelectLevelMain", kOlder},
                                 {"SelectMercenarySvControl", kOlder},
                                 {"SlotsItem", kRunes},
                                 {"StarDetailPanel", kOlder},
                                 {"SvPrePropPanel", kOlder},
                                 {"SvPreWeaponItem", kOlder},
                                 {"TempBigBg", kOlder},
                                 {"TrainingPanelControl", kOlder},
                                 {"UIMapPoint", kOlder},
                                 {"UIWinTeamInfo", kOlder},
                                 {"VGUEquipment", kOlder},
                                 {"VGUEquipmentButton", kOlder},
                                 {"VGUFILevel", kOlder},
                                 {"VGULove", kOlder},
                                 {"VGUMainButtonContainer", kOlder},
                                 {"VGUProperty", kOlder},
                                 {"VGURankUpEquipmentContainer", kOlder},
                                 {"VGUSkill", kOlder},
                                 {"VGUStarUp", kOlder},
                                 {"WeaponForgePanel", kOlder},
                                 {"WeaponForgeSuccessfulPanel", kOlder},
                                 {"WearSuitsItem", kOlder},
                             });

}  // namespace
}  // namespace Tolvane::Touring
