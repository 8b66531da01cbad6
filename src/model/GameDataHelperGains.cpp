// What servants gain from equipment, favour, spells and outfits.
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantFavorability.h"
#include "config/TypeCsvServantImage.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "config/TypeCsvSpell.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "model/GameDataHelper.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/guild/MercenaryServant.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Attribute types count from 1.
template <class Sums, class N>
void AddTo(Sums& sums, int type, N value) {
  if (type >= 1 && type <= std::ssize(sums)) sums[type - 1] = GMath::Sum(sums[type - 1], value);
}

}  // namespace

std::array<int, 103> GameDataHelper::GetEquipmentProperties(const Ids& ID) {
  std::array<int, 103> sums{};
  for (int64_t id : ID) {
    const TypeCsvServantEquip* row = id == 0 ? nullptr : NeededRow(&ManagerCsv::GetServantEquip, id);
    for (int i = 1; row && i <= 5; ++i) {
      if (row->attribute_type(i) < std::ssize(sums)) AddTo(sums, row->attribute_type(i), row->attribute_value(i));
    }
  }
  return sums;
}

std::array<int, 13> GameDataHelper::GetFavorabilityProperties(int64_t ID, int startLevel, int endLevel) {
  constexpr int kLast = 99;  // a row's id has two digits for the level
  std::array<int, 13> sums{};
  for (int level = std::max(startLevel, 0); level <= std::min(endLevel, kLast); ++level) {
    const TypeCsvServantFavorability* row =
        ManagerCsv::GetInstance().GetServantFavorability(GMath::IdOfLevel(ID, level, 100));
    if (row) AddTo(sums, row->attribute_type, row->attribute_value);
  }
  return sums;
}

std::array<std::string, 13> GameDataHelper::GetFavorabilityPropertiesAdvanced(int64_t ID, int startLevel,
                                                                              int endLevel) {
  const auto base = GetFavorabilityProperties(ID, ServantCore::DefaultFavorLv, startLevel);
  const auto extra = GetFavorabilityProperties(ID, GMath::Sum(startLevel, 1), endLevel);
  std::array<std::string, 13> texts;
  for (size_t i = 0; i < texts.size(); ++i)
    texts[i] = extra[i] == 0 ? std::to_string(base[i]) : fmt::format("{} + {}", base[i], extra[i]);
  return texts;
}

std::array<int, 13> GameDataHelper::GetServantSpellAddAttribute(int64_t ServantID, int Rank, int ActiveLevel,
                                                                int Passive1Level) {
  std::array<int, 13> sums{};
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, ServantID);
  if (!servant) return sums;
  const struct {
    int64_t id;
    const char* unlock;  // the rank that opens it
    int level;
  } spells[] = {{servant->spell_active, "SPELL_UNLOCK_ACTIVE", ActiveLevel},
                {servant->spell_passive1, "SPELL_UNLOCK_PASSIVE1", Passive1Level}};
  for (const auto& spell : spells) {
    if (spell.id == 0 || Rank < Constants::Number(spell.unlock)) continue;
    const TypeCsvSpell* row = NeededRow(&ManagerCsv::GetSpell, spell.id);
    for (int i = 1; row && row->is_attribute_type == 1 && i <= 3; ++i)
      AddTo(sums, row->attribute_type(i),
            GMath::Sum(row->attribute_init_value(i), int64_t{spell.level} * row->attribute_grow_value(i)));
  }
  return sums;
}

// An outfit of the open activity makes its servant stronger there.
static std::array<int64_t, 5> ImageProperties(int64_t servant, int serial) {
  std::array<int64_t, 5> rates;
  rates.fill(10000);
  const ActivityPlay& play = UserInfo::GetInstance().getActivityPlay();
  if (!play.IsOpen()) return rates;
  const TypeCsvServantImage* image = GameDataHelper::GetInstance().GetServantImageByIdAndSerial(servant, serial);
  if (!image) {
    UtilLog::LogError("servant {} has no outfit {}", servant, serial);
    return rates;
  }
  if (image->activity_game != 0 && image->activity_game == play.Serial())
    AddTo(rates, image->attribute_type, image->attribute_rate);
  return rates;
}

std::array<int64_t, 5> GameDataHelper::GetSVImageProperties(int64_t svID) {
  const ObservableSingleServant* servant = UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(svID);
  return ImageProperties(svID, servant ? servant->CurrentImage() : 0);
}

std::array<int64_t, 5> GameDataHelper::GetMercenaryServantImageProperties(const MercenaryServant& info) {
  return ImageProperties(info.ServantCardID, info.CurrentFashion);
}

int64_t GameDataHelper::GetLevelLimit(const std::string&, int level) {
  const TypeCsvServantLevelInfo* row = NeededRow(&ManagerCsv::GetServantLevelInfo, level);
  return row ? row->levelup_exp : 0;
}

}  // namespace Tolvane::Mirel::Data::Entity
