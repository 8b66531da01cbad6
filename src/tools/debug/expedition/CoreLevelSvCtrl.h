// The servants of the developers' expedition: who takes part, and what they have reached.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "tools/debug/battle/SvAdjGroupSlot.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableSingleServant;
}
namespace Tolvane::Mirel::View::Panel {
class SelectCardsController;
}

namespace Tolvane {

// The level of the simulated player, from 25 to 50.
class RoleLvAdjSlot : public engine::Component {
 public:
  void show(int lv);
  void reset() { roleLv.Reset(); }
  int GetRoleLv() const { return roleLv; }
  void roleLvAdd() { Step(1); }
  void roleLvSub() { Step(-1); }
  bool isDirty() const { return roleLv.IsDirty(); }

  AdjustedValue roleLv{25, 50, 25};
  Ref<engine::Label> roleLvValLabel;
  Ref<ButtonEx> roleLvAddBtn, roleLvSubBtn;

  void Awake() override;
  static void Describe(engine::TypeInfo<RoleLvAdjSlot>& type);

 private:
  void Step(int by);
};

// Stands beside the ordinary team screen, with a slot for each of its four places. While anything in them differs from
// what the designers' tables say, it offers to send the simulated team to the server.
class CoreLevelSvCtrl : public engine::Component {
 public:
  static constexpr int pickedMaxNum = 4;
  static Ref<CoreLevelSvCtrl> GetInstance();  // the latest one

  void FillData();  // after each answer of the server
  int GetLimitedHP() const;
  void updateRoleHP();
  void ClearAllSVEnergy();
  void SetSelect(std::span<const int64_t> weapons, std::span<const int64_t> cads);  // from the team screen
  void SetSelect();                                                                 // the same team again
  void CheckSvAdjDirty();
  void OnUpdateDataBtnClick();
  std::vector<Ref<SvAdjGroupSlot>> AdjustSlots() const;

  // Nothing calls these
  void OnCancelPickedSvClick(Ref<SceneObject> canceledSVSlot);
  int GetNextAvailablePickSlotIdx() const;  // -1: none
  static std::string GetWeaponType(int num);
  static int GetEqLevel(const Mirel::Data::Entity::ObservableSingleServant& svBasic);
  static std::string prepareSvUpdateStr(int star, int rank, int lv, int eq);

  Ref<SceneObject> servant;  // a template
  Ref<Mirel::View::Panel::SelectCardsController> svPickup;
  Ref<SceneObject> svAdjSlots;  // its children are the slots
  Ref<ButtonEx> updateDataBtn;
  Ref<RoleLvAdjSlot> roleLvAdjSlot;
  Ref<engine::Label> roleHPValLabel;
  int pickedNum = 0;
  std::array<int64_t, pickedMaxNum> sidUsingArr{}, weaponIdUsingArr{};  // by place; 0: empty
  std::array<int, pickedMaxNum> indexUsingArr{-1, -1, -1, -1};          // into `hpArr`
  std::vector<int> hpArr;                                               // of the player's servants
  int limitedHP = 0;

  void Awake() override { current_ = this; }
  void Start() override;
  static void Describe(engine::TypeInfo<CoreLevelSvCtrl>& type);

 private:
  void Fill(int place);
  static inline Ref<CoreLevelSvCtrl> current_;
};

}  // namespace Tolvane
