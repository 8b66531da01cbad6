// The update as players meet it. The shipped content is current, so servers of the tour's own offer something newer.
#include "engine/codec/Codec.h"
#include "engine/files/Files.h"
#include "engine/http/Http.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using engine::HttpReply;
using engine::HttpRequest;

std::string Shipped(const std::string& file) {
  return engine::Files::Read(engine::Files::ShippedPath() + file).value();
}

// A release with two more bundles. The second one keeps the player waiting.
HttpReply Offer(const std::string& version, const std::string& url) {
  const std::string name = url.substr(url.rfind('/')), bundle(3 << 20, 'a'), digest = engine::Md5Hex(bundle);
  if (name.ends_with(".env") || name.ends_with(".mapping")) return {.body = Shipped("/Config/xmlConf/net" + name)};
  if (name == "/getversion") return {.body = version};
  if (name == "/getapk") return {.body = "http://www.example.org/download"};
  if (name.starts_with("/m.assets_list")) {
    return {.body = fmt::format("{}{}=/first.ab:{}\n{:032}=/second.ab:{}\n", Shipped("/m.assets_list.txt"), digest,
                                bundle.size(), 1, 5 << 20)};
  }
  if (name == "/" + digest) return {.body = bundle};
  return {.delay = 50};
}

PlayerSetup Newest(const char* version) {
  return {.servers = [=](const HttpRequest& request) { return Offer(version, request.Url()); }};
}

const PlayerSetup kNoServer = {.servers = [](const HttpRequest&) { return HttpReply{.error = "none", .delay = 1}; }};

const Tour kUpdate({
    {"UpdateOffered", From::Start, {WaitFor("UIAlert")}, {"UIAlert"}, {}, Newest("1.0.0.999999")},
    {"UpdateDownloads",
     From::Start,
     {WaitFor("UIAlert"), Tap("Download"), Wait(1)},
     {"UILoadingAssetBundle"},
     {},
     Newest("1.0.0.999999")},
    {"UpdateNeedsPackage", From::Start, {WaitFor("UIAlert"), Tap("Get it")}, {"UIAlert"}, {}, Newest("9.0.0.0")},
    {"UpdateFindsNoServer",
     From::Start,
     {Expect("No reply"), Expect("F10"), WaitFor("UIAlert")},
     {"UIAlert"},
     {},
     kNoServer},
});

}  // namespace
}  // namespace Tolvane::Touring
