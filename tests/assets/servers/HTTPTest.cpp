#include "assets/servers/HTTP.h"

#include <gmock/gmock.h>

#include "config/ManagerOfflineIO.h"
#include "core/retired/ScriptEngine.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/http/Http.h"
#include "net/retired/HTTPRequest.h"
#include "support/LocalServer.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;
using testing::Pair;

// Writes down what it is told.
struct Listener : IHTTPDetailResponse {
  explicit Listener(std::string& told) : told(told) {}
  void OnData(const engine::Bytes& bytes, const std::string& url, const std::string& type,
              const std::string& tag) override {
    told += fmt::format("{} {} {} {}\n", tag, type, HTTP::ReplyStatus(), bytes);
    address = url;
  }
  void OnInternalError(const std::string& detail) override { told += "refused " + detail + "\n"; }
  void OnError(const std::string& detail) override { told += "error " + detail + "\n"; }
  void OnTimeOut(engine::HttpState status) override { told += fmt::format("time-out {}\n", static_cast<int>(status)); }

  std::string& told;
  std::string address;
};

struct DataOnly : IHTTPResponse {
  void OnData(const engine::Bytes&, const std::string&, const std::string&, const std::string&) override { ++count; }
  int count = 0;
};

class HTTPTest : public testing::Test {
 protected:
  HTTPTest() { ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none); }
  void Arrive() {
    world.WaitForWork();
    world.Step(0);
  }

  engine::LocalServer server;
  engine::World world;
  std::string told;
  std::shared_ptr<Listener> listener = std::make_shared<Listener>(told);
};

TEST_F(HTTPTest, PostsWhatHasAValue) {
  server.Answer("/login", {.body = "ok"});
  HTTP::Parameters form;
  form.Set("name", "Ann");
  form.Set("token", std::nullopt);
  form.Set("note", "");
  HTTP::POST(server.Url("/login"), form, listener, "userAccSvr");
  Arrive();
  EXPECT_EQ(told, "userAccSvr GET 200 ok\n");
  EXPECT_EQ(listener->address, server.Url("/login"));
  EXPECT_EQ(HTTP::ReplyStatus(), 0);
  EXPECT_THAT(server.Requests().at(0).form, ElementsAre(Pair("name", "Ann"), Pair("note", "")));
}

TEST_F(HTTPTest, HandsOverErrorPagesAndDownloads) {
  std::string file(2'500'000, 'x');
  server.Answer("/page", {.status = 502, .body = "<html/>"});
  server.Answer("/file", {.body = file});
  HTTP::GET(server.Url("/page"), listener, "env", true);
  Arrive();
  EXPECT_EQ(told, "env GET 502 <html/>\n");
  told.clear();
  HTTP::Download(server.Url("/file"), listener, "file");
  Arrive();
  EXPECT_TRUE(told == "file GET 200 " + file + "\n");
}

TEST_F(HTTPTest, GivesUpAfterFourTimeOuts) {
  server.Answer("/silent", {.silent = true});
  auto dataOnly = std::make_shared<DataOnly>();
  for (const HTTP::Response& response : {HTTP::Response(listener), HTTP::Response(dataOnly)}) {
    size_t before = server.Requests().size();
    HTTP::POST(server.Url("/silent"), {}, response, "gameSvr");
    for (size_t sent = 1; sent <= 4; ++sent) {
      server.WaitForRequests(before + sent);
      EXPECT_EQ(told, before == 0 ? "" : "time-out 7\n");
      world.Steps(300);
    }
    world.Steps(600);
    EXPECT_EQ(server.Requests().size(), before + 4);
  }
  EXPECT_EQ(told, "time-out 7\n");
  EXPECT_EQ(dataOnly->count, 0);
  EXPECT_EQ(dataOnly.use_count(), 1);
}

TEST_F(HTTPTest, CountsWhatNeverConnects) {
  HTTP::GET("https" + server.Url().substr(4), listener, "a", true);  // the server waits for plain text
  world.Steps(1199);
  EXPECT_EQ(told, "");
  world.Steps(5);
  EXPECT_EQ(told, "time-out 6\n");
}

