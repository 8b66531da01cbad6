#include "ui/widgets/UIUtil.h"

#include <gtest/gtest.h>

#include "core/GUtilTime.h"
#include "core/RegUtils.h"
#include "engine/app/World.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using Mirel::View::Common::Utils::RegUtils;
using Cases = std::vector<std::pair<std::string, std::string>>;  // result, expected

void ExpectAll(const Cases& cases) {
  for (size_t i = 0; i < cases.size(); ++i) EXPECT_EQ(cases[i].first, cases[i].second) << "case " << i;
}

// Without a dictionary every text is its key.
class UIUtilTest : public testing::Test {
 protected:
  UIUtilTest() { UseTables({{"Instance", "ID,instance_number\n1,2\n2,8\n3,14\n4,15\n5,0"}}); }

  engine::World world_;
};

TEST_F(UIUtilTest, NamesSprites) {
  ExpectAll({
      {UIUtil::GetSprite(3, 2), "Common_Qulity_003_03"},
      {UIUtil::GetSprite(5, 3), "Common_Qulity_002_05"},
      {UIUtil::GetSprite(3, 4), ""},
      {UIUtil::GetSprite(0, 1), ""},
      {UIUtil::GetServantRank(1), "Common_Rank_000_01"},
      {UIUtil::GetServantRank(6), "Common_Rank_002_03"},
      {UIUtil::GetServantRank(15), "Common_Rank_004_05"},
      {UIUtil::GetServantRank(16), ""},
      {UIUtil::SetRankSprite(7), "Prepare_Head_4_1"},
      {UIUtil::SetRankSprite(0), ""},
      {UIUtil::GetWeaponRare(4), "Weapon_Qulity_SSR"},
      {UIUtil::GetWeaponRareSR(2), "Icon_Weapon_R"},
      {UIUtil::ShowActivitySpriteName(5), "Attribute_Icon_MDEF_01"},
      {UIUtil::ShowActivitySpriteName(6), ""},
      {UIUtil::ShowsPropertySpriteName(12), "Attribute_Icon_MCMV_01"},
      {UIUtil::ShowsPropertySpriteName(13), ""},
  });
}

TEST_F(UIUtilTest, LogsOnlyTheRaritiesThatLackASprite) {
  engine::TestLog log;
  EXPECT_EQ(UIUtil::GetWeaponRare(6), "");
  EXPECT_EQ(log.Count("没有资源"), 0);
  EXPECT_EQ(UIUtil::GetWeaponRare(1), "");
  EXPECT_EQ(log.Count("没有资源rare=1"), 1);
}

