// Chooses the order of a list: of the guilds, or of the servants for hire in team selection.
#pragma once

#include "core/Function.h"

namespace Tolvane {

class SelectSortingControl : public engine::Component {
 public:
  enum class panels { requestPanel, selectMercenaryPanel };
  enum class SortGuild { Default, Fighting, Number };
  enum class SortSelectMercenary { Default, Level, Id, Fighting };

  void Init();  // back to the first order; the list is not asked to follow
  void Select(int index);

  panels currentPanel = panels::requestPanel;
  SortGuild currentSort = SortGuild::Default;
  SortSelectMercenary currentSortSelect = SortSelectMercenary::Default;
  Ref<engine::PopupList> list;
  Function onSortMercenaries;  // their list sets it, and redraws itself then

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectSortingControl>& type);

 private:
  void Take(int index);
};

}  // namespace Tolvane
