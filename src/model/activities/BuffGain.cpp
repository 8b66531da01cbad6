#include "model/activities/BuffGain.h"

#include "model/activities/RuleData.h"
#include "proto/extra_info.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Pairs two lists of a reply by position, as far as both reach.
std::vector<BuffLayers> Zip(const auto& ids, const auto& layers) {
  std::vector<BuffLayers> pairs;
  for (int i = 0; i < std::min(ids.size(), layers.size()); ++i) pairs.push_back({ids[i], layers[i]});
  return pairs;
}

}  // namespace

BuffLayers BuffGain::Of(std::span<const BuffLayers> reply, const ActivityPlayModeData::Buffs& known) {
  for (const BuffLayers& buff : reply) {
    const auto isUnchanged = [&](const auto& had) { return had.BuffId == buff.id && had.Count == buff.layers; };
    if (std::ranges::any_of(known, isUnchanged)) continue;
    if (buff.id == 0) return {};
    const auto had = std::ranges::find(known, buff.id, &ActivityPlayModeBuffInfo::BuffId);
    return {buff.id, buff.layers - (had != known.end() ? had->Count : 0)};
  }
  return {};
}

BuffLayers BuffGain::InRule4(const actionmod::ExtraInfo& reply, const ActivityPlayModeData& record) {
  return Of(Zip(reply.r4data().buffs(), reply.r4data().bufflayers()), record.CurrentFloorBuffs());
}

BuffLayers BuffGain::InRule5(const actionmod::ExtraInfo& reply, const ActivityPlayModeData& record,
                             const std::string& difficult, bool isspecial) {
  if (difficult.empty()) return {};
  const bool isLower = difficult == "1";
  const actionmod::R5BaseDataExtra& tower = isLower ? reply.r5data().r5datalower() : reply.r5data().r5dataupper();
  const actionmod::R5RoundDataExtra& round = isspecial ? tower.finalround() : tower.commonround();
  const R5RoundData* known = record.GetR5RoundDataByType((isLower ? 1 : 3) + (isspecial ? 1 : 0));
  return Of(Zip(round.randombuffs(), round.randombufflayers()),
            known ? known->RandomBuffs : ActivityPlayModeData::Buffs());
}

}  // namespace Tolvane::Mirel::Data::Entity
