// Remembers the last accounts that signed in on this device, so that they can sign in again without a password.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Function.h"
#include "core/Provided.h"

namespace Tolvane::Mirel::Data {

namespace Entity {

enum class UserLoginType {
  unassign = -1,
  phone = 1,
  email,
  guest,
  wechat,
  qq,
  yijie,
  orvik,
  jp_google,
  jp_fb,
  jp_Twitter,
  jp_IOSGameCenter
};
inline std::string TypeText(UserLoginType type) { return std::to_string(static_cast<int>(type)); }

struct UserAccCache {
  static constexpr const char* spliterChar = "|";

  UserAccCache() = default;
  UserAccCache(std::string uName, std::string token, std::string_view uTypeStr, std::string nickName);

  std::string typeStr() const { return TypeText(logintype); }
  void SetTypeStr(std::string_view text);  // `unassign` if it is no number
  std::string ShownName() const;           // for a line of the screen: the nickname of platforms that give one

  std::string ToString() const;  // its line of the file, with the secrets sealed
  // Returns nullopt, with a log line, for a malformed line or secrets that cannot be unsealed.
  static std::optional<UserAccCache> ParseCacheLine(std::string_view cacheLine);
  bool operator==(const UserAccCache&) const = default;

  std::string name;
  std::string token;     // a secret: it never reaches a log, nor a file as it is
  std::string password;  // another one; only of guests, who have no other way in once their token is refused
  UserLoginType logintype = UserLoginType::unassign;
  std::string nickName;
};

}  // namespace Entity

namespace Local {

class UserAccCacheMngr {
 public:
  static constexpr int cacheMaxNum = 4;
  static constexpr const char* FILE_NAME = "accountinfomkiiii";

  static UserAccCacheMngr& GetInstance();
  UserAccCacheMngr() { ReadCacheFromFile(); }

  const std::vector<Entity::UserAccCache>* GetCacheList() const;  // newest first; null when empty
  const Entity::UserAccCache* GetCurrUser() const;                // null without one
  bool SetCurrUserIndex(int index);                               // not stored; false for an index out of range

  bool SelectSignedIn();  // false if that account has been deleted

  // Until the next sign-in the login shows the accounts, where it otherwise signs the last one in again. That holds for
  // later starts, too.
  void SignOut();
  bool HasSignedOut() const;

  // A sign-in is remembered in two steps: the request notes it, and the screen that sent it adds it to the list.
  void SetLastLoginAccCache(const std::string& userName, const std::string& token, const std::string& type,
                            const std::string& nickName);
  void AddLastLoginAccCache();

  void ChangeUserType(const std::string& name, const std::string& usertype);
  void DeleteUserInfo(int index);
  void DeleteUserInfo(const std::string& name);
  void DeleteAllUserInfo();

  std::optional<Entity::UserAccCache> lastLoginUserAccCache;
  static inline Provided<void(Function retry)> TellNotSaved;

 private:
  void ReadCacheFromFile();
  void Sync2File() const;
  bool WriteFile() const;
  void InsertAndMarkCurrent(Entity::UserAccCache entry);

  std::vector<Entity::UserAccCache> cacheList_;
  int userIndex_ = 0;
};

}  // namespace Local

}  // namespace Tolvane::Mirel::Data
