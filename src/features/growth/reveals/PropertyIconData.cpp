#include "features/growth/reveals/PropertyIconData.h"

#include "engine/core/Services.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::UITool;

namespace {

constexpr const char* kAttributeNames[] = {"生命值",   "物理攻击力",   "魔法攻击力",   "物理防御力",   "魔法防御力",
                                           "命中",     "闪避",         "忽视物理防御", "忽视魔法防御", "物理暴击",
                                           "魔法暴击", "物理暴击倍值", "魔法暴击倍值"};
constexpr const char* kVoiceName = "解锁语音";

}  // namespace

PropertyIconData& PropertyIconData::GetInstance() { return engine::Services::Get<PropertyIconData>(); }

PropertyIconData& PropertyIconData::GetSpriteForProperty(int kind) {
  const bool isAttribute = kind >= 1 && kind <= std::ssize(kAttributeNames);
  sprite_name =
      isAttribute ? UITool::GetAttributeIcon(kind, "Attribute_Icon_", "_01") : std::string("Attribute_Icon_Voice_01");
  property_label = StaticText(isAttribute ? kAttributeNames[kind - 1] : kVoiceName) + StaticText("：");
  return *this;
}

void PropertyAdvanceItem::SetInfo(int kind, const std::string& text) {
  SetSpriteName(icon, UIUtil::ShowActivitySpriteName(kind));
  SetText(value, text);
}

void PropertyAdvanceItem::Describe(engine::TypeInfo<PropertyAdvanceItem>& type) { FIELDS(icon, value); }

}  // namespace Tolvane
