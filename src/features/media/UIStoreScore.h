// Asks the players of the Japanese stores to rate the game, at most once a week.
#pragma once

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

class UIStoreScore : public GUtilUISuper {
 public:
  // Settings: the latest answer, and the first day on which the question may come again by itself.
  static constexpr const char* USER_STORE_SCORE = "com.brevandor.store.score";
  static constexpr const char* USER_STORE_SCORE_TIME = "com.brevandor.store.score.time";
  enum Answer { kNone, kHigh, kLow, kDeclined };

  static bool IsCanShow();    // not after a high rating
  static void Show4Call();    // for lessons
  static void Show4LetsGo();  // from level 20 on, a week after the latest time, and not during a lesson

  void btnScoreHigh() { OpenStoreAndClose(kHigh); }
  void btnScoreLow() { OpenStoreAndClose(kLow); }
  void btnScoreCancle() { Close(kDeclined); }
  Function BackAction() override { return {this, &UIStoreScore::btnScoreCancle}; }
  void animClose() override;

  // The store's page of this game, in the store's own program where the phone has it.
  static bool JudgeHaveApp(const std::string& pageName);
  static void OpenAPPinMarket();

  bool currentDraw = false;  // the lobby took drags before

  void Start() override;
  static void Describe(engine::TypeInfo<UIStoreScore>& type);

 private:
  static void Open();
  void OpenStoreAndClose(Answer answer);
  void Close(Answer answer);
};

}  // namespace Tolvane
