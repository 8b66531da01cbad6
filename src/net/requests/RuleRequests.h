// Requests of the activity play's rule modes.
#pragma once

#include "net/requests/ActivityPlayRequests.h"

namespace actionmod {
class ExtraInfo;
class R1DataExtra;
}  // namespace actionmod
namespace apmod {
class R3Data;
class R4Data;
class R5Data;
}  // namespace apmod

namespace Tolvane::Mirel::Data::NetIO {

// How far the player is

template <class Reply>
class RuleDataRequest : public GameRequest<Reply> {
 protected:
  using GameRequest<Reply>::GameRequest;

 private:
  void Apply(const Reply& reply) override;
};

class GetRule1Data : public RuleDataRequest<actionmod::R1DataExtra> {
 public:
  GetRule1Data();
};
class GetRule2Data : public ActivityStateRequest {  // has nothing of its own
 public:
  GetRule2Data();
};
class GetRule3Data : public RuleDataRequest<apmod::R3Data> {
 public:
  GetRule3Data();
};
class GetRule4Data : public RuleDataRequest<apmod::R4Data> {
 public:
  GetRule4Data();
};
class GetRule5Data : public RuleDataRequest<apmod::R5Data> {
 public:
  GetRule5Data();
};

// Rule 1

class GotoNextFloorRule1 : public RuleDataRequest<actionmod::R1DataExtra> {
 public:
  GotoNextFloorRule1();
};
class Rule1LockLevel : public ActivityStateRequest {
 public:
  Rule1LockLevel(const std::string& levelid, const std::string& buffid);
};

// Rewards. Rule 5 tells the round, as in battles.

class FinishRoundGetReward : public GameRequest<lootmod::LootResult> {
 public:
  FinishRoundGetReward(int floor, int mode, int64_t levelID, const std::string& difficult, bool isspecial);

  // Always 0; the reward; what the side data are about to change; and what was asked for
  Signal<int, const Entity::LootObjects&, const actionmod::ExtraInfo&, int, const std::string&, bool> DearResult;

 private:
  void Apply(const lootmod::LootResult& reply) override;

  const int mode_;
  const std::string difficult_;
  const bool isspecial_;
};
class GetRule4ExtraBonus : public LootRequest {
 public:
  GetRule4ExtraBonus();
};
class GetRule5ExtraBonus : public LootRequest {
 public:
  GetRule5ExtraBonus(const std::string& difficult, const std::string& isspecial);
};

// Attribute points

class APAttributeAdd : public ActivityStateRequest {
 public:
  explicit APAttributeAdd(const std::string& delta);  // for each attribute, joined by "|"
};
class APAttributeReset : public ActivityStateRequest {
 public:
  APAttributeReset();
};

}  // namespace Tolvane::Mirel::Data::NetIO
