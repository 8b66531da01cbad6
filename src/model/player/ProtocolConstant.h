// The session: who is signed in, in which role and zone, and what it remembers until the program ends.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {
struct TypeCsvOP;
}
namespace Tolvane::Mirel::Data::Entity {
struct SvrZone;
}

namespace Tolvane::Mirel::Data::NetIO {

//   AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID);
// A text that is not known yet is empty. Tokens, phone numbers and mail addresses never reach a log.
class ProtocolConstant {
 public:
  static ProtocolConstant& Instance();
  ProtocolConstant();

  // The account
  std::string UID, Account, NickName;
  std::string UserType;                                // as chosen at sign-in
  int RegistUserType = 0;                              // as the account server reports it
  std::string Token;                                   // signs game requests, and is never sent with them
  std::string LoginToken;                              // for the next sign-in
  std::string LoginPhone, LoginMail, LoginThirdParty;  // what is bound to the account
  bool IsRealNameUser = false;                         // the identity card was checked
  std::string cid;                                     // the channel

  // The role
  void BindZRPair(const std::string& zid, const std::string& rid);
  std::string RoleID, ZoneID;
  static void SetGameURLBaseByZone(const Entity::SvrZone& zone);  // game requests go to its server from now on
  std::string WordChannelID, SysChannelID, NotifyChannelID;       // its conversations
  bool NeedTrackCreateRole = false;                               // it was just made, and nobody has reported that
  bool IsCreateRoleSkipGuid = false;                              // it is to be made without the tutorial

  // The server's time at login, in seconds since 1970. Setting it sets the server clock; throws when it is no number.
  const std::string& Timestamp() const { return timestamp_; }
  void SetTimestamp(const std::string& seconds);
  engine::DateTime LoginServerTime;
  double TimeFromStartWhenGetLoginServerTime = 0;  // of Time::Real

  // What requests tell of the installation
  static std::string CurrentPlatForm();   // "2" for the Android editions, "1" for iOS
  static int GetBundleID();               // the number of the package
  static std::string GAME_NOTICE_SIGN();  // signs account and notice requests: the option `account.signKey`
  static std::string GetMD5(const std::string& text);  // 32 lower-case hex digits

  // What the server offers
  bool CanPay = false, EnableRedeem = false;

  // What replies ask to fetch next
  bool NeedGetCsc = false;
  int NeedGetApInfo = 0;
  bool NeedGetShopSet = false;
  std::vector<int64_t> NeedGetShopSetIds;

  // What screens remember
  bool IsInGame = false;  // from the lobby's start until a restart
  bool IsFinishOP = false;
  bool finishGetRoleLastLevel = false, NotFinishBattleReturnMainUI = false;
  bool isShowRMB = false, isTryingInitItem = false, NeedRefreshProgress = false;
  bool IsSkinConfirmDiamond = false, IsSkinConfimrGold = false, IsSkinConfimrDraw = false;  // costs are paid unasked

  // The opening video. 0 is none; a video with dates is offered while it runs.
  static int SaveCvID();  // the one to play
  static void SetSaveCvID(int id);
  static int SaveTime();  // when the player chose it, in server seconds since 1970
  static void SetSaveTime(int seconds);
  static int NewOpID();                                // the first that runs now
  static std::vector<const TypeCsvOP*> GetRealList();  // those to choose from
  // the last choice without dates, the last one, the last offer
  static int OldID();
  static int LastID();
  static int LastNewID();
  static void SetOldID(int id);
  static void SetLastID(int id);
  static void SetLastNewID(int id);

  // Other choices that outlive the program
  static int DefaultPayType();
  static int IsJpUserReadProto();
  static int HaveShowAuthNoticeState();
  static void SetDefaultPayType(int type);
  static void SetIsJpUserReadProto(int read);
  static void SetHaveShowAuthNoticeState();  // it was shown

  // States of a zone
  static constexpr int SERVER_STATE_NORMAL = 1, SERVER_STATE_SELECT = 2, SERVER_STATE_OEPN_NEW = 10,
                       SERVER_STATE_OEPN_NORMAL = 11, SERVER_STATE_MAINTAIN = 12, SERVER_STATE_OFFLINE = 13,
                       SERVER_STATE_FLOODED = 80, SERVER_STATE_FULL = 99;

  // Fixed values of arguments
  static constexpr const char *CREATE_ROLE_TYPE_FOR_DEFAULTT = "0", *CREATE_ROLE_TYPE_FOR_BETA = "3",
                              *CREATE_ROLE_TYPE = CREATE_ROLE_TYPE_FOR_DEFAULTT;
  static constexpr const char *DEFAUL_FLAG = "1", *DEFAUL_SRC = "2";
  static constexpr const char *REQUEST_SMS_CODE_REGIST = "register", *REQUEST_SMS_CODE_LOGIN = "login";
  static constexpr int USER_TYPE_PHONE = 1, USER_TYPE_EMAIL = 2;

  // Requests that go to a path of their own
  static constexpr const char* NEW_PROTOCOL_TAG = "$NEW_PROTOCOL$";  // their replies are texts
  std::string URL_BASE, URL_COMMON, URL_BASE_NEW_PROTOCOL;           // the options `url.base`, `url.common`, `url.path`

  // Switches of the developers' screens; the addresses come from the routing file
  static void SetURLBase(bool isConnRemote);
  static void ChangeURL(const std::string& type);
  static void GenerateLog() {}
  static bool IsConn2BattleBranch() { return true; }

  // Nothing reads these
  bool isShowLog = false;
  std::string PassFromLoginBySms, Pass, Signature, Pubkey;
  std::string NoticeID, NoticeTitle, NoticeText, NoticeAuthor, NoticeCreateDate;
  int DebugItemNum = 0, MsgCount = 0;

 private:
  std::string timestamp_;
};

}  // namespace Tolvane::Mirel::Data::NetIO
