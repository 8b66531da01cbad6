#include "core/GuideEvents.h"

#include "core/EnumName.h"
#include "engine/base/Text.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane::Mirel::Guide::Event {

std::optional<UIEvtType> UIEvtTypeOf(std::string_view name) {
  using engine::Text::Lower;
  const auto* types = engine::TypeRegistry::Instance().FindEnum(typeid(UIEvtType));
  if (!types) return {};
  const std::string wanted = Lower(name);
  for (const auto& [each, number] : types->values) {
    if (Lower(each) == wanted) return static_cast<UIEvtType>(number);
  }
  return {};
}

std::string GuideUIEvent::GetUIEventID() const { return EnumName(evtType) + evtParam; }

}  // namespace Tolvane::Mirel::Guide::Event
