#include "features/lobby/UIPublicity.h"

#include "engine/base/Text.h"
#include "engine/render/Palette.h"
#include "engine/ui/ScrollView.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace ScreenTools;

namespace {

constexpr const char* kTabs = "TopLeft";
constexpr const char* kScroll = "Center/scrollIconView";
constexpr int kTabSpacing = 110;
constexpr int kColumns = 11;  // of the table, "arg0" to "arg10"
constexpr int kLine = 2;      // units, as the next ones
constexpr int kMargin = 11, kLowestRow = 40;
constexpr Color kBands[] = {Kit::kPanel, Kit::kNight};  // by turns

std::string TabName(int id) { return "btnMenu_" + std::to_string(id); }

std::string TextIn(const ManagerCsv::PublicityRow& row, const std::string& column) {
  const std::string* text = row.Find(column);
  return text ? *text : "";
}
std::string TextIn(const ManagerCsv::PublicityRow& row, int column) {
  return TextIn(row, "arg" + std::to_string(column));
}

int ColumnsOf(const ManagerCsv::PublicityRow& row) {  // up to its last text; 0 ends a table
  int columns = kColumns;
  while (columns > 0 && TextIn(row, columns - 1).empty()) --columns;
  return columns;
}

}  // namespace

void UIPublicity::ShowPublicty(int sID, std::vector<int> sIDList, std::vector<std::string> sNameList) {
  const Ref<UIPublicity> board = show<UIPublicity>("UIPublicity");
  if (!board) return;
  board->mID = sID;
  board->mIDList = std::move(sIDList);
  board->mNameList = std::move(sNameList);
}

void UIPublicity::Start() {
  initView();
  GUtilUISuper::Start();  // wires the tabs too
  btnMenu({std::to_string(mID)});
  Owner()->FindChild(kTabs)->GetInParents<engine::ScrollView>()->ScrollTo(TabOf(mID));
}

// The pages

void UIPublicity::initView() {
  const Ref<SceneObject> view = Owner()->FindChild(kScroll);
  bands_.source = view->FindChild("line")->Get<engine::Sprite>();
  labels_.source = view->FindChild("label")->Get<engine::Label>();
  initPosition_ = PositionOf(bands_.source);
  initWidth_ = bands_.source->Width();
  Hide(bands_.source);
  Hide(labels_.source);

  const Ref<SceneObject> source = Owner()->FindChild(kTabs)->FindChild("menu");
  for (size_t i = 0; i < mIDList.size(); ++i) {
    if (TabOf(mIDList[i])) continue;
    const Ref<SceneObject> tab = cloneObject(source, TabName(mIDList[i]));
    tab->SetLocalPosition(source->LocalPosition() - Vec3(0, kTabSpacing * static_cast<int>(i), 0));
    SetText(Child<engine::Label>(tab, "labelNameCh"), i < mNameList.size() ? StaticText(mNameList[i]) : "");
  }
  Hide(source);
}

void UIPublicity::btnMenu(const std::vector<std::string>& sArg) {
  const auto id = sArg.empty() ? std::nullopt : engine::Text::ToInt(sArg[0]);
  if (!id) return;
  MarkTab(mID, false);
  MarkTab(*id, true);
  mID = *id;
  lineDataCsv_ = GameTables().GetPublicityMath(mID);
  clearView();
}

Ref<SceneObject> UIPublicity::TabOf(int id) const { return Child(Owner()->FindChild(kTabs), TabName(id)); }

void UIPublicity::MarkTab(int id, bool isChosen) {
  if (const Ref<SceneObject> tab = TabOf(id)) tab->Get<ButtonEx>()->SetIsEnabled(!isChosen);
}

void UIPublicity::clearView() {
  Owner()->FindChild(kScroll)->Get<engine::ScrollView>()->ResetPosition();
  bands_.HideAll();
  labels_.HideAll();
  lineIndex_ = 0;
  lineHeight_ = tableMaxCol_ = 0;
  above_.clear();
}

template <class T>
Ref<T> UIPublicity::Pool<T>::Take() {
  if (used == all.size()) all.push_back(engine::AddChild(source->Owner()->Parent(), source));
  const Ref<T> taken = all[used++];
  Show(taken);
  return taken;
}

template <class T>
void UIPublicity::Pool<T>::HideAll() {
  for (const Ref<T>& each : all) Hide(each);
  used = 0;
}

// The tables

