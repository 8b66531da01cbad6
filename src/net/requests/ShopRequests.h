// Requests of the shops.
#pragma once

#include "net/requests/GameRequest.h"

namespace resourcemod {
class RecycleInstance;
}
namespace shopmod {
class AllSets;
class BuyResult;
class SetInfo;
}  // namespace shopmod

namespace Tolvane::Mirel::Data::NetIO {

// Fetches all shop sets, what was bought with money, and whether that is possible.
class AllShopSet : public GameRequest<shopmod::AllSets> {
 public:
  AllShopSet();

 private:
  void Apply(const shopmod::AllSets& reply) override;
};

// Fetches some shop sets anew.
class GetSetData : public GameRequest<shopmod::AllSets> {
 public:
  explicit GetSetData(std::string ids);   // joined by "|"
  Signal<const std::string&> DealResult;  // these sets are up to date

 private:
  void Apply(const shopmod::AllSets& reply) override;

  const std::string ids_;
};

// Gets new goods for a shop set.
class ShopRefresh : public GameRequest<shopmod::SetInfo> {
 public:
  explicit ShopRefresh(int64_t id);
  Signal<int64_t> DealResult;  // this set is up to date
  std::string offlineValue() const override { return std::to_string(id_); }

 private:
  void Apply(const shopmod::SetInfo& reply) override;

  const int64_t id_;
};

class ShopBuy : public GameRequest<shopmod::BuyResult> {
 public:
  ShopBuy(int64_t setId, int64_t shopId, int64_t goodId, int count);
  // How it went, the order when money is to pay, and the goods: who sends it hands them out.
  Signal<const std::string&, const std::string&, const Entity::LootObjects&> DealResult;

 private:
  void Apply(const shopmod::BuyResult& reply) override;
};

// Fetches what the recycle shop takes.
class GetCycleShopInfo : public GameRequest<resourcemod::RecycleInstance> {
 public:
  GetCycleShopInfo();

 private:
  void Apply(const resourcemod::RecycleInstance& reply) override;
};

// Ids and counts run side by side, joined by "|". When one of them is empty, all that the recycle shop takes is sold.
class CycleItem : public CommonRequest {
 public:
  CycleItem(std::string items, std::string itemnums);

 private:
  void OnReply(const actionmod::CommonInfo& reply) override;

  const std::string items_, itemnums_;
};

// Exchanges key items for another: who sends it has changed the bag.
class KeyItemExchange : public CommonRequest {
 public:
  KeyItemExchange(const std::string& itemids, const std::string& itemnums, const std::string& targetItem);
};

}  // namespace Tolvane::Mirel::Data::NetIO
