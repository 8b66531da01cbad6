// How the expedition goes on.
#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/requests/ExpeditionRequests.h"
#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/math/Math.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "net/NetMsgField.h"
#include "net/requests/RoleRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/csc.pb.h"
#include "proto/loot_info.pb.h"
#include "rules/ServantPropertyInfo.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Field = NetMsgField;

Entity::Expedition& Walk() { return CurrentUser().GetExpedition(); }

// How the walk stands once the player has gone on by `steps` points.
void TellWalk(int hp, int steps, cscmod::CscInstance& state) {
  state.Clear();
  for (const Entity::ExpeditionNode& point : Walk().ExpeditionInfo()) {
    state.add_instanceids(static_cast<int64_t>(point.InstanceID));
    state.add_instancelevels(point.Level);
  }
  for (const Entity::ExpeditionServant& servant : Walk().ExpeditionServantInfo()) {
    state.add_servantcardids(servant.ServantCardID);
    state.add_servantenegys(static_cast<int>(servant.Energy));
  }
  const auto copy = [](const Entity::Expedition::Ids& ids, auto* list) { list->Assign(ids.begin(), ids.end()); };
  copy(Walk().ServantCardIDGroup, state.mutable_servantcardidgroup());
  copy(Walk().MercenaryCardIDGroup, state.mutable_mercenarycardidgroup());
  copy(Walk().FashionCardIDs, state.mutable_fashioncardids());
  state.set_curinstanceserial(Walk().Index() + steps);
  state.set_entercount(Walk().EnterCount());
  state.set_rolehp(hp);
}

const TypeCsvCharacterLevelInfo* RowOfPlayer() {
  return NeededRow(&ManagerCsv::GetCharacterLevelInfo, CurrentPlayer().Level());
}

// The battle that was lost and given up last, as it stood.
struct LostBattle {
  int64_t level = 0;
  std::string state;
};
LostBattle& Lost() { return engine::Services::Get<LostBattle>(); }

void GoOn(const GetCSCRoleInfo& request, cscmod::CscCombatInfo& reply) {
  if (Number(request, Field::instid) == Lost().level) reply.set_clientdata(Lost().state);
}

void ForgetBattle(const RoleLoginLogic&) { Lost() = {}; }

// The keeper brings her own hit points, and each servant his when he joins.
void BeginAnew(const ResetCSC&, cscmod::CscInstance& reply) {
  Lost() = {};
  if (const auto* row = RowOfPlayer()) reply.set_rolehp(row->hp);
}

// The foes grow with the player, as the levels' pages tell.
void RaiseWalkersFoes(const GetCSCInstanceJson&) {
  const auto* row = RowOfPlayer();
  if (!row) return;
  Entity::Expedition::Nodes road = Walk().ExpeditionInfo();
  int level = 0;
  for (Entity::ExpeditionNode& point : road) {
    if (point.InstanceID != 0) point.Level = row->core_instance_level(++level);
  }
  Walk().SetExpeditionInfo(std::move(road));
}

// Those of the team who are new to the walk.
std::vector<int64_t> Newcomers(const GetCSCRoleInfo& request, const char* team) {
  std::vector<int64_t> newcomers;
  for (const std::string& text : engine::Text::Split(Argument(request, team), "|")) {
    const int64_t id = engine::Text::ToInt64(text).value_or(0);
    const bool isKnown =
        std::ranges::count(Walk().ExpeditionServantInfo(), id, &Entity::ExpeditionServant::ServantCardID) > 0;
    if (id != 0 && !isKnown) newcomers.push_back(id);
  }
  return newcomers;
}

// They bring their hit points, and each outfit does so once. This is the sum that the team's screen shows.
void TellHp(const GetCSCRoleInfo& request, cscmod::CscCombatInfo& reply) {
  int64_t hp = Walk().Hp() + Playmode::ExpeditionMode::UnusedOutfitHp();
  for (int64_t servant : Newcomers(request, Field::svcardids))
    hp += ServantPropertyInfo(servant, 0, false, false).SSVHP;
  for (int64_t helper : Newcomers(request, Field::mercenarysvcardids)) {
    const Entity::MercenaryServant* hired =
        CurrentUser().GetGuild().GetHiredMercenaryByModeAndId(Entity::ObservablePlayerGuild::kExpedition, helper);
    if (hired && hired->ServantWeapons)
      hp += ServantPropertyInfo(helper, hired->ServantWeapons->WeaponCardID(), hired->RID, true, false).SSVHP;
  }
  if (const auto* row = RowOfPlayer())
    reply.set_rolehp(static_cast<int>(std::min<int64_t>(hp, row->core_instance_hp_cap)));
}

// A won level also moves the player up in the ranking.
void EndLevel(const CSCNormalCommit& request, cscmod::CscCommit& reply) {
  constexpr int kRanking = 1, kScore = 600;
  if (reply.ByteSizeLong() == 0) return;  // an empty reply settles nothing
  ForEach(request, Field::svcardids, Field::energys, [](int64_t servant, int64_t energy) {
    if (servant != 0) Walk().UpdateExpeditionServantInfo({servant, energy});
  });
  const int64_t outfit = Number(request, Field::fashioncardid);
  if (std::ranges::count(Walk().FashionCardIDs, outfit) == 0) Walk().FashionCardIDs.push_back(outfit);

  const int hp = engine::Truncate(engine::Text::ToFloat(Argument(request, Field::hp)).value_or(0));
  const bool isWon = Argument(request, Field::state) == "1";
  Lost() = {Number(request, Field::levelid), Argument(request, Field::data)};  // a won one has no state
  TellWalk(hp, isWon ? 1 : 0, *reply.mutable_cscinstance());
  if (!isWon) return;
  Bless(*reply.mutable_cscloot()->mutable_lootobjects());
  AddLootOf(Number(request, Field::levelid), *reply.mutable_cscloot()->mutable_lootobjects());
  const auto ranking = Walk().GetRankDataByType(kRanking);
  if (ranking) ranking->Reach(ranking->Data + kScore, CurrentPlayer().RoleID());
}

// Whoever rests beside a chest has at least the hit points of the reply.
void OpenChest(const CscBonusCommit&, cscmod::CscCommit& reply) {
  TellWalk(std::max(Walk().Hp(), reply.cscinstance().rolehp()), 1, *reply.mutable_cscinstance());
  Bless(*reply.mutable_cscloot()->mutable_lootobjects());
}

}  // namespace

void OfflineBooks::KeepExpedition() {
  On(&ForgetBattle);
  On(&BeginAnew);
  On(&RaiseWalkersFoes);
  On(&TellHp);
  On(&GoOn);
  On(&EndLevel);
  On(&OpenChest);
}

}  // namespace Tolvane::Mirel::Data::NetIO
