// Registers the table manager for scripts.
#include "config/RowsForScripts.h"

namespace Tolvane {

// Some tables have thousands of rows, so scripts look up each row on demand.
struct RowsOfTable {
  const ClientTable* table;
  const engine::Type* type;

  Value At(const void* row) const { return row ? Value(engine::RecordPlace{type, const_cast<void*>(row)}) : Value(); }
};

class RowMapKind final : public engine::kinds::Boxed<RowsOfTable> {
 public:
  bool HasItems() const override { return true; }
  size_t Count(const void* field) const override { return Rows(field).table->firsts.size(); }
  Value::List Keys(const void* field) const override {
    const engine::TypeMember* id = Rows(field).type->Find("ID");
    Value::List keys;
    for (const void* row : Rows(field).table->firsts) keys.push_back(*id->Get(row));
    return keys;
  }
  bool Visit(void* field, const Value& key, engine::FieldWork work) const override {
    int64_t id = 0;
    Value row = engine::fields::WholeNumber(key, id) ? Rows(field).At(FindRow(*Rows(field).table, id)) : Value();
    return !row.IsNone() && work(engine::KindOf<Value>(), &row);
  }

 private:
  static const RowsOfTable& Rows(const void* field) { return *static_cast<const RowsOfTable*>(field); }
};

}  // namespace Tolvane

template <>
struct engine::kinds::Choose<Tolvane::RowsOfTable> {
  using Kind = Tolvane::RowMapKind;
};

