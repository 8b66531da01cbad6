#include "net/requests/DrawRequests.h"

#include "net/requests/GameReply.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

constexpr auto kNoType = NetMsgType::unassign;

GoldDrawSingle::GoldDrawSingle() : LootRequest(30131) {}
GoldDrawTen::GoldDrawTen(const std::string& times) : LootRequest(30132, kNoType, {{NetMsgField::times, times}}) {}

RmbDrawSingle::RmbDrawSingle() : LootRequest(30133) {}
RmbDrawTen::RmbDrawTen(const std::string& times) : LootRequest(30134, kNoType, {{NetMsgField::times, times}}) {}

ActivityPlayDraw::ActivityPlayDraw(const std::string& times)
    : LootRequest(30135, kNoType, {{NetMsgField::times, times}}), times_(times) {}
ActivityDrawSpecial::ActivityDrawSpecial(const std::string& times, const std::string& baseid)
    : LootRequest(30136, kNoType, {{NetMsgField::times, times}, {NetMsgField::baseid, baseid}}), times_(times) {}

FakeDraw::FakeDraw(const std::string& fakeid) : GameRequest(40016, kNoType, {{NetMsgField::fakeid, fakeid}}) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterDrawRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GoldDrawSingle>();
  types.Add<GoldDrawTen>();
  types.Add<RmbDrawSingle>();
  types.Add<RmbDrawTen>();
  types.Add<ActivityPlayDraw>();
  types.Add<ActivityDrawSpecial>();
  types.Add<FakeDraw>();
}

}  // namespace Tolvane
