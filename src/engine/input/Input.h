// What fingers, mouse and keys did in this frame.
#pragma once

#include <span>
#include <string>

#include "engine/input/KeyCode.h"
#include "engine/math/Shapes.h"

namespace engine {

template <class T>
class TypeInfo;

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

// It shows Began once, and stays one frame as Ended or Canceled.
struct Touch {
  int finger = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position, delta;  // pixels; delta: since the last frame

  static void Describe(TypeInfo<Touch>& type);
};
bool IsOver(const Touch& touch);  // lifted, or taken away by the system

struct InputEvent {
  enum Kind { Down, Move, Up, Wheel, KeyDown, KeyUp, Typed } kind = Down;
  int finger = 0;  // -2 and -3: the right and the middle button
  Vec2 position;
  float wheel = 0;
  KeyCode key = KeyCode::Unknown;
  std::string text;
};

struct Input {
  static std::span<const Touch> Touches();  // in order of touching down; the left button is finger 0
  static const Touch* Find(int finger);  // null once it has gone; also finds the right button, -2, and the middle, -3
  static Vec2 Pointer();  // the mouse, or the newest finger: a palm that rests on the edge must not stand in its way
  static float Wheel();

  // 0 left or newest finger, 1 right, 2 middle. Down and Up: in this frame.
  static bool Button(int button);
  static bool ButtonDown(int button);
  static bool ButtonUp(int button);

  static bool Key(KeyCode key);  // characters typed into a text field press none
  static bool KeyDown(KeyCode key);
  static bool KeyUp(KeyCode key);

  static const std::string& TypedText();    // in this frame
  static const std::string& Composition();  // what an input method is still putting together
  static void BeginText(Rect field);        // pixels; shows where the input method may open its list
  static void EndText();

  static void Feed(const InputEvent& event);  // tests: takes effect in the next Input phase

  static void Describe(TypeInfo<Input>& type);  // for scripts
};

}  // namespace engine
