// The mail that the player reads.
#pragma once

#include "features/mail/MailContentInfo.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

class MailItemInfo : public UIPanelBase {
 public:
  void SetInfo(const MailContentInfoViewModel& mail);
  void GetReward();  // takes what it brings
  void Remove();

  Ref<engine::Label> tittle, sender, date, bodyText;
  Ref<engine::Sprite> img;
  Ref<engine::ScrollView> TextScroll;
  Ref<engine::Widget> textArea;
  Ref<UIPanelSingleContainer> rewards;
  Ref<ButtonEx> rewardBtn, removeBtn;

  void Awake() override;
  static void Describe(engine::TypeInfo<MailItemInfo>& type);

 private:
  std::string mailID_;
};

}  // namespace Tolvane::Mirel::View::Panel
