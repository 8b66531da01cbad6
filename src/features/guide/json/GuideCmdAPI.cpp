#include "features/guide/json/GuideCmdAPI.h"

#include <charconv>

#include "audio/AudioManager.h"
#include "battle/hud/BattleUI.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/Widget.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/BgTexCtrl.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/RolePosSlotMngr.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/hints/PhoneDialogLayer.h"
#include "features/guide/hints/PicLayer.h"
#include "features/guide/hints/TeachingLayer.h"
#include "features/guide/json/Lesson.h"
#include "features/guide/stage/ScreenMask.h"
#include "features/lobby/MainScenePanel.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

using Core::Manager::Audio::AudioManager;
using ExtraAction = GuideLessonExecutor::ExtraAction;
using View::Panel::MainScenePanel;
namespace Text = engine::Text;

Stage& TheStage() { return *Stage::GetInstance(); }
GuideLessonExecutor& Executor() { return GuideLessonExecutor::GetInstance(); }

template <class T>
T Readable(const std::optional<T>& number, const std::string& text) {
  if (!number) throw std::invalid_argument("not a number: " + text);
  return *number;
}

// A command with its arguments. Those that are missing or no numbers throw.
struct Call {
  Lesson& lesson;
  const std::vector<std::string>& args;

  int Count() const { return static_cast<int>(args.size()); }
  const std::string& Word(int at) const { return args.at(at); }
  std::string WordOr(int at, const char* otherwise) const {
    return at < Count() && !args[at].empty() ? args[at] : otherwise;
  }
  int64_t Id(int at) const { return Readable(Text::ToInt64(Word(at)), Word(at)); }
  int Int(int at) const { return Readable(Text::ToInt(Word(at)), Word(at)); }
  float Float(int at) const { return static_cast<float>(Readable(Text::ToDouble(Word(at)), Word(at))); }
};

// Those that do nothing

bool Nothing(const Call&) { return true; }
bool Refuse(const Call&) { return false; }
bool RefuseUndesigned(const Call&) { return UtilLog::LogError("尚未设计 请勿使用"), false; }
bool RefuseRetired(const Call&) { return UtilLog::LogError("此接口已经作废"), false; }

template <int... At>
bool ReadNumbers(const Call& call) {
  (call.Float(At), ...);
  return true;
}

// The awaited button, and the game's own screens

bool Focus(const Call& call, const std::string& tip, int firstNumber) {
  const bool hasStyle = call.Count() > firstNumber, isMoved = call.Count() > firstNumber + 2;
  const auto style = static_cast<Stage::FocusStyle>(hasStyle ? call.Int(firstNumber) : 0);
  TheStage().FocusTrigger(Lesson::CurrTrigger(), tip, style, isMoved ? call.Int(firstNumber + 1) : 0,
                          isMoved ? call.Int(firstNumber + 2) : 0);
  return true;
}
bool FocusTrigger(const Call& call) { return Focus(call, "", 0); }
bool FocusTriggerAndShowTip(const Call& call) { return Focus(call, call.Word(0), 1); }

template <bool HasShadow>
bool ShowScreenMask(const Call&) {
  TheStage().screenMask->Show(HasShadow);
  return true;
}

bool LockDragMainScene(const Call&) {
  if (MainScenePanel::current)
    MainScenePanel::current->CloseDrag();
  else
    UtilLog::LogError("LockDragMainScene,but MainScenePanel is null");
  return true;
}

template <bool Scrolls>
bool SetTriggerScrolls(const Call&) {
  const Ref<SceneObject> trigger = Lesson::CurrTrigger();
  if (!trigger) return false;
  if (const auto dragging = trigger->Get<engine::DragScrollView>()) dragging->SetEnabled(Scrolls);
  return true;
}

// The stage's layers

template <auto Layer, auto Method>
bool CallLayer(const Call&) {
  ((*(TheStage().*Layer)).*Method)();
  return true;
}