TEST_F(UIUtilTest, WritesAmountsAndNames) {
  ExpectAll({
      {UIUtil::TextToString(999'999), "999999"},
      {UIUtil::TextToString(1'000'000), "100万"},
      {UIUtil::TextToString(100'000'000), "1亿"},
      {UIUtil::TextToString(-5), "-5"},
      {UIUtil::GetToString("999"), "999"},
      {UIUtil::GetToString("-123456"), "-123,456"},
      {UIUtil::GetToString("5000000000"), "5,000,000,000"},
      {UIUtil::GetToString("many"), "many"},
      {UIUtil::GetLevelDiff(1), "困难"},
      {UIUtil::GetLevelDiff(2), "痛苦IV"},
      {UIUtil::GetLevelDiff(3), "痛苦X"},
      {UIUtil::GetLevelDiff(4), ""},
      {UIUtil::GetLevelDiff(5), ""},
      {UIUtil::GetLevelDiff(99), ""},
      {UIUtil::GetPrivilegeText(2), "[DF6DED]干部[-]"},
      {UIUtil::GetPrivilegeText(9), "[FFD764]会长[-]"},
      {UIUtil::GetVipType(7), ""},
  });
}

TEST_F(UIUtilTest, WritesTimes) {
  constexpr int64_t kNow = 1'600'000'000;
  GUtilTime::SetServerTime(GUtilTime::UTC_START.ticks / 10'000'000 + kNow);
  ExpectAll({
      {UIUtil::GetTimeFormat(5), "00:00:05"},
      {UIUtil::GetTimeFormat(86'399), "23:59:59"},
      {UIUtil::GetTimeFormat(86'400), "1天"},
      {UIUtil::GetTimeFormat(-3), "00:00:00"},
      {UIUtil::GetRemainTime(59), "CE4064359CE40647"},
      {UIUtil::GetRemainTime(60), "CE406431CE406460CE40647"},
      {UIUtil::GetRemainTime(3'720), "CE406431CE406452CE40646"},
      {UIUtil::GetRemainTime(90'000), "CE406431CE406441CE40645"},
      {UIUtil::GetFormatLastTime(kNow + 50), "在线"},
      {UIUtil::GetFormatLastTime(kNow - 600), "在线"},
      {UIUtil::GetFormatLastTime(kNow - 601), "10分钟前"},
      {UIUtil::GetFormatLastTime(kNow - 86'400), "24小时前"},
      {UIUtil::GetFormatLastTime(kNow - 86'401), "1天前"},
      {DateTimeUtil::getTimeString(-1), "00:00"},
      {DateTimeUtil::getTimeString(7'507), "125:07"},
      {DateTimeUtil::format(1.5f, 5), "001.5"},
  });
  EXPECT_EQ(UIUtil::GetTime(2018'01'01'08'00'00), 1'514'764'800);
  EXPECT_EQ(UIUtil::GetUtcTime(2018'01'01'08'00'00), 1'514'764'800 + 28'800);
}

TEST_F(UIUtilTest, ALocalTimeOfTodayKeepsItsReadingAsAStamp) {
  const engine::DateTime now = engine::Time::ToLocal(engine::DateTime::FromUnix(engine::Time::Utc().Unix()));
  EXPECT_EQ(UIUtil::GetTimeStamp(now), now.Unix());
}

TEST_F(UIUtilTest, KnowsWhichConditionsCount) {
  for (int type : {1, 4, 14, 65, 100, 127, 200}) EXPECT_TRUE(UIUtil::QuestProgress(type)) << type;
  for (int type : {0, 3, 33, 61, 128, 201}) EXPECT_FALSE(UIUtil::QuestProgress(type)) << type;
}

TEST(UIUtilInLobby, FindsAServantsWeaponAndCopiesTemplates) {
  Player player;
  player.EnterLobby();
  EXPECT_EQ(UIUtil::GetIsExsitWP(1001), 2001);
  EXPECT_EQ(UIUtil::GetIsExsitWP(7), 0);

  const Ref<SceneObject> parent = SceneObject::Create("Parent");
  const Ref<SceneObject> copy = UIUtil::InitPrefab("UI/Prefab/UIPrefab/UIScreenClick", parent, 0.5f);
  EXPECT_EQ(copy->Parent(), parent);
  EXPECT_EQ(copy->LocalScale(), Vec3(0.5f));
}

TEST(RegUtils, ChecksPasswordsAndPhoneNumbers) {
  for (const char* good : {"abc123", "A1234567890123456789"}) EXPECT_TRUE(RegUtils::CheckPasswordContent(good)) << good;
  for (const char* bad : {"abcdef", "123456", "a1b", "A12345678901234567890", "abc 123", "abc_123", "äbc123"})
    EXPECT_FALSE(RegUtils::CheckPasswordContent(bad)) << bad;
  EXPECT_TRUE(RegUtils::CheckIsNumAndLong("13800138000"));
  for (const char* bad : {"1380013800", "138001380000", "1380013800a", "1380013800\n"})
    EXPECT_FALSE(RegUtils::CheckIsNumAndLong(bad)) << bad;
}

TEST(RegUtils, ChecksAddressesInAnyScript) {
  for (const char* good : {"a@b.c", "a.b-c+d_e@f-g.h.i", "狐@例子.测试", "e\u0301@b.c"})
    EXPECT_TRUE(RegUtils::IsLegalEmailAdress(good)) << good;
  for (const char* bad : {"", "a@b", "a@b-c", "@b.c", "a@@b.c", "a..b@c.d", "a@b.", "a@b+c.d", "a，b@c.d", "\xFF@b.c"})
    EXPECT_FALSE(RegUtils::IsLegalEmailAdress(bad)) << bad;
  EXPECT_FALSE(RegUtils::IsLegalEmailAdress(std::string(1'000'000, 'a') + "@b.c"));
}

}  // namespace
}  // namespace Tolvane
