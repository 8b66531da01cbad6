// The bridge to the channel kit through which the mainland Android stores sign players in.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Tolvane {

struct YijieUser {
  int64_t id = 0;
  std::string channelId, channelUserId, userName, token, productCode;
};

// The kit answers by calling this component by name. Every login is verified with the kit's server before it counts.
class YijieHelper : public engine::Component {
 public:
  using Text = const std::string&;
  static constexpr const char* GAMEOBJ_NAME = "YIJIE_OBJ";
  static constexpr const char* kKit = "Yijie";  // the native library

  struct YijieLoginCallback {
    virtual ~YijieLoginCallback() = default;
    virtual void OnLoginMessage(bool loginSucc, Text channelUserID, Text token, Text channelID, Text username) = 0;
  };
  enum class SetInfoType { createrole, levelup, enterServer, loginGameRole };

  static Ref<YijieHelper> GetInstance();

  void DoLogin(YijieLoginCallback* cb);  // when signed in already, verifies that login again
  void DoLogout();
  void DoExit();
  bool IsLogined() const { return bLogined_; }
  const std::optional<YijieUser>& GetUser() const { return user_; }

  // Role reports; they need an accepted login.
  void DoSetRoleInfo(Text roleID, Text roleName, Text level, Text zoneID, Text zoneName);
  void DoSetInfo(SetInfoType type);

  // Has the kit charge a price in fen; `customInfo` is the order's number. Returns false if that was not asked of it.
  bool DoPay(Text title, int RMBinCent, Text customInfo, Text callBackUrl);
  // The kit's other ways to pay, which no edition takes
  bool charge(Text itemName, int unitPrice, int count, Text customInfo, Text callBackUrl);
  bool payExtend(Text unitName, int unitPrice, Text itemCode, Text remain, int count, Text customInfo,
                 Text callBackUrl);

  // The kit's answers, as JSON.
  void Yijie_LoginResult(Text result);
  void Yijie_PayResult(Text result);
  void Yijie_ExitResult(Text result);

  static constexpr int64_t kPaid = 1000, kNotPaid = 1001;
  Signal<int64_t> DealPayResult;
  std::string message;  // what the last payment has come to

  void Awake() override;
  static void Describe(engine::TypeInfo<YijieHelper>& type);

 private:
  void Init();
  void LogIn();
  void Yijie_VerifyLogin();
  void Report(bool accepted);

  static inline Ref<YijieHelper> instance_;
  bool bLogined_ = false;
  std::optional<YijieUser> user_;
  Delegate<void(bool, Text, Text, Text, Text)> callback_;
};

struct YijieUtil {
  static std::string CP_LOGIN_CHECK_URL();  // on the host of the option `yijie.checkHost`
  static std::string CreateLoginURL(const YijieUser& user);
  // Calls `done` in a later frame with the reply's text, which is empty if the request has failed.
  static void executeHttpGet(const std::string& str, Delegate<void(const std::string&)> done);

  static std::string ToUrlEncode(std::string_view strCode);
  static std::string StrToHex(std::string_view text);
  static std::string HexToStr(std::string_view hex);  // ignores spaces; an unreadable pair gives a zero byte
};

}  // namespace Tolvane
