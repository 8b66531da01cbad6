// Answers every question about the client's static data.
#pragma once

#include <functional>
#include <span>

#include "config/Edition.h"
#include "config/RowTypes.h"
#include "engine/core/Services.h"

namespace Tolvane {

template <class Row>
using Rows = std::span<const Row* const>;

struct ClientTable;
const void* FindRow(const ClientTable& table, int64_t id);

// In order, and of rows with one id only the first.
template <class Row>
struct RowsById : Rows<Row> {
  const Row* Find(int64_t id) const { return static_cast<const Row*>(FindRow(*table, id)); }

  const ClientTable* table;
};

// Knows the rows of all client tables, each type in a header of its own (config/TypeCsvItem.h):
//   const TypeCsvItem* item = ManagerCsv::GetInstance().GetItem(1001);
//
// No row is null, no rows are an empty list. Rows and lists stay valid for the whole run, also when the tables are read
// again. Where a table has rows for single editions, it answers with the common ones and those of the running edition:
// in a list the common ones first; of two rows with one id the common one counts.
class ManagerCsv : public Edition {
 public:
  static ManagerCsv& GetInstance();  // the first call reads all tables
  static bool IsInit();
  static void Reload();  // after an update: reads all tables again, if they have been read

  // Texts in the player's language, or in Chinese where that has none.
  const std::string& GetName(int64_t id);           // of a row's name, description ...; "" without one
  std::string GetNameStatic(std::string_view key);  // by tag or by the Chinese text itself; the key without one
  std::string GetNameByCN(std::string_view text);   // by the Chinese text or a written id; the same text without one
  const TypeCsvDictionaryStatic* GetDictionaryStatic(std::string_view key);
  const TypeCsvDictionaryStatic* GetDictionaryStatic(int64_t id);

  // Settings
  const TypeCsvConstant* GetConstant(std::string_view id);
  const TypeCsvClientGeneralConfig* GetClientGeneralConfig(std::string_view id);
  const TypeCsvClientGernelConfig* GetClientGernelConfig(std::string_view id);
  Rows<TypeCsvClientGernelConfig> GetClientGernelConfigTable();
  std::string GetClientPlatformConstant(std::string_view id);  // the value, without blanks around it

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

  // The player, and what shows him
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
  const TypeCsvDiamond* GetDiamond(int64_t purchase);  // the price of the day's first purchase, second ...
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
  const TypeCsvEffect* GetEffect(int64_t id, std::string_view tail);  // columns with this ending go first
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
  std::vector<PublicityRow> GetPublicity(int id);             // the edition's own, or else the common ones
  std::vector<PublicityRow> GetPublicityMath(int id);         // of these the ones that are in force now

  static void Describe(engine::TypeInfo<ManagerCsv>& type);

  // The tables' texts come from the content, or from this: "Config/ClientExel/Item.csv" gives its text, or throws.
  static void ReadFrom(std::function<std::string(const std::string& path)> source);

 private:
  friend engine::Services;
  class Tables;

  ManagerCsv();
  ~ManagerCsv();
  void init();

  template <auto query, class... A>
  Value Answer(A... arguments);  // for scripts

  std::unique_ptr<Tables> tables_;
  std::vector<std::unique_ptr<Tables>> earlier_;  // rows of theirs may be in use
};

}  // namespace Tolvane
