// Access to the client's static data tables.
#pragma once

#include <functional>
#include <optional>
#include <span>

#include "config/RowTypes.h"
#include "core/Edition.h"
#include "core/Provided.h"
#include "engine/core/Services.h"

namespace Tolvane {

template <class Row>
using Rows = std::span<const Row* const>;

struct ClientTable;
const void* FindRow(const ClientTable& table, int64_t id);

// The rows in table order; of several rows with one id only the first.
template <class Row>
struct RowsById : Rows<Row> {
  const Row* Find(int64_t id) const { return static_cast<const Row*>(FindRow(*table, id)); }

  const ClientTable* table;
};

// Each row type has its own header, such as config/TypeCsvItem.h:
//   const TypeCsvItem* item = ManagerCsv::GetInstance().GetItem(1001);
//
// A missing row is null, and missing rows are an empty list. Rows and lists stay valid for the whole run, also after a
// reload. If a table has rows for single editions, queries return the common rows and those of the running edition:
// common rows come first in lists, and take precedence over an edition's row with the same id.
class ManagerCsv : public Edition {
 public:
  static ManagerCsv& GetInstance();  // the first call loads all tables
  static bool IsInit();
  static void Reload();  // after an update; does nothing if the tables were not loaded yet

  // Texts in the player's language, or in Chinese if there is no translation.
  const std::string& GetName(int64_t id);           // by the text id in a name or description column; "" if missing
  std::string GetNameStatic(std::string_view key);  // by tag or by the Chinese text; returns the key if missing
  std::string GetNameByCN(std::string_view text);   // by the Chinese text or an id; returns the text if missing
  const TypeCsvDictionaryStatic* GetDictionaryStatic(std::string_view key);
  const TypeCsvDictionaryStatic* GetDictionaryStatic(int64_t id);

  // Settings
  const TypeCsvConstant* GetConstant(std::string_view id);
  const TypeCsvClientGeneralConfig* GetClientGeneralConfig(std::string_view id);
  const TypeCsvClientGernelConfig* GetClientGernelConfig(std::string_view id);
  Rows<TypeCsvClientGernelConfig> GetClientGernelConfigTable();
  std::string GetClientPlatformConstant(std::string_view id);  // the trimmed value

  // Servants
  const TypeCsvServant* GetServant(int64_t id);
  Rows<TypeCsvServant> GetAllServant();
  RowsById<TypeCsvServant> GetServantDictionary();
  const TypeCsvServantClient* GetServantClient(int64_t id);
  const TypeCsvServantCfg* GetServantCfg(int64_t level);
  const TypeCsvServantLevelInfo* GetServantLevelInfo(int64_t level);
  const TypeCsvServantRankInfo* GetServantRankInfo(int64_t id);
  const TypeCsvServantStarInfo* GetServantStarInfo(int64_t id);
  const TypeCsvServantStarAttr* GetServantStarAttr(int64_t id);
  const TypeCsvServantFavorability* GetServantFavorability(int64_t id);
  const TypeCsvServantFavorGrade* GetServantFavorGrade(int64_t id);
  const TypeCsvServantImage* GetServantImage(int64_t id);
  Rows<TypeCsvServantImage> GetServantImageTable();
  RowsById<TypeCsvServantImage> GetServantImageDictionary();
  const TypeCsvServantEquip* GetServantEquip(int64_t id);
  const TypeCsvServantEquipClient* GetServantEquipClient(int64_t id);
  const TypeCsvServantWeapon* GetServantWeapon(int64_t id);
  Rows<TypeCsvServantWeapon> GetServantWeaponTable();
  RowsById<TypeCsvServantWeapon> GetServantWeaponDictionary();
  const TypeCsvServantWeaponAttr* GetServantWeaponAttr(int64_t id);
  const TypeCsvServantWeaponPromote* GetServantWeaponPromote(int64_t id);
  const TypeCsvAttributeValue* GetAttributeValue(int64_t attribute);
  const TypeCsvCV* GetCharVoice(int64_t servant);

