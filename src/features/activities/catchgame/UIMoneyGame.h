// The coin rain: for six rounds the player steers the heroine to the stone on which a runner has appeared.
#pragma once

#include <string>

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

class UIMoneyGameJoy;

// A round takes 1.3 seconds in which the runner gets ready, and then the time in which he can be caught. The first
// catch, and the first after a miss, gives one point, and each further one in a row gives two.
class UIMoneyGame : public GUtilUISuper {
 public:
  void init();           // prepares a new game, and explains it
  void resetPosition();  // of both figures
  void gameOver();       // sends the points, and leaves
  void OnLeave();        // the screen closes: sends them if the game has come to its end

  // Controls
  void btnBegin();
  void btnInfo();
  void btnClose();  // without a result
  void btnGameOver();
  void btnJoyMouseDown();

  std::string grade = "1";
  int64_t propID = 0;  // the ticket, and how many of them a game costs
  int propCount = 0;

  bool isLock() const;   // it is being played
  bool isBegin() const;  // and its rounds are not over yet

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIMoneyGame>& type);

 private:
  void eventNpc();
  void eventHero();
  void eventInfo();
  void eventGameOver();

  void BeginRound();
  void MoveHero();
  bool IsCaught() const;
  void EndRound(int combo);
  void SendResult();

  static constexpr int _roundMax = 6;

  Ref<UIMoneyGameJoy> joy_;
  Ref<engine::Animator> npc_, hero_;  // the runner, and who catches him
  Ref<SceneObject> begin_, help_, game_, gameOver_;
  int combo_ = 0;  // catches in a row
  int round_ = 0;
  int catchScore_ = 0, catchScoreAdd_ = 1;  // the points, and those of the next catch
  float time_ = 0;                          // seconds since the round began
  double lastTap_ = 0;                      // on "Begin" or "Finish"
  std::string listenerStr_;                 // of the delayed call that ends the game; empty: none
};

}  // namespace Tolvane