TEST_F(HTTPTest, TellsAnErrorAtOnce) {
  server.Answer("/cut", {.body = "half a reply", .cut = 4});
  HTTP::GET(server.Url("/cut"), listener, "a", true);
  Arrive();
  EXPECT_EQ(told, "error F10\n");
  EXPECT_EQ(server.Requests().size(), 1u);

  HTTP::GET(server.Url("/"), nullptr, "a", true);  // nobody wants to know
  Arrive();
  EXPECT_EQ(server.Requests().size(), 2u);
}

// Else it would still be sent if the network came back within its time.
TEST_F(HTTPTest, EndsWhatIsForgotten) {
  std::shared_ptr<const engine::HttpRequest> request;
  engine::Http::Answer([&request](const engine::HttpRequest& sent) {
    request = sent.shared_from_this();
    return engine::HttpReply{.delay = 5};
  });
  HTTP::POST("example.org", {}, listener, "gameSvr");
  HTTP::Forget(*listener);
  EXPECT_EQ(request->State(), engine::HttpState::Aborted);
  world.Steps(600);
  EXPECT_EQ(told, "");
}

TEST(HTTPOfflineTest, AnswersAGetFromStoredReplies) {
  engine::TestContent content;
  content.Write("files/offline/Offline.csv", "id,val,tag,url\n-\n-\nGET,http://example.org/a,,a.txt\n");
  content.Write("files/offline/a.txt", "stored");
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});
  engine::Options::Set("offline.mode", "read");
  std::string told;
  auto listener = std::make_shared<Listener>(told);
  HTTP::GET("http://example.org/a", listener, "a", true);
  HTTP::GET("http://example.org/b", listener, "b", true);
  EXPECT_EQ(told, "");
  world.Step(0);
  EXPECT_EQ(told, "a GET 0 stored\nerror F10\n");
}

// Answers with what it is asked for.
struct Servlet : engine::Object {
  void DoPost(Ref<HTTPVisualRequest> request, Ref<HTTPVisualResponse> response) {
    response->Write("bag " + request->GetAttribute("id"));
    reply = response->GetContent();
  }
  std::string GetReponseContent() const { return reply; }
  static void Describe(engine::TypeInfo<Servlet>& type) { METHODS(DoPost, GetReponseContent); }

  std::string reply;
};

TEST(HTTPVisualServerTest, AnswersAsItsTextSays) {
  engine::TestContent content;
  content.Write("resources/VisualServer7.txt", "x/a#1 = %{5}; x/a#2 = /reply.txt; x/a#3 = ; x/a#4 = Script;");
  content.Write("files/reply.txt", "a file");
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});
  HTTPRequest& requests = HTTPRequest::Instance();
  requests.useVisualServer = true;
  requests.serverId = "7";
  std::string told;
  auto listener = std::make_shared<Listener>(told);
  for (const char* tag : {"1", "2", "3", "4", "5"}) requests.GET("x/a", listener, tag);
  requests.POST("x/a", "text", listener, "1");
  EXPECT_EQ(told, "1 GET 0 {5}\n2 GET 0 a file\n4 GET 0 \n5 GET 0 \n1 POST 0 {5}\n");
  told.clear();
  ScriptEngine::GetInstance().LoadContext("VisualServer").AddClass<Servlet>("Script");
  requests.POST("x/a", {{"id", "7"}}, listener, "4");
  EXPECT_EQ(told, "4 POST 0 bag 7\n");
  HTTPVisualRequest request;
  request.SetAttribute("id", "7");
  EXPECT_THROW(request.SetAttribute("id", "8"), std::invalid_argument);

  requests.useVisualServer = false;
  engine::LocalServer server;
  server.Answer("/b", {.body = "real"});
  told.clear();
  requests.POST(server.Url("/b"), {{"a", "1"}, {"b", std::nullopt}}, listener, "6");
  world.WaitForWork();
  world.Step(0);
  EXPECT_EQ(told, "6 POST 0 real\n");
  EXPECT_EQ(server.Requests().at(0).body, "a=1");
}

TEST(HTTPUrlTest, GetsAScheme) {
  const std::pair<const char*, const char*> cases[] = {{" example.org/a ", "http://example.org/a"},
                                                       {"http://example.org ", "http://example.org "},
                                                       {"https://example.org", "https://example.org"}};
  for (auto [url, full] : cases) EXPECT_EQ(HTTP::FullFillURL(url), full);
}

}  // namespace
}  // namespace Tolvane
