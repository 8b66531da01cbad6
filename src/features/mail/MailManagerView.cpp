#include "features/mail/MailManagerView.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvClientGeneralConfig.h"
#include "engine/base/Text.h"
#include "engine/ui/TextLayout.h"
#include "features/mail/MailPanelController.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::MailPanelController;

namespace {

// Its colours and styles are no characters.
std::string Shortened(const std::string& title) {
  constexpr int kLongest = 8;
  std::string plain;
  for (size_t at = 0; at < title.size();) {
    const size_t tag = engine::TextLayout::TagAt(title, at);
    if (tag == 0) plain += title[at];
    at += std::max<size_t>(tag, 1);
  }
  return engine::Text::Length16(plain) > kLongest ? engine::Text::Slice16(plain, 0, kLongest) + ".." : title;
}

}  // namespace

// A row

void MailContentInfoView::Bind(MailContentInfoViewModel& mail) {
  Watch<bool>(mail.Readed, {this, [this](bool) { SetMailInfo(); }});
  RegisterForLesson();
}

void MailContentInfoView::SetMailInfo() {
  const MailContentInfoViewModel& mail = Model();
  if (!mail.Info) return;  // the template stands alone
  SetText(title, Shortened(mail.Info->Title()));
  SetText(sender, mail.Info->From());
  SetText(date, mail.Info->Day());
  SetSpriteName(img, IconOf(mail));
  SetSpriteName(frameIcon, mail.Readed ? "List_Mail_Old_Normal" : "List_Mail_New_Normal");
  SetTint(title, mail.Readed ? Kit::kMist : Kit::kCream);
  Show(unreadMark, !mail.Readed);
}

const char* MailContentInfoView::IconOf(const MailContentInfoViewModel& mail) {
  return mail.IsSpecialMail ? "Item_Icon_Package_001_s" : "Item_Icon_Package_002_s";
}

int MailContentInfoView::sortNum() {
  const MailContentInfoViewModel& mail = Model();
  return (mail.IsSpecialMail ? 3 : 1) + (mail.Readed ? 0 : 1);
}

// The tables may name a title whose mail a lesson leads to.
void MailContentInfoView::RegisterForLesson() {
  if (!Model().IsSpecialMail) return;
  const auto* guided = GameTables().GetClientGeneralConfig("JPMailTitle2Guide");
  const bool isGuided = guided && !guided->paraVal1.empty() && Model().Info->Title() == guided->paraVal1;
  const auto button = Owner()->Get<ButtonEx>();
  button->btnType = isGuided ? UIBtnType::mail_item2guide : UIBtnType::mail_giftMails;
  button->btnTypeKey = Model().Info->MailID();
  button->RegisterKeyLater();
}

void MailContentInfoView::OnClick() {
  if (Model().Info) MailPanelController::current->Select(*this);
}

void MailContentInfoView::Describe(engine::TypeInfo<MailContentInfoView>& type) {
  FIELDS(title, sender, date, img, frameIcon, unreadMark);
  METHODS(OnClick);
}

// The list

void MailManagerView::Bind(MailManagerViewModel& vm) {
  using Self = MailManagerView;
  Rows<MailContentInfoView>(vm.Mails, rows, {this, &Self::CreateMailsView}, {this, &Self::MailsChanged},
                            {this, &Self::MailsChanged});
}

Ref<MailContentInfoView> MailManagerView::CreateMailsView(MailContentInfoViewModel&) {
  constexpr const char* kTemplate = "UI/Prefab/Mail/specialmailItem";
  return AssetsManager::LoadAndInstantiate(kTemplate, AssetsType::UIPrefab)->Get<MailContentInfoView>();
}

void MailManagerView::MailsChanged(Ref<MailContentInfoView>) { MailPanelController::current->UpdatePanelDelay(); }

void MailManagerView::Describe(engine::TypeInfo<MailManagerView>& type) { FIELDS(rows); }

}  // namespace Tolvane
