#include "net/requests/BagRequests.h"

#include "core/UtilLog.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "net/NetworkAlertUI.h"
#include "net/requests/GameReply.h"
#include "proto/backpack_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

Entity::Package& Bag() { return Entity::UserInfo::GetInstance().GetPackage(); }

// Ids and counts run side by side.
bool SameLength(const char* what, int ids, int counts) {
  if (ids == counts) return true;
  UtilLog::LogError("后台{}数据 返回长度不一致，idLen={} numLen={}", what, ids, counts);
  return false;
}

// The server has no bag yet for a new role. The first time that counts as an empty one, and the player sees no alert.
void Refuse(NetMsgBase& request, const std::string& detail) {
  const bool hasNoBag = detail == "BAGISNIL";
  bool& trying = ProtocolConstant::Instance().isTryingInitItem;
  if (hasNoBag && !trying) NetworkAlertUI::UnbindDelegate(request);
  request.NetMsgBase::OnInternalError(detail);
  if (!hasNoBag) return request.OnFail("-100");
  trying = !trying;
  if (!trying) return UtilLog::Log("========try init Item ! Server Error !=============================");
  request.OnFail(detail);
  request.OnSuccess();
}

}  // namespace

// Items

BackpackGetAllItemsLogic::BackpackGetAllItemsLogic() : GameRequest(30040, NetMsgType::bagInfo) {}

void BackpackGetAllItemsLogic::Apply(const bpobjmod::ItemPackInfo& reply) {
  const auto& ids = reply.itemid();
  const auto& counts = reply.itemnum();
  if (!SameLength("Item", ids.size(), counts.size())) return;

  std::unordered_set<int64_t> held;
  for (int i = 0; i < ids.size(); ++i) {
    if (counts[i] > 0) held.insert(ids[i]);
  }
  Entity::Stacks& items = Bag().ObservableItems();
  for (const auto& item : std::vector(items.begin(), items.end())) {
    if (!held.contains(item->ID())) items.Remove(item);
  }
  for (int i = 0; i < ids.size(); ++i) Bag().UpdateItem(ids[i], counts[i], Entity::Package::MaxOfItem(ids[i]));
}

void BackpackGetAllItemsLogic::OnInternalError(const std::string& detail) { Refuse(*this, detail); }

UseItem::UseItem(const std::string& items, const std::string& itemnums, std::string targetItem)
    : GameRequest(30046, NetMsgType::resource, {{NetMsgField::itemids, items}, {NetMsgField::itemnums, itemnums}}),
      targetItem_(std::move(targetItem)) {}

void UseItem::AddArgumentsBeforeSend() {
  GameRequest::AddArgumentsBeforeSend();
  if (!targetItem_.empty()) AddArgument(NetMsgField::targetItem, targetItem_);
}

SellItemOrEquip::SellItemOrEquip(const std::string& items, const std::string& itemnums, const std::string& equips,
                                 const std::string& equipnums)
    : GameRequest(30124, NetMsgType::resource,
                  {{NetMsgField::equipids, equips},
                   {NetMsgField::equipnums, equipnums},
                   {NetMsgField::items, items},
                   {NetMsgField::itemnums, itemnums}}) {}

// Equipment and runes

BackpackGetAllEquipsLogic::BackpackGetAllEquipsLogic() : GameRequest(30041, NetMsgType::equipInfo) {}

void BackpackGetAllEquipsLogic::Apply(const bpobjmod::ServantEquipPackInfo& reply) {
  const auto& ids = reply.servantequipid();
  const auto& counts = reply.servantequipnum();
  if (!SameLength("Equip", ids.size(), counts.size())) return;
  for (int i = 0; i < ids.size(); ++i) Bag().UpdateEquip(ids[i], counts[i], Entity::Package::MaxOfEquip(ids[i]));
}

BackpackGetAllRunesLogic::BackpackGetAllRunesLogic() : GameRequestBase(30042, NetMsgType::bagInfo) {}

void BackpackGetAllRunesLogic::OnInternalError(const std::string& detail) { Refuse(*this, detail); }

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterBagRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<BackpackGetAllItemsLogic>();
  types.Add<BackpackGetAllEquipsLogic>();
  types.Add<BackpackGetAllRunesLogic>();
  types.Add<UseItem>();
  types.Add<SellItemOrEquip>();
}

}  // namespace Tolvane
