// The kinds that change a unit's attributes, speeds and attack intervals.
#pragma once

#include <array>

#include "battle/buffs/BuffEntity.h"

namespace Tolvane {

struct PropertiesVO;

// Changes up to three attributes in step with its layers.
class BuffAttribute : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_ATTIBUTE;
  static constexpr int TYPE_ADD = 1;
  static constexpr int TYPE_MULTY = 2;  // layers combine like independent chances; any type but 1 counts as this

 private:
  struct Change {
    int OAttrIndex = 0;   // the attribute that changes; 0 is none
    int tag = 0;          // the condition under which it is written; 0 is its base value
    int OBAttrIndex = 0;  // for each layer, a share `AttrMP` of this attribute ...
    float AttrMP = 0;
    float AttrMV = 0;   // ... plus this amount
    float MAttrMV = 0;  // a bound on that sum: a floor if negative, a ceiling if positive
    float added = 0;    // all that the buff has added so far
  };

  void OnStart() override;
  void AfterInit(int before, int after) override;
  void GiveBack() override;
  Change ReadChange(int firstArgument) const;
  float DoAddMethod(const Change& change, float layersAdded) const;  // both return what to add to the attribute
  float DoMutiplyMethod(const Change& change, float before, float layersAdded) const;

  int type_ = 0;
  std::array<Change, 3> changes_;
};

// Adds to one attribute of its unit an amount gathered, at the start, from the attributes of other units.
class BuffAbsorbProperty : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_ATTRIBUTE_ABSORB;
  float val = 0;

 private:
  void OnStart() override;
  void GiveBack() override;
  float AmountFrom(const PropertiesVO& attributes) const;

  int indexSelf_ = 0, conditionSelf_ = 0;
};

// Adds a rate to one of the unit's speed multipliers.
class BuffSpeedChange : public BuffEntity {
 protected:
  virtual void AddToSpeed(float amount) = 0;
  void OnStart() override;
  void GiveBack() override { Apply(0); }

  bool isPerLayer_ = true;

 private:
  void AfterInit(int before, int after) override;
  void Apply(float amount);

  float rate_ = 0;
  float applied_ = 0;
};

class BuffSpeedChangeMove : public BuffSpeedChange {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_SPEED_MOVE;

 private:
  void OnStart() override;
  void AddToSpeed(float amount) override;
};

class BuffSpeedChangeAttack : public BuffSpeedChange {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_SPEED_ATTACK;
  void OnOutliveUnit() override { GiveBack(); }  // death resets this speed, so later there is nothing to take back

 private:
  void AddToSpeed(float amount) override;
};

// Stops the unit's time. Not counted: the first such buff to go starts it again.
class BuffSpeedPause : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_SPEED_PAUSE;

 private:
  void OnStart() override;
  void GiveBack() override;
};

// Changes a monster's attack intervals. The change outlasts the buff.
class BuffModifyAtkInterval : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_CHANGE_INTERNAL;

 private:
  void OnStart() override;
};

}  // namespace Tolvane
