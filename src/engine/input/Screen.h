// The size of the picture in pixels.
#pragma once

namespace engine {

template <class... A>
class Signal;
template <class T>
class TypeInfo;

struct Screen {
  static int Width();  // 1334 x 750 at first
  static int Height();
  static void Set(int width, int height);
  static Signal<>& Resized();  // told once in the next Input phase

  static void Describe(TypeInfo<Screen>& type);  // for scripts
};

}  // namespace engine