bool BeginConversation(const Call& call) {
  TheStage().conversationMngr->Begin(call.Word(0), Text::Lower(call.WordOr(1, "true")) == "true");
  return true;
}

bool ChangeBackground(const Call& call) {
  TheStage().conversationMngr->bgUI->SwapBg(call.Word(0), 0);
  return true;
}

bool SpeakAside(const Call& call) {
  const int64_t speech = call.WordOr(2, "").empty() ? -1 : call.Id(2);
  TheStage().conversationMngr->SpeakAside(call.Word(0), call.WordOr(1, ""), true, speech);
  return true;
}

const DataModel::ConversationRole* RoleOf(const Call& call) {
  constexpr int kLastRole = 100;
  const std::string& name = call.Word(0);
  const int number = Text::ToInt(name).value_or(-1);
  if (number < 0 || number > kLastRole)
    return UtilLog::LogError("无效的角色SN，请检查claim role以及cmdArgs[0]:" + name), nullptr;
  const DataModel::ConversationRole* role = call.lesson.data.GetRole(name);
  if (!role) UtilLog::LogError(" roleSpeak配置错误，claimInfo中 sn找不到:" + name);
  return role;
}

bool RoleOut(const Call& call) {
  const DataModel::ConversationRole* role = RoleOf(call);
  if (role) TheStage().conversationMngr->RoleOut(*role);
  return role != nullptr;
}

template <bool HasPlace>
bool RoleSpeak(const Call& call) {
  constexpr int kMore = HasPlace ? 3 : 2;
  const DataModel::ConversationRole* role = RoleOf(call);
  if (!role) return false;
  const int slot = HasPlace ? call.Int(2) : -1;
  if (HasPlace && (slot < 0 || slot >= RolePosSlotMngr::SlotMax)) {
    UtilLog::LogError("分配的角色slot无效, roleSN:{} slot:{}", role->roleSN, slot);
    return false;
  }
  const int64_t speech = call.WordOr(kMore + 1, "").empty() ? -1 : call.Id(kMore + 1);
  TheStage().conversationMngr->RoleSpeak(*role, call.Word(1), slot, call.WordOr(kMore, ""), speech,
                                         call.WordOr(kMore + 2, ""), false);
  return true;
}

template <auto Method, PicLayer::PicInsertLayer Layer>
bool InsertPic(const Call& call) {
  int x = 0, y = 0;
  if (call.Count() > 1) {
    const std::vector<std::string> place = Text::Split(call.Word(1), ",");
    if (place.size() != 2) return UtilLog::LogError(" 图片位置参数 配置异常:" + call.Word(1)), false;
    x = Readable(Text::ToInt(Text::Trim(place[0])), place[0]);
    y = Readable(Text::ToInt(Text::Trim(place[1])), place[1]);
  }
  ((*TheStage().picLayer).*Method)(call.Word(0), Layer, x, y);
  return true;
}

bool EndPic(const Call&) {
  TheStage().picLayer->InsertEnd();
  TheStage().picLayer->Hide(false);
  return true;
}

bool BeginPhone(const Call& call) {
  const bool isMoved = call.Count() == 2;
  TheStage().dialogLayer->Begin(isMoved ? call.Int(0) : 0, isMoved ? call.Int(1) : 0);
  return true;
}

bool MovePhone(const Call& call) {
  TheStage().dialogLayer->Move(call.Int(0), call.Int(1));
  return true;
}

bool SpeakOnPhone(const Call& call) {
  TheStage().dialogLayer->Speak(call.Word(0));
  return true;
}

bool ShowTeachingBackground(const Call& call) {
  TheStage().teachingLayer->ShowBg(call.Word(0));
  return true;
}

