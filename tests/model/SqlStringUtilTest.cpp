#include "model/SqlStringUtil.h"

#include <gtest/gtest.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using Mirel::Data::Entity::UserInfo;

TEST(SqlStringUtilTest, ADescriptionShowsItsSkillValue) {
  engine::World world;
  UseTables({{"Servant", "ID,spell_active,spell_passive1\n1001,51,52\n1009,51,52"},
             {"ServantWeapon", "ID,servant_id,spell_weapon1\n2001,1001,53\n2009,1009,53"},
             {"Spell", "ID,string_argu1,string_argu2,string_argu4\n51,10,2.5,x\n52,10,2,\n53,0.5,-1,"}});
  UserInfo& info = UserInfo::GetInstance();
  info.GetPlayer().SetGold(5000000000);
  info.GetServantInfo().AddObservableServant(
      {.ServantCardID = 1001, .Level = 3, .SpellActiveLevel = 9, .WeaponLv = 4, .IsExist = true});
  UtilLog::clear();

  const std::pair<std::string, std::string> cases[] = {
      {"", ""},
      {"#{$Gold} and #{$Gold}", "5000000000 and 5000000000"},
      {"Gives #{SPDesc(1001|1|$string_argu1|$string_argu2)} (#{$Level})!", "Gives 17.5 (0)!"},
      {"#{SPDesc(1001|2|$string_argu1|$string_argu2)}", "16"},
      {"#{SPDesc(2001|31|$string_argu1|$string_argu2)}", "-3.5"},
      {"#{SPLevel(1001|1)} #{SPLevel(2001|31)} #{SPLevel(1001|3)}", "3 4 9"},
      {"#{SPLevel(2009|31)} #{SPDesc(1009|1|$string_argu1|$string_argu2)}", "1 12.5"},  // whom she does not have
      {"#{WPLevel(5)}", "武器献祭等级5"},
      {"#{$gold} #{Other(1)} #{SPLevel(", "#{$gold} #{Other(1)} #{SPLevel("},
  };
  for (const auto& [text, result] : cases) EXPECT_EQ(SqlStringUtil::GetResult(text), result);
  EXPECT_TRUE(UtilLog::Logs().empty());

  for (const char* text :
       {"#{SPLevel(x|1)}", "#{SPLevel()}", "#{SPDesc(1001|1)}", "#{SPDesc(1001|1|$string_argu4|$string_argu2)}"}) {
    EXPECT_EQ(SqlStringUtil::GetResult(text), text);
    EXPECT_EQ(UtilLog::Logs().back().myValue.substr(0, strlen(text)), text);
  }
}

TEST(SqlStringUtilTest, TheOlderFormTakesNames) {
  EXPECT_EQ(SqlStringUtil::getString("#{$2 hits $1}, #{Now()}, #{hero}#{}", {"a", "b"}),
            "b hits a, 函数执行结果, 全局字符串");
}

}  // namespace
}  // namespace Tolvane
