// Sends requests and tracks those that are still pending.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/Function.h"
#include "core/Provided.h"
#include "engine/tasks/Routine.h"

namespace achievemod {
class Result;
}
namespace actionmod {
class ExtraInfo;
}
namespace Tolvane::Mirel::Data::Entity {
struct AchievementJob;
struct AchievementMeta;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane::Mirel::Data::NetIO {

class NetMsgBase;

class ProtocolManager : public engine::Object {
 public:
  static ProtocolManager& GetInstance();

  using Request = std::shared_ptr<NetMsgBase>;
  // Sends a request and shows its failures to the player. Throws if that request is already pending.
  void SendNormalMassage(const Request& msg);
  // The same without alerts: the caller reports failures.
  void SendNormalMessageWithoutDelegation(const Request& msg);
  // Sends each request after the previous one has succeeded.
  void SendNormalMessageSeq(const std::vector<Request>& msgList, Function allFinishHandler = {});

  // The role has logged in: fetches all that the lobby needs behind the loading screen, then loads the lobby.
  static inline Provided<void()> StartRoleLogin;
  static inline Provided<void()> Login;  // without showing that screen
  // Returns the request for the player's progress in the activity play; null if none is open or its rule keeps none.
  static Request RuleFetch();

  // If a request is pending, shows the waiting box and returns true. Screens check this before they send.
  bool CheckNormalMsg();
  bool IsAngNormalMsgNotHandled() const;  // The same test, without showing anything.

  // Applies the side data of replies to the player's records, which may ask for further fetches.
  void ParseCommonInfo(const std::string& data);  // an actionmod.CommonInfo
  void ParseExtraInfo(const actionmod::ExtraInfo& extra);
  static inline Provided<void(int64_t chapter)> TellOfMainChapter;  // that has opened
  static bool ProcessDataForLua(const std::string& data);  // for scripts: takes over a reward, a lootmod.LootResult

  // The player's achievements, without the quests that come along
  static void InitAchieve(const achievemod::Result& allAchieveContent);   // all there are
  static void FreshAchieve(const achievemod::Result& allAchieveContent);  // those that have changed
  static void GetAchiveByProtobuf(std::vector<Entity::AchievementJob>& achieveJob,
                                  std::vector<Entity::AchievementMeta>& achieveMeta,
                                  const achievemod::Result& allAchieveContent);

  // The pool: requests stay in it from their first sending until they succeed or fail.
  void AddMsgIntoPool(int64_t msgID, const Request& msg);  // Does nothing if it is already in the pool.
  void RemoveNormalMsgFromPool(int64_t msgID);
  bool IsMsgConsumed(int64_t msgID) const { return !MsgPool.Contains(msgID); }
  int getNormalMsgCount() const { return static_cast<int>(MsgPool.size()); }
  void ShowMsgInPool() const;  // in the log
  void ResendMsgInPool();
  // Ends the session. Replies to its requests are ignored from now on.
  void DisposeAll();
  int Session() const { return session_; }

  void BatchSendSvExpItemMsg();
  void UploadUserDevice();  // Reports the device to the server.

  OrderedMap<int64_t, Request> MsgPool;
  OrderedMap<int64_t, int> addSvExpItemDic;  // Experience items used but not yet reported, with their counts.
  std::string addSvExpItemvSvId;
  engine::RoutineHandle loginCoroutine;  // the fetches of a role's login
  bool IsExpeditionOpen = false;
  float netMsgStartTime = 0;
  bool isNeedReFresh = false;

  enum class LoginMode {  // for the account screens
    none,
    existedEmailUserRegAndLogin,
    existedPhoneUserRegAndLogin,
    emailOrPhoneLoginByNameAndPassword,
    phoneLoginBySMS
  };

  // What the running lesson has to tell the server travels with the next request, unless that tells of it itself.
  static inline Provided<void(NetMsgBase& msg, const char* what, bool tellsItself)> AddLessonRecords;

  static void Describe(engine::TypeInfo<ProtocolManager>& type);
  static void DescribeSideData(engine::TypeInfo<ProtocolManager>& type);

 private:
  void AddNewMsgIntoPool(const Request& msg);

  int session_ = 0;
};

}  // namespace Tolvane::Mirel::Data::NetIO
