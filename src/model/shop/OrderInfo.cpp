#include "model/shop/OrderInfo.h"

#include "core/UtilLog.h"
#include "model/progress/CurrentBattle.h"
#include "proto/shop.pb.h"

namespace Tolvane::Mirel::Data::Entity {

const OrderSingleInfo* OrderInfo::GetOrderSingleInfo(const std::string& order) const {
  const auto found = std::find_if(orders_.rbegin(), orders_.rend(),
                                  [&order](const OrderSingleInfo& each) { return each.OrderID == order; });
  return found == orders_.rend() ? nullptr : &*found;
}

OrderSingleInfo* OrderInfo::Find(const std::string& order) {
  return const_cast<OrderSingleInfo*>(GetOrderSingleInfo(order));
}

bool OrderInfo::IsShipped(const std::string& order) const {
  const OrderSingleInfo* info = GetOrderSingleInfo(order);
  return info && info->IsShiped;
}

std::vector<std::string> OrderInfo::Numbers() const {
  std::vector<std::string> numbers;
  for (const OrderSingleInfo& order : orders_) numbers.push_back(order.OrderID);
  return numbers;
}

void OrderInfo::AddOrderInfo(const std::string& order, int64_t good) {
  if (Find(order)) return UtilLog::LogWarning("AddOrderInfo is exist: {}", order);
  orders_.push_back({order, good});
}

// Replies may overtake each other. One that was written earlier does not know yet that an order was made or shipped.
void OrderInfo::UpdateOrderInfo(const shopmod::OrderResult& all, const std::vector<std::string>& known) {
  std::erase_if(orders_, [&](const OrderSingleInfo& order) {
    const bool isListed = std::ranges::count(all.data(), order.OrderID, &shopmod::OrderResult::Info::ordernum) > 0;
    const bool isOpen = Payment && Payment->orderid == order.OrderID;
    return !isListed && !isOpen && std::ranges::count(known, order.OrderID) > 0;
  });
  std::vector<OrderSingleInfo> shipped;
  for (int i = all.data_size() - 1; i >= 0; --i) {
    const shopmod::OrderResult::Info& listed = all.data(i);
    OrderSingleInfo* order = Find(listed.ordernum());
    if (!order) {
      orders_.push_back({listed.ordernum(), listed.goodsid(), listed.shiped()});
    } else if (listed.shiped() && !order->IsShiped) {
      order->IsShiped = true;
      shipped.push_back(*order);
    }
  }
  for (const OrderSingleInfo& order : shipped) {
    UtilLog::Log("UpdateOrderInfo: {} is shipped", order.OrderID);
    DealOrderResult.CallGuarded(order.OrderID, order.GoodID);
  }
}

void OrderInfo::DealOrderInfo(const std::string& order) {
  OrderSingleInfo* found = Find(order);
  if (!found) return UtilLog::LogWarning("DealOrderInfo not find: {}", order);
  if (found->IsShiped) return UtilLog::LogWarning("DealOrderInfo is Shiped: {}", order);
  found->IsShiped = true;
  UtilLog::Log("DealOrderInfo: {} is shipped", order);
  const OrderSingleInfo shipped = *found;
  DealOrderResult.CallGuarded(shipped.OrderID, shipped.GoodID);
}

// A battle goes on without the server. A question that was lost in it would only raise an alert when it is over.
void OrderInfo::CheckUnShipOrder() {
  if (Playmode::CurrentBattle::IsPlayModeInCoreCombat()) return;
  BackgroundWaitTime = 0;
  bool isWaiting = false;
  for (size_t i = orders_.size(); i-- > 0;) {
    if (orders_[i].IsShiped) continue;
    UtilLog::LogError("存在未处理订单, {}/{},{}", i, orders_.size(), orders_[i].OrderID);
    isWaiting = true;
  }
  if (isWaiting) FetchAll();
}

}  // namespace Tolvane::Mirel::Data::Entity
