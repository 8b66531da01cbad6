// Knows which cell of a list is chosen.
#pragma once

namespace Tolvane {

//   void TitleItem::Select() {
//     if (const Ref<TitleItem> last = ListChoice::Take(*this)) last->selectBg->SetActive(false);
//     selectBg->SetActive(true);
//   }
//
// A cell's list is the scroll view around it, or else its parent. The first choice puts this component there.
class ListChoice : public engine::Component {
 public:
  // Makes the cell the chosen one, and returns the one before; null if there was none or it is the same.
  template <class Cell>
  static Ref<Cell> Take(Cell& cell) {
    return Replace(cell).template As<Cell>();
  }
  static bool Is(const engine::Component& cell);     // the chosen one
  static void Leave(const engine::Component& cell);  // now none is chosen, if it was that cell

  static void Describe(engine::TypeInfo<ListChoice>& type) {}

 private:
  static Ref<SceneObject> ListOf(const engine::Component& cell);
  static Ref<engine::Component> Replace(engine::Component& cell);

  Ref<engine::Component> chosen_;
};

}  // namespace Tolvane
