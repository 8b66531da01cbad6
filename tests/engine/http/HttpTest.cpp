#include "engine/http/Http.h"

#include <gmock/gmock.h>

#include <latch>
#include <numeric>

#include "engine/app/World.h"
#include "engine/time/Time.h"
#include "support/LocalServer.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

class HttpTest : public testing::Test {
 protected:
  std::shared_ptr<HttpRequest> Make(const std::string& method, const std::string& url) {
    auto request = HttpRequest::Create(method, url);
    request->done = [this](HttpRequest& request) { ends.push_back(request.State()); };
    return request;
  }
  // Sends it and waits for its end.
  std::shared_ptr<HttpRequest> Get(const std::string& url) {
    auto request = Make("GET", url);
    request->Send();
    Arrive();
    return request;
  }
  void Arrive() {
    world->WaitForWork();
    world->Step(0);
  }

  LocalServer server;
  std::unique_ptr<World> world = std::make_unique<World>();
  std::vector<HttpState> ends;  // one for each `done`
};

TEST_F(HttpTest, PostsAFormInItsOrder) {
  server.Answer("/form", {.body = "taken"});
  auto request = Make("POST", server.Url("/form"));
  EXPECT_EQ(request->State(), HttpState::Initial);
  request->AddField("zone", "1&2=3");
  request->AddField("name", "J\xC3\xB6rg + Ann%");
  request->AddField("empty", "");
  request->AddField("name", "again");
  request->AddHeader("X-Mark", "7");
  request->Send();
  EXPECT_TRUE(ends.empty());
  Arrive();

  EXPECT_THAT(ends, ElementsAre(HttpState::Finished));
  EXPECT_EQ(request->Body(), "taken");
  auto received = server.Requests().at(0);
  EXPECT_EQ(received.method, "POST");
  EXPECT_THAT(received.headers, HasSubstr("X-Mark: 7\r\n"));
  EXPECT_THAT(received.headers, HasSubstr("Content-Type: application/x-www-form-urlencoded\r\n"));
  EXPECT_THAT(received.form, ElementsAre(Pair("zone", "1&2=3"), Pair("name", "J\xC3\xB6rg + Ann%"), Pair("empty", ""),
                                         Pair("name", "again")));
}

TEST_F(HttpTest, SendsAFileInAMultipartForm) {
  const std::string picture("\x89PNG\0\r\n--", 9);
  auto request = Make("POST", server.Url("/report"));
  request->AddField("title", "a \"bug\"\r\n");
  request->AddFile("shot", "a\".png", picture, "image/png");
  request->AddFile("nameless", "", "{}", "text/json");
  request->Send();
  Arrive();

  auto received = server.Requests().at(0);
  size_t boundary = received.headers.find("boundary=");
  ASSERT_NE(boundary, std::string::npos);
  std::string mark =
      "--" + received.headers.substr(boundary + 9, received.headers.find("\r\n", boundary) - boundary - 9);
  EXPECT_EQ(received.body, mark + "\r\nContent-Disposition: form-data; name=\"title\"\r\n\r\na \"bug\"\r\n\r\n" + mark +
                               "\r\nContent-Disposition: form-data; name=\"shot\"; filename=\"a%22.png\"\r\n"
                               "Content-Type: image/png\r\n\r\n" +
                               picture + "\r\n" + mark +
                               "\r\nContent-Disposition: form-data; name=\"nameless\"\r\n"
                               "Content-Type: text/json\r\n\r\n{}\r\n" +
                               mark + "--\r\n");
}

TEST_F(HttpTest, SendsBytesAsTheyAre) {
  auto request = Make("PUT", server.Url("/bytes"));
  request->SetBody(std::string("{\0}", 3));
  request->AddHeader("Content-Type", "application/json");
  request->Send();
  Arrive();
  auto received = server.Requests().at(0);
  EXPECT_EQ(received.method, "PUT");
  EXPECT_EQ(received.body, std::string("{\0}", 3));
  EXPECT_THAT(received.headers, HasSubstr("Content-Type: application/json\r\n"));
  EXPECT_THAT(received.headers, testing::Not(HasSubstr("octet-stream")));
}

TEST_F(HttpTest, FinishesWithAnyStatus) {
  server.Answer("/broken", {.status = 500, .body = "<html>sorry</html>"});
  server.Answer("/moved", {.status = 302, .headers = "Location: /broken\r\n"});
  for (const char* path : {"/broken", "/moved"}) {
    auto request = Get(server.Url(path));
    EXPECT_EQ(request->State(), HttpState::Finished);
    EXPECT_EQ(request->Status(), 500);
    EXPECT_EQ(request->Body(), "<html>sorry</html>");
  }
}

