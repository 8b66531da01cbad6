// Old templates may still name it beside GetLootsPanel. It does nothing.
#pragma once

namespace Tolvane::Mirel::View::Panel {

struct GetLootsPanelTest : engine::Component {
  int count = 6;
  static void Describe(engine::TypeInfo<GetLootsPanelTest>& type) { FIELDS(count); }
};

}  // namespace Tolvane::Mirel::View::Panel
