// The player's main control in a battle: the attack button, and a skill and a weapon button for each servant.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/hud/HudWindow.h"
#include "battle/levels/runtime/Battle2DUIManager.h"

namespace Tolvane {

class UIBattleSkillViewDurabilityRound;
class UIBattleSkillViewSkill;
class UIBattleSkillViewSkillJoystick;

// The window's name decides its layout: in "UIBattleSkill2" the slots stand on an arc around the attack button, which
// carries a weapon dial; in "UIBattleSkill" they stand in a line. Its static state outlives a change of layout.
//
// UIBattleSkill.cpp has the layout, the attack and the skills, UIBattleSkillWeapons.cpp the weapon switch and its
// hints.
class UIBattleSkill : public HudWindow {
 public:
  using UIBattleSkillReleaseData = Mirel::Level::Battle2DUIManager::Aim;

  UIBattleSkill();
  ~UIBattleSkill() override;

  static Ref<UIBattleSkill> Open();  // in the layout that the player has chosen, unless one is open
  static Ref<UIBattleSkill> instance() { return instance_; }  // null while none is open

  // --- Attack and skills

  // Where the player has aimed that servant's skill, for as long as its cast is being started; otherwise null.
  static const UIBattleSkillReleaseData* getReleaseData(int64_t sID);
  void clearReleaseData();  // ends an aim without a cast

  void SetSkillBtnType(int sIndex, unsigned sState);  // flags of UIBattleSkillViewSkill::UIBattleSkillBtnType
  void FreeSkillBtns();                               // of all such flags
  void ReDrawButtonSkill();

  void btnAtkMouseDown();
  void btnSkillMouseDown(const std::vector<std::string>& sArg);

  // --- Weapons

  static float CDWeaponTotal();    // seconds between two switches
  static float CDWeapon();         // what is left of them
  static bool& RESET_FOR_PAUSE();  // makes the next reset a real switch

  // Switches to the weapon of slot sArg[0]. A second entry "1" only marks it as held.
  void btnDurability(const std::vector<std::string>& sArg);
  void btnDurabilityRoundMouseDown();
  void resetWeapon(const std::string& sIndex);  // leaves no cooldown

  // Hints point at the usable weapons once the held one has been broken for a while.
  void SetEventWeaponChangeHelpIsShow(bool isShow) { eventWeaponChangeHelpIsShow_ = isShow; }
  Vec3 OffsetVextor3SkillChangeWeapon(
      int sIndex) const;  // the world position of that slot's hint; zero without the slot

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDisable() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<UIBattleSkill>& type);

 private:
  using View = UIBattleSkillViewSkill;

  static bool IsHeroAlive();
  static float& Cooldown();
  View* SlotOf(const std::vector<std::string>& sArg);  // null if there is none

  void initView();
  void AddSlots();
  void AddSectors();
  bool IsRound() const;
  void LayOut(float seconds);
  void PlaceSlot(const View& view, int place, int count, float seconds) const;
  void AddAttackEcho();
  void skillJoystickReleaseHD(View& view, std::optional<Vec3> aimedPoint);

  void skillJoystickWeaponHD(View& view) { SwitchWeapon(view, true); }
  void SwitchWeapon(View& view, bool isReal);
  void RefuseSwitch(const View& view) const;
  void ShowHeldWeapon(const View& view) const;
  void eventWeaponChangeHelp();
  void PlaceHints();
  Vec3 HintPosition(const View& view) const;

  static inline Ref<UIBattleSkill> instance_;

  std::vector<View> skill_;       // by slot; filled once, so that pointers into it stay valid
  View* skillCurrent_ = nullptr;  // whose weapon the hero holds
  std::unique_ptr<UIBattleSkillViewSkillJoystick> skillJoystick_;
  std::unique_ptr<UIBattleSkillViewDurabilityRound> skillDurabilityRound_;  // null without a dial

  Ref<SceneObject> attackButton_, weaponViewSelect_;
  std::vector<Ref<engine::Widget>> durabilitySelectRoundList_;
  Vec3 initViewSkillPostion_{0}, initViewDurabilityPostion_{0};
  std::vector<Ref<SceneObject>> btnAtkMouseDownEffect_;  // oldest first

  float eventWeaponChangeHelpTime_ = 0;
  bool eventWeaponChangeHelpIsShow_ = true;
  std::vector<Ref<SceneObject>> eventWeaponChangeHelpView_;
};

}  // namespace Tolvane