  // The player and his appearance
  const TypeCsvCharacterLevelInfo* GetCharacterLevelInfo(int64_t level);
  const TypeCsvMainRoleCharVoice* GetMainRoleCharVoice(int64_t id);
  const TypeCsvVip* GetVip(int64_t level);
  const TypeCsvFashion* GetFashion(int64_t id);
  Rows<TypeCsvFashion> GetFashionTable();
  const TypeCsvHead* GetHead(int64_t id);
  Rows<TypeCsvHead> GetAllHead();
  const TypeCsvHeadBox* GetHeadBox(int64_t id);
  Rows<TypeCsvHeadBox> GetAllHeadBox();
  const TypeCsvTitle* GetTitle(int64_t id);
  Rows<TypeCsvTitle> GetAllTitle();
  const TypeCsvInteraction* GetInteraction(int64_t id);
  Rows<TypeCsvInteraction> GetAllInteraction();
  RowsById<TypeCsvInteraction> GetInteractionDictionary();
  const TypeCsvKanban* GetKanban(int64_t id);
  const TypeCsvKanban* GetBordAction(int64_t id);  // the same rows
  Rows<TypeCsvKanban> GetAllBordAction();

  // Items and runes
  const TypeCsvItem* GetItem(int64_t id);
  Rows<TypeCsvItem> GetAllItemData();
  const TypeCsvItemClient* GetItemClient(int64_t id);
  const TypeCsvSourceTips* GetSourceTips(int64_t id);
  const TypeCsvRune* GetRune(int64_t id);
  const TypeCsvRuneType* GetRuneType(int64_t id);
  const TypeCsvRuneColor* GetRuneColor(int64_t id);
  const TypeCsvRuneLevel* GetRuneLevel(int64_t id);
  const TypeCsvRuneBreak* GetRuneBreak(int64_t id);
  const TypeCsvSuit* GetSuit(int64_t id);

  // Shops and prices
  const TypeCsvGoods* GetGoods(int64_t id);
  const TypeCsvShop* GetShop(int64_t id);
  const TypeCsvShopSet* GetShopSet(int64_t id);
  const TypeCsvShopBigSet* GetShopBigSet(int64_t id);
  const TypeCsvShopStructure* GetShopStructure(std::string_view id);
  const TypeCsvShopStructure* GetShopStructureIDByShopBigSetID(int64_t bigSet);
  const TypeCsvDiscount* GetDiscount(int64_t id);
  const TypeCsvDiamond* GetDiamond(int64_t purchase);  // the price of the day's n-th purchase
  const TypeCsvMonthCard* GetMonthCard(int64_t id);
  Rows<TypeCsvKrGoods> GetKrGoodsAll();
  const TypeCsvSpecialService* GetTypeCsvSpecialService(int64_t id);
  Rows<TypeCsvSpecialService> GetAllTypeCsvSpecialService();

  // Guilds
  const TypeCsvInstallation* GetInstallation(int64_t id);
  const TypeCsvGuildModulus* GetGuildModulus(int64_t rank);
  const TypeCsvEmblem* GetEmblem(int64_t id);
  Rows<TypeCsvEmblem> GetAllEmblem();

  // Chapters and levels
  const TypeCsvInstanceSet* GetInstanceSet(int64_t id);
  Rows<TypeCsvInstanceSet> GetAllInstanceSet();
  Rows<TypeCsvInstanceSet> GetDailyInstanceSet();
  const TypeCsvInstance* GetInstance(int64_t id);
  Rows<TypeCsvInstance> GetInstanceTable();
  Rows<TypeCsvInstance> GetInstanceAll(int64_t chapter);
  const TypeCsvInstanceStructure* GetInstanceStructure(int64_t id);
  const TypeCsvInstanceTarget* GetInstanceTarget(int64_t id);
  const TypeCsvInstanceExtraTarget* GetInstanceExtraTarget(int64_t id);
  const TypeCsvInstanceMobList* GetInstanceMobList(int64_t level);
  const TypeCsvVictoryFailureConditions* GetVictoryFailureConditions(int64_t id);
  Rows<TypeCsvVictoryFailureConditions> GetVictoryFailureConditionTable();
  const TypeCsvCoreInstance* GetCoreInstance(int64_t id);
  const TypeCsvCoreInstanceLootInfo* GetCoreInstanceLootInfo(int64_t id);
  const TypeCsvEverydayGames* GetEverydayGames(int64_t id);
  const TypeCsvChallenge* GetChallenge(int64_t id);
  Rows<TypeCsvCampCombat> GetCampCombatAll();
  const TypeCsvMapPoint* GetMapPoint(int64_t id);