TEST_F(HttpTest, NeedsNoSchemeAndEscapesBlanks) {
  server.Answer("/a b/\xC3\xA4", {.body = "found"});
  auto request = Make("GET", server.Url("/a b/\xC3\xA4?x=1 2").substr(7));
  request->bypassCache = true;
  request->Send();
  Arrive();
  EXPECT_EQ(request->Body(), "found");
  EXPECT_THAT(server.Requests().at(0).headers, HasSubstr("Cache-Control: no-cache\r\n"));
}

TEST_F(HttpTest, TellsWhyThereIsNoReply) {
  server.Answer("/cut", {.body = "0123456789", .cut = 4});
  server.Answer("/away", {.status = 302, .headers = "Location: file:///etc/hostname\r\n"});
  server.Answer("/loop", {.status = 302, .headers = "Location: /loop\r\n"});
  int port = 0;
  {
    LocalServer gone;
    port = std::stoi(gone.Url().substr(17));
  }
  for (const std::string& url :
       {server.Url("/cut"), server.Url("/away"), server.Url("/loop"), "http://127.0.0.1:" + std::to_string(port),
        std::string("file:///etc/hostname"), std::string("ftp://127.0.0.1"), std::string("http://"), std::string()}) {
    auto request = Get(url);
    EXPECT_EQ(request->State(), HttpState::Error) << url;
    EXPECT_NE(request->Error(), "") << url;
    EXPECT_EQ(request->Body(), "") << url;
  }
}

TEST_F(HttpTest, NothingIsLostWhenTheServerHasEndedAllConnections) {
  std::latch atOnce(12);
  server.Answer("/login", {.body = "", .rests = true, .meanwhile = [&] { atOnce.arrive_and_wait(); }});
  server.Answer("/next", {.body = "taken"});
  for (int i = 0; i < 12; ++i) Make("POST", server.Url("/login"))->Send();
  while (ends.size() < 12) Arrive();
  EXPECT_EQ(Get(server.Url("/next"))->Body(), "taken");
}

TEST_F(HttpTest, APlainReplyEndsAt32Megabytes) {
  const std::string most(32 << 20, 'x');
  server.Answer("/most", {.body = most});
  server.Answer("/more", {.body = most + "x"});
  EXPECT_EQ(Get(server.Url("/most"))->State(), HttpState::Finished);
  EXPECT_EQ(Get(server.Url("/more"))->State(), HttpState::Error);
}

TEST_F(HttpTest, RefusesLineBreaksInHeaders) {
  auto value = Make("GET", server.Url());
  value->AddHeader("X-Name", "Ann\r\nX-Admin: 1");
  auto name = Make("GET", server.Url());
  name->AddHeader("X-Name: Ann\r\nX-Admin", "1");
  auto type = Make("POST", server.Url());
  type->AddFile("file", "name", "bytes", "text/plain\r\nX-Admin: 1");
  for (auto& request : {value, name, type, Make("GET / HTTP/1.1\r\nX-Admin: 1\r\n", server.Url())}) {
    request->Send();
    EXPECT_EQ(request->State(), HttpState::Processing);
    Arrive();
    EXPECT_EQ(request->State(), HttpState::Error);
  }
  EXPECT_EQ(ends.size(), 4u);
  EXPECT_TRUE(server.Requests().empty());
}

TEST_F(HttpTest, ASilentServerTimesOutAndGetsTheRequestAgain) {
  server.Answer("/", {.silent = true});
  auto request = HttpRequest::Create("POST", server.Url("/"));
  request->AddField("id", "5");
  request->timeout = 10;
  request->done = [&](HttpRequest& request) {
    ends.push_back(request.State());
    if (ends.size() < 3) request.Send();
  };
  request->Send();
  for (size_t sent = 1; sent <= 3; ++sent) {
    server.WaitForRequests(sent);
    request->Send();  // it is under way
    world->Steps(299);
    EXPECT_EQ(ends.size(), sent - 1);
    if (sent == 3) server.Answer("/", {.body = "late"});
    world->Step(1 / 30.0);
  }
  EXPECT_THAT(ends, ElementsAre(HttpState::TimedOut, HttpState::TimedOut, HttpState::TimedOut));
  for (const auto& received : server.Requests()) EXPECT_EQ(received.Field("id"), "5");

  request->Send();
  Arrive();
  EXPECT_EQ(ends.back(), HttpState::Finished);
  EXPECT_EQ(request->Body(), "late");
  EXPECT_EQ(server.Requests().size(), 4u);
}