void UIPublicity::Update() {
  if (lineIndex_ >= lineDataCsv_.size()) return;
  if (ColumnsOf(lineDataCsv_[lineIndex_]) > 0) {
    if (tableMaxCol_ == 0) BeginTable();
    LayOutRow(lineDataCsv_[lineIndex_]);
  } else {
    tableMaxCol_ = 0;
    lineHeight_ += kLowestRow;
  }
  ++lineIndex_;
}

void UIPublicity::BeginTable() {
  for (size_t i = lineIndex_; i < lineDataCsv_.size(); ++i) {
    const int columns = ColumnsOf(lineDataCsv_[i]);
    if (columns == 0) break;
    tableMaxCol_ = std::max(tableMaxCol_, columns);
  }
  above_.assign(tableMaxCol_, nullptr);
  frame_ = bands_.Take();
  frame_->SetTint(Kit::kLine);
  frame_->SetDepth(0);
  Place(frame_, At(0, -lineHeight_));
  SetSize(frame_, ColumnWidth() * tableMaxCol_ + kLine, kLine);
}

void UIPublicity::LayOutRow(const ManagerCsv::PublicityRow& row) {
  std::vector<CellPtr> cells;
  for (int column = 0; column < tableMaxCol_; ++column) cells.push_back(CellAt(row, column, cells));
  const int height = FitLabels(cells);
  PlaceLabels(cells, height, TextIn(row, "anchor"));
  DrawBands(cells, height);
  frame_->SetHeight(frame_->Height() + height);
  lineHeight_ += height;
  above_ = std::move(cells);
}

UIPublicity::CellPtr UIPublicity::CellAt(const ManagerCsv::PublicityRow& row, int column,
                                         const std::vector<CellPtr>& left) {
  const std::string text = TextIn(row, column);
  if (text == "&-") return above_[column];
  if (!text.empty()) return NewCell(row, text);
  const CellPtr neighbour = column > 0 ? left.back() : nullptr;
  if (!neighbour) return nullptr;
  if (neighbour == above_[column - 1]) return above_[column];
  ++neighbour->columns;
  return neighbour;
}

UIPublicity::CellPtr UIPublicity::NewCell(const ManagerCsv::PublicityRow& row, const std::string& text) {
  const CellPtr cell = std::make_shared<Cell>();
  cell->row = lineIndex_;
  cell->color = engine::Palette::Parse(TextIn(row, "color")).value_or(kBands[lineIndex_ % 2]);
  cell->label = labels_.Take();
  cell->label->SetText(StaticText(GameTables().GetNameByCN(text)));
  return cell;
}

// Returns the height of the row.
int UIPublicity::FitLabels(const std::vector<CellPtr>& cells) const {
  int height = kLowestRow;
  for (const CellPtr& cell : cells) {
    if (!cell || cell->row != lineIndex_) continue;
    cell->label->SetWidth(cell->columns * ColumnWidth() - 2 * kMargin);
    height = std::max(height, cell->label->Height() + 2 * kMargin);
  }
  return height;
}

// A text stands in the middle of all rows that its cell covers.
void UIPublicity::PlaceLabels(const std::vector<CellPtr>& cells, int height, const std::string& anchor) {
  for (int column = 0; column < tableMaxCol_; ++column) {
    const CellPtr& cell = cells[column];
    if (!cell || (column > 0 && cells[column - 1] == cell)) continue;
    const Ref<engine::Label>& label = cell->label;
    if (cell->row != lineIndex_) {
      Place(label, PositionOf(label) - Vec2(0, height / 2.0f));
      continue;
    }
    label->SetAlign(anchor == "center"  ? engine::Alignment::Center
                    : anchor == "right" ? engine::Alignment::Right
                                        : engine::Alignment::Left);
    Place(label, At((column + cell->columns / 2.0f) * ColumnWidth(), -lineHeight_ - height / 2.0f));
  }
}

// One for each place. It covers the line to a neighbour of the same cell.
void UIPublicity::DrawBands(const std::vector<CellPtr>& cells, int height) {
  const int width = ColumnWidth();
  for (int column = 0; column < tableMaxCol_; ++column) {
    if (!cells[column]) continue;
    const int left = column > 0 && cells[column - 1] == cells[column] ? 0 : kLine;
    const int top = above_[column] == cells[column] ? 0 : kLine;
    const Ref<engine::Sprite> band = bands_.Take();
    band->SetTint(cells[column]->color);
    band->SetDepth(1);
    Place(band, At(column * width + left, -lineHeight_ - top));
    SetSize(band, width - left, height - top);
  }
}

void UIPublicity::Describe(engine::TypeInfo<UIPublicity>& type) { METHODS(btnMenu, btnBack); }

}  // namespace Tolvane
