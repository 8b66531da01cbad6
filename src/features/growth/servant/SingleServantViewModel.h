// The servant that the player looks at and develops.
#pragma once

#include <array>

#include "engine/viewmodel/ViewModel.h"
#include "model/bag/UseItemArgus.h"

namespace Tolvane {

class ServantMainInfo;
class ServantPropertyInfo;
class Spell;

// Whoever assigns ServantCardID gets the whole state of that servant, and from then on each change of it:
//   auto shown = engine::ViewModelContainer::Current().Find<SingleServantViewModel>();
//   shown->ServantCardID = id;
//   shown->UseEuip(3);  // puts on what belongs into the third slot
// The commands change the player's record at once and then tell the server. What the rules refuse changes nothing.
class SingleServantViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "SingleServant";
  template <class T>
  using Property = engine::Property<T>;
  using SpellPtr = std::shared_ptr<Spell>;

  Property<int64_t> ServantCardID{this, "ServantCardID"};  // 0: none yet
  Property<int> Lv{this, "Lv"};
  Property<int64_t> Exp{this, "Exp"};  // within the level
  Property<int64_t> FavLv{this, "FavLv"};
  Property<int64_t> FavExp{this, "FavExp"};
  Property<int> Rank{this, "Rank"};
  Property<int> Star{this, "Star"};
  Property<int> SpellActiveLevel{this, "SpellActiveLevel"};
  Property<int> SpellPassiveLevel1{this, "SpellPassiveLevel1"};
  Property<int> SpellPassiveLevel2{this, "SpellPassiveLevel2"};
  Property<int> SpellPassiveLevel3{this, "SpellPassiveLevel3"};

  Property<bool> equip1canUse{this, "equip1canUse"};  // the slot is empty, and the bag holds what belongs there
  Property<bool> equip2CanUse{this, "equip2CanUse"};
  Property<bool> equip3CanUse{this, "equip3CanUse"};
  Property<bool> equip4CanUse{this, "equip4CanUse"};
  Property<bool> equip5CanUse{this, "equip5CanUse"};
  Property<bool> equip6CanUse{this, "equip6CanUse"};
  Property<int64_t> equip1{this, "equip1"};  // what the slot holds; 0: it is empty
  Property<int64_t> equip2{this, "equip2"};
  Property<int64_t> equip3{this, "equip3"};
  Property<int64_t> equip4{this, "equip4"};
  Property<int64_t> equip5{this, "equip5"};
  Property<int64_t> equip6{this, "equip6"};
  Property<bool> equipCanCompse1{this, "equipCanCompse1"};  // the bag holds the parts of what is missing
  Property<bool> equipCanCompse2{this, "equipCanCompse2"};
  Property<bool> equipCanCompse3{this, "equipCanCompse3"};
  Property<bool> equipCanCompse4{this, "equipCanCompse4"};
  Property<bool> equipCanCompse5{this, "equipCanCompse5"};
  Property<bool> equipCanCompse6{this, "equipCanCompse6"};

  Property<int64_t> ExpLimit{this, "ExpLimit"};  // ends the level
  Property<int> WeaponLv{this, "WeaponLv"};      // all its weapons share it
  Property<bool> Weapon1Unlock{this, "Weapon1Unlock"};
  Property<bool> Weapon2Unlock{this, "Weapon2Unlock"};
  Property<int> Wp1PromoteLv{this, "Wp1PromoteLv"};  // nothing sets the four promote levels
  Property<int> Wp2PromoteLv{this, "Wp2PromoteLv"};
  Property<int> Wp1SpPromoteLv{this, "Wp1SpPromoteLv"};  // of the weapon's spell
  Property<int> Wp2SpPromoteLv{this, "Wp2SpPromoteLv"};

  Property<bool> ShowCanRankup{this, "ShowCanRankup"};
  Property<bool> ShowCanStarUp{this, "ShowCanStarUp"};
  Property<int> CurrentImange{this, "CurrentImange"};  // the serial of the outfit that it wears
  Property<int64_t> FavQuestID{this, "FavQuestID"};
  Property<int> FavQuestStatus{this, "FavQuestStatus"};   // a QUEST_STATUS_
  Property<int> FavQuestMeta{this, "FavQuestMeta"};       // how far the quest has come
  Property<bool> ShowFavRedStar{this, "ShowFavRedStar"};  // the favour reward of an outfit waits
  Property<bool> ShowNewImage{this, "ShowNewImage"};      // the player has not seen one of its outfits

  Property<bool> Weapon3Unlock{this, "Weapon3Unlock"};
  Property<bool> Weapon4Unlock{this, "Weapon4Unlock"};
  Property<int> Wp3PromoteLv{this, "Wp3PromoteLv"};
  Property<int> Wp4PromoteLv{this, "Wp4PromoteLv"};
  Property<int> Wp3SpPromoteLv{this, "Wp3SpPromoteLv"};
  Property<int> Wp4SpPromoteLv{this, "Wp4SpPromoteLv"};

