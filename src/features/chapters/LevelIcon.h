// A level button of the list-style level screens.
// Incomplete: only the click that its picture forwards.
#pragma once

namespace Tolvane::Mirel::View::Panel {

class LevelIcon : public engine::Component {
 public:
  void OnClick() {}
};

}  // namespace Tolvane::Mirel::View::Panel
