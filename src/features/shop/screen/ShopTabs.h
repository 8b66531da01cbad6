// The tabs of the shop screen: kinds of shops at the side, and above the goods the big sets of the chosen kind.
#pragma once

#include "config/RowTypes.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

struct ShopData;

// A row of ShopStructure lists them. Big sets without goods get no tab, and sold-out ones stand last.
class ShopTabs : public engine::Component {
 public:
  void DrawButton(const ShopData& data);  // with its big set chosen
  Delegate<void(int64_t bigSet)> onChoose;

  // Copied for each tab. The grids around them arrange the copies.
  Ref<ButtonEx> _btnMenuItem, _btnMenuSubItem;

  void Awake() override;
  static void Describe(engine::TypeInfo<ShopTabs>& type);

 private:
  struct Kind {
    int64_t name = 0;
    std::vector<int64_t> bigSets;
  };
  struct Row {
    Ref<ButtonEx> Add(const std::string& objectName, const std::string& text);
    void Choose(Ref<ButtonEx> tab);
    void LayOut();
    void Clear();

    Ref<ButtonEx> item;
    std::vector<Ref<ButtonEx>> tabs;
    Ref<ButtonEx> chosen;
  };

  static std::vector<Kind> ReadStructure(const TypeCsvShopStructure& row);
  void OpenKind(const Kind& kind);
  static std::vector<int64_t> BigSetsOf(const Kind& kind);
  void DrawButtonSub(const std::vector<int64_t>& bigSets, int64_t chosen);

  Row menu_, menuSub_;
};

}  // namespace Tolvane::Mirel::View::Panel
