// The board of zone notices: a list of titles beside the text of the chosen one.
#pragma once

#include <memory>

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane::Mirel::Data::Entity {
struct ZoneEntryNotice;
}

namespace Tolvane {

class UIAnnouncement : public GUtilUISuper {
 public:
  void btnMenu(const std::vector<std::string>& sArg);  // the index of a title
  void btnClose();
  Function BackAction() override { return {this, &UIAnnouncement::btnClose}; }
  void animClose() override;

  int openTitle = -1;  // the id of the notice to open with; set it in the frame in which the board is shown

  void Start() override;
  static void Describe(engine::TypeInfo<UIAnnouncement>& type);

 private:
  void MarkTitle(int index, bool isChosen);

  std::vector<std::shared_ptr<Mirel::Data::Entity::ZoneEntryNotice>> notices_;  // as listed
  int preIndex_ = -1;
};

}  // namespace Tolvane
