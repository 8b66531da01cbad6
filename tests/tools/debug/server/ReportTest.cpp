// Problem reports, up to a server.
#include <gmock/gmock.h>

#include "battle/hud/LogView.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"
#include "engine/input/Screen.h"
#include "engine/render/Image.h"
#include "model/player/ProtocolConstant.h"
#include "support/TestSession.h"
#include "tools/debug/server/GUtilScreenShot.h"
#include "tools/debug/server/UIBugCommitPoint.h"

namespace Tolvane {
namespace {

using Mirel::Data::NetIO::ProtocolConstant;

struct FormPart {
  std::string name, content;
};

// The parts of a multipart body, in order.
std::vector<FormPart> PartsOf(const std::string& body) {
  std::vector<FormPart> parts;
  const std::string mark = "\r\n" + body.substr(0, body.find("\r\n"));
  size_t at = 0;
  while ((at = body.find("; name=\"", at)) != body.npos) {
    const size_t name = at + 8, content = body.find("\r\n\r\n", name) + 4, end = body.find(mark, content);
    parts.push_back({body.substr(name, body.find('"', name) - name), body.substr(content, end - content)});
    at = end;
  }
  return parts;
}

TEST(Report, TwoWithinThreeSecondsBothArriveWithTheirOwnPictures) {
  TestSession session;
  engine::Options::Set("report.server", session.server.Url());
  engine::Options::Set("report.salt", "salt");
  session.server.Answer("/commit_bug.php", {.body = "thanks"});
  ProtocolConstant::Instance().Account = "ann";
  const Ref<LogView> log = SceneObject::Create("log")->Add<LogView>();
  log->SetEnabled(false);  // what it catches still belongs to the log
  log->HandleLog("broken", "in Update", engine::LogLevel::Error);

  engine::Screen::Set(32, 16);
  GUtilScreenShot::SendErrorScreenAndLog(2, "first");
  session.world.Steps(30);
  engine::Screen::Set(64, 16);
  GUtilScreenShot::SendErrorScreenAndLog(-1, "second");
  session.world.Steps(120);
  session.Arrive();

  auto reports = session.server.WaitForRequests(2);
  ASSERT_EQ(reports.size(), 2u);
  // They travel side by side.
  std::ranges::sort(reports, {}, [](const auto& report) { return PartsOf(report.body).at(3).content; });
  for (const bool isFirst : {true, false}) {
    const std::vector<FormPart> parts = PartsOf(reports[isFirst ? 0 : 1].body);
    std::string names;
    for (const FormPart& part : parts) names += part.name + " ";
    ASSERT_EQ(names, "version title account other log date sign picture ");
    EXPECT_EQ(parts[1].content, isFirst ? "2" : "-1");
    EXPECT_EQ(parts[2].content, "ann");
    EXPECT_EQ(parts[3].content, isFirst ? "first" : "second");
    EXPECT_THAT(parts[4].content, testing::StartsWith("broken\nin Update\n"));
    EXPECT_EQ(parts[6].content, ProtocolConstant::GetMD5(parts[5].content + "salt"));
    const auto picture = engine::Image::Decode(parts[7].content);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, isFirst ? 32 : 64);
  }
}

TEST(Report, TheButtonRestsAtTheNearestEdge) {
  const struct {
    Vec2 from, to;
  } cases[] = {
      {{100, 300}, {100, 335}}, {{100, -300}, {100, -335}}, {{600, 10}, {627, 10}},
      {{-600, 10}, {-627, 10}}, {{592, 300}, {592, 335}},  // as far from the side as from the top
      {{0, 0}, {0, -335}},
  };
  for (const auto& [from, to] : cases)
    EXPECT_EQ(Vec2(UIBugCommitPoint::RestingPlace({from, 0}, {1334, 750})), to) << from.x << ", " << from.y;
}

}  // namespace
}  // namespace Tolvane
