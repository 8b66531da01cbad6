// Requests of chapters and levels.
#pragma once

#include "core/GUtilListener.h"
#include "net/requests/GameRequest.h"

namespace levelmod {
class Chaps;
class SweepResult;
}  // namespace levelmod
namespace rankmod {
class LevelRank;
}

namespace Tolvane::Mirel::Data::NetIO {

// Fetches how far the player is with all of them.
class UserAllProgressLogic : public GameRequest<levelmod::Chaps> {
 public:
  UserAllProgressLogic();

 private:
  void Apply(const levelmod::Chaps& reply) override;
};

// Wins a level some times without a battle. Its sender applies what that brings.
class LevelSweep : public GameRequest<levelmod::SweepResult> {
 public:
  LevelSweep(const std::string& chapid, const std::string& instanceid, const std::string& count);

  using Loots = google::protobuf::RepeatedPtrField<lootmod::LootResult>;  // one for each time
  Signal<int64_t, int, int, int, const Loots&> DearResult;                // level, count, experience, stamina, rewards

 private:
  void OnReply(const levelmod::SweepResult& reply) override;

  const std::string instanceid_, count_;
};

// Bought: the sender has made it so and taken the price.
class LevelResetElites : public CommonRequest {
 public:
  LevelResetElites(const std::string& chapid, const std::string& instanceid);
};

// The best battles of a level.
class LevelRank : public GameRequest<rankmod::LevelRank> {
 public:
  LevelRank(const std::string& sLevelID, FunctionListenerEvent sSuccessHD);  // gets the message as its eventArgs

 private:
  void OnReply(const rankmod::LevelRank& reply) override;

  FunctionListenerEvent successHD_;
};

// One level of an activity, as the developers' window sets it.
struct Mode3LevelModData {
  bool LowLevel = false;
  int64_t levelID = 0, LevelBuff = 0;
  int WinCount = 0;
};

}  // namespace Tolvane::Mirel::Data::NetIO
