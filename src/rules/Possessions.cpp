#include "rules/Possessions.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantWeapon.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane::Possessions {
namespace {

using namespace Mirel::Data::Entity;
using ResType = GlobalEnum::ResType;

template <auto getter>
int64_t Read(const ObservablePlayer& player) {
  return (player.*getter)();
}

constexpr struct Balance {
  ResType type;
  int64_t (*read)(const ObservablePlayer&);
} kBalances[] = {
    {ResType::RoleExp, Read<&ObservablePlayer::Exp>},
    {ResType::Stamina, Read<&ObservablePlayer::Stamina>},
    {ResType::Gold, Read<&ObservablePlayer::Gold>},
    {ResType::Csc, Read<&ObservablePlayer::CscCurrency>},
    {ResType::VC_Red, Read<&ObservablePlayer::ActiveCurrencyRed>},
    {ResType::VC_Yellow, Read<&ObservablePlayer::ActiveCurrencyYellow>},
    {ResType::VC_Blue, Read<&ObservablePlayer::ActiveCurrencyBlue>},
    {ResType::VC_Green, Read<&ObservablePlayer::ActiveCurrencyGreen>},
    {ResType::Guild, Read<&ObservablePlayer::GuildCurrency>},
    {ResType::VipExp, Read<&ObservablePlayer::VipExp>},
    {ResType::VipPoint, Read<&ObservablePlayer::VipPoint>},
    {ResType::ActivityStamina, Read<&ObservablePlayer::ActivityStamina>},
    {ResType::DrawCurrency, Read<&ObservablePlayer::DrawCurrency>},
    {ResType::StoryCurrency, Read<&ObservablePlayer::StoryCurrency>},
    {ResType::ActivityStoryCurrency, Read<&ObservablePlayer::ActivityStoryCurrency>},
    {ResType::RecycleCurrency, Read<&ObservablePlayer::RecycleCurrency>},
    {ResType::RealDiamond, Read<&ObservablePlayer::RealRmb>},
    {ResType::Diamond, Read<&ObservablePlayer::TotalDiamond>},
};

const ObservableSingleServant* ServantOf(int64_t id) {
  return CurrentUser().GetServantInfo().GetObservableServantsByID(id);
}

const ObservableServantWeapon* WeaponOf(int64_t id) {
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(id);
  return row ? CurrentUser().GetServantInfo().GetObservableServantWeaponByID(row->servant_id, id) : nullptr;
}

bool HasSkin(const ObservableServantWeapon* weapon, int64_t skin) {
  return weapon && skin >= 1 && skin < std::numeric_limits<int>::digits && (weapon->WpSkins() >> (skin - 1) & 1);
}

int64_t GuildVitality() {
  const ObservablePlayerGuild& guild = CurrentUser().GetGuild();
  return guild.GuildState() != 0 ? guild.GuildInfo()->Vitality : 0;
}

template <class Record>
bool IsUnlocked(const Record* record) {
  return record && record->Unlock;
}

}  // namespace

std::optional<bool> Owns(ResType type, int64_t id, int64_t variant) {
  ObservablePlayer& player = CurrentPlayer();
  switch (type) {
    case ResType::Servant:
      return ServantOf(id) && ServantOf(id)->IsExist();
    case ResType::ServantStandPaint:
      return ServantOf(id) && ServantOf(id)->ChechServantImage(static_cast<int>(variant));
    case ResType::Weapon:
    case ResType::WeaponAwake:
    case ResType::WeaponAndServant:
      return WeaponOf(id) && WeaponOf(id)->IsUnLock();
    case ResType::ServantWeaponFashion:
      return HasSkin(WeaponOf(id), variant);
    case ResType::Fashion:
      return player.GetFashionByID(id) != nullptr;
    case ResType::Avatar:
      return player.GetHeadStateById(id);
    case ResType::AvatarFrame:
      return player.GetHeadBoxStateById(id);
    case ResType::CharacterGesture:
      return IsUnlocked(player.GetActionById(id));
    case ResType::ServantDisplayGesture:
      return IsUnlocked(player.GetBordActionById(id));
    case ResType::Title:
      return IsUnlocked(player.GetTitleById(id));
    default:
      return std::nullopt;
  }
}

int64_t AmountOf(ResType type, int64_t id) {
  if (type == ResType::Item) return CurrentUser().GetPackage().GetItemNum(id);
  if (type == ResType::Equip) return CurrentUser().GetPackage().GetItemOrEquipNum(id);
  if (type == ResType::GuildVitality) return GuildVitality();
  const Balance* balance = std::ranges::find(kBalances, type, &Balance::type);
  return balance == std::end(kBalances) ? 0 : balance->read(CurrentPlayer());
}

}  // namespace Tolvane::Possessions
