#include "features/mail/MailItemInfo.h"

#include "engine/ui/ScrollView.h"
#include "features/mail/MailPanelController.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void MailItemInfo::Awake() {
  UIPanelBase::Awake();
  OnClick(rewardBtn, {this, &MailItemInfo::GetReward});
  OnClick(removeBtn, {this, &MailItemInfo::Remove});
}

void MailItemInfo::SetInfo(const MailContentInfoViewModel& mail) {
  constexpr int kTextHeight = 332, kTextHeightAboveRewards = 220;
  constexpr float kRewardScale = 0.7f;
  const MailInfo& info = *mail.Info.Get();
  mailID_ = info.MailID();
  SetText(tittle, info.Title());
  SetText(sender, info.From());
  SetText(date, fmt::format("({})", info.Day()));
  SetText(bodyText, info.Content());
  SetSpriteName(img, MailContentInfoView::IconOf(mail));

  Show(rewards, mail.IsSpecialMail);
  Show(rewardBtn, mail.IsSpecialMail);
  Show(removeBtn, !mail.IsSpecialMail);
  textArea->SetHeight(mail.IsSpecialMail ? kTextHeightAboveRewards : kTextHeight);
  TextScroll->ResetPosition();
  rewards->Create(UITool::GetLootDataList(info.Attachs), kRewardScale);
}

void MailItemInfo::GetReward() { MailPanelController::current->GetReward(mailID_); }
void MailItemInfo::Remove() { MailPanelController::current->Remove(mailID_); }

void MailItemInfo::Describe(engine::TypeInfo<MailItemInfo>& type) {
  FIELDS(tittle, sender, date, bodyText, img, TextScroll, textArea, rewards, rewardBtn, removeBtn);
}

}  // namespace Tolvane::Mirel::View::Panel
