// The list of mails, and its rows.
#pragma once

#include "features/mail/MailManager.h"

namespace Tolvane {

class MailContentInfoView : public engine::View<MailContentInfoViewModel> {
 public:
  void OnClick();
  int sortNum();  // the highest go first: special mails before normal ones, and of each the unread before the read
  static const char* IconOf(const MailContentInfoViewModel& mail);

  Ref<engine::Label> title, sender, date;
  Ref<engine::Sprite> img, frameIcon;
  Ref<SceneObject> unreadMark;

  static void Describe(engine::TypeInfo<MailContentInfoView>& type);

 private:
  void Bind(MailContentInfoViewModel& mail) override;
  void SetMailInfo();
  void RegisterForLesson();
};

class MailManagerView : public MailManagerViewBase {
 public:
  engine::RowList rows;

  static void Describe(engine::TypeInfo<MailManagerView>& type);

 private:
  void Bind(MailManagerViewModel& vm) override;
  Ref<MailContentInfoView> CreateMailsView(MailContentInfoViewModel& mail);
  void MailsChanged(Ref<MailContentInfoView> row);
};

}  // namespace Tolvane
