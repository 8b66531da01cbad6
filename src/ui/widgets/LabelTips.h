// The battle's one-line tip.
// Incomplete: it keeps the text but does not show it.
#pragma once

#include <string>

namespace Tolvane {

class LabelTips : public engine::Component {
 public:
  void Open(std::string tip) { text = std::move(tip); }

  std::string text;
};

}  // namespace Tolvane
