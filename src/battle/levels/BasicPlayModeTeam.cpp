// The four slots of a play mode: who is in them, with which weapon, and what is remembered of that.
#include "battle/levels/BasicPlayMode.h"
#include "battle/levels/ManagerCache.h"
#include "battle/levels/modes/ChallengeData.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/guild/MercenaryServant.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using Data::Entity::MercenaryServant;
using Data::Entity::ObservableSingleServant;
using Setting = Level::BattlePlayerSettingManager;
using SvUIInfo = Setting::SvUIInfo;

bool IsSlot(int slotIdx) { return slotIdx >= 0 && slotIdx < IPlayMode::kTeamSize; }

int64_t IdAt(std::span<const int64_t> ids, size_t slot) { return slot < ids.size() ? ids[slot] : 0; }

ObservableSingleServant* OwnServant(int64_t svCardID) {
  return CurrentUser().GetServantInfo().GetObservableServantsByID(svCardID);
}

bool HasUnlockedWeapon(int64_t svCardID, int64_t weaponID) {
  const auto* weapon = CurrentUser().GetServantInfo().GetObservableServantWeaponByID(svCardID, weaponID);
  return weapon && weapon->IsUnLock();
}

int64_t FirstUnlockedWeapon(int64_t svCardID, int64_t fallback) {
  ObservableSingleServant* servant = OwnServant(svCardID);
  if (!servant) return fallback;
  for (const auto& weapon : servant->ServantWeapons()) {
    if (weapon->IsUnLock()) return weapon->WeaponCardID();
  }
  return fallback;
}

std::vector<SvUIInfo> PrescribedServants(int64_t challengeID) {
  const ChallengeData challenge = ChallengeData::Of(challengeID).value_or(ChallengeData());
  std::vector<SvUIInfo> servants;
  for (const ServantDataOnChallleage& each : challenge.servants)
    servants.push_back({each.servantID, each.weaponID, each.level, each.rank, each.star});
  return servants;
}

}  // namespace

// Choosing

IPlayMode::Selection BasicPlayMode::SelectCards(std::span<const int64_t> svCardIDArr, std::span<const int64_t> roleID) {
  const Selection cards = selectedSvCardIDArr, weapons = selectedSvWeaponIDArr;
  for (int slot = 0; slot < kTeamSize; ++slot) {
    const int64_t card = selectedSvCardIDArr[slot] = IdAt(svCardIDArr, slot);
    const int64_t owner = selectedSvBelongToRoleArr[slot] = slot < std::ssize(svCardIDArr) ? IdAt(roleID, slot) : 0;
    SelectWeaponByCache(slot, card, owner);
    // Whoever stays in the team keeps the weapon that has been chosen.
    const auto before = std::ranges::find(cards, card) - cards.begin();
    if (card != 0 && owner == 0 && before < kTeamSize && HasUnlockedWeapon(card, weapons[before]))
      selectedSvWeaponIDArr[slot] = weapons[before];
  }
  return selectedSvWeaponIDArr;
}

void BasicPlayMode::DeselectCard(int slotIdx) {
  if (!IsSlot(slotIdx)) return;
  selectedSvCardIDArr[slotIdx] = 0;
  selectedSvWeaponIDArr[slotIdx] = 0;
}

void BasicPlayMode::SwitchWeapon(int slotIdx, int64_t svWeaponID) {
  if (!IsSlot(slotIdx)) return UtilLog::LogError("参数异常：slotIdx={}", slotIdx);
  const int64_t card = selectedSvCardIDArr[slotIdx];
  if (card == 0) return UtilLog::LogError("赋值异常, 所切换的武器槽位 没有cardID,slotIdx={}", slotIdx);
  if (HasUnlockedWeapon(card, svWeaponID)) selectedSvWeaponIDArr[slotIdx] = svWeaponID;
}

// In the expedition a hired servant stands in for the player's own; in an activity the slot's owner tells them apart.
const MercenaryServant* BasicPlayMode::FindMercenary(int64_t svCardID, int64_t rid) const {
  const auto& guild = CurrentUser().GetGuild();
  if (modeType == ModeType::expediton)
    return guild.GetHiredMercenaryByModeAndId(Setting::kHiredForExpedition, svCardID);
  if (modeType == ModeType::activity && rid != 0)
    return guild.GetHiredMercenaryByModeAndId(Setting::kHiredForActivity, svCardID);
  return nullptr;
}

std::pair<BasicPlayMode::Party, BasicPlayMode::Party> BasicPlayMode::SplitTeam() const {
  Party own, hired;
  for (int slot = 0; slot < kTeamSize; ++slot) {
    const int64_t card = selectedSvCardIDArr[slot];
    const int64_t owner = selectedSvBelongToRoleArr[slot];
    const bool isHired = modeType == ModeType::expediton ? FindMercenary(card, owner) != nullptr : owner != 0;
    Party& party = isHired ? hired : own;
    party.servants.push_back(card);
    party.weapons.push_back(selectedSvWeaponIDArr[slot]);
  }
  return {own, hired};
}

// Weapons

