// What makes a servant, a monster or a story lies in many files. These tests name what a new one still lacks.
#include <gmock/gmock.h>

#include <map>
#include <regex>
#include <set>

#include "assets/AssetsManager.h"
#include "assets/AtlasPool.h"
#include "battle/units/AssetsUtils.h"
#include "config/ManagerCsv.h"
#include "config/ManagerOfflineIO.h"
#include "config/TypeCsvMob.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSpell.h"
#include "config/TypeCsvStory.h"
#include "core/GMath.h"
#include "engine/files/Files.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/Story.h"
#include "net/requests/StoryRequests.h"
#include "proto/Reading.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/csc.pb.h"
#include "support/SampleSession.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

using Mirel::Data::Entity::GameDataHelper, Mirel::Data::Entity::StoryNode;
using Mirel::View::Panel::UITool;
using enum AssetsManager::AssetsType;

class SampleContentTest : public testing::Test {
 protected:
  template <class Message>
  static Message Reply(const std::string& request) {
    return proto::Parse<Message>(ManagerOfflineIO::readData("Tolvane.Mirel.Data.NetIO.Combat." + request, "").value());
  }
  static void ExpectSprite(const std::string& name) {
    const auto atlas = AtlasPool::getInstance().getAtlast(name);
    EXPECT_TRUE(atlas && atlas->Find(name)) << "the sprite " << name;
  }
  static void ExpectTemplate(const std::string& path) { EXPECT_TRUE(AssetsManager::LoadResources(path, Mob)) << path; }

  SampleSession session_;
};

TEST_F(SampleContentTest, AServantIsShownAndArmed) {
  const auto role = Reply<combatmod::RoleCombatInfoProto>("GetRestrictedRoleInfoLogic");
  std::set<int64_t> armed;
  std::map<int64_t, int64_t> casters;  // by spell
  for (const auto& fighter : role.svcombatinfo()) {
    armed.insert(fighter.svweaponcardid());
    const int64_t caster = casters.emplace(fighter.activespellid(), fighter.svcardid()).first->second;
    EXPECT_EQ(caster, fighter.svcardid()) << "share the spell " << fighter.activespellid() << ", which grows with one";
  }
  for (const TypeCsvServant* servant : GameTables().GetAllServant()) {
    SCOPED_TRACE(servant->ID);
    const TypeCsvServantClient* shown = GameTables().GetServantClient(servant->client_id);
    ASSERT_TRUE(shown);
    for (const auto& sprite : {shown->head, shown->long_head, shown->wide_icon, shown->item_icon}) ExpectSprite(sprite);
    EXPECT_TRUE(AtlasPool::GetServantImage<engine::Texture>(shown->image, 1, UIPrefab)) << shown->image;
    ExpectTemplate(AssetsUtils::GetServantPrefabURL(shown->prefab));
    const auto& weapons = GameDataHelper::GetInstance().GetServantWeaponByServantID(servant->ID);
    EXPECT_FALSE(weapons.empty());
    int place = 0;
    for (const TypeCsvServantWeapon* weapon : weapons) {
      EXPECT_EQ(UITool::GetWeaponIndex(weapon->ID), ++place) << weapon->ID << " speaks by its last two digits";
      for (int awakened : {1, 2}) ExpectTemplate(UITool::GetWeaponPrefab(weapon->ID, awakened));
      EXPECT_TRUE(armed.contains(weapon->ID)) << "no SvCombatInfo has the weapon " << weapon->ID;
    }
  }
}

TEST_F(SampleContentTest, AServantHasRowsAndTexts) {
  for (const TypeCsvServant* servant : GameTables().GetAllServant()) {
    SCOPED_TRACE(servant->ID);
    EXPECT_TRUE(GameTables().GetItem(servant->item_id)) << "Item has no " << servant->item_id;
    EXPECT_TRUE(GameTables().GetCharVoice(servant->ID)) << "CV has no row";
    for (int star = 0; star <= GameDataHelper::GetMaxStar(servant->ID); ++star) {
      const int64_t row = GMath::IdOfLevel(servant->star_info, star, 100);
      EXPECT_TRUE(GameTables().GetServantStarInfo(row)) << "ServantStarInfo has no " << row;
    }
    for (int picture = 1; picture <= servant->image_num; ++picture) {
      const int64_t row = GMath::IdOfLevel(servant->image_info, picture, 100);
      EXPECT_TRUE(GameTables().GetServantImage(row)) << "ServantImage has no " << row;
    }
    const TypeCsvServantClient* shown = GameTables().GetServantClient(servant->client_id);
    ASSERT_TRUE(shown) << "ServantClient has no " << servant->client_id;
    for (const int64_t text : {shown->nickname, shown->name, shown->desc, shown->prologue, shown->CV})
      EXPECT_NE(GameTables().GetName(text), "") << "Dictionary has no " << text;
  }
}

