/*
 * Keeps one store of values in memory, loaded from settings.json when the service is made and
 * written back by Save or when the service is destroyed. Getters convert what is stored and give
 * the fallback for what does not fit. Setters mark the store as changed only if a value really
 * differs, so a Save without changes costs no write.
 */
#include "engine/files/Settings.h"

#include <cmath>
#include <cstdio>
#include <limits>

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/files/NamedValues.h"

namespace engine {
namespace {

class Store {
 public:
  // No file means an empty start. One that exists but cannot be read is renamed, since the next
  // Save would otherwise write over it.
  Store() {
    if (!Files::Exists(file_) || values.Read(file_)) return;
    std::string aside = file_ + ".damaged";
    Log::Error("the settings cannot be read and begin anew; the old ones are in {}", aside);
    std::rename(file_.c_str(), aside.c_str());
  }
  ~Store() {
    // Save does nothing without `changed`, so an earlier failed write has to raise it again for
    // this last try.
    changed |= failed_;
    Save();
  }

  void Save() {  // a failed write is tried again with the next change and at the end, not in every frame
    if (!changed) return;
    // Cleared before the write and not restored on failure; failed_ alone remembers it. As the
    // whole map is written each time, a later save also carries the values of the failed one.
    changed = false;
    failed_ = !values.Write(file_);
  }

  NamedValues values;
  bool changed = false;

 private:
  bool failed_ = false;
  const std::string file_ = Files::PersistentPath() + "/settings.json";
};

const NamedValues& Values() { return Services::Get<Store>().values; }

void Set(std::string_view key, NamedValues::Value value) {
  auto& store = Services::Get<Store>();
  if (store.values.Set(key, std::move(value))) store.changed = true;
}

}  // namespace

bool Settings::Has(std::string_view key) { return Values().Has(key); }

int Settings::GetInt(std::string_view key, int fallback) {
  constexpr double kMost = std::numeric_limits<int>::max(), kLeast = std::numeric_limits<int>::min();
  double number = Values().Number(key).value_or(fallback);
  // Tested before the cast, because casting a double outside int's range is undefined. 2.5, 3e9
  // and NaN all give the fallback; the text "12" gives 12.
  bool fits = number >= kLeast && number <= kMost && number == std::trunc(number);
  return fits ? static_cast<int>(number) : fallback;
}

float Settings::GetFloat(std::string_view key, float fallback) {
  double number = Values().Number(key).value_or(fallback);
  // NaN fails the comparison as well, so it gives the fallback just as infinity and 1e300 do.
  return std::abs(number) <= std::numeric_limits<float>::max() ? static_cast<float>(number) : fallback;
}

std::string Settings::GetText(std::string_view key, std::string_view fallback) {
  auto text = Values().Text(key);
  return text ? *text : std::string(fallback);
}

// int64_t is the kind in which NamedValues keeps whole numbers, here as when read from a file, so
// setting an equal one again is no change.
void Settings::SetInt(std::string_view key, int value) { Set(key, int64_t{value}); }
void Settings::SetFloat(std::string_view key, float value) { Set(key, double{value}); }
void Settings::SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

void Settings::Remove(std::string_view key) {
  auto& store = Services::Get<Store>();
  if (store.values.Remove(key)) store.changed = true;
}

void Settings::Save() {
  // Asking Has first avoids making the store, and reading its file, merely to save nothing.
  if (Services::Has<Store>()) Services::Get<Store>().Save();
}

}  // namespace engine
