// Requests of achievements and quests.
#pragma once

#include "net/requests/GameRequest.h"

namespace achievemod {
class Result;
}

namespace Tolvane::Mirel::Data::NetIO {

// These fetch all there are. They follow each claim, so that the records end with the server's state.
class GetAllAchieve : public GameRequest<achievemod::Result> {
 public:
  GetAllAchieve();

 private:
  void Apply(const achievemod::Result& reply) override;
};
class GetAllQuest : public GameRequest<achievemod::Result> {
 public:
  GetAllQuest();

 private:
  void Apply(const achievemod::Result& reply) override;
};

// Claims of rewards. The type is the one of the table row, its achievement_type.
class AchieveUpdate : public LootRequest {
 public:
  AchieveUpdate(const std::string& jobid, const std::string& type);
};
class UpdateQuest : public LootRequest {
 public:
  UpdateQuest(const std::string& jobid, const std::string& typeid_);
};
class BatchUpdateQuest : public LootRequest {  // ids and types run side by side, joined by "|"
 public:
  BatchUpdateQuest(const std::string& jobid, const std::string& typeid_);
};

// The player has opened the guide of a quest for the first time.
class OpenGuild : public LootRequest {
 public:
  explicit OpenGuild(const std::string& jobid);
};

class EnterUI : public CommonRequest {
 public:
  explicit EnterUI(const std::string& typeid_);
};

}  // namespace Tolvane::Mirel::Data::NetIO
