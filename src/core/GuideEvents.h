// Moments of the game that lessons start at or wait for. They travel on the guide bus: EventEngine::FireEvent_UIGuide.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/EventEngine.h"

namespace Tolvane::Mirel::Guide::Event {

enum class UIEvtType {
  BeforeEnterMainScene = 1,
  EnterInitialGuideScene,
  EnterMainScene,
  StoryLineInstanceOpenDetail = 10,
  PreCombatBegin,
  PreCombatOver,
  CoreCombatWinFinish,
  CoreCombatLoseFinish,
  CoreCombatWinReturn,
  GuideDrawFinish,
  LevelUP
};

std::optional<UIEvtType> UIEvtTypeOf(std::string_view name);  // in any letter case

struct GuideUIEvent : Framework::Event::EventBase {
  GuideUIEvent(UIEvtType type, std::string param) : evtType(type), evtParam(std::move(param)) {}
  UIEvtType GetUIEventType() const { return evtType; }
  const std::string& GetUIEventParam() const { return evtParam; }
  std::string GetUIEventID() const;  // "PreCombatBegin3110002002"

  UIEvtType evtType;
  std::string evtParam;  // for battle moments, the level id
};

struct BtnUIEvent : Framework::Event::EventBase {
  explicit BtnUIEvent(const engine::Component* button) : btnObj(button->Owner()), btnObjName(btnObj->Name()) {}

  Ref<SceneObject> btnObj;
  std::string btnObjName;
};

// The button that the lesson waits for has been clicked.
struct BtnDragFinishUIEvent : BtnUIEvent {
  using BtnUIEvent::BtnUIEvent;
};

struct BtnClickUIEvent : BtnUIEvent {
  using BtnUIEvent::BtnUIEvent;
};

struct NewRoleCreatedUIEvent : Framework::Event::EventBase {};

struct UserLoginMainUIEvent : Framework::Event::EventBase {};

struct BtnPrseedUIEvent : BtnUIEvent {
  using BtnUIEvent::BtnUIEvent;
};

enum class ResponsiveEvtType { none, UnitCall, CombatWin, CombatFinish, CombatBegin, GuideDrawFinish, CombatField };

struct ResponsiveEvent : Framework::Event::EventBase {
  explicit ResponsiveEvent(ResponsiveEvtType type = ResponsiveEvtType::none) : type(type) {}
  ResponsiveEvtType type;
};

struct CombatUnitCallEvent : ResponsiveEvent {
  CombatUnitCallEvent() : ResponsiveEvent(ResponsiveEvtType::UnitCall) {}
};

struct CombatWinEvent : ResponsiveEvent {
  CombatWinEvent() : ResponsiveEvent(ResponsiveEvtType::CombatWin) {}
};

// Won or lost.
struct CombatFinishEvent : ResponsiveEvent {
  CombatFinishEvent() : ResponsiveEvent(ResponsiveEvtType::CombatFinish) {}
};

struct CombatBeginEvent : ResponsiveEvent {
  CombatBeginEvent() : ResponsiveEvent(ResponsiveEvtType::CombatBegin) {}
};

// The tutorial's draw has been answered.
struct GuideDrawFinishEvent : ResponsiveEvent {
  GuideDrawFinishEvent() : ResponsiveEvent(ResponsiveEvtType::GuideDrawFinish) {}
};

// The monsters of a wave appear. All three numbers count from 1.
struct CombatFieldEvent : ResponsiveEvent {
  CombatFieldEvent(int area, int zone, int waveCode)
      : ResponsiveEvent(ResponsiveEvtType::CombatField), fieldCode(area * 1000 + zone * 100 + waveCode) {}
  int fieldCode;
};

}  // namespace Tolvane::Mirel::Guide::Event