namespace Tolvane {

Value RowMap(const ClientTable& table, const engine::Type& type) {
  return engine::ScriptArgument(RowsOfTable{&table, &type});
}

static Value ForScripts(const std::string& text) { return text; }

static Value ForScripts(const std::vector<ManagerCsv::PublicityRow>& rows) {
  Value::List list;
  for (const auto& row : rows) list.push_back(engine::ScriptArgument(row));
  return list;
}

template <auto query, class... A>
Value ManagerCsv::Answer(A... arguments) {
  return ForScripts((this->*query)(arguments...));
}

// Two overloads that differ only in the argument's type.
constexpr const TypeCsvDictionaryStatic* (ManagerCsv::*kStaticText)(std::string_view) =
    &ManagerCsv::GetDictionaryStatic;
template <>
Value ManagerCsv::Answer<kStaticText>(Value key) {
  if (key.Is<std::string>()) return ForScripts(GetDictionaryStatic(key.Get<std::string>()));
  auto id = PlainNumber(key.Text());
  return id ? ForScripts(GetDictionaryStatic(*id)) : Value();
}

void ManagerCsv::Describe(engine::TypeInfo<ManagerCsv>& type) {
  auto add = [&]<auto query, class R, class... A>(const char* name, R (ManagerCsv::*)(A...)) {
    type.Method(name, &ManagerCsv::Answer<query, A...>);
  };
  type.Property("IsInit", &IsInit, nullptr).Static("Reload", &Reload);
  type.Static(
      "GetInstance",
      +[]() -> Value { return engine::RecordPlace{&engine::TypeOfRecord<ManagerCsv>(), &GetInstance()}; });

  // Overloaded names.
  constexpr const TypeCsvInstance* (ManagerCsv::*level)(int64_t) = &ManagerCsv::GetInstance;
  constexpr const TypeCsvMobPointSound* (ManagerCsv::*soundById)(int64_t) = &ManagerCsv::GetMobPointSound;
  constexpr const TypeCsvMobPointSound* (ManagerCsv::*sound)(std::string_view, std::string_view) =
      &ManagerCsv::GetMobPointSound;
  add.template operator()<level>("GetInstance", level);
  add.template operator()<sound>("GetMobPointSound", sound);
  add.template operator()<soundById>("GetMobPointSound", soundById);
  type.Method("GetDictionaryStatic", &ManagerCsv::Answer<kStaticText, Value>);

#define QUERY(name) add.template operator()<&ManagerCsv::name>(#name, &ManagerCsv::name);
  QUERY(GetName)
  QUERY(GetNameStatic)
  QUERY(GetNameByCN)
  QUERY(GetConstant)
  QUERY(GetClientGeneralConfig)
  QUERY(GetClientGernelConfig)
  QUERY(GetClientGernelConfigTable)
  QUERY(GetClientPlatformConstant)
  QUERY(GetServant)
  QUERY(GetAllServant)
  QUERY(GetServantDictionary)
  QUERY(GetServantClient)
  QUERY(GetServantCfg)
  QUERY(GetServantLevelInfo)
  QUERY(GetServantRankInfo)
  QUERY(GetServantStarInfo)
  QUERY(GetServantStarAttr)
  QUERY(GetServantFavorability)
  QUERY(GetServantFavorGrade)
  QUERY(GetServantImage)
  QUERY(GetServantImageTable)
  QUERY(GetServantImageDictionary)
  QUERY(GetServantEquip)
  QUERY(GetServantEquipClient)
  QUERY(GetServantWeapon)
  QUERY(GetServantWeaponTable)
  QUERY(GetServantWeaponDictionary)
  QUERY(GetServantWeaponAttr)
  QUERY(GetServantWeaponPromote)
  QUERY(GetAttributeValue)
  QUERY(GetCharVoice)
  QUERY(GetCharacterLevelInfo)
  QUERY(GetMainRoleCharVoice)
  QUERY(GetVip)
  QUERY(GetFashion)
  QUERY(GetFashionTable)
  QUERY(GetHead)
  QUERY(GetAllHead)
  QUERY(GetHeadBox)
  QUERY(GetAllHeadBox)
  QUERY(GetTitle)
  QUERY(GetAllTitle)
  QUERY(GetInteraction)
  QUERY(GetAllInteraction)
  QUERY(GetInteractionDictionary)
  QUERY(GetKanban)
  QUERY(GetBordAction)
  QUERY(GetAllBordAction)
  QUERY(GetItem)
  QUERY(GetAllItemData)
  QUERY(GetItemClient)
  QUERY(GetSourceTips)
  QUERY(GetRune)
  QUERY(GetRuneType)
  QUERY(GetRuneColor)
  QUERY(GetRuneLevel)
  QUERY(GetRuneBreak)
  QUERY(GetSuit)
  QUERY(GetGoods)
  QUERY(GetShop)
  QUERY(GetShopSet)
  QUERY(GetShopBigSet)
  QUERY(GetShopStructure)
  QUERY(GetShopStructureIDByShopBigSetID)
  QUERY(GetDiscount)
  QUERY(GetDiamond)
  QUERY(GetMonthCard)
  QUERY(GetKrGoodsAll)
  QUERY(GetTypeCsvSpecialService)
  QUERY(GetAllTypeCsvSpecialService)
  QUERY(GetInstallation)
  QUERY(GetGuildModulus)
  QUERY(GetEmblem)
  QUERY(GetAllEmblem)
  QUERY(GetInstanceSet)
  QUERY(GetAllInstanceSet)
  QUERY(GetDailyInstanceSet)
  QUERY(GetInstanceTable)
  QUERY(GetInstanceAll)
  QUERY(GetInstanceStructure)
  QUERY(GetInstanceTarget)
  QUERY(GetInstanceExtraTarget)
  QUERY(GetInstanceMobList)
  QUERY(GetVictoryFailureConditions)
  QUERY(GetVictoryFailureConditionTable)
  QUERY(GetCoreInstance)
  QUERY(GetCoreInstanceLootInfo)
  QUERY(GetEverydayGames)
  QUERY(GetChallenge)
  QUERY(GetCampCombatAll)
  QUERY(GetMapPoint)
  QUERY(GetMob)
  QUERY(GetMobDictionary)
  QUERY(GetMobHandbook)
  QUERY(GetCamp)
  QUERY(GetSpell)
  QUERY(GetBuff)
  QUERY(GetSpellOtherAll)
  QUERY(GetEffect)
  QUERY(GetBattleEnvironment)
  QUERY(GetBuffBattleEnvTable)
  QUERY(GetCameraControlMap)
  QUERY(GetViewFI)
  QUERY(GetViewFI4Animator)
  QUERY(GetAchievement)
  QUERY(GetAchievementDictionary)
  QUERY(GetActivity)
  QUERY(GetActivitys)
  QUERY(GetActivityGames)
  QUERY(GetActivityGameData)
  QUERY(GetAllActivityGameData)
  QUERY(GetActivityGameDataDictionary)
  QUERY(GetActivityGamesBuff)
  QUERY(GetRank)
  QUERY(GetAllRank)
  QUERY(GetStory)
  QUERY(GetAllStory)
  QUERY(GetStoryGroup)
  QUERY(GetLessonTriggerAll)
  QUERY(GetSound)
  QUERY(GetSoundTable)
  QUERY(GetFightSoundDictionary)
  QUERY(GetChangeFightSound)
  QUERY(GetOP)
  QUERY(GetOPTable)
  QUERY(GetPublicity)
  QUERY(GetPublicityMath)
#undef QUERY
}

}  // namespace Tolvane
