// Requests of servants' growth.
#pragma once

#include "net/requests/GameRequest.h"

namespace svmod {
class ServantInstancesProto;
}

namespace Tolvane::Mirel::Data::NetIO {

// Fetches all servants of the player. No other reply tells of them: whoever lets one grow changes its record first and
// then tells the server.
class GetServantListLogic : public GameRequest<svmod::ServantInstancesProto> {
 public:
  GetServantListLogic();

 private:
  void Apply(const svmod::ServantInstancesProto& reply) override;
};

class ServantAddExp : public CommonRequest {
 public:
  ServantAddExp(int64_t servant, const std::vector<int64_t>& items, const std::vector<int>& nums);  // side by side
};
class ServantAddRank : public CommonRequest {
 public:
  explicit ServantAddRank(int64_t servant);
};
class ServantAddStar : public CommonRequest {
 public:
  explicit ServantAddStar(int64_t servant);
};
class ServantAddSpell : public CommonRequest {
 public:
  ServantAddSpell(int64_t servant, int spelltype);  // a svmod::Spell
};

// Equipment
class ServantUseEquip : public CommonRequest {
 public:
  ServantUseEquip(int64_t servant, const std::vector<int>& equipslots);  // from 1
};
class ServantComposeEquip : public CommonRequest {
 public:
  ServantComposeEquip(int64_t servant, int64_t equip);
};

// Outfits, by serial from 1
class ServantChangeImage : public CommonRequest {
 public:
  ServantChangeImage(int64_t servant, int serial);
};
class ReceiveSVImageReward : public CommonRequest {
 public:
  ReceiveSVImageReward(int64_t servant, int serial);
};

// Nobody sends these.
class ServantCompose : public CommonRequest {
 public:
  explicit ServantCompose(int64_t servant);
};
class ServantAddStarPoint : public CommonRequest {
 public:
  ServantAddStarPoint(int64_t servant, int starpointserial);
};

}  // namespace Tolvane::Mirel::Data::NetIO
