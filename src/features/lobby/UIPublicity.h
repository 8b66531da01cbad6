// The board of published tables, such as the odds of the draws.
#pragma once

#include <string>
#include <vector>

#include "config/ManagerCsv.h"
#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

// Each page has a tab, and its rows in the table Publicity. A row without a text ends a table; the next one begins a
// table with columns of its own.
//
//   UIPublicity::ShowPublicty(2, {1, 2}, {"Lighthouse", "Stars"});  // two pages, the second one open
class UIPublicity : public GUtilUISuper {
 public:
  static void ShowPublicty(int sID, std::vector<int> sIDList, std::vector<std::string> sNameList);

  void btnMenu(const std::vector<std::string>& sArg);  // the id of a page
  void btnBack() { animClose(); }
  Function BackAction() override { return {this, &UIPublicity::btnBack}; }

  std::vector<int> mIDList;
  std::vector<std::string> mNameList;  // keys of static texts
  int mID = 0;                         // of the page on show

  void Start() override;
  void Update() override;  // lays out one row
  static void Describe(engine::TypeInfo<UIPublicity>& type);

 private:
  // A text with the places that it covers. An empty place continues the one to its left, and "&-" the one above.
  struct Cell {
    size_t row = 0;   // the first one
    int columns = 1;  // in that row
    Ref<engine::Label> label;
    Color color;
  };
  using CellPtr = std::shared_ptr<Cell>;

  void initView();
  Ref<SceneObject> TabOf(int id) const;  // null without a page of that id
  void MarkTab(int id, bool isChosen);
  void clearView();

  Vec2 At(float x, float y) const { return {initPosition_.x + x, initPosition_.y + y}; }
  int ColumnWidth() const { return initWidth_ / tableMaxCol_; }
  void BeginTable();
  void LayOutRow(const ManagerCsv::PublicityRow& row);
  CellPtr CellAt(const ManagerCsv::PublicityRow& row, int column, const std::vector<CellPtr>& left);
  CellPtr NewCell(const ManagerCsv::PublicityRow& row, const std::string& text);
  int FitLabels(const std::vector<CellPtr>& cells) const;
  void PlaceLabels(const std::vector<CellPtr>& cells, int height, const std::string& anchor);
  void DrawBands(const std::vector<CellPtr>& cells, int height);

  // What is shown is used again for the next page.
  template <class T>
  struct Pool {
    Ref<T> source;
    std::vector<Ref<T>> all;
    size_t used = 0;

    Ref<T> Take();
    void HideAll();
  };
  Pool<engine::Sprite> bands_;
  Pool<engine::Label> labels_;

  Vec2 initPosition_;  // the top left corner of the table area
  int initWidth_ = 0;
  std::vector<ManagerCsv::PublicityRow> lineDataCsv_;
  size_t lineIndex_ = 0;       // of the next row
  int lineHeight_ = 0;         // laid out so far
  int tableMaxCol_ = 0;        // of the present table; 0 before it begins
  Ref<engine::Sprite> frame_;  // behind the bands, so that it shows as lines between them
  std::vector<CellPtr> above_;
};

}  // namespace Tolvane
