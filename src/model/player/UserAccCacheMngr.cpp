#include "model/player/UserAccCacheMngr.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/codec/Codec.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane::Mirel::Data {

namespace Text = engine::Text;

namespace Entity {
namespace {

constexpr std::string_view kSealedPrefix = "sealed:";  // earlier versions stored the token as it is
constexpr char kBetweenSecrets = '\n';                 // the password stands behind the token

// Nicknames come from other platforms and must not break the line.
std::string OnOneField(std::string text) {
  std::ranges::replace_if(text, [](unsigned char c) { return c == '|' || c < ' ' || c == 0x7f; }, ' ');
  return text;
}

}  // namespace

UserAccCache::UserAccCache(std::string uName, std::string token, std::string_view uTypeStr, std::string nickName)
    : name(std::move(uName)), token(std::move(token)), nickName(OnOneField(std::move(nickName))) {
  SetTypeStr(uTypeStr);
}

void UserAccCache::SetTypeStr(std::string_view text) {
  const std::optional<int> number = Text::ToInt(text);
  logintype = number ? static_cast<UserLoginType>(*number) : UserLoginType::unassign;
}

std::string UserAccCache::ShownName() const {
  constexpr int kLongest = 16;
  const bool hasNickname = logintype == UserLoginType::wechat || logintype == UserLoginType::qq;
  const std::string& shown = hasNickname ? nickName : name;
  return Text::Length16(shown) <= kLongest ? shown : Text::Slice16(shown, 0, kLongest) + "...";
}

std::string UserAccCache::ToString() const {
  const std::string secrets = password.empty() ? token : token + kBetweenSecrets + password;
  return Text::Join({name, std::string(kSealedPrefix) + engine::Seal(secrets), typeStr(), nickName}, spliterChar);
}

std::optional<UserAccCache> UserAccCache::ParseCacheLine(std::string_view cacheLine) {
  const std::vector<std::string> fields = Text::Split(cacheLine, spliterChar);
  std::optional<std::string> secrets;
  if (fields.size() == 4)
    secrets = fields[1].starts_with(kSealedPrefix) ? engine::Unseal(fields[1].substr(kSealedPrefix.size())) : fields[1];
  if (!secrets) {
    UtilLog::Log(" parse failed");
    return std::nullopt;
  }
  const size_t end = std::min(secrets->find(kBetweenSecrets), secrets->size());
  UserAccCache account(fields[0], secrets->substr(0, end), fields[2], fields[3]);
  if (end < secrets->size()) account.password = secrets->substr(end + 1);
  return account;
}

}  // namespace Entity

namespace Local {

using Entity::UserAccCache;

namespace {

constexpr const char* kSignedOutKey = "com.dorn.signed.out";

std::string CachePath() { return engine::Files::PersistentPath() + "/" + UserAccCacheMngr::FILE_NAME; }

std::vector<UserAccCache> Stored() {
  std::vector<UserAccCache> accounts;
  if (!engine::Files::Exists(CachePath())) return accounts;
  for (const std::string& line : Text::Split(engine::Files::Read(CachePath()).value_or(""), "\r\n")) {
    if (line.empty()) continue;
    if (auto entry = UserAccCache::ParseCacheLine(line)) accounts.push_back(std::move(*entry));
  }
  return accounts;
}

}  // namespace

UserAccCacheMngr& UserAccCacheMngr::GetInstance() { return engine::Services::Get<UserAccCacheMngr>(); }

const std::vector<UserAccCache>* UserAccCacheMngr::GetCacheList() const {
  return cacheList_.empty() ? nullptr : &cacheList_;
}

const UserAccCache* UserAccCacheMngr::GetCurrUser() const {
  return userIndex_ < std::ssize(cacheList_) ? &cacheList_[userIndex_] : nullptr;
}

bool UserAccCacheMngr::SetCurrUserIndex(int index) {
  if (index < 0 || index >= std::ssize(cacheList_)) return false;
  userIndex_ = index;
  return true;
}

bool UserAccCacheMngr::SelectSignedIn() {
  const auto isSignedIn = [this](const UserAccCache& each) {
    return lastLoginUserAccCache && each.name == lastLoginUserAccCache->name;
  };
  return SetCurrUserIndex(static_cast<int>(std::ranges::find_if(cacheList_, isSignedIn) - cacheList_.begin()));
}

void UserAccCacheMngr::SignOut() {
  lastLoginUserAccCache.reset();
  engine::Settings::SetInt(kSignedOutKey, 1);
}

bool UserAccCacheMngr::HasSignedOut() const { return engine::Settings::Has(kSignedOutKey); }

void UserAccCacheMngr::SetLastLoginAccCache(const std::string& userName, const std::string& token,
                                            const std::string& type, const std::string& nickName) {
  lastLoginUserAccCache.emplace(userName, token, type, nickName);
  engine::Settings::Remove(kSignedOutKey);
}

void UserAccCacheMngr::AddLastLoginAccCache() {
  if (lastLoginUserAccCache) InsertAndMarkCurrent(*lastLoginUserAccCache);
}

void UserAccCacheMngr::InsertAndMarkCurrent(UserAccCache entry) {
  const auto known = std::ranges::find(cacheList_, entry.name, &UserAccCache::name);
  if (known != cacheList_.end() && entry.token.empty()) entry.token = known->token;
  if (known != cacheList_.end() && entry.password.empty()) entry.password = known->password;

  const auto& session = NetIO::ProtocolConstant::Instance();
  std::erase_if(cacheList_, [&](const UserAccCache& each) {
    return each.name == session.Account || each.name == session.LoginPhone || each.name == session.LoginMail ||
           each.name == session.LoginThirdParty;
  });
  cacheList_.insert(cacheList_.begin(), std::move(entry));
  if (std::ssize(cacheList_) > cacheMaxNum) cacheList_.resize(cacheMaxNum);
  userIndex_ = 0;
  Sync2File();
}

void UserAccCacheMngr::ChangeUserType(const std::string& name, const std::string& usertype) {
  for (UserAccCache& each : cacheList_) {
    if (each.name == name) each.SetTypeStr(usertype);
  }
  Sync2File();
}

void UserAccCacheMngr::DeleteUserInfo(int index) {
  if (index >= 0 && index < std::ssize(cacheList_)) {
    cacheList_.erase(cacheList_.begin() + index);
    if (index == userIndex_) userIndex_ = 0;
    if (index < userIndex_) --userIndex_;
  }
  Sync2File();
}

void UserAccCacheMngr::DeleteUserInfo(const std::string& name) {
  for (int index = static_cast<int>(cacheList_.size()) - 1; index >= 0; --index) {
    if (cacheList_[index].name == name) return DeleteUserInfo(index);
  }
}

void UserAccCacheMngr::DeleteAllUserInfo() {
  cacheList_.clear();
  userIndex_ = 0;
  Sync2File();
}

void UserAccCacheMngr::ReadCacheFromFile() {
  if (!engine::Files::Exists(CachePath())) UtilLog::Log(" cacheFile not exist now:" + CachePath());
  cacheList_ = Stored();
}

// A guest whose account is in no file loses it when the game ends, so the player may make room and try again.
void UserAccCacheMngr::Sync2File() const {
  if (!WriteFile()) TellNotSaved([] { GetInstance().Sync2File(); });
}

bool UserAccCacheMngr::WriteFile() const {
  std::string text;
  for (const UserAccCache& each : cacheList_) text += each.ToString() + "\n";
  return engine::Files::Write(CachePath(), text) || Stored() == cacheList_;
}

}  // namespace Local

}  // namespace Tolvane::Mirel::Data
