// One line of the mission list of a battle's settlement.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

struct SUT_ItemData : UIDataBase {
  SUT_ItemData(std::string desc, bool isClear) : isClear(isClear), desc(std::move(desc)) {}

  bool isClear;
  std::string desc;
};

class SUT_Item : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> desc;

  static void Describe(engine::TypeInfo<SUT_Item>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
