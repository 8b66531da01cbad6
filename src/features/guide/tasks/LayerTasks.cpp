#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/BgTexCtrl.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/IntroLayers.h"
#include "features/guide/hints/PhoneDialogLayer.h"
#include "features/guide/hints/PicLayer.h"
#include "features/guide/hints/PicTextLayer.h"
#include "features/guide/hints/TeachingLayer.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/guide/tasks/GuideTasks.h"

namespace Tolvane::Mirel::Guide {
namespace {

using namespace Content;
using enum PicLayer::PicInsertLayer;

Stage& TheStage() { return *Stage::GetInstance(); }

// Calls a method of a layer.
template <auto Layer, auto Method>
class LayerTask : public InstantTask {
 public:
  void Run() override { ((*(TheStage().*Layer)).*Method)(); }
  static void Describe(engine::TypeInfo<LayerTask>& type) {}
};

// The same at a place.
template <auto Layer, auto Method, class Number>
class PlaceTask : public InstantTask {
 public:
  Number x = 0, y = 0;

  void Run() override { ((*(TheStage().*Layer)).*Method)(x, y); }
  static void Describe(engine::TypeInfo<PlaceTask>& type) { type.Field("x", &PlaceTask::x).Field("y", &PlaceTask::y); }
};

template <PicLayer::PicInsertLayer Layer>
class ShowPicTask : public InstantTask {
 public:
  std::string picName;
  int xOffset = 0, yOffset = 0;
  float delay = 0;  // of the phone's: a bar fills for so many seconds
  bool isLanguage = false;

  void Run() override { TheStage().picLayer->ShowPic(picName, Layer, xOffset, yOffset, isLanguage, delay); }
  static void Describe(engine::TypeInfo<ShowPicTask>& type) {
    type.Field("picName", &ShowPicTask::picName).Field("xOffset", &ShowPicTask::xOffset);
    type.Field("yOffset", &ShowPicTask::yOffset).Field("isLanguage", &ShowPicTask::isLanguage);
    if constexpr (Layer == Dialog) type.Field("delay", &ShowPicTask::delay);
  }
};

template <char Family>
class HidePicTask : public InstantTask {
 public:
  void Run() override { TheStage().picLayer->HidePic(); }
  static void Describe(engine::TypeInfo<HidePicTask>& type) {}
};

template <char Family>
class ChangeBgTask : public InstantTask {
 public:
  std::string picName;

  void Run() override { TheStage().conversationMngr->bgUI->SwapBg(picName, 0); }
  static void Describe(engine::TypeInfo<ChangeBgTask>& type) { type.Field("picName", &ChangeBgTask::picName); }
};

class C_Begin : public InstantTask {
 public:
  bool isAllowSkip = false;
  std::string bgPicStr;

  void Run() override { TheStage().conversationMngr->Begin(bgPicStr, isAllowSkip); }
  static void Describe(engine::TypeInfo<C_Begin>& type) { FIELDS(isAllowSkip, bgPicStr); }
};

class C_end : public GuideTask {
 public:
  bool EndsConversation() const override { return true; }
  void OnExecute() override { TheStage().conversationMngr->End(); }
  void OnUpdate() override {
    if (TheStage().conversationMngr->IsEndFinished()) EndAction(true);
  }
  static void Describe(engine::TypeInfo<C_end>& type) {}
};

// Marks at the object that the round waits for

class T_showLine : public InstantTask {
 public:
  Vec2 startPointOffset, endPointOffset;

  void Run() override {
    if (!GuideRound::GetCurrTriggerObj()) return engine::Log::Error("调用时 未获得trigger");
    TheStage().teachingLayer->ShowLine(GuideRound::GetCurrTriggerObjRelativeLocalPos(), startPointOffset,
                                       endPointOffset);
  }
  static void Describe(engine::TypeInfo<T_showLine>& type) { FIELDS(startPointOffset, endPointOffset); }
};

class T_showMask : public InstantTask {
 public:
  bool isSqrMask = false;
  Vec2 maskExpectedSize, maskExpectedOffset;

