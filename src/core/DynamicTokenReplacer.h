// Fills in what story and tutorial texts leave open, such as the player's name.
#pragma once

#include <string>
#include <unordered_map>

namespace Tolvane {

// A token is the whole text "[%rolename%]". One without a value disappears.
class DynamicTokenReplacer {
 public:
  static constexpr const char* RoleName = "[%rolename%]";
  static DynamicTokenReplacer& GetInstance();

  void AddToken(const std::string& tokenName, std::string tokenValue) { tokens_[tokenName] = std::move(tokenValue); }
  void RemoveTag(const std::string& tokenName) { tokens_.erase(tokenName); }
  void ClearTokens() { tokens_.clear(); }

  std::string Replace(std::string_view srcWord) const;

 private:
  std::string ValueOf(const std::string& token) const;
  std::unordered_map<std::string, std::string> tokens_;
};

}  // namespace Tolvane
