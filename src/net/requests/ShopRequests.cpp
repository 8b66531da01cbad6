#include "net/requests/ShopRequests.h"

#include "model/UserInfo.h"
#include "model/shop/RecycleShop.h"
#include "model/shop/ShopAllSets.h"
#include "net/requests/GameReply.h"
#include "proto/role_resource.pb.h"
#include "proto/shop.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

// Shop sets

namespace {

Entity::ShopAllSets& Shops() { return Entity::UserInfo::GetInstance().GetShopAllSets(); }

void Update(const shopmod::SetInfo& set) {
  Shops().UpdateShopSets(set.setid(), set.timeleft(), set.autorefresh(), set.manualrefresh(), set.refreshcount(),
                         set.starttime(), set.stoptime(), set.open(), set.shops(), set.vipextra());
}

std::vector<int64_t> Update(const shopmod::AllSets& reply) {
  std::vector<int64_t> ids;
  for (const shopmod::SetInfo& set : reply.data()) {
    Update(set);
    ids.push_back(set.setid());
  }
  return ids;
}

}  // namespace

AllShopSet::AllShopSet() : GameRequest(30111, NetMsgType::shop) {}

void AllShopSet::Apply(const shopmod::AllSets& reply) {
  ProtocolConstant::Instance().CanPay = reply.canpay();
  Shops().AllGoodsRMBBought.assign(reply.goodsrmbbought().begin(), reply.goodsrmbbought().end());
  Shops().GoodsRMBTimes = reply.goodsrmbtimes();
  Shops().OnNewGoods.CallGuarded(Update(reply));
}

GetSetData::GetSetData(std::string ids)
    : GameRequest(30112, NetMsgType::shop, {{NetMsgField::shopsetids, ids}}), ids_(std::move(ids)) {}

void GetSetData::Apply(const shopmod::AllSets& reply) {
  const std::vector<int64_t> renewed = Update(reply);
  DealResult.CallGuarded(ids_);
  Shops().OnNewGoods.CallGuarded(renewed);
}

ShopRefresh::ShopRefresh(int64_t id) : GameRequest(30113, NetMsgType::shop, {{NetMsgField::shopsetid, id}}), id_(id) {}

void ShopRefresh::Apply(const shopmod::SetInfo& reply) {
  Update(reply);
  DealResult.CallGuarded(id_);
  Shops().OnNewGoods.CallGuarded({reply.setid()});
}

ShopBuy::ShopBuy(int64_t setId, int64_t shopId, int64_t goodId, int count)
    : GameRequest(30114, NetMsgType::shop,
                  {{NetMsgField::shopsetid, setId},
                   {NetMsgField::shopid, shopId},
                   {NetMsgField::goodsid, goodId},
                   {NetMsgField::count, count}}) {}

void ShopBuy::Apply(const shopmod::BuyResult& reply) {
  DealResult.CallGuarded(reply.result(), reply.orderinfo(), reply.loots());
}

// The recycle shop

namespace {

Entity::RecycleShop& Recycling() { return Entity::UserInfo::GetInstance().GetRecycleShop(); }

}  // namespace

GetCycleShopInfo::GetCycleShopInfo() : GameRequest(30125, NetMsgType::resource) {}

void GetCycleShopInfo::Apply(const resourcemod::RecycleInstance& reply) { Recycling().UpdateRecycleShop(reply); }

CycleItem::CycleItem(std::string items, std::string itemnums)
    : GameRequest(30126, NetMsgType::resource, {{NetMsgField::items, items}, {NetMsgField::itemnums, itemnums}}),
      items_(std::move(items)),
      itemnums_(std::move(itemnums)) {}

void CycleItem::OnReply(const actionmod::CommonInfo& reply) {
  ApplySideData(reply);
  if (items_.empty() || itemnums_.empty())
    Recycling().SellAll();
  else
    Recycling().SellItem(items_, itemnums_);
  OnSuccess();
}

KeyItemExchange::KeyItemExchange(const std::string& itemids, const std::string& itemnums, const std::string& targetItem)
    : GameRequest(
          35026, NetMsgType::unassign,
          {{NetMsgField::itemids, itemids}, {NetMsgField::itemnums, itemnums}, {NetMsgField::targetItem, targetItem}}) {
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterShopRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<AllShopSet>();
  types.Add<GetSetData>();
  types.Add<ShopRefresh>();
  types.Add<ShopBuy>();
  types.Add<GetCycleShopInfo>();
  types.Add<CycleItem>();
  types.Add<KeyItemExchange>();
}

}  // namespace Tolvane
