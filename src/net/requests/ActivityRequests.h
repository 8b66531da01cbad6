// Requests of activities, of the tutorial's records, and of role mirrors.
#pragma once

#include "net/requests/GameRequest.h"

namespace activitymod {
class ActivityListLua;
}
namespace guidemod {
class GuidesProto;
}
namespace rolemod {
class RoleMirror;
}

namespace Tolvane::Mirel::Data::NetIO {

// Activities

// Fetches those that run. A reply without any leaves the record as it is.
class GetAllActivity : public GameRequest<activitymod::ActivityListLua> {
 public:
  GetAllActivity();

 private:
  void Apply(const activitymod::ActivityListLua& reply) override;
};

class ActivitySign : public CommonRequest {
 public:
  ActivitySign();
};

class ReceiveRechargeReward : public LootRequest {
 public:
  explicit ReceiveRechargeReward(const std::string& serial);
};

// The tutorial. These fail before they tell that the server has refused.

// How many records the server has: the client keeps none of them.
class LessonTriggerStateGetAll : public GameRequest<guidemod::GuidesProto> {
 public:
  LessonTriggerStateGetAll();
  void OnInternalError(const std::string& detail) override;

 private:
  void Apply(const guidemod::GuidesProto& reply) override;
};

// Each record has its state. Without records, or when states are missing, it fails and sends nothing.
class LessonTriggerStateUpdate : public CommonRequest {
 public:
  LessonTriggerStateUpdate(const std::vector<int>& idArr, const std::vector<int>& stateArr);
  void SendMsg() override;
  void OnInternalError(const std::string& detail) override;

 private:
  void OnReply(const actionmod::CommonInfo& reply) override;

  const bool complete_;
};

// The tutorial's own draw.
class GuideDrawLogic : public LootRequest {
 public:
  explicit GuideDrawLogic(int drawSerial);
  void OnInternalError(const std::string& detail) override;

 private:
  void OnReply(const lootmod::LootResult& reply) override;
};

// Mirrors: states of a role that developers keep on the server, and take back later.

// For the developers' index of them
Signal<int64_t>& OnMirrorExists();                      // one has been saved
Signal<const rolemod::RoleMirror&>& OnMirrorsListed();  // those that the server has

class MirrorSave : public CommonRequest {  // the present role's
 public:
  MirrorSave(bool isPublic, int64_t targetmirrorID);
  void AddArgumentsBeforeSend() override;

 private:
  void OnReply(const actionmod::CommonInfo& reply) override;

  const int64_t tgtMirrorID_;
};

// Into the present role. It succeeds whatever the server says, so that the role is logged out.
class MirrorLoad : public CommonRequest {
 public:
  explicit MirrorLoad(int64_t savedMirrorRoleID);
  void AddArgumentsBeforeSend() override;

 private:
  void OnReply(const actionmod::CommonInfo& reply) override;

  const int64_t mirrorRID_;
};

class MirrorGet : public GameRequest<rolemod::RoleMirror> {  // which there are
 public:
  MirrorGet();

 private:
  void Apply(const rolemod::RoleMirror& reply) override;
};

}  // namespace Tolvane::Mirel::Data::NetIO
