// The request that ends the money game: shows what it brings and takes the items that were used in it.
#pragma once

#include "net/requests/GameRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

class MoneyGameOver : public GameRequest<lootmod::LootResult> {
 public:
  MoneyGameOver(const std::string& sGrade, int sBonusNum, int64_t sPropID, int sCount);

  const int64_t propID;
  const int count;

 private:
  void OnReply(const lootmod::LootResult& reply) override;
};

}  // namespace Tolvane::Mirel::Data::NetIO
