// Requests of the bag.
#pragma once

#include "net/requests/GameRequest.h"

namespace bpobjmod {
class ItemPackInfo;
class ServantEquipPackInfo;
}  // namespace bpobjmod

namespace Tolvane::Mirel::Data::NetIO {

// Fetches all items: those that the reply leaves out are gone.
class BackpackGetAllItemsLogic : public GameRequest<bpobjmod::ItemPackInfo> {
 public:
  BackpackGetAllItemsLogic();
  void OnInternalError(const std::string& detail) override;

 private:
  void Apply(const bpobjmod::ItemPackInfo& reply) override;
};

// Fetches the servants' equipment: what the reply leaves out stays.
class BackpackGetAllEquipsLogic : public GameRequest<bpobjmod::ServantEquipPackInfo> {
 public:
  BackpackGetAllEquipsLogic();

 private:
  void Apply(const bpobjmod::ServantEquipPackInfo& reply) override;
};

// Its reply says nothing to the client.
class BackpackGetAllRunesLogic : public GameRequestBase {
 public:
  BackpackGetAllRunesLogic();
  void OnInternalError(const std::string& detail) override;
};

// Items that the player uses or sells: the sender has taken them out of the bag. Ids and counts are lists, joined by
// "|", that run side by side.
class UseItem : public CommonRequest {
 public:
  UseItem(const std::string& items, const std::string& itemnums, std::string targetItem);  // what to get from a chest
  void AddArgumentsBeforeSend() override;

 private:
  const std::string targetItem_;
};

class SellItemOrEquip : public CommonRequest {
 public:
  SellItemOrEquip(const std::string& items, const std::string& itemnums, const std::string& equips,
                  const std::string& equipnums);
};

}  // namespace Tolvane::Mirel::Data::NetIO
