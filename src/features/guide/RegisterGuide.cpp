#include "core/GuideEvents.h"
#include "engine/types/TypeRegistry.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/GuideLessonProgressMoniter.h"
#include "features/guide/GuideScenePanel.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/BgTexCtrl.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/guide/conversation/IntroLayers.h"
#include "features/guide/conversation/StoryRole.h"
#include "features/guide/conversation/StorySkipBtn.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/hints/PhoneDialogLayer.h"
#include "features/guide/hints/PicLayer.h"
#include "features/guide/hints/PicTextLayer.h"
#include "features/guide/hints/TeachingLayer.h"
#include "features/guide/lesson/GuideLessonTreeController.h"
#include "features/guide/lesson/LessonNodes.h"
#include "features/guide/stage/ClickHintAdaptor.h"
#include "features/guide/stage/FocusLayer.h"
#include "features/guide/stage/LogLayer.h"
#include "features/guide/stage/ScreenMask.h"
#include "features/guide/tasks/GuideTasks.h"
#include "net/GuideLessonLocalManager.h"
#include "ui/widgets/ColorLayer.h"

namespace Tolvane {
namespace {

using namespace Mirel::Guide;

void AddEnums(engine::TypeRegistry& types) {
  using DataModel::ActionEvent, Event::UIEvtType;
  using Order = GuideTaskList::ActionsExecutionMode;
  using Action = GuideLessonExecutor::ExtraAction;
  types.AddEnum<UIEvtType>("Tolvane.Mirel.Guide.Event.UIEvtType",
                           VALUES(UIEvtType, BeforeEnterMainScene, EnterInitialGuideScene, EnterMainScene,
                                  StoryLineInstanceOpenDetail, PreCombatBegin, PreCombatOver, CoreCombatWinFinish,
                                  CoreCombatLoseFinish, CoreCombatWinReturn, GuideDrawFinish, LevelUP));
  types.AddEnum<ActionEvent>("Tolvane.Mirel.Guide.DataModel.ActionEvent",
                             VALUES(ActionEvent, none, undef, onclick, ondragfinish, onpressed, onwin, onfinish,
                                    onunitcall, onbegin, onguidedrawfinish, oncombatfield));
  types.AddEnum<RoundExecMode>("Tolvane.Mirel.Guide.RoundExecMode",
                               VALUES(RoundExecMode, onlyCMDList, basedOnEvent, basedOnUserAction, skipUserAction));
  types.AddEnum<LocalLessonProgressStep>(
      "Tolvane.Mirel.Guide.LocalLessonProgressStep",
      VALUES(LocalLessonProgressStep, Uninit, Over, NewRoleInit_B4_Battle1, NewRoleInit_B4_Battle2,
             NewRoleInit_B4_Battle3, NewRoleInit_B4_Battle4));
  types.AddEnum<Order>("Tolvane.Mirel.Guide.GuideTaskList.ActionsExecutionMode",
                       VALUES(Order, ActionsRunInSequence, ActionsRunInParallel));
  types.AddEnum<Action>("Tolvane.Mirel.Guide.GuideLessonExecutor.ExtraAction",
                        VALUES(Action, Empty, FireGuideEvent, BeginGuideCombatBackGuide, BeginGuideCombatBackMain,
                               StartTargetLesson, Back2MainScene));
}

void AddStageEnums(engine::TypeRegistry& types) {
  using Content::PicTextLayer, Content::Stage;
  using Focus = Stage::FocusStyle;
  using Style = PicTextLayer::Style;
  using Arrow = PicTextLayer::ArrowStyle;
  using Target = PicTextLayer::ArrowPositionStyle;
  using Closing = PicTextLayer::CloseStyle;
  using ArrowClosing = PicTextLayer::ArrowCloseStyle;
  types.AddEnum<Focus>("Tolvane.Mirel.Guide.Content.Stage.FocusStyle",
                       VALUES(Focus, Default, DragHand, Invisible, ClickFocus, InvisibleMaskButShowClick, None));
  types.AddEnum<Style>("Tolvane.Mirel.Guide.Content.PicTextLayer.Style",
                       VALUES(Style, Vertical, Horizontal, Arrow, Text));
  types.AddEnum<Arrow>("Tolvane.Mirel.Guide.Content.PicTextLayer.ArrowStyle",
                       VALUES(Arrow, Left, LeftTop, LeftBottom, Right, RightTop, RightBottom, Top, TopLeft, TopRight,
                              Bottom, BottomLeft, BottomRight));
  types.AddEnum<Target>("Tolvane.Mirel.Guide.Content.PicTextLayer.ArrowPositionStyle",
                        VALUES(Target, Anchor, ButtonEX, Mob));
  types.AddEnum<Closing>("Tolvane.Mirel.Guide.Content.PicTextLayer.CloseStyle",
                         VALUES(Closing, Screen, Button, NoClose));
  types.AddEnum<ArrowClosing>("Tolvane.Mirel.Guide.Content.PicTextLayer.ArrowCloseStyle",
                              VALUES(ArrowClosing, Screen, NoClose));
  types.AddEnum<ColorLayerType>("Tolvane.ColorLayerType", VALUES(ColorLayerType, Top, B, C, D, T, Bottom));
}

void AddLessons(engine::TypeRegistry& types) {
  types.Add<GuideLessonTree>();
  types.Add<GuideRoundNode>();
  types.Add<ContinuePlanNode>();
  types.Add<ActionNode>("Tolvane.Mirel.Guide.GuideLessonTree.ActionNode");
  types.Add<GuideRound>();
  types.Add<GuideTaskList>();
  types.Add<GuideLessonTreeController>();
  types.Add<GuideLessonExecutor>();
  types.Add<GuideLessonProgressMoniter>();
  types.Add<startTree>();
}

void AddStage(engine::TypeRegistry& types) {
  using namespace Content;
  types.Add<Stage>();
  types.Add<ScreenMask>();
  types.Add<FocusLayer>();
  types.Add<LogLayer>();
  types.Add<LogButton>();
  types.Add<ClickHintAdaptor>();
  types.Add<ConversationManager>();
  types.Add<ConversationTextUI>();
  types.Add<DialogTextUI>();
  types.Add<StoryRole>();
  types.Add<BgTexCtrl>();
  types.Add<StorySkipBtn>();
  types.Add<StoryTransition>();
  types.Add<BgIntroManager>();
  types.Add<BgIntroTextUI>();
  types.Add<AsideIntroLayer>();
  types.Add<AsideIntroTextUI>();
  types.Add<PicLayer>();
  types.Add<PicTextLayer>();
  types.Add<PhoneDialogLayer>();
  types.Add<TeachingLayer>();
  types.Add<TeachingLine>();
}

}  // namespace

void RegisterGuide(engine::TypeRegistry& types) {
  AddEnums(types);
  AddStageEnums(types);
  AddLessons(types);
  AddStage(types);
  AddSpeechTasks(types);
  AddLayerTasks(types);
  AddTriggerTasks(types);
  AddBattleTasks(types);
  AddWorldTasks(types);
  types.Add<Mirel::View::Panel::GuideScenePanel>();
}

}  // namespace Tolvane
