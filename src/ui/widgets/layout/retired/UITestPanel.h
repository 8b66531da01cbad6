// For developers: fills a pooled grid with random items each time the space bar is released.
#pragma once

namespace Tolvane::Mirel::View::Panel {

class UIResSpriteExGrid;

class UITestPanel : public engine::Component {
 public:
  void Fill();

  void Awake() override;
  void Update() override;

 private:
  Ref<UIResSpriteExGrid> grid_;
};

}  // namespace Tolvane::Mirel::View::Panel