TEST_F(HttpTest, ConnectingHasATimeOutOfItsOwn) {
  auto request = Make("GET", "https" + server.Url().substr(4));  // the server waits for plain text
  request->connectTimeout = 5;
  request->Send();
  world->Steps(151);
  EXPECT_THAT(ends, ElementsAre(HttpState::ConnectionTimedOut));
}

TEST_F(HttpTest, WaitingForASilentServerEnds) {
  server.Answer("/", {.silent = true});
  auto request = Make("GET", server.Url("/"));
  request->timeout = 0.3f;  // enough to connect on a busy machine
  request->Send();
  Arrive();
  EXPECT_THAT(ends, ElementsAre(HttpState::TimedOut));
}

TEST_F(HttpTest, StreamsInFragments) {
  std::string file(3'000'000, ' ');
  std::iota(file.begin(), file.end(), 0);
  server.Answer("/file", {.body = file});
  auto request = HttpRequest::Create("GET", server.Url("/file"));
  request->fragmentSize = 4096;
  std::string received;
  int batches = 0, finished = 0;
  request->done = [&](HttpRequest& request) {
    ++batches;
    finished += request.StreamFinished();
    EXPECT_EQ(request.Status(), 200);
    for (const Bytes& fragment : request.TakeFragments()) {
      EXPECT_TRUE(fragment.size() == 4096 || request.StreamFinished());
      received += fragment;
    }
  };
  request->Send();
  Arrive();
  EXPECT_TRUE(received == file) << received.size();
  EXPECT_GT(batches, 1);
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(request->Body(), "");
  EXPECT_TRUE(request->TakeFragments().empty());
}

TEST_F(HttpTest, AbortsWithoutDone) {
  server.Answer("/", {.silent = true});
  auto request = Make("GET", server.Url("/"));
  request->Send();
  server.WaitForRequests(1);
  request->Abort();
  EXPECT_EQ(request->State(), HttpState::Aborted);
  Arrive();

  server.Answer("/", {.body = "arrived"});
  request->Send();
  world->WaitForWork();
  request->Abort();  // its reply waits for the next frame
  world->Step(0);
  EXPECT_TRUE(ends.empty());

  std::weak_ptr held = request;
  request->Send();
  request.reset();
  EXPECT_FALSE(held.expired());
  Arrive();
  EXPECT_THAT(ends, ElementsAre(HttpState::Finished));
  EXPECT_TRUE(held.expired());
}

TEST_F(HttpTest, AnswersWithoutAServerInFakeTime) {
  Http::Answer([](const HttpRequest& request) -> HttpReply {
    if (request.Url() == "slow") return {.body = "at last", .delay = 10};
    if (request.Url() == "never") return {.delay = 1000};
    return {.error = "no such host"};
  });
  std::string told;
  for (const char* url : {"never", "slow", "gone"}) {
    auto request = HttpRequest::Create("GET", url);
    request->timeout = 20;
    request->done = [&told](HttpRequest& request) {
      told += request.Url() + " " + std::to_string(static_cast<int>(request.State())) + request.Body() +
              request.Error() + " " + std::to_string(std::lround(Time::Real())) + "\n";
    };
    request->Send();
  }
  world->WaitForWork();
  world->Steps(900);
  EXPECT_EQ(told, "gone 4no such host 0\nslow 3at last 10\nnever 7 20\n");
}

TEST_F(HttpTest, ASlowNetworkDeliversLateOrNever) {
  server.Answer("/", {.body = "at last"});
  float delay = 10;
  Http::Delay([&](const HttpRequest&) { return delay; });
  auto request = Make("GET", server.Url("/"));
  request->timeout = 20;
  for (const auto& [seconds, end] : {std::pair(10, HttpState::Finished), std::pair(20, HttpState::TimedOut)}) {
    request->Send();
    world->WaitForWork();
    world->Steps(30 * seconds - 1);
    EXPECT_NE(request->State(), end);
    world->Steps(2);
    EXPECT_EQ(request->State(), end);
    delay = 1000;
  }
  EXPECT_EQ(server.Requests().size(), 2u) << "the server has had each of them";
}

TEST_F(HttpTest, TheWorldEndsUnderARequest) {
  server.Answer("/", {.silent = true});
  auto request = Make("GET", server.Url("/"));
  request->Send();
  server.WaitForRequests(1);
  world.reset();
  EXPECT_EQ(request->State(), HttpState::Aborted);
  EXPECT_TRUE(ends.empty());
}

}  // namespace
}  // namespace engine
