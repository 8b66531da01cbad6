#include "net/requests/ServantRequests.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "model/UserInfo.h"
#include "model/servants/SingleServant.h"
#include "net/JasonUtil.h"
#include "net/requests/GameReply.h"
#include "proto/servant_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

GetServantListLogic::GetServantListLogic() : GameRequest(30001, NetMsgType::svList) {}

void GetServantListLogic::Apply(const svmod::ServantInstancesProto& reply) {
  std::vector<Entity::SingleServant> servants;
  servants.reserve(reply.servantinstanceproto_size());
  for (const svmod::ServantInstanceProto& each : reply.servantinstanceproto()) {
    const TypeCsvServant* row = NeededRow(&ManagerCsv::GetServant, each.servantcardid());
    if (row && row->can_see == 1) servants.push_back(JasonUtil::ParseSvData2SingleServant(each));
  }
  Entity::UserInfo::GetInstance().SetServantInfo(servants);
}

ServantAddExp::ServantAddExp(int64_t servant, const std::vector<int64_t>& items, const std::vector<int>& nums)
    : GameRequest(30017, NetMsgType::svList,
                  {{NetMsgField::svcardids, servant}, {NetMsgField::items, items}, {NetMsgField::itemnums, nums}}) {}

ServantAddRank::ServantAddRank(int64_t servant)
    : GameRequest(30010, NetMsgType::svList, {{NetMsgField::svcardids, servant}}) {}

ServantAddStar::ServantAddStar(int64_t servant)
    : GameRequest(30011, NetMsgType::svList, {{NetMsgField::svcardids, servant}}) {}

ServantAddSpell::ServantAddSpell(int64_t servant, int spelltype)
    : GameRequest(30012, NetMsgType::svList, {{NetMsgField::svcardids, servant}, {NetMsgField::spelltype, spelltype}}) {
}

ServantUseEquip::ServantUseEquip(int64_t servant, const std::vector<int>& equipslots)
    : GameRequest(30016, NetMsgType::svList,
                  {{NetMsgField::svcardids, servant}, {NetMsgField::equipslots, equipslots}}) {}

ServantComposeEquip::ServantComposeEquip(int64_t servant, int64_t equip)
    : GameRequest(30121, NetMsgType::resource, {{NetMsgField::svcardids, servant}, {NetMsgField::equipids, equip}}) {}

ServantChangeImage::ServantChangeImage(int64_t servant, int serial)
    : GameRequest(30035, NetMsgType::svList, {{NetMsgField::svcardids, servant}, {NetMsgField::serial, serial}}) {}

ReceiveSVImageReward::ReceiveSVImageReward(int64_t servant, int serial)
    : GameRequest(30036, NetMsgType::svList, {{NetMsgField::svcardids, servant}, {NetMsgField::serial, serial}}) {}

ServantCompose::ServantCompose(int64_t servant)
    : GameRequest(30002, NetMsgType::svList, {{NetMsgField::svcardids, servant}}) {}

ServantAddStarPoint::ServantAddStarPoint(int64_t servant, int starpointserial)
    : GameRequest(30015, NetMsgType::svList,
                  {{NetMsgField::svcardids, servant}, {NetMsgField::starpointslots, starpointserial}}) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterServantRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetServantListLogic>();
  types.Add<ServantAddExp>();
  types.Add<ServantAddRank>();
  types.Add<ServantAddStar>();
  types.Add<ServantAddSpell>();
  types.Add<ServantUseEquip>();
  types.Add<ServantComposeEquip>();
  types.Add<ServantChangeImage>();
  types.Add<ReceiveSVImageReward>();
  types.Add<ServantCompose>();
  types.Add<ServantAddStarPoint>();
}

}  // namespace Tolvane
