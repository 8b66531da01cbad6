// What the developers' windows are made of: widgets whose sizes follow the screen, a drop-down list, and a table of
// cells.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/math/Shapes.h"
#include "tools/debug/windows/DebugTools.h"

namespace Tolvane {

// A window of 400 x 450 design units takes a fixed share of the screen's width. Widgets take their sizes in these units
// and return what the user has made of their value; two in a row have ImGui::SameLine between them.
struct DebugTools::GUIPlus {
  static constexpr Vec2 GUI_DEV_WinSize{400, 450};
  static float GUI_OVERALL_SCALE();      // pixels in a design unit
  static engine::Rect GUI_WindowRect();  // where windows stand, in pixels from the top left corner
  static void refreshScale();            // makes windows smaller, and moves them to the corner

  static void BeginWindow(const std::string& caption, int windowId);  // ends with ImGui::End
  static bool Button(const std::string& text, int w, int h);          // it was clicked
  static int Toolbar(int selected, std::span<const char* const> texts, int w, int h);
  static bool Toggle(bool value, const std::string& text, int w, int h);
  static void Label(const std::string& text, int w, int h);
  static std::string TextField(const std::string& text, int w, int h);
  static void Space(int p);

  // These ignore a text that is no number.
  static int IntField(const std::string& title, int value);
  static int64_t LongField(const std::string& title, int64_t value);

  class DropDownList {
   public:
    DropDownList(std::string title, std::vector<std::string> texts, int w, int h, int index = 0);
    int DrawField();  // returns the chosen entry
    void DrawList();  // behind all other widgets of the window, so that the open list lies above them

   private:
    std::string title_;
    std::vector<std::string> dataList_;
    float width_, height_;  // in pixels
    int index_;
    bool showDropDown_ = false;
    engine::Rect listRect_;  // on the screen
  };
};

// The lines of a designer's file as cells. A comma always parts two of them.
class DebugTools::CSVModel {
 public:
  static CSVModel& GetInstance();

  // Three header lines, then the rows. A line that begins with a comma ends them; without one there are none.
  void SetData(const std::vector<std::string>& lines);
  int GetCollIdxByName(const std::string& name) const;  // -1 for a column that does not exist
  std::string GetData(int col, int row) const;          // empty outside the table
  int GetLineCount() const { return static_cast<int>(data_.size()); }

  std::vector<std::string> colName, dataType, annotation;

 private:
  std::vector<std::vector<std::string>> data_;  // by row
};

}  // namespace Tolvane
