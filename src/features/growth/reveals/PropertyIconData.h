// The icons and names of the attributes, and the small row that shows one bonus.
#pragma once

#include <string>

#include "core/Function.h"

namespace Tolvane {

//   const PropertyIconData& health = PropertyIconData::GetInstance().GetSpriteForProperty(1);
//   icon->SetSpriteName(health.sprite_name);
struct PropertyIconData {
  PropertyIconData() = default;
  PropertyIconData(std::string sprite_name, std::string property_label)
      : sprite_name(std::move(sprite_name)), property_label(std::move(property_label)) {}

  static PropertyIconData& GetInstance();
  // The kinds of the tables, from 1 to 13; any other stands for a voice line that is unlocked. Fills this record, so
  // read it before the next call.
  PropertyIconData& GetSpriteForProperty(int kind);

  std::string sprite_name;
  std::string property_label;  // ends with a colon
};

class PropertyAdvanceItem : public engine::Component {
 public:
  void SetInfo(int kind, const std::string& text);  // kinds 1 to 5; others have no icon

  Ref<engine::Sprite> icon;
  Ref<engine::Label> value;

  static void Describe(engine::TypeInfo<PropertyAdvanceItem>& type);
};

}  // namespace Tolvane
