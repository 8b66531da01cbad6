// What the rules over the player's record cost.
#include <benchmark/benchmark.h>

#include "app/Game.h"
#include "config/ManagerCsv.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ReminderInfoHelper.h"
#include "rules/UserCombatscoreHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Times the combat score and the reminder questions for a player with 300 or 600 servants.
// Tables() writes the configuration as CSV text; Account hands it to ManagerCsv and then fills the
// one shared UserInfo with servants, quests, items and achievements. The benchmarks set this up
// outside the timed loop and check the result after it. The ids in the record have to match the
// keys in the tables, so kServants must be no less than the largest number of servants that a
// benchmark asks for.
constexpr int kServants = 600, kWeapons = 2, kFavourLevels = 20;

// Each servant has rows of its own wherever a table has them.
std::map<std::string, std::string> Tables() {
  // Each text is a header and two lines of dashes without a final line break, because row() puts
  // the break in front of each row.
  std::map<std::string, std::string> tables{
      {"Constant",
       "ID,value3,value4,channel_group\n-\n-\nSPELL_UNLOCK_ACTIVE,1,0\nSPELL_UNLOCK_PASSIVE1,1,0\n"
       "PROMOTE_UNLOCK_RANK,1,0\nCHARACTER_MAX_WEAPON_SPELL_PROMOTE,9,0\nCHARACTER_MAX_STAR,9,0\n"
       "CHARACTER_MAX_RANK,9,0\nSERVANT_WEAPON_PROMOTE_MODULUS,0,1000"},
      {"Servant",
       "ID,rank_info,star_info,favorability_info,weapon_info,spell_active,spell_passive1,favorability_quest,can_see,"
       "channel_group\n-\n-"},
      {"ServantRankInfo",
       "ID,rank,min_level,base_hp,equipment1,equipment2,equipment3,equipment4,equipment5,equipment6,"
       "combat_score_modulus\n-\n-"},
      {"ServantStarInfo", "ID,hp_grow,levelup_item_id,levelup_item_num\n-\n-"},
      {"ServantFavorability", "ID,attribute_type,attribute_value\n-\n-"},
      {"ServantEquip", "ID,attribute_type1,attribute_value1,attribute_type2,attribute_value2\n-\n-"},
      {"ServantWeapon",
       "ID,servant_id,can_see,spell_weapon1,weapon_physical_attack1,promote1_item1,promote1_item_num1,"
       "channel_group\n-\n-"},
      {"Item", "ID,max_stack\n-\n-"},
      {"Achievement", "ID,quest_type,channel_group\n-\n-"},
      {"ServantWeaponAttr", "ID,weapon_attack_modulus\n-\n-"},
      {"Spell", "ID,is_attribute_type,attribute_type1,attribute_init_value1,combat_score_base_value\n-\n-"},
      {"AttributeValue", "attr_id,attr_value\n-\n-"},
      {"GuildModulus", "ID,servant_modulus\n-\n-"},
      {"CharacterLevelInfo", "ID,hp\n-\n-\n30,1000"}};
  // Appends one row. The separator is a line break before the first cell and a comma before the
  // others: row("Item", 7, 999) adds "\n7,999". A table name not listed above would start a new
  // text without a header.
  auto row = [&](const char* table, auto... cells) {
    const char* before = "\n";
    ((tables[table] += before + std::to_string(cells), before = ","), ...);
  };
  for (int i = 1; i <= 13; ++i) row("AttributeValue", i, 1000 * i);
  for (int i = 1; i <= 30; ++i) row("GuildModulus", i, 10000 - 100 * i);
  // 600 * 5 / 3 = 1000 kinds, as many as the constructor of Account puts into the bag for 600
  // servants.
  for (int i = 1; i <= kServants * 5 / 3; ++i) row("Item", i, 999);
  for (int64_t id = 1; id <= kServants; ++id) {
    // The columns before can_see all hold the servant's own id, so no two servants share a row of
    // another table through them.
    row("Servant", id, id, id, id, id, id, id, id, 1);
    // Rank 6 asks for level 99 while the servants have level 30, which keeps the next rank out of
    // reach.
    row("ServantRankInfo", id * 100 + 6, 6, 99, 0, 0, 0, 0, 0, 0, 0, 0);
    // Servant 7 gets key 705, base_hp 1007 and equipment 7 to 12. Neighbours overlap in their
    // equipment.
    row("ServantRankInfo", id * 100 + 5, 5, 1, 1000 + id, id, id + 1, id + 2, id + 3, id + 4, id + 5, 12000);
    row("Achievement", kServants + id, 5);
    // Asks for 99 of an item of which the bag holds 5, so no star can be gained.
    row("ServantStarInfo", id * 100 + 3, 20000, id, 99);
    row("ServantEquip", id, 1, 30, 2, 10);
    row("ServantWeaponAttr", id * 1000 + 1, 12000);
    row("Spell", id, 1, 1, 20, 100);
    // Servant 7 has the weapons 71 and 72, the same ids that Account gives it. The keys stay
    // distinct as long as kWeapons is below 10. The promotion also costs 99 of an item, against 5
    // in the bag.
    for (int i = 1; i <= kWeapons; ++i) row("ServantWeapon", id * 10 + i, id, 1, id, 300 + i, id, 99);
    // The keys of servant 7 run from 701 to 720; with 100 levels or more they would run into those
    // of servant 8. The attribute type goes round from 1 to 5: level 4 gives 5, level 5 gives 1.
    for (int i = 1; i <= kFavourLevels; ++i) row("ServantFavorability", id * 100 + i, 1 + i % 5, 10);
  }
  return tables;
}

