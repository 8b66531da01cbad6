// Requests of achievements and quests.
#pragma once

#include "net/requests/GameRequest.h"

namespace achievemod {
class Result;
}

namespace Tolvane::Mirel::Data::NetIO {

// Each fetches all of them anew. The server keeps both in one list.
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

}  // namespace Tolvane::Mirel::Data::NetIO
