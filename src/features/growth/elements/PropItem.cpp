#include "features/growth/elements/PropItem.h"

#include <fmt/format.h>

#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

PropItemData::PropItemData(int64_t id, float value)
    : UIDataBase(id),
      name(UITool::GetAttributeIext(id)),
      value(value),
      icon(UITool::GetAttributeIcon(id, "Attribute_Icon_", "_01")) {}

void PropItemData::Describe(engine::TypeInfo<PropItemData>& type) {
  type.Constructor<int64_t, float>();
  FIELDS(name, value, icon);
}

void PropItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  pData = DataAs<PropItemData>();
  if (!pData) return;
  SetText(propName, pData->name + ":");
  SetText(propValue, fmt::format("{}{:.1f}", valuePrefix, pData->value));
  SetSpriteName(icon, pData->icon);
}

void PropItem::Describe(engine::TypeInfo<PropItem>& type) { FIELDS(propName, propValue, icon, valuePrefix); }

}  // namespace Tolvane::Mirel::View::Panel