TEST_F(SampleContentTest, AMonsterHasItsPage) {
  const auto basket = Reply<combatmod::Basket>("GetMobInfoLogic");
  for (const auto& monster : basket.mobinfos()) {
    SCOPED_TRACE(monster.id());
    ExpectTemplate(AssetsUtils::GetMobPrefabURL(monster.model()));
    EXPECT_TRUE(GameTables().GetMobHandbook(monster.model())) << "MobHandbook has no " << monster.model();
    const TypeCsvMob* row = GameTables().GetMob(monster.id());
    ASSERT_TRUE(row);
    ExpectSprite(row->icon);
  }
}

TEST_F(SampleContentTest, ASkillThatABarAnnouncesHasItsNameAndPicture) {
  const auto basket = Reply<combatmod::Basket>("GetMobInfoLogic");
  for (const auto& skill : basket.spellinfos()) {
    if (skill.loadingtime() == 0) continue;
    const TypeCsvSpell* row = GameTables().GetSpell(skill.id());
    ASSERT_TRUE(row) << "Spell has no " << skill.id();
    EXPECT_THAT(row->spell_icon, testing::ContainsRegex("^Icon_.*[|][0-9]+")) << skill.id();
  }
}

// The server's record decides which of them have a bar.
TEST_F(SampleContentTest, EachSkillOfAMonsterHasItsPicturesForABar) {
  const auto bars = AssetsManager::LoadResources<engine::Atlas>("UI/FormalAtlas/BattleUI/Status", Atlas);
  const auto basket = Reply<combatmod::Basket>("GetMobInfoLogic");
  for (const auto& skill : basket.spellinfos()) {
    const TypeCsvSpell* row = GameTables().GetSpell(skill.id());
    if (!row || row->spell_icon.empty()) continue;
    const std::string small = row->spell_icon.substr(0, row->spell_icon.find('|'));
    for (const std::string& name : {small, engine::Text::Replace(small, "Icon_", "Icon_Hexagon_")})
      EXPECT_TRUE(bars->Find(name)) << name;
  }
}

TEST_F(SampleContentTest, AMonsterHasTheLevelAtWhichTheEditorPlacesIt) {
  const auto basket = Reply<combatmod::Basket>("GetMobInfoLogic");
  std::set<std::pair<int64_t, int>> known;
  for (const auto& monster : basket.mobinfos()) known.emplace(monster.id(), monster.level());
  const auto& editor = LevelDesign::SelectLevelDataModel::GetInstance();
  for (const auto& [set, levels] : editor.levelDetailDataMap) {
    for (const auto& level : levels) {
      for (const auto& monster : editor.dataProvider.GetLevelMobDataList(level.id))
        EXPECT_TRUE(known.contains({monster.id, monster.currLv}))
            << monster.id << " in " << level.id << " has no record for the level " << monster.currLv;
    }
  }
}

// Expects each record to be the only one of its kind with that number.
template <class Rows>
void ExpectOwnNumbers(const Rows& heroes, const Rows& monsters) {
  std::map<int64_t, std::string> known;
  for (const Rows* rows : {&heroes, &monsters}) {
    for (const auto& row : *rows) {
      const auto [first, isNew] = known.try_emplace(row.id(), row.DebugString());
      EXPECT_EQ(first->second, row.DebugString())
          << "of two with the number " << row.id() << " a battle keeps the first";
    }
  }
}