  // The same properties by their place, for code that treats all slots or weapons alike.
  struct EquipSlot {
    Property<int64_t>& equip;
    Property<bool>&canUse, &canCompose;
  };
  struct Weapon {
    Property<bool>& unlock;
    Property<int>& spellPromoteLv;
  };
  std::array<EquipSlot, 6> EquipSlots();
  std::array<Weapon, 4> Weapons();

  engine::Computed<std::shared_ptr<ServantMainInfo>> ServantMainInfoComputedProperty{
      this, "ServantMainInfoComputedProperty", [this] { return MainInfo(); }, {&ServantCardID, &Rank, &Star, &FavLv}};
  // Null for a spell that the servant does not have.
  engine::Computed<SpellPtr> SpellActiveComputedProperty{
      this, "SpellActiveComputedProperty", [this] { return SpellAt(1); }, {&ServantCardID, &SpellActiveLevel}};
  engine::Computed<SpellPtr> SpellPassive1ComputedProperty{
      this, "SpellPassive1ComputedProperty", [this] { return SpellAt(2); }, {&ServantCardID, &SpellPassiveLevel1}};
  engine::Computed<SpellPtr> SpellPassive2ComputedProperty{
      this, "SpellPassive2ComputedProperty", [this] { return SpellAt(3); }, {&ServantCardID, &SpellPassiveLevel2}};
  engine::Computed<SpellPtr> SpellPassive3mputedProperty{
      this, "SpellPassive3mputedProperty", [this] { return SpellAt(4); }, {&ServantCardID, &SpellPassiveLevel3}};
  engine::Computed<bool> EquipInfoComputedProperty{
      this, "EquipInfoComputedProperty", [] { return false; }, {&Rank}};  // always false
  // How strong it is in battle; null while no servant is shown.
  engine::Computed<std::shared_ptr<ServantPropertyInfo>> ServantPropertyComputedProperty{
      this,
      "ServantPropertyComputedProperty",
      [this] { return PropertyInfo(); },
      {&ServantCardID,
       &Lv,
       &FavLv,
       &Rank,
       &Star,
       &SpellActiveLevel,
       &SpellPassiveLevel1,
       &SpellPassiveLevel2,
       &SpellPassiveLevel3,
       &equip1,
       &equip2,
       &equip3,
       &equip4,
       &equip5,
       &equip6,
       &WeaponLv,
       &Weapon1Unlock,
       &Weapon2Unlock,
       &Wp1PromoteLv,
       &Wp2PromoteLv,
       &Wp1SpPromoteLv,
       &Wp2SpPromoteLv,
       &Weapon3Unlock,
       &Weapon4Unlock,
       &Wp3PromoteLv,
       &Wp4PromoteLv,
       &Wp3SpPromoteLv,
       &Wp4SpPromoteLv}};

  engine::Command<> GotoPreServant{this, "GotoPreServant"};  // shows the owned servant before this one
  engine::Command<> GotoNextServant{this, "GotoNextServant"};
  engine::Command<> AddRank{this, "AddRank"};
  engine::Command<int> AddSpellActiveLevel{this, "AddSpellActiveLevel"};  // their argument is ignored
  engine::Command<int> AddSpellPassiveLevel1{this, "AddSpellPassiveLevel1"};
  engine::Command<int> AddSpellPassiveLevel2{this, "AddSpellPassiveLevel2"};
  engine::Command<int> AddSpellPassiveLevel3{this, "AddSpellPassiveLevel3"};  // has no effect
  engine::Command<> EquipAll{this, "EquipAll"};                               // puts on all that the bag holds
  engine::Command<int> UseEuip{this, "UseEuip"};                              // into the slot 1 to 6
  engine::Command<UseItemArgus> AddExp{this, "AddExp"};
  engine::Command<int64_t> ComposeEquip{this, "ComposeEquip"};  // the caller has checked that the bag holds the parts
  engine::Command<int64_t> ComposeEquipOneClick{this, "ComposeEquipOneClick"};  // has no effect
  engine::Command<int> ChangeImage{this, "ChangeImage"};                        // takes the serial of an outfit
  engine::Command<int> ReceiveImageFav{this, "ReceiveImageFav"};                // the favour reward of that outfit
  engine::Command<> FinishFavQuest{this, "FinishFavQuest"};                     // takes the reward of its favour quest

 private:
  std::shared_ptr<ServantMainInfo> MainInfo() const;
  SpellPtr SpellAt(int slot) const;  // one of Spell::Slot
  std::shared_ptr<ServantPropertyInfo> PropertyInfo() const;
};

}  // namespace Tolvane
