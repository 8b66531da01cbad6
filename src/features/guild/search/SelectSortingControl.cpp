#include "features/guild/search/SelectSortingControl.h"

#include "engine/ui/PopupList.h"
#include "features/guild/search/GuildRequestPanel.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using Mirel::View::Panel::GuildRequestPanel;

namespace {

template <class Sort>
struct Order {
  Sort sort;
  const char* text;
};

constexpr Order<SelectSortingControl::SortGuild> kGuilds[] = {
    {SelectSortingControl::SortGuild::Default, "SelectSortDefult"},
    {SelectSortingControl::SortGuild::Fighting, "SelectSortFighting"},
    {SelectSortingControl::SortGuild::Number, "SelectSortCount"}};

constexpr Order<SelectSortingControl::SortSelectMercenary> kMercenaries[] = {
    {SelectSortingControl::SortSelectMercenary::Default, "SelectSortDefult"},
    {SelectSortingControl::SortSelectMercenary::Fighting, "SelectSortFighting"},
    {SelectSortingControl::SortSelectMercenary::Id, "SelectSortServant"},
    {SelectSortingControl::SortSelectMercenary::Level, "SelectSortLevel"}};

}  // namespace

void SelectSortingControl::Awake() {
  list->Clear();
  const auto add = [this](const auto& orders) {
    for (const auto& each : orders) list->Add(ScreenTools::StaticText(each.text), static_cast<int>(&each - orders));
  };
  currentPanel == panels::requestPanel ? add(kGuilds) : add(kMercenaries);
  Init();
}

void SelectSortingControl::Init() {
  ScreenTools::Show(Owner());
  Take(0);
  list->onChange.Clear();  // nobody has chosen
  list->SetValue(list->Items().front());
  list->onChange.Add({this, [this] { Select(list->Data().As<int>()); }});
}

void SelectSortingControl::Take(int index) {
  if (currentPanel == panels::requestPanel)
    currentSort = kGuilds[index].sort;
  else
    currentSortSelect = kMercenaries[index].sort;
}

void SelectSortingControl::Select(int index) {
  Take(index);
  if (currentPanel == panels::requestPanel)
    GuildRequestPanel::current->ShowPage(1);
  else
    onSortMercenaries();
}

void SelectSortingControl::Describe(engine::TypeInfo<SelectSortingControl>& type) { FIELDS(currentPanel, list); }

}  // namespace Tolvane
