// Queries that return one table's row by key, all its rows, or all rows by id.
#include "config/ClientTables.h"

namespace Tolvane {

// Texts

const TypeCsvDictionaryStatic* ManagerCsv::GetDictionaryStatic(int64_t id) { return tables_->Row(id); }

// Settings

const TypeCsvConstant* ManagerCsv::GetConstant(std::string_view id) { return tables_->Row(id); }
const TypeCsvClientGeneralConfig* ManagerCsv::GetClientGeneralConfig(std::string_view id) { return tables_->Row(id); }
const TypeCsvClientGernelConfig* ManagerCsv::GetClientGernelConfig(std::string_view id) { return tables_->Row(id); }
Rows<TypeCsvClientGernelConfig> ManagerCsv::GetClientGernelConfigTable() { return tables_->All(); }

// Servants

const TypeCsvServant* ManagerCsv::GetServant(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvServant> ManagerCsv::GetAllServant() { return tables_->All(); }
RowsById<TypeCsvServant> ManagerCsv::GetServantDictionary() { return tables_->All(); }
const TypeCsvServantClient* ManagerCsv::GetServantClient(int64_t id) { return tables_->Row(id); }
const TypeCsvServantCfg* ManagerCsv::GetServantCfg(int64_t level) { return tables_->Row(level); }
const TypeCsvServantLevelInfo* ManagerCsv::GetServantLevelInfo(int64_t level) { return tables_->Row(level); }
const TypeCsvServantRankInfo* ManagerCsv::GetServantRankInfo(int64_t id) { return tables_->Row(id); }
const TypeCsvServantStarInfo* ManagerCsv::GetServantStarInfo(int64_t id) { return tables_->Row(id); }
const TypeCsvServantStarAttr* ManagerCsv::GetServantStarAttr(int64_t id) { return tables_->Row(id); }
const TypeCsvServantFavorability* ManagerCsv::GetServantFavorability(int64_t id) { return tables_->Row(id); }
const TypeCsvServantFavorGrade* ManagerCsv::GetServantFavorGrade(int64_t id) { return tables_->Row(id); }
const TypeCsvServantImage* ManagerCsv::GetServantImage(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvServantImage> ManagerCsv::GetServantImageTable() { return tables_->All(); }
RowsById<TypeCsvServantImage> ManagerCsv::GetServantImageDictionary() { return tables_->All(); }
const TypeCsvServantEquip* ManagerCsv::GetServantEquip(int64_t id) { return tables_->Row(id); }
const TypeCsvServantEquipClient* ManagerCsv::GetServantEquipClient(int64_t id) { return tables_->Row(id); }
const TypeCsvServantWeapon* ManagerCsv::GetServantWeapon(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvServantWeapon> ManagerCsv::GetServantWeaponTable() { return tables_->All(); }
RowsById<TypeCsvServantWeapon> ManagerCsv::GetServantWeaponDictionary() { return tables_->All(); }
const TypeCsvServantWeaponAttr* ManagerCsv::GetServantWeaponAttr(int64_t id) { return tables_->Row(id); }
const TypeCsvServantWeaponPromote* ManagerCsv::GetServantWeaponPromote(int64_t id) { return tables_->Row(id); }
const TypeCsvAttributeValue* ManagerCsv::GetAttributeValue(int64_t attribute) { return tables_->Row(attribute); }
const TypeCsvCV* ManagerCsv::GetCharVoice(int64_t servant) { return tables_->Row(servant); }

// The player and his appearance

const TypeCsvCharacterLevelInfo* ManagerCsv::GetCharacterLevelInfo(int64_t level) { return tables_->Row(level); }
const TypeCsvMainRoleCharVoice* ManagerCsv::GetMainRoleCharVoice(int64_t id) { return tables_->Row(id); }
const TypeCsvVip* ManagerCsv::GetVip(int64_t level) { return tables_->Row(level); }
const TypeCsvFashion* ManagerCsv::GetFashion(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvFashion> ManagerCsv::GetFashionTable() { return tables_->All(); }
const TypeCsvHead* ManagerCsv::GetHead(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvHead> ManagerCsv::GetAllHead() { return tables_->All(); }
const TypeCsvHeadBox* ManagerCsv::GetHeadBox(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvHeadBox> ManagerCsv::GetAllHeadBox() { return tables_->All(); }
const TypeCsvTitle* ManagerCsv::GetTitle(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvTitle> ManagerCsv::GetAllTitle() { return tables_->All(); }
const TypeCsvInteraction* ManagerCsv::GetInteraction(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvInteraction> ManagerCsv::GetAllInteraction() { return tables_->All(); }
RowsById<TypeCsvInteraction> ManagerCsv::GetInteractionDictionary() { return tables_->All(); }
const TypeCsvKanban* ManagerCsv::GetKanban(int64_t id) { return tables_->Row(id); }
const TypeCsvKanban* ManagerCsv::GetBordAction(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvKanban> ManagerCsv::GetAllBordAction() { return tables_->All(); }

// Items and runes

const TypeCsvItem* ManagerCsv::GetItem(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvItem> ManagerCsv::GetAllItemData() { return tables_->All(); }
const TypeCsvItemClient* ManagerCsv::GetItemClient(int64_t id) { return tables_->Row(id); }
const TypeCsvSourceTips* ManagerCsv::GetSourceTips(int64_t id) { return tables_->Row(id); }
const TypeCsvRune* ManagerCsv::GetRune(int64_t id) { return tables_->Row(id); }
const TypeCsvRuneType* ManagerCsv::GetRuneType(int64_t id) { return tables_->Row(id); }
const TypeCsvRuneColor* ManagerCsv::GetRuneColor(int64_t id) { return tables_->Row(id); }
const TypeCsvRuneLevel* ManagerCsv::GetRuneLevel(int64_t id) { return tables_->Row(id); }
const TypeCsvRuneBreak* ManagerCsv::GetRuneBreak(int64_t id) { return tables_->Row(id); }
const TypeCsvSuit* ManagerCsv::GetSuit(int64_t id) { return tables_->Row(id); }

// Shops and prices

const TypeCsvGoods* ManagerCsv::GetGoods(int64_t id) { return tables_->Row(id); }
const TypeCsvShop* ManagerCsv::GetShop(int64_t id) { return tables_->Row(id); }
const TypeCsvShopSet* ManagerCsv::GetShopSet(int64_t id) { return tables_->Row(id); }
const TypeCsvShopBigSet* ManagerCsv::GetShopBigSet(int64_t id) { return tables_->Row(id); }
const TypeCsvShopStructure* ManagerCsv::GetShopStructure(std::string_view id) { return tables_->Row(id); }
const TypeCsvDiscount* ManagerCsv::GetDiscount(int64_t id) { return tables_->Row(id); }
const TypeCsvDiamond* ManagerCsv::GetDiamond(int64_t purchase) { return tables_->Row(purchase); }
const TypeCsvMonthCard* ManagerCsv::GetMonthCard(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvKrGoods> ManagerCsv::GetKrGoodsAll() { return tables_->All(); }
const TypeCsvSpecialService* ManagerCsv::GetTypeCsvSpecialService(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvSpecialService> ManagerCsv::GetAllTypeCsvSpecialService() { return tables_->All(); }

// Guilds

const TypeCsvInstallation* ManagerCsv::GetInstallation(int64_t id) { return tables_->Row(id); }
const TypeCsvGuildModulus* ManagerCsv::GetGuildModulus(int64_t rank) { return tables_->Row(rank); }
const TypeCsvEmblem* ManagerCsv::GetEmblem(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvEmblem> ManagerCsv::GetAllEmblem() { return tables_->All(); }

// Chapters and levels

const TypeCsvInstanceSet* ManagerCsv::GetInstanceSet(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvInstanceSet> ManagerCsv::GetAllInstanceSet() { return tables_->All(); }
const TypeCsvInstance* ManagerCsv::GetInstance(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvInstance> ManagerCsv::GetInstanceTable() { return tables_->All(); }
const TypeCsvInstanceStructure* ManagerCsv::GetInstanceStructure(int64_t id) { return tables_->Row(id); }
const TypeCsvInstanceTarget* ManagerCsv::GetInstanceTarget(int64_t id) { return tables_->Row(id); }
const TypeCsvInstanceExtraTarget* ManagerCsv::GetInstanceExtraTarget(int64_t id) { return tables_->Row(id); }
const TypeCsvInstanceMobList* ManagerCsv::GetInstanceMobList(int64_t level) { return tables_->Row(level); }
const TypeCsvVictoryFailureConditions* ManagerCsv::GetVictoryFailureConditions(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvVictoryFailureConditions> ManagerCsv::GetVictoryFailureConditionTable() { return tables_->All(); }
const TypeCsvCoreInstance* ManagerCsv::GetCoreInstance(int64_t id) { return tables_->Row(id); }
const TypeCsvCoreInstanceLootInfo* ManagerCsv::GetCoreInstanceLootInfo(int64_t id) { return tables_->Row(id); }
const TypeCsvEverydayGames* ManagerCsv::GetEverydayGames(int64_t id) { return tables_->Row(id); }
const TypeCsvChallenge* ManagerCsv::GetChallenge(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvCampCombat> ManagerCsv::GetCampCombatAll() { return tables_->All(); }
const TypeCsvMapPoint* ManagerCsv::GetMapPoint(int64_t id) { return tables_->Row(id); }

// Battles

const TypeCsvMob* ManagerCsv::GetMob(int64_t id) { return tables_->Row(id); }
RowsById<TypeCsvMob> ManagerCsv::GetMobDictionary() { return tables_->All(); }
const TypeCsvMobHandbook* ManagerCsv::GetMobHandbook(std::string_view model) { return tables_->Row(model); }
const TypeCsvMobPointSound* ManagerCsv::GetMobPointSound(int64_t id) { return tables_->Row(id); }
const TypeCsvCamp* ManagerCsv::GetCamp(int64_t id) { return tables_->Row(id); }
const TypeCsvSpell* ManagerCsv::GetSpell(int64_t id) { return tables_->Row(id); }
const TypeCsvBuff* ManagerCsv::GetBuff(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvRoleSummon> ManagerCsv::GetSpellOtherAll() { return tables_->All(); }
const TypeCsvBattleEnvironment* ManagerCsv::GetBattleEnvironment(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvBattleEnvironment> ManagerCsv::GetBuffBattleEnvTable() { return tables_->All(); }
const TypeCsvCameraControlMap* ManagerCsv::GetCameraControlMap(std::string_view id) { return tables_->Row(id); }

// Quests, activities and stories

const TypeCsvAchievement* ManagerCsv::GetAchievement(int64_t id) { return tables_->Row(id); }
RowsById<TypeCsvAchievement> ManagerCsv::GetAchievementDictionary() { return tables_->All(); }
const TypeCsvActivity* ManagerCsv::GetActivity(int64_t id) { return tables_->Row(id); }
const TypeCsvActivityGames* ManagerCsv::GetActivityGames(int64_t id) { return tables_->Row(id); }
const TypeCsvActivityGameData* ManagerCsv::GetActivityGameData(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvActivityGameData> ManagerCsv::GetAllActivityGameData() { return tables_->All(); }
RowsById<TypeCsvActivityGameData> ManagerCsv::GetActivityGameDataDictionary() { return tables_->All(); }
const TypeCsvActivityGamesBuff* ManagerCsv::GetActivityGamesBuff(int64_t id) { return tables_->Row(id); }
const TypeCsvRank* ManagerCsv::GetRank(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvRank> ManagerCsv::GetAllRank() { return tables_->All(); }
const TypeCsvStory* ManagerCsv::GetStory(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvStory> ManagerCsv::GetAllStory() { return tables_->All(); }
const TypeCsvStoryGroup* ManagerCsv::GetStoryGroup(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvLessonTrigger> ManagerCsv::GetLessonTriggerAll() { return tables_->All(); }

// Sounds, films and notices

const TypeCsvSound* ManagerCsv::GetSound(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvSound> ManagerCsv::GetSoundTable() { return tables_->All(); }
RowsById<TypeCsvFightSound> ManagerCsv::GetFightSoundDictionary() { return tables_->All(); }
const TypeCsvChangeFightSound* ManagerCsv::GetChangeFightSound(int64_t id) { return tables_->Row(id); }
const TypeCsvOP* ManagerCsv::GetOP(int64_t id) { return tables_->Row(id); }
Rows<TypeCsvOP> ManagerCsv::GetOPTable() { return tables_->All(); }

}  // namespace Tolvane
