// What a unit of a battle is capable of.
#pragma once

namespace Tolvane {

class PropertyValue {
 public:
  float GetValue(int) const { return basic_; }  // under a condition; 0: none
  void SetBasicValue(float value) { basic_ = value; }

 private:
  float basic_ = 0;
};

struct PropertiesVO {
  PropertyValue BHP;  // full hit points
};

}  // namespace Tolvane
