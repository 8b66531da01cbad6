#include "tools/debug/server/MirrorIndex.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "proto/mirror.pb.h"
#include "support/TestContent.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"

namespace Tolvane::LevelDesign {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(MirrorIndex, TheTableNamesTheMirrorsAndTheServerTellsWhichItHas) {
  engine::TestContent content;
  content.Write("files/leveleditorCSVData/PublicMirror.csv",
                "id,type,intro\nint,int,string\nid,type,what it is\n"
                "2045,2,all achievements,,\n3046,2,in the wrong list\n1001,6,of no type\n1002,-1,of no type\n"
                ",1,without an id\n2047,two,no number\n2048,2,another\n");
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});
  engine::TestLog log;

  MirrorIndex& index = MirrorIndex::GetInstance();
  index.InitParseCsv();
  EXPECT_EQ(log.Count("mirror csv存在 无法解析的type，请核对"), 2);
  EXPECT_EQ(log.Count("PublicMirror.csv:9"), 1);
  EXPECT_FALSE(index.GetMirrorList(2)) << "the server has not told yet";
  EXPECT_FALSE(index.GetMirrorInfo(2, 0));
  EXPECT_EQ(log.Count("错误的入参"), 1);

  index.ParseMirrorProtobufData(MessageOf<rolemod::RoleMirror>("RoleMirrorIDs: [2045, 3046]"));
  EXPECT_EQ(log.Count("mirror 错误的id"), 1) << "3046 stands under another type than its own";
  ASSERT_TRUE(index.GetMirrorList(2));
  std::vector<std::pair<int64_t, bool>> listed;
  for (const auto& mirror : *index.GetMirrorList(2)) listed.emplace_back(mirror.id, mirror.isExisted);
  EXPECT_THAT(listed, ElementsAre(Pair(2045, true), Pair(3046, false), Pair(2048, false)));

  index.ParseMirrorProtobufData(MessageOf<rolemod::RoleMirror>("RoleMirrorIDs: [2048]"));
  EXPECT_FALSE(index.SearchMirrorInfoByID(2048)->isExisted) << "only the first reply counts";
  index.MarkMirrorInfoAsExisted(2048);
  index.InitParseCsv();
  EXPECT_TRUE(index.GetMirrorInfo(2, 2)->isExisted);
  EXPECT_FALSE(index.SearchMirrorInfoByID(-12045));
}

}  // namespace
}  // namespace Tolvane::LevelDesign
