// The parts of a resource's detail that have widgets only. Nothing opens them.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

struct RESP_PropItemData : UIDataBase {};

class RESP_PropItem : public UIPanelSingle {
 public:
  Ref<engine::Label> nameLabel;
  Ref<engine::Sprite> bar;

  static void Describe(engine::TypeInfo<RESP_PropItem>& type) { FIELDS(nameLabel, bar); }
};

struct RESP_DetailData : UIDataBase {};

class RESP_Detail : public UIPanelSingle {
 public:
  Ref<engine::Label> nameLabel, descLabel;
  std::vector<Ref<RESP_PropItem>> items;

  static void Describe(engine::TypeInfo<RESP_Detail>& type) { FIELDS(nameLabel, descLabel, items); }
};

}  // namespace Tolvane::Mirel::View::Panel