// A player with as many servants. The bag holds a little of everything that they need, and never enough.
class Account {
 public:
  explicit Account(int64_t servants) {
    RegisterTypes(engine::TypeRegistry::Instance());
    // The reader keeps its own copy of the tables, so it doesn't depend on a local of this
    // constructor.
    ManagerCsv::ReadFrom([tables = Tables()](const std::string& path) {
      // "config/Item.csv" becomes "Item.csv" here and "Item" in the look-up. A path without a
      // slash works too, as npos + 1 is 0. A table that isn't listed reads as one without rows.
      const std::string name = path.substr(path.rfind('/') + 1);
      auto found = tables.find(name.substr(0, name.find('.')));
      return found == tables.end() ? "ID,channel_group\n-\n-" : found->second;
    });
    UserInfo& info = UserInfo::GetInstance();
    info.GetPlayer().SetLevel(30);
    for (int64_t id = 1; id <= servants; ++id) {
      // Rank 5 and star 3 belong to the keys id * 100 + 5 and id * 100 + 3 in Tables(), and the
      // weapon ids to id * 10 + 1 and id * 10 + 2. Change them together.
      info.GetServantInfo().AddObservableServant({.ServantCardID = id,
                                                  .Level = 30,
                                                  .Rank = 5,
                                                  .Star = 3,
                                                  .SpellActiveLevel = 5,
                                                  .SpellPassiveLevel1 = 5,
                                                  .FavorabilityLevel = kFavourLevels,
                                                  .WeaponLv = 1,
                                                  .WeaponCardIDs = {id * 10 + 1, id * 10 + 2},
                                                  .WeaponSpellPromoteLvs = {1, 3},
                                                  .WpSkins = {1, 1},
                                                  .WpCurSkin = {1, 1},
                                                  .IsExist = true,
                                                  .equipIDArr = {1, 1, 1, 1, 1, 1}});
      info.GetQuest().QuestJob.Add(std::make_shared<ObservableJob>(id, -1, 1, 8, false));
      // These ids begin after kServants, at 601, where the Achievement rows begin, and so never
      // meet those of the line above, which end at 600 at the latest.
      info.GetQuest().QuestJob.Add(std::make_shared<ObservableJob>(kServants + id, 0, 1, 5, false));
    }
    for (const auto& servant : info.GetServantInfo().ObservableServants()) {
      // Of three images the third stays locked, and its flag below is false.
      servant->SetServantImageList({{.Serial = 1, .Unlock = true}, {.Serial = 2, .Unlock = true}, {.Serial = 3}});
      servant->SetServantImageFavState({true, true, false});
    }
    // 300 servants give 500 stacks, 600 give 1,000, with 5 pieces in each.
    for (int64_t id = 1; id <= servants * 5 / 3; ++id) info.GetPackage().ChangeItemCount(id, 5);
    // Round brackets make this a list of as many equal entries as there are servants; all have the
    // ID 1.
    info.GetAchievement().UpdateAchievements(std::vector<AchievementJob>(servants, {.ID = 1, .Status = 1}), {});
  }

 private:
  // As a member it is constructed before the constructor's body runs, so the types, tables and
  // record are set up with a world in place. It lives as long as the account.
  engine::World world_;
};

// Both: at most 5 ms for 300 servants and 500 stacks in the bag, and at most 2.5 times as long for twice that.

void TotalCombatScore(benchmark::State& state) {
  const Account account(state.range(0));
  int64_t score = 0;
  for (auto _ : state) score = UserCombatscoreHelper::GetTotalCombatscore();
  // A score of 0 would mean that the servants didn't find their rows, and that the time says
  // nothing.
  if (score <= 0) state.SkipWithError("nobody is strong");
}
BENCHMARK(TotalCombatScore)->Arg(300)->Arg(600)->Unit(benchmark::kMillisecond);

// Nothing waits for the player, so that each question looks at everything.
void AllRedDots(benchmark::State& state) {
  using Rules = ReminderInfoHelper;
  const Account account(state.range(0));
  bool waits = false;
  // The answers are joined with |=, which, unlike ||, still asks the next question after a true
  // one.
  for (auto _ : state) {
    for (auto question :
         {&Rules::CanReceiveQuest, &Rules::CanReceiveAchivement, &Rules::HaveNewMail, &Rules::HaveNewGuildRequest,
          &Rules::IsNeedToShowSvRedStarOnMainUIOrPhone, &Rules::CanComposeSv, &Rules::HaveSvCanAddStar,
          &Rules::HaveSvCanAddRank, &Rules::CanReceiveSvFavQuest, &Rules::HaveSvCanPromoteWpSpell,
          &Rules::HaveSvImageNew, &Rules::HaveSvImageReward})
      waits |= question();
  }
  // A rule that finds something may stop looking, so its time would be too short to count.
  if (waits) state.SkipWithError("something waits");
}
BENCHMARK(AllRedDots)->Arg(300)->Arg(600)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
