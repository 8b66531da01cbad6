// The one surface on which lessons are presented, over the game's own screens.
#pragma once

#include <memory>
#include <string>

#include "ui/framework/layers/LessonStage.h"

namespace engine {
class AudioSource;
}

namespace Tolvane::Mirel::Core::Manager::Audio {
class AudioPlay;
}

namespace Tolvane::Mirel::Guide {
class GuideLessonTreeController;
}

namespace Tolvane::Mirel::Guide::Content {

class AsideIntroLayer;
class BgIntroManager;
class ConversationManager;
class FocusLayer;
class LogLayer;
class PhoneDialogLayer;
class PicLayer;
class PicTextLayer;
class ScreenMask;
class StoryTransition;
class TeachingLayer;

// The lobby creates it once. It stands below the interface's root of the lobby or the battle, and between the two at
// the top, where it outlives the change of scenes.
class Stage : public LessonStage {
 public:
  // The depths of widgets in the stage's one panel: darkness below 300, and what points at something from 700 on.
  static constexpr int ConversationRoleBaseDepth = 520;
  static constexpr int ConversationPicDepth = 510;
  static constexpr int DialogPicDepth = 430;
  static constexpr int BgIntroPicDepth = 610;
  static constexpr int TeachingPicDepth = 310;

  // What a focus looks like. Lesson files hold these numbers.
  enum class FocusStyle {
    Default,    // darkness around the target, and a pointer
    DragHand,   // a dragging hand
    Invisible,  // nothing
    ClickFocus,
    InvisibleMaskButShowClick,
    None = 99
  };

  static Ref<Stage> GetInstance();         // logs when there is none yet
  static Ref<Stage> GetExistedInstance();  // null when there is none yet

  void Init();
  void ForceClear();            // leaves the screen's protection as it is
  void RoundReset();            // before each round; touches are blocked from then on
  void SetAside(bool isAside);  // unseen and out of touch, while something else is to be answered
  bool IsAside() const;
  void ClearTemp();  // removes what lessons have put below tempLayerTrans

  void FocusTrigger(Ref<SceneObject> trigger, const std::string& tipWord, FocusStyle style, int focusOffsetX,
                    int focusOffsetY);
  void FollowTrigger(Ref<SceneObject> successor);  // the same focus, when its target was destroyed and made anew
  void TryCancelAutoFocus();                       // hole and pointer stay where they are
  FocusStyle GetCurrFocusStyle() const { return currFocusStyle_; }
  // Scrolls a hidden item to the place of the first one. Its position is the one in the grid.
  void LocateItemInScrollView(Ref<engine::ScrollView> scrollView, Vec3 triggerOrigPos, Ref<SceneObject> gridContainer);

  void ShowScreenMask(bool useTransparentColor);
  void ShowExtraScreenMask();  // blocks all touches
  void TryHideExtraScreenMask();

  void PlaySpeech(int64_t speechId);  // one at a time
  void TryStopSpeech();
  void PlaySndEff(int64_t effResID);
  void onWriterPlaying();  // the ticks of all typewriters

  // A tap first finishes what moves, then turns the page, and only then reaches the lesson.
  bool IsAnythingOnStageStillRunning() const;
  bool IsAnythingOnStageStillRunningAnim() const;
  bool IsAnywordOnStageStillUnfinished() const;
  void LetInstantFinish();
  void LetNextWordContinue();
  bool IsTransitionStillRunning() const;

  // Set by the template
  Ref<ScreenMask> screenMask;
  Ref<FocusLayer> focusLayer;
  Ref<ConversationManager> conversationMngr;
  Ref<PhoneDialogLayer> dialogLayer;
  Ref<TeachingLayer> teachingLayer;
  Ref<PicLayer> picLayer;
  Ref<PicTextLayer> picTextLayer;
  Ref<BgIntroManager> bgIntroManager;
  Ref<AsideIntroLayer> asideIntroLayer;
  Ref<StoryTransition> storyTransition;
  Ref<LogLayer> logLayer;
  Ref<GuideLessonTreeController> lessonTreeCtrl;
  Ref<SceneObject> tempLayerTrans;
  Ref<engine::AudioSource> SpeechPlayback;
  std::string writerSoundID = "99120100652";  // empty for silent typewriters

  void Awake() override;
  static void Describe(engine::TypeInfo<Stage>& type);

 private:
  void BeginAutoFocus(Ref<SceneObject> trigger);

  static constexpr int stageNum = 0;
  static inline Ref<Stage> instance_;
  FocusStyle currFocusStyle_ = FocusStyle::Default;
  int focusOffsetX_ = 0, focusOffsetY_ = 0;
  engine::RoutineHandle autoFocusCoroutine_;
  std::shared_ptr<Core::Manager::Audio::AudioPlay> currSndEff_;
};

}  // namespace Tolvane::Mirel::Guide::Content
