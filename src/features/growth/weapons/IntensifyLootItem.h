// A material of the panel that strengthens weapons: a tap or a long press takes more of it.
#pragma once

#include "ui/framework/buttons/PressButtons.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class Article;
struct ArticleData;

// Its id is that of an item or of equipment.
struct IntensifyLootItemData : UIDataBase {
  IntensifyLootItemData(int64_t id, int countAll);

  int sequence = 0;  // greater ones go first
  int exp = 0;       // of each piece
  int countAll;      // in the bag
  int countSelect = 0;
  std::shared_ptr<ArticleData> article;
};

class IntensifyLootItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void Increase(int count);
  void Decrease(int count);
  void IncreaseButtonClick() { Increase(1); }
  void DecreaseButtonClick() { Decrease(1); }

  Ref<SceneObject> selectIcon;  // the mark of a chosen one, which gives a piece back
  Ref<engine::Label> countLabel, expLabel;
  Ref<Article> acticle;
  Ref<ButtonEx> button;
  Ref<OnLongPressButton> IncreaseButton, decreaseButton;
  std::shared_ptr<IntensifyLootItemData> intensifyLootItemData;

  void Awake() override;
  static void Describe(engine::TypeInfo<IntensifyLootItem>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
