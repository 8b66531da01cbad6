// Keys by the names that SDL gives them; digits are called Key0 to Key9.
#pragma once

#include <cstdint>

namespace engine {

// Keys that make a character have its code, all others their place on the keyboard plus bit 30.
// clang-format off
enum class KeyCode : int32_t {
  Unknown = 0,
  Backspace = 8, Tab = 9, Return = 13, Escape = 27, Space = 32, Delete = 127,

  Quote = '\'', Comma = ',', Minus = '-', Period = '.', Slash = '/', Semicolon = ';', Equals = '=',
  LeftBracket = '[', Backslash = '\\', RightBracket = ']', Backquote = '`',
  Key0 = '0', Key1, Key2, Key3, Key4, Key5, Key6, Key7, Key8, Key9,
  A = 'a', B, C, D, E, F, G, H, I, J, K, L, M,
  N, O, P, Q, R, S, T, U, V, W, X, Y, Z,

  CapsLock = (1 << 30) | 57, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  PrintScreen, ScrollLock, Pause, Insert, Home, PageUp,
  End = (1 << 30) | 77, PageDown, Right, Left, Down, Up,

  NumLock, KpDivide, KpMultiply, KpMinus, KpPlus, KpEnter,
  Kp1, Kp2, Kp3, Kp4, Kp5, Kp6, Kp7, Kp8, Kp9, Kp0, KpPeriod,

  Application = (1 << 30) | 101,
  LCtrl = (1 << 30) | 224, LShift, LAlt, LGui, RCtrl, RShift, RAlt, RGui,
};
// clang-format on

}  // namespace engine
