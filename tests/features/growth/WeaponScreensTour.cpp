#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

std::vector<Step> Weapon(std::vector<Step> more) {
  std::vector<Step> steps = {Tap("dock/servants"), Tap("Ember"), Tap("WeaponButtonItem#1"), Wait(0.5f)};
  steps.insert(steps.end(), more.begin(), more.end());
  return steps;
}

std::vector<Step> Awakened(std::vector<Step> more) {
  std::vector<Step> steps = Weapon({Tap("Awaken"), Tap("window/awake"), Tap("Confirm"), Wait(1)});
  steps.insert(steps.end(), more.begin(), more.end());
  return steps;
}

const std::vector<Step> kStrengthen = {Tap("dock/servants"), Tap("Ember"), Tap("Strengthen"), Wait(0.5f)};

const Tour kWeaponScreens({
    {"Weapon", From::Lobby, Weapon({}), {"WeaponDevPanel"}},
    {"WeaponSkills", From::Lobby, Weapon({Tap("Skills"), Wait(0.5f)}), {"WDP_Skill", "WDP_SkillIcon"}},
    {"WeaponAwaken", From::Lobby, Weapon({Tap("Awaken"), Wait(0.5f)}), {"WDP_Awake", "WeaponItem"}},
    {"WeaponAwakened", From::Lobby, Awakened({}), {"WeaponAwakeSuccessfulPanel"}, {Tap("Continue")}, {}, 1},
    {"WeaponAwakening", From::Lobby, Awakened({Tap("Continue"), Wait(1)}), {"WDP_Awake"}, {Wait(5)}},
    {"WeaponLook", From::Lobby, Awakened({Tap("Continue"), Wait(6)}), {"WDP_SwitchSkin"}},
    {"WeaponMake",
     From::Lobby,
     {Tap("dock/servants"), Tap("Lumi"), Tap("WeaponButtonItem#2"), Tap("Make"), Wait(0.5f)},
     {"WDP_Compound"}},
    {"WeaponStrengthen", From::Lobby, kStrengthen, {"IntensifyPanel", "IntensifyLootItem", "IntensifyPropItem"}},
    {"WeaponStrengthenChosen",
     From::Lobby,
     {kStrengthen[0], kStrengthen[1], kStrengthen[2], Tap("Container/0"), Tap("Container/2"), Wait(0.5f)},
     {"IntensifyPanel"}},
    {"WeaponStronger",
     From::Lobby,
     {kStrengthen[0], kStrengthen[1], kStrengthen[2], Tap("Container/0"), Tap("Button_Intensify"), Wait(1)},
     {"WeaponIntensifySuccessfulPanel"},
     {Tap("Continue")}},
});

}  // namespace
}  // namespace Tolvane::Touring
