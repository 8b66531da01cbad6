#include "net/requests/NoticeRequests.h"

#include "model/player/ProtocolConstant.h"
#include "model/player/SystemNoticeMngr.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Notice) {
  auto& held = Entity::SystemNoticeMngr::GetInstance();
  const std::string day = engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy-MM-dd");
  const std::string signature =
      "sign=" + ProtocolConstant::GetMD5(day + ProtocolConstant::GAME_NOTICE_SIGN()) + "&date=" + day;
  const auto shown = [&](std::string title, std::string content) {
    return [&held, title, content] {
      EXPECT_EQ(held.gameEntryNotice.title, title);
      EXPECT_EQ(held.gameEntryNotice.content, content);
    };
  };
  const std::string notFetched = "The notices could not be fetched.";

  Check({
      {Make<GetGameNotice>(), signature + "&flag=1", R"({"Title": "News", "Content": "Much"})", "success",
       shown("News", "Much")},
      {Make<GetGameNotice>(), signature + "&flag=1", "{}", "failure " + notFetched, shown(notFetched, "Much")},
      {Make<GetGameNotice>(), signature + "&flag=1", R"({"Title": 5, "Content": "Little"})", "error ",
       shown(notFetched, "Much")},
      {Make<GetZoneNotice>("3"), "zid=3", R"({"Title": "Zone", "Content": "Three"})", "success",
       shown("Zone", "Three")},

      {Make<GetGameZoneNotice>(), signature + "&src=2",
       R"([{"Title": "A", "Content": "", "GameType": 7, "Sort": "3", "Popup": 0, "ID": 1},
           {"Title": "B", "Content": "", "GameType": "x", "Sort": 1, "Popup": 1, "ID": 2}])",
       "success",
       [&] {
         ASSERT_EQ(held.zoneEntryNoticeList.size(), 2u);
         EXPECT_EQ(held.zoneEntryNoticeList[0]->GameType, "7");
         EXPECT_EQ(held.zoneEntryNoticeList[0]->Sort, 3);
         EXPECT_EQ(held.popZoneEntryNoticeList, std::vector{held.zoneEntryNoticeList[1]});
         using Order = Entity::ZoneEntryNotice_IComparer;
         const auto *a = held.zoneEntryNoticeList[0].get(), *b = held.zoneEntryNoticeList[1].get();
         EXPECT_GT(Order::Compare(a, b), 0);
         EXPECT_LT(Order::Compare(nullptr, b), 0);
         EXPECT_GT(Order::Compare(b, nullptr), 0);
       }},
      {Make<GetGameZoneNotice>(), signature + "&src=2", "{}", "failure " + notFetched,
       [&] { EXPECT_TRUE(held.zoneEntryNoticeList.empty() && held.popZoneEntryNoticeList.empty()); }},

      {Make<GetGameSVState>(), "", "ok", "success"},
      {Make<GetGameSVState>(), "", "down", "failure "},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
