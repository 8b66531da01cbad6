// One attribute with its icon and value, in the attribute lists of the growth screens.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

struct PropItemData : UIDataBase {
  PropItemData(int64_t id, float value);  // the id of the attribute, which gives its name and icon

  std::string name;
  float value;
  std::string icon;  // a sprite name

  static void Describe(engine::TypeInfo<PropItemData>& type);
};

// A list of them fills a UIPanelSingleContainer; a single one takes its record by SetData.
class PropItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> propName, propValue;
  Ref<engine::Sprite> icon;
  std::string valuePrefix;  // such as "+"
  std::shared_ptr<PropItemData> pData;

  static void Describe(engine::TypeInfo<PropItem>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