  // Battles
  const TypeCsvMob* GetMob(int64_t id);
  RowsById<TypeCsvMob> GetMobDictionary();
  const TypeCsvMobHandbook* GetMobHandbook(std::string_view model);
  const TypeCsvMobPointSound* GetMobPointSound(std::string_view model, std::string_view point);
  const TypeCsvMobPointSound* GetMobPointSound(int64_t id);
  const TypeCsvCamp* GetCamp(int64_t id);
  const TypeCsvSpell* GetSpell(int64_t id);
  const TypeCsvBuff* GetBuff(int64_t id);
  Rows<TypeCsvRoleSummon> GetSpellOtherAll();
  const TypeCsvEffect* GetEffect(int64_t id, std::string_view tail);  // prefers columns with this suffix
  const TypeCsvBattleEnvironment* GetBattleEnvironment(int64_t id);
  Rows<TypeCsvBattleEnvironment> GetBuffBattleEnvTable();
  const TypeCsvCameraControlMap* GetCameraControlMap(std::string_view id);
  Rows<TypeCsvViewFI> GetViewFI(std::string_view animator, std::string_view state);
  Rows<TypeCsvViewFI> GetViewFI4Animator(std::string_view animator);

  // Quests, activities and stories
  const TypeCsvAchievement* GetAchievement(int64_t id);
  RowsById<TypeCsvAchievement> GetAchievementDictionary();
  const TypeCsvActivity* GetActivity(int64_t id);
  Rows<TypeCsvActivity> GetActivitys(int64_t base);
  const TypeCsvActivityGames* GetActivityGames(int64_t id);
  const TypeCsvActivityGameData* GetActivityGameData(int64_t id);
  Rows<TypeCsvActivityGameData> GetAllActivityGameData();
  RowsById<TypeCsvActivityGameData> GetActivityGameDataDictionary();
  const TypeCsvActivityGamesBuff* GetActivityGamesBuff(int64_t id);
  const TypeCsvRank* GetRank(int64_t id);
  Rows<TypeCsvRank> GetAllRank();
  const TypeCsvStory* GetStory(int64_t id);
  Rows<TypeCsvStory> GetAllStory();
  const TypeCsvStoryGroup* GetStoryGroup(int64_t id);
  Rows<TypeCsvLessonTrigger> GetLessonTriggerAll();

  // Sounds, films and notices
  const TypeCsvSound* GetSound(int64_t id);
  Rows<TypeCsvSound> GetSoundTable();
  RowsById<TypeCsvFightSound> GetFightSoundDictionary();
  const TypeCsvChangeFightSound* GetChangeFightSound(int64_t id);
  const TypeCsvOP* GetOP(int64_t id);
  Rows<TypeCsvOP> GetOPTable();
  using PublicityRow = OrderedMap<std::string, std::string>;  // cells by column
  std::vector<PublicityRow> GetPublicity(int id);             // the edition's own rows, otherwise the common ones
  std::vector<PublicityRow> GetPublicityMath(int id);         // only those that are valid now

  static void Describe(engine::TypeInfo<ManagerCsv>& type);

  // Replaces the content as the source of the tables. It returns the text of "Config/ClientExel/Item.csv" or throws.
  static void ReadFrom(std::function<std::string(const std::string& path)> source);
  static inline Provided<std::optional<std::string>(const std::string& path)> LoadText;  // of the content

 private:
  friend engine::Services;
  class Tables;

  ManagerCsv();
  ~ManagerCsv();
  void init();

  template <auto query, class... A>
  Value Answer(A... arguments);  // for scripts

  std::unique_ptr<Tables> tables_;
  std::vector<std::unique_ptr<Tables>> earlier_;  // their rows may still be in use
};

}  // namespace Tolvane
