// Asks the players of the Japanese edition for their consent, at the very first start.
#pragma once

namespace Tolvane::Mirel::View::Panel {

class NotifyJpUserWindow : public engine::Component {
 public:
  void OnClickConfirmBtn();  // nothing happens until both are agreed to

  Ref<engine::Toggle> AgreeProtoToggle, AgreePrivacyToggle;
  Delegate<void()> confirmAction;

  static void Describe(engine::TypeInfo<NotifyJpUserWindow>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
