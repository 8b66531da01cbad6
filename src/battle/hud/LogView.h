// The developers' overlay: the newest log messages, the monsters of a battle and the progress of its zone. While it is
// enabled, it also writes every message to "outLog.txt", which goes with problem reports.
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/core/Services.h"

namespace Tolvane {

namespace unit {
class MonsterEntity;
}

class LogView : public engine::Component {
 public:
  enum LogViewTab { None, LogTab, MobTab, QuestTab };
  struct LogMsg {
    std::string msg;
    bool isErr = false;
  };
  static constexpr int cacheMaxLine = 120;      // messages kept for display
  static constexpr int kLongestMessage = 2048;  // UTF-16 units; stack traces are never cut

  // Turns the overlay of `object` on or off. The one that is kept for the whole run, if any, serves in its place.
  static void SetShown(Ref<SceneObject> object, bool isShown);
  static Ref<LogView> Keep();  // makes that one, which shows nothing yet
  static bool IsShown();       // that one
  // The kept overlay. At first it only catches messages; it shows them once it has been turned off and on again.
  static void ToggleExistedView();
  static void TryHideExistedView();
  // The overlay on the lobby's interface, which has no tabs about battles.
  static void ToggleInMainUI();
  static void ShowInMainUI();
  static void HideInMainUI();

  static void Log(bool isErr, const std::vector<Value>& objs);  // a message for display only
  static std::string outpath();                                 // the log file
  static void WriteLines();  // what has been caught since, also by overlays that are off

  void HandleLog(std::string logString, std::string stackTrace, engine::LogLevel type);
  void OnGUIDraw();
  void OnDebugCheckBoxChanged();
  void OnLogNetMsgCheckBoxChanged();

  bool isShowInUI = false;     // it belongs to the lobby's interface
  bool isDontDestroy = false;  // kept across scenes, as the only overlay
  bool isSelfEnableButShowNothing = true;

  void Awake() override;
  void OnEnable() override;
  void Update() override { WriteLines(); }
  void OnDisable() override;
  static void Describe(engine::TypeInfo<LogView>& type);

 private:
  struct State {
    Ref<LogView> _instance;
    bool isShowInMainUI = false;
    std::deque<LogMsg> displayLineBuffer;
    std::vector<std::string> fileLineBuffer;
    bool isWriting = false;
  };
  static State& Shared() { return engine::Services::Get<State>(); }

  void OnLine(const engine::LogLine& line) { HandleLog(line.text, line.stack, line.level); }
  static void DrawLog();
  void DrawMonsters();
  static void DrawQuest();

  int viewWidth_ = 0, viewHeight_ = 0;  // of the scroll areas, in pixels
  int btnWidth_ = 0, btnHeightNum_ = 0;
  LogViewTab currTab_ = None;
  Ref<unit::MonsterEntity> currMonster_;
};

}  // namespace Tolvane
