// Named events, at once or later, and delayed calls that can be cancelled by name.
#pragma once

#include <string>

#include "core/Function.h"

namespace Tolvane {

struct GUtilListenerEvent;
using FunctionListenerEvent = Delegate<void(const GUtilListenerEvent&)>;

// What a listener is told.
struct GUtilListenerEvent {
  std::string eventName;
  Value eventArgs;    // what the event was dispatched with
  Value eventTarget;  // what the listener was added with
  FunctionListenerEvent eventListener;

  GUtilListenerEvent clone() const;  // without the arguments
  // T{} when they are no T.
  template <class T>
  T GetEventArgs() const {
    return eventArgs.As<T>();
  }
  template <class T>
  T GetEventTarget() const {
    return eventTarget.As<T>();
  }

  static void Describe(engine::TypeInfo<GUtilListenerEvent>& type);
};

// Seconds are game time: what waits stands still while the game is paused.
struct GUtilListener {
  // The same listener with the same target is added once.
  static void addEventListener(const std::string& name, FunctionListenerEvent listener, Value target = {});
  static void removeListener(const std::string& name, const FunctionListenerEvent& listener);  // whatever its target
  static void removeListener(const std::string& name);  // all of that name; also cancels a delayed call
  // Without a listener: whether the name had any since it was last removed.
  static bool hasListener(const std::string& name, const FunctionListenerEvent& listener = {});

  // A failing listener is logged and stops no other.
  static void dispatch(const std::string& name, const Value& args = {});
  static void dispatchTime(const std::string& name, double seconds, Value args = {});

  // One call after so many seconds. These return the name that cancels it; empty without a function.
  static std::string calledTime(Function function, double seconds);
  static std::string calledTime(FunctionListenerEvent listener, double seconds, Value target, Value args);

  // The parts that delayed calls are made of.
  static std::string CALL_TIME_HD();                          // a fresh name
  static void calledTimdHD(const GUtilListenerEvent& event);  // ends the name, and calls the function that came with it

  static void init();    // has the scheduler call `update` in every pass
  static void reset();   // the scheduler has dropped it: the next `dispatchTime` registers it again
  static void update();  // lets time pass and dispatches what has fallen due

  static void Describe(engine::TypeInfo<GUtilListener>& type);
};

}  // namespace Tolvane
