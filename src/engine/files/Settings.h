// What the player chose, kept over restarts.
#pragma once

#include <string>
#include <string_view>

namespace engine {

template <class T>
class TypeInfo;

// A number stored as text reads as a number, and the reverse; what reads as neither gives the fallback.
struct Settings {
  static bool Has(std::string_view key);
  static int GetInt(std::string_view key, int fallback = 0);
  static float GetFloat(std::string_view key, float fallback = 0);
  static std::string GetText(std::string_view key, std::string_view fallback = "");

  static void SetInt(std::string_view key, int value);
  static void SetFloat(std::string_view key, float value);
  static void SetText(std::string_view key, std::string_view value);
  static void Remove(std::string_view key);

  static void Save();  // at once; else changes go to disk at the end of the frame

  static void Describe(TypeInfo<Settings>& type);  // for scripts
};

}  // namespace engine
