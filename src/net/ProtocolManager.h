// Sends requests, and knows which ones have no answer yet.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/Function.h"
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
  // Sends a request; what goes wrong is told to the player. It throws when that one is under way already.
  void SendNormalMassage(const Request& msg);
  // Who sends it tells the player himself.
  void SendNormalMessageWithoutDelegation(const Request& msg);
  // One after the other, each when the one before has succeeded.
  void SendNormalMessageSeq(const std::vector<Request>& msgList, Function allFinishHandler = {});

  // The role has logged in: fetches all that the lobby needs behind the loading screen, then loads the lobby.
  void StartRoleLogin();
  engine::Routine Login();
  // What fetches how far the player is with the activity play. Null: none is open, or its rule keeps nothing.
  static Request RuleFetch();

  // Something has no answer yet: shows that to the player. Screens ask this before they send, and then do nothing.
  bool CheckNormalMsg();
  bool IsAngNormalMsgNotHandled() const;  // the same, and shows nothing

  // What replies carry beside their own result: it changes the player's data, and may ask for further fetches.
  void ParseCommonInfo(const std::string& data);  // an actionmod.CommonInfo
  void ParseExtraInfo(const actionmod::ExtraInfo& extra);
  static bool ProcessDataForLua(const std::string& data);  // for scripts: takes over a reward, a lootmod.LootResult

  // The player's achievements, without the quests that come along
  static void InitAchieve(const achievemod::Result& allAchieveContent);   // all there are
  static void FreshAchieve(const achievemod::Result& allAchieveContent);  // those that have changed
  static void GetAchiveByProtobuf(std::vector<Entity::AchievementJob>& achieveJob,
                                  std::vector<Entity::AchievementMeta>& achieveMeta,
                                  const achievemod::Result& allAchieveContent);

  // The pool: requests stay in it from their first sending until they succeed or fail.
  void AddMsgIntoPool(int64_t msgID, const Request& msg);  // one that is in it stays
  void RemoveNormalMsgFromPool(int64_t msgID);
  bool IsMsgConsumed(int64_t msgID) const { return !MsgPool.Contains(msgID); }
  int getNormalMsgCount() const { return static_cast<int>(MsgPool.size()); }
  void ShowMsgInPool() const;  // in the log
  void ResendMsgInPool();
  // The end of a session. Whatever comes to its requests from now on reaches nobody.
  void DisposeAll();
  int Session() const { return session_; }

  void BatchSendSvExpItemMsg();
  void UploadUserDevice();  // what the device is

  OrderedMap<int64_t, Request> MsgPool;
  OrderedMap<int64_t, int> addSvExpItemDic;  // items used for a servant's experience and not told yet, with their count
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

  static void Describe(engine::TypeInfo<ProtocolManager>& type);

 private:
  void AddNewMsgIntoPool(const Request& msg);

  int session_ = 0;
};

}  // namespace Tolvane::Mirel::Data::NetIO
