// Values by name in a JSON file, as Settings and Options keep them. Internal to the engine.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// Numbers read as texts, and texts that are numbers as numbers.
class NamedValues {
 public:
  using Value = std::variant<bool, int64_t, double, std::string>;

  bool Read(const std::string& file);  // overrides present values; false: not readable. Never logs the content
  bool Write(const std::string& file) const;

  bool Has(std::string_view key) const { return values_.find(key) != values_.end(); }
  std::optional<std::string> Text(std::string_view key) const;
  std::optional<double> Number(std::string_view key) const;

  bool Set(std::string_view key, Value value);  // returns whether anything changed, as does Remove
  bool Remove(std::string_view key);

 private:
  std::map<std::string, Value, std::less<>> values_;
};

}  // namespace engine
