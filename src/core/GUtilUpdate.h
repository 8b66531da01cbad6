// The program's own periodic calls: every frame, every so many seconds, or a number of times.
#pragma once

#include <memory>

#include "core/Function.h"

namespace Tolvane {

// One registration. It follows the game clock, which stands still while the game is paused, or the server clock.
class GUtilUpdateData {
 public:
  GUtilUpdateData(Function function, bool isPauseControl, double time, double delat, int count);

  const Function& function() const { return function_; }
  bool isPauseControl() const { return isPauseControl_; }  // on the game clock
  double callTime() const { return callTime_; }            // the moment on its clock when it ends; 0: none
  double callDelat() const { return callDelat_; }          // seconds between two calls; 0: every pass
  int callCount() const { return callCount_; }             // calls until it ends; 0: without end

  void setOffsetDelat(double seconds) { createTimeStamp_ += seconds; }  // moves the grid of its intervals

 private:
  friend class GUtilUpdate;
  struct Clocks;
  bool isCanCall(const Clocks& clocks) const;
  bool isCanRemove(const Clocks& clocks) const;
  void done(const Clocks& clocks);
  double Intervals(double clock) const;  // whole ones since it was registered
  double Now(const Clocks& clocks) const;

  Function function_;
  bool isPauseControl_;
  double callTime_ = 0, callDelat_;
  int callCount_;
  double count_ = 0;  // calls so far; with intervals on the server clock those that have gone by, called or not
  double createTimeStamp_;
  double lookedAt_;  // the game clock when the last pass came by
};

// Calls them, once a frame. A function is registered at most once: registering it again replaces the earlier one.
// A failing call is logged and stops no other.
class GUtilUpdate : public engine::Component {
 public:
  using Registration = std::shared_ptr<GUtilUpdateData>;

  static Registration addUpdate(Function function, bool isPauseControl);
  // Missed intervals are not made up: there is at most one call a frame.
  static Registration addUpdateDelat(Function function, double delat, bool isPauseControl);
  // On the server clock, one call at an interval is the last.
  static Registration addUpdateCount(Function function, int count, bool isPauseControl, double delat = 0);
  static Registration addUpdateTime(Function function, double time, bool isPauseControl, double delat = 0);
  static void removeHasEvent(const Function& function);
  static void removeHasEventAll();  // named delayed calls then wait until the next one is made

  static void init();  // makes sure that the object which runs them exists

  void Update() override;

 private:
  static Registration Add(GUtilUpdateData data);
};

}  // namespace Tolvane
