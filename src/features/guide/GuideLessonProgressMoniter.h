// Starts the tutorial's lessons when their moments come, and tells the running one what the player does.
#pragma once

#include "engine/ui/UiEvents.h"
#include "features/guide/lesson/GuideRound.h"

namespace Tolvane::Mirel::Guide {

namespace Event {
struct GuideUIEvent;
}

// The only listener of the guide bus. It sits on the stage.
class GuideLessonProgressMoniter : public engine::Component {
 public:
  static Ref<GuideLessonProgressMoniter> GetInstance();
  static bool& isSkipAllGuide();  // no lesson starts any more

  // Developers name a lesson there, in the scene for tests.
  Ref<engine::TextInput> subfixInput;
  void OnSubmit();
  void OnCancel();

  void Awake() override;
  static void Describe(engine::TypeInfo<GuideLessonProgressMoniter>& type);

 private:
  using ActionEvent = DataModel::ActionEvent;

  void Init();
  template <class E, ActionEvent action>
  void Forward();
  void OnGuideUIEvent(const Event::GuideUIEvent& evt);
};

// A developers' button that gives way to that input.
class startTree : public engine::Component, public engine::UiHandler {
 public:
  void OnClick() override;
};

}  // namespace Tolvane::Mirel::Guide