void BasicPlayMode::SelectWeaponByCache(int slotIdx, int64_t svCardID, int64_t rid) {
  int64_t& weapon = selectedSvWeaponIDArr[slotIdx];
  if (const MercenaryServant* hired = svCardID != 0 ? FindMercenary(svCardID, rid) : nullptr) {
    weapon = hired->ServantWeapons ? hired->ServantWeapons->WeaponCardID() : 0;  // it has only the one
    return;
  }
  weapon = GetSelectedWeaponIdByServantCardId(svCardID);
  if (svCardID == 0 || weapon != 0) return;
  ObservableSingleServant* servant = OwnServant(svCardID);
  if (!servant || servant->ServantWeapons().Count() == 0)
    UtilLog::LogError("该较色没有武器 idx:{} cardID:{}", slotIdx, svCardID);
}

int64_t BasicPlayMode::GetSelectedWeaponIdByServantCardId(int64_t svCardID) const {
  if (svCardID == 0) return 0;
  if (const auto* cached = ManagerCache::getCacheWeapon(svCardID, static_cast<int>(modeType)))
    return HasUnlockedWeapon(svCardID, cached->value) ? cached->value : FirstUnlockedWeapon(svCardID, cached->value);
  const auto remembered = mc.latestCard2weaponDict.find(svCardID);
  return remembered != mc.latestCard2weaponDict.end() ? remembered->second : FirstUnlockedWeapon(svCardID, 0);
}

// The stored team

void BasicPlayMode::CacheLoad() {
  if (GetRestrictID() != 0) return;
  const ManagerCache::TypeCacheTeam* team = ManagerCache::getCacheTeam(static_cast<int>(modeType));
  if (team && IsCachedTeamUsable(team->value, team->rids)) BasicPlayMode::SelectCards(team->value, team->rids);
}

// A stored team comes back as a whole or not at all.
bool BasicPlayMode::IsCachedTeamUsable(std::span<const int64_t> cards, std::span<const int64_t> owners) const {
  if (cards.size() > kTeamSize) return false;
  for (size_t slot = 0; slot < cards.size(); ++slot) {
    if (cards[slot] == 0 || IdAt(owners, slot) != 0) continue;
    const ObservableSingleServant* servant = OwnServant(cards[slot]);
    if (!servant || !servant->IsExist()) return false;
  }
  const auto lent = std::ranges::count_if(owners, [](int64_t rid) { return rid != 0; });
  if (modeType != ModeType::expediton || lent <= 1) return true;
  UtilLog::Log("远征cache中雇佣数量={}", lent);
  return false;
}

void BasicPlayMode::CacheSave() const {
  const int kind = static_cast<int>(modeType);
  std::vector<int64_t> cards(kTeamSize), owners(kTeamSize);
  ManagerCache::Weapons weapons;
  for (int slot = 0; slot < kTeamSize; ++slot) {
    if (selectedSvCardIDArr[slot] <= 0) continue;
    cards[slot] = selectedSvCardIDArr[slot];
    owners[slot] = selectedSvBelongToRoleArr[slot];
    weapons.Set(cards[slot], selectedSvWeaponIDArr[slot]);
  }
  // Those who join prescribed servants do not take the place of the last whole team.
  if (const auto* team = IsSelectCardRestricted() ? ManagerCache::getCacheTeam(kind) : nullptr) {
    cards = team->value;
    owners = team->rids;
  }
  ManagerCache::saveData(kind, CurrentUser().getActivityPlay().Serial(), cards, owners, weapons);
}

void BasicPlayMode::ClearCache() {
  ManagerCache::RemoveCacheType(static_cast<int>(modeType));
  BasicPlayMode::SelectCards({}, {});
  CacheSave();
}

// The team that fights: the prescribed servants, then the chosen ones

void BasicPlayMode::HandleFillServantsData() {
  std::vector<SvUIInfo> team = IsSelectCardRestricted() ? PrescribedServants(GetRestrictID()) : std::vector<SvUIInfo>();
  const auto chosen = kTeamSize - std::ranges::count(selectedSvCardIDArr, 0);
  if (std::ssize(team) + chosen > kTeamSize)
    UtilLog::LogError("受限模式下，英灵选取数目错误， instID：{} 受限数：{}手选数：{}", GetInstanceID(), team.size(),
                      chosen);
  if (!team.empty() && (modeType == ModeType::expediton || modeType == ModeType::activity))
    UtilLog::LogError("This mode should have no prescribed servant: {}", static_cast<int>(modeType));

  for (int slot = 0; slot < kTeamSize && team.size() < kTeamSize; ++slot) {
    const int64_t card = selectedSvCardIDArr[slot];
    const int64_t weapon = selectedSvWeaponIDArr[slot];
    const int64_t owner = selectedSvBelongToRoleArr[slot];
    const MercenaryServant* hired = FindMercenary(card, owner);
    if (hired && modeType == ModeType::activity && hired->RID != owner) hired = nullptr;
    if (const std::optional<SvUIInfo> entry = SvUIInfo::Of(card, weapon, hired)) team.push_back(*entry);
  }
  mc.playerSettingMngr.SetAllServants(team);
}

}  // namespace Tolvane::Mirel::Playmode
