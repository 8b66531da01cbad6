#include "features/shop/screen/ShopTabs.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvShopBigSet.h"
#include "config/TypeCsvShopStructure.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "features/shop/goods/UIShopItemData.h"
#include "features/shop/screen/ShopStock.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/ShopData.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using Layout = UIShopItemData::Layout;

std::string CaptionOf(int64_t text, int64_t id) {
  const std::string& caption = GameTables().GetName(text);
  return caption.empty() ? fmt::format("ID : {}", id) : caption;
}

const char* GlyphOf(int64_t bigSet) {
  switch (UIShopItemData::LayoutOf(bigSet)) {
    case Layout::Diamond:
      return "glyph_diamond";
    case Layout::Bag:
      return "glyph_gift";
    case Layout::Currency:
      return "glyph_puzzle";
    default:
      return "glyph_store";
  }
}

}  // namespace

void ShopTabs::Awake() {
  menu_.item = _btnMenuItem;
  menuSub_.item = _btnMenuSubItem;
  Hide(_btnMenuItem);
  Hide(_btnMenuSubItem);
}

// Both rows

Ref<ButtonEx> ShopTabs::Row::Add(const std::string& objectName, const std::string& text) {
  const Ref<SceneObject> copy = engine::AddChild(item->Owner()->Parent(), item->Owner());
  copy->SetName(objectName);
  copy->SetActive(true);
  tabs.push_back(copy->Get<ButtonEx>());
  tabs.back()->SetBtnName(text);
  return tabs.back();
}

void ShopTabs::Row::Choose(Ref<ButtonEx> tab) {
  if (chosen) chosen->SetIsEnabled(true);
  chosen = tab;
  if (!chosen) return;
  chosen->SetIsEnabled(false);
  chosen->Owner()->Get<engine::Toggle>()->SetValue(true);
}

// With the chosen tab in view.
void ShopTabs::Row::LayOut() {
  const Ref<SceneObject> grid = item->Owner()->Parent();
  grid->Get<engine::Grid>()->Reposition();
  grid->GetInParents<engine::ScrollView>()->ScrollTo(chosen ? chosen->Owner() : nullptr);
}

void ShopTabs::Row::Clear() {
  for (const Ref<ButtonEx>& tab : tabs) {
    Hide(tab);  // gives its place in the grid free at once
    engine::Destroy(tab->Owner());
  }
  tabs.clear();
  chosen = nullptr;
}

// Kinds

void ShopTabs::DrawButton(const ShopData& data) {
  menu_.Clear();
  menuSub_.Clear();
  const TypeCsvShopStructure* row = data.CsvShopStructure();
  const std::vector<Kind> kinds = row ? ReadStructure(*row) : std::vector<Kind>();
  if (kinds.empty()) return;

  const auto holdsTarget = [&](const Kind& kind) { return std::ranges::count(kind.bigSets, data.TargetShopArgu) > 0; };
  const auto found = std::ranges::find_if(kinds, holdsTarget);
  const auto chosen = found == kinds.end() ? kinds.begin() : found;
  if (row->structure.size() > 1) {
    for (const Kind& kind : kinds) {
      const Ref<ButtonEx> tab = menu_.Add(fmt::format("menu_{}", kind.name), CaptionOf(kind.name, kind.name));
      SetSpriteName(Child<engine::Sprite>(tab->Owner(), "glyph"), GlyphOf(kind.bigSets.front()));
      OnClick(tab, {this, [this, tab, kind] {
                      menu_.Choose(tab);
                      OpenKind(kind);
                    }});
    }
    menu_.Choose(menu_.tabs[chosen - kinds.begin()]);
    menu_.LayOut();
  }
  DrawButtonSub(BigSetsOf(*chosen), data.TargetShopArgu);
}

// Each entry is the text of a tab, followed by its big sets.
std::vector<ShopTabs::Kind> ShopTabs::ReadStructure(const TypeCsvShopStructure& row) {
  std::vector<Kind> kinds;
  for (const std::vector<std::string>& entry : row.structure) {
    Kind kind;
    for (const std::string& text : entry) {
      const std::optional<int64_t> number = engine::Text::ToInt64(text);
      if (!number)
        UtilLog::LogError("the shop structure {} has no number in {}", row.ID, text);
      else if (&text == &entry.front())
        kind.name = *number;
      else
        kind.bigSets.push_back(*number);
    }
    if (!kind.bigSets.empty()) kinds.push_back(std::move(kind));
  }
  return kinds;
}

// Opens its first big set, unless that has no tab.
void ShopTabs::OpenKind(const Kind& kind) {
  const std::vector<int64_t> bigSets = BigSetsOf(kind);
  const int64_t first = kind.bigSets.front();
  const int64_t opened = bigSets.empty() || std::ranges::count(bigSets, first) > 0 ? first : bigSets.front();
  onChoose(opened);
  DrawButtonSub(bigSets, opened);
}

// Big sets

std::vector<int64_t> ShopTabs::BigSetsOf(const Kind& kind) {
  if (kind.bigSets.size() < 2) return {};  // the kind's own tab is enough
  std::vector<int64_t> inStock, soldOut;
  for (const int64_t bigSet : kind.bigSets) {
    if (!GameTables().GetShopBigSet(bigSet) || ShopStock::IsNull(bigSet)) continue;
    (ShopStock::IsSellOut(bigSet) ? soldOut : inStock).push_back(bigSet);
  }
  inStock.insert(inStock.end(), soldOut.rbegin(), soldOut.rend());
  return inStock;
}

void ShopTabs::DrawButtonSub(const std::vector<int64_t>& bigSets, int64_t chosen) {
  menuSub_.Clear();
  for (const int64_t bigSet : bigSets) {
    const int64_t name = GameTables().GetShopBigSet(bigSet)->name;
    const Ref<ButtonEx> tab = menuSub_.Add(fmt::format("menuSub_{}", bigSet), CaptionOf(name, bigSet));
    OnClick(tab, {this, [this, tab, bigSet] {
                    menuSub_.Choose(tab);
                    onChoose(bigSet);
                  }});
    if (bigSet == chosen) menuSub_.Choose(tab);
  }
  menuSub_.LayOut();
}

void ShopTabs::Describe(engine::TypeInfo<ShopTabs>& type) { FIELDS(_btnMenuItem, _btnMenuSubItem); }

}  // namespace Tolvane::Mirel::View::Panel
