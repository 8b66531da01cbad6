#include "model/player/RankData.h"

#include "proto/Reading.h"
#include "proto/activity_play.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

template <class Message>
auto Copies(const google::protobuf::RepeatedPtrField<Message>& messages) {
  std::vector<std::shared_ptr<Message>> copies;
  for (const Message& message : messages) copies.push_back(std::make_shared<Message>(message));
  return copies;
}

RankInfo Leader(int place, const apmod::RankInfo& info) {
  return {.Ranking = place,
          .RoldID = info.roleid(),
          .Level = info.level(),
          .HeadId = info.head(),
          .HeadBgId = info.headbox(),
          .Name = proto::Text(info.name()),
          .Title = info.title(),
          .Data = info.data(),
          .ServantInstanceProto = Copies(info.servantinstanceproto()),
          .WeaponInstance = Copies(info.weaponinstance()),
          .IsMercenary = {info.ismercenary().begin(), info.ismercenary().end()},
          .HP = info.hp(),
          .BattleTime = info.battletime(),
          .CE = info.ce()};
}

}  // namespace

RankData RankData::Of(const apmod::RankData& data) {
  constexpr int kShown = 100;
  RankData ranking{.Data = data.data(),
                   .Rank = data.rank(),
                   .NextRankTime = data.nextranktime(),
                   .RankType = data.ranktype(),
                   .Section = data.section(),
                   .DataArr = {data.arrdata().begin(), data.arrdata().end()}};
  for (int i = 0; i < std::min(data.top_size(), kShown); ++i) ranking.Top.push_back(Leader(i, data.top(i)));
  return ranking;
}

void RankData::Reach(int64_t data, int64_t role) {
  Data = data;
  for (RankInfo& each : Top) {
    if (each.RoldID == role) each.Data = data;
  }
  std::ranges::stable_sort(Top, std::greater(), &RankInfo::Data);
  for (int place = 0; RankInfo & each : Top) {
    each.Ranking = place++;
    if (each.RoldID == role) Rank = place;  // counts from 1
  }
  constexpr int kLastPlaces[] = {1, 10};  // of the sections whose rewards differ
  Section = static_cast<int>(std::ranges::count_if(kLastPlaces, [this](int last) { return Rank > last; })) + 1;
}

}  // namespace Tolvane::Mirel::Data::Entity
