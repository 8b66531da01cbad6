// A call or chat on the phone, line by line.
#pragma once

#include <string>

namespace Tolvane::Mirel::Guide::Content {

class DialogTextUI;

class PhoneDialogLayer : public engine::Component {
 public:
  void Begin(int x, int y);
  void Move(int x, int y);
  void Speak(const std::string& word);  // The first line is typed once the box has popped in.
  void End();
  void Clear();
  bool GetIsRunning() const { return Owner()->ActiveSelf(); }
  bool GetIsRunningAnim() const;
  void LetInstantFinish();

  Ref<engine::Widget> wordBox;
  Ref<DialogTextUI> textUI;

  void OnDisable() override { isRunningBgAnim_ = isInstantFinish_ = false; }
  static void Describe(engine::TypeInfo<PhoneDialogLayer>& type);

 private:
  engine::Routine SpeakAfterLoadingBg();

  std::string word_;  // that waits for the box
  bool isRunningBgAnim_ = false, isInstantFinish_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