  void Run() override {
    if (!GuideRound::GetCurrTriggerObj()) return UtilLog::LogError(" showMask failed,trigger is null");
    const Vec3 place = GuideRound::GetCurrTriggerObjRelativeLocalPos() + Vec3(maskExpectedOffset, 0);
    TheStage().teachingLayer->ShowMask(maskExpectedSize / 100.0f, place, isSqrMask);
  }
  static void Describe(engine::TypeInfo<T_showMask>& type) { FIELDS(isSqrMask, maskExpectedSize, maskExpectedOffset); }
};

}  // namespace

void AddLayerTasks(engine::TypeRegistry& types) {
  types.Add<LayerTask<&Stage::asideIntroLayer, &AsideIntroLayer::Begin>>("Tolvane.Mirel.Guide.A_begin");
  types.Add<LayerTask<&Stage::asideIntroLayer, &AsideIntroLayer::End>>("Tolvane.Mirel.Guide.A_end");

  types.Add<PlaceTask<&Stage::bgIntroManager, &BgIntroManager::Begin, float>>("Tolvane.Mirel.Guide.B_begin");
  types.Add<LayerTask<&Stage::bgIntroManager, &BgIntroManager::End>>("Tolvane.Mirel.Guide.B_end");
  types.Add<ChangeBgTask<'B'>>("Tolvane.Mirel.Guide.B_changeBG");
  types.Add<ShowPicTask<BgIntroLayer>>("Tolvane.Mirel.Guide.B_showPic");
  types.Add<HidePicTask<'B'>>("Tolvane.Mirel.Guide.B_hidePic");

  types.Add<C_Begin>("Tolvane.Mirel.Guide.C_Begin");
  types.Add<C_end>("Tolvane.Mirel.Guide.C_end");
  types.Add<ChangeBgTask<'C'>>("Tolvane.Mirel.Guide.C_changeBG");
  types.Add<ShowPicTask<Conversation>>("Tolvane.Mirel.Guide.C_showPic");
  types.Add<HidePicTask<'C'>>("Tolvane.Mirel.Guide.C_hidePic");

  types.Add<PlaceTask<&Stage::dialogLayer, &PhoneDialogLayer::Begin, int>>("Tolvane.Mirel.Guide.D_Begin");
  types.Add<PlaceTask<&Stage::dialogLayer, &PhoneDialogLayer::Move, int>>("Tolvane.Mirel.Guide.D_move");
  types.Add<LayerTask<&Stage::dialogLayer, &PhoneDialogLayer::End>>("Tolvane.Mirel.Guide.D_end");
  types.Add<ShowPicTask<Dialog>>("Tolvane.Mirel.Guide.D_showPic");
  types.Add<HidePicTask<'D'>>("Tolvane.Mirel.Guide.D_hidePic");

  types.Add<LayerTask<&Stage::teachingLayer, &TeachingLayer::Begin>>("Tolvane.Mirel.Guide.T_begin");
  types.Add<LayerTask<&Stage::teachingLayer, &TeachingLayer::End>>("Tolvane.Mirel.Guide.T_end");
  types.Add<LayerTask<&Stage::teachingLayer, &TeachingLayer::Hide>>("Tolvane.Mirel.Guide.T_hideAll");
  types.Add<LayerTask<&Stage::picTextLayer, &PicTextLayer::Hide>>("Tolvane.Mirel.Guide.T_hidePicText");
  types.Add<ShowPicTask<Teaching>>("Tolvane.Mirel.Guide.T_showPic");
  types.Add<HidePicTask<'T'>>("Tolvane.Mirel.Guide.T_hidePic");
  types.Add<T_showLine>("Tolvane.Mirel.Guide.T_showLine");
  types.Add<T_showMask>("Tolvane.Mirel.Guide.T_showMask");
}

}  // namespace Tolvane::Mirel::Guide