TEST_F(SampleContentTest, NoMonsterHasTheNumberOfAHerosSkill) {
  const auto monsters = Reply<combatmod::Basket>("GetMobInfoLogic");
  const auto expedition = proto::Parse<cscmod::CscCombatInfo>(ManagerOfflineIO::Read("GetCSCRoleInfo.pb").value());
  for (const auto& role :
       {Reply<combatmod::RoleCombatInfoProto>("GetRestrictedRoleInfoLogic"), expedition.rolecombatinfoproto()}) {
    const combatmod::Basket& hero = role.unit();
    ExpectOwnNumbers(hero.spellinfos(), monsters.spellinfos());
    ExpectOwnNumbers(hero.buffinfos(), monsters.buffinfos());
    ExpectOwnNumbers(hero.triggerinfos(), monsters.triggerinfos());
    ExpectOwnNumbers(hero.effectargumentinfos(), monsters.effectargumentinfos());
    ExpectOwnNumbers(hero.behaviortreeargumentinfos(), monsters.behaviortreeargumentinfos());
  }
}

// Expects that there is a record of this number, unless it is 0.
template <class Rows>
void ExpectRecord(const Rows& rows, int64_t number, const std::string& namedBy) {
  const bool isThere = std::ranges::any_of(rows, [number](const auto& row) { return row.id() == number; });
  EXPECT_TRUE(isThere || number == 0) << namedBy << " names a record " << number << ", which is not there";
}

TEST_F(SampleContentTest, WhatAMonsterNeedsIsThere) {
  const auto basket = Reply<combatmod::Basket>("GetMobInfoLogic");
  for (const auto& monster : basket.mobinfos()) {
    for (const int64_t type : {monster.mobtypeinfonormal(), monster.mobtypeinfoelite(), monster.mobtypeinfoboss()})
      ExpectRecord(basket.mobtypeinfos(), type, fmt::format("MobInfos {}", monster.id()));
  }
  for (const auto& type : basket.mobtypeinfos()) {
    ExpectRecord(basket.behaviortreeargumentinfos(), type.behaviortreeid(), fmt::format("MobTypeInfos {}", type.id()));
    ExpectRecord(basket.spellinfos(), type.mobspell1(), fmt::format("MobTypeInfos {}", type.id()));
  }
  for (const auto& spell : basket.spellinfos())
    ExpectRecord(basket.effectargumentinfos(), spell.spelleffectargu(), fmt::format("SpellInfos {}", spell.id()));
}

TEST_F(SampleContentTest, ALevelsMonstersCanBeFought) {
  const auto basket = Reply<combatmod::Basket>("GetMobInfoLogic");
  std::set<std::string> known;  // by number, type and level
  for (const auto& monster : basket.mobinfos()) {
    for (const int type : {1, 2, 3}) {
      if (monster.curtype() == type || monster.curtype() == 0)
        known.insert(fmt::format("{}-{}-{}", monster.id(), type, monster.level()));
    }
  }
  const std::string levels = engine::Files::ShippedPath() + "/level/new/";
  for (const std::string& file : engine::Files::List(levels)) {
    const std::string text = engine::Files::Read(levels + file).value_or("");
    const std::regex placed(R"re("statID": *"([^"]+)")re");
    for (std::sregex_iterator each(text.begin(), text.end(), placed), end; each != end; ++each)
      EXPECT_TRUE(known.contains((*each)[1])) << file << ": no MobInfos has the number, type and level " << (*each)[1];
  }
}

TEST_F(SampleContentTest, AStoryOpensSomeDay) {
  session_.Fetch({std::make_shared<Mirel::Data::NetIO::GetStoryInfo>()});
  auto& stories = CurrentUser().getStory();
  for (const TypeCsvStory* row : GameTables().GetAllStory()) {
    SCOPED_TRACE(row->ID);
    const StoryNode* story = stories.GetNode(row->ID);
    ASSERT_TRUE(story) << "GetStoryInfo does not list it";
    if (story->Unlock || story->CanUnLock) continue;
    stories.CheckAndUnlockStory(row->story_group, row->ID, false, 0);
    EXPECT_FALSE(story->Unlock || story->CanUnLock) << "it waits for nothing, so GetStoryInfo must open it";
  }
}

}  // namespace
}  // namespace Tolvane