Color HexColor(const std::string& digits) {
  constexpr size_t kDigits = 8;
  uint32_t rgba = 0;
  const auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), rgba, 16);
  if (digits.size() != kDigits) UtilLog::LogError("色彩配置错误");
  if (digits.size() != kDigits || fault != std::errc() || end != digits.data() + kDigits)
    throw std::invalid_argument("no colour: " + digits);
  const auto part = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xFF) / 255; };
  return {part(24), part(16), part(8), part(0)};
}

bool FadeFrontMask(const Call& call) {
  TheStage().storyTransition->Fade(HexColor(call.Word(0)), HexColor(call.Word(1)), call.Float(2));
  return true;
}

// The battle

template <auto Method>
bool CallHud(const Call&) {
  const Ref<BattleUI> hud = BattleUI::getInstance();
  if (hud && hud->GetScreen()) ((*hud->GetScreen()).*Method)();
  return true;
}

BuildPowerAndSharp* Gauges() { return HeroEntity::instance ? &HeroEntity::instance->GetBuildPowerAndSharp() : nullptr; }

template <auto Method>
bool CallGauges(const Call&) {
  BuildPowerAndSharp* gauges = Gauges();
  if (gauges) (gauges->*Method)();
  return gauges != nullptr;
}

bool FillSlotEnergy(const Call& call) {
  if (BuildPowerAndSharp* gauges = Gauges()) gauges->ChangeServantPower(call.Id(0), BuildPowerAndSharp::POWER_MAX);
  return true;
}

bool EmptyWeaponSharp(const Call& call) {
  if (BuildPowerAndSharp* gauges = Gauges()) gauges->ChangeWeaponSharp(call.Id(0), 1);
  return true;
}

bool PauseSkills(const Call&) {
  PausePool::PauseSkill();
  return true;
}

bool ResumeSkills(const Call&) {
  PausePool::ResumeSkill();
  return true;
}

// Sounds

bool PlayMusic(const Call& call) {
  if (const int64_t music = call.Id(0)) AudioManager::GetInstance().PlayGuideBGM(music, 0);
  return true;
}

bool StopMusic(const Call&) {
  AudioManager::GetInstance().StopGuideBGM();
  return true;
}

bool PlaySound(const Call& call) {
  TheStage().PlaySndEff(call.Id(0));
  return true;
}

// The lesson's course

bool NextRound(const Call& call) {
  call.lesson.NextRound();
  return true;
}

bool WaitForSec(const Call& call) {
  call.lesson.WaitForSecAndExeAfterTriggerCmd(call.Int(0));
  return true;
}

bool PushRecPointIfWin(const Call& call) {
  if (const auto lesson = Executor().CurrentLesson) lesson->PushRecPointIfWin(call.Int(0));
  return true;
}

template <ExtraAction Action>
bool End(const Call& call) {
  call.lesson.EndLesson();
  Executor().EndAndClear(Action, call.args);
  return true;
}

bool SwitchToTeam(const Call& call) {
  Executor().TryExtraSwitch(call.args);
  return true;
}

struct Command {
  std::string_view name;
  bool (*run)(const Call& call);
};
constexpr Command kCommands[] = {
#define GUIDE_CMD(name, ...) {#name, &__VA_ARGS__},
#include "features/guide/json/GuideCmds.inc"
#undef GUIDE_CMD
};

}  // namespace

bool GuideCmdAPI::ParseAndRunCmd(Lesson& lesson, const std::string& cmdName, const std::vector<std::string>& cmdArgs) {
  const auto isMeant = [name = Text::Lower(cmdName)](const Command& command) {
    return Text::Lower(command.name) == name;
  };
  try {
    const auto command = std::ranges::find_if(kCommands, isMeant);
    if (command == std::end(kCommands)) throw std::invalid_argument(cmdName);
    return command->run({lesson, cmdArgs});
  } catch (const std::logic_error& fault) {
    UtilLog::LogError("cmd 解析异常,可能拼写有误,{}", fault.what());
    return true;
  }
}

}  // namespace Tolvane::Mirel::Guide::Content
