// The curtain between the game and a story.
#pragma once

namespace Tolvane::Mirel::Guide::Content {

// "Open" covers the game, "Close" uncovers it.
class StoryTransition : public engine::Component {
 public:
  void Open(bool isInstantFinish);
  void Close();
  void Fade(Color srcCol, Color desCol, float fadeTime);       // of a mask over the story
  bool GetIsRunning() const { return Owner()->ActiveSelf(); }  // from Open until Close is over
  bool GetIsRunningAnim() const { return isRunningAnim_; }
  void LetInstantFinish() { isInstantFinish_ = isRunningAnim_; }

  Ref<engine::Widget> centerTex, bgTex;  // in front of the story and behind it

  void OnDisable() override;
  static void Describe(engine::TypeInfo<StoryTransition>& type);

 private:
  using Step = void (StoryTransition::*)(float ratio);

  void Run(Step step, float seconds);
  engine::Routine RunAnim(Step step, float seconds);
  void OpenTransition(float ratio);
  void CloseTransition(float ratio);
  void FrontMaskFadeAnim(float ratio);
  void ShowCover();

  engine::RoutineHandle animation_;
  bool isRunningAnim_ = false, isInstantFinish_ = false;
  Color srcCol_, desCol_;
};

}  // namespace Tolvane::Mirel::Guide::Content
