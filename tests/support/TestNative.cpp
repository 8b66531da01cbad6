#include "support/TestNative.h"

#include "core/GlobalConstant.h"
#include "engine/base/Text.h"
#include "engine/native/Native.h"
#include "platforms/AdjustJP.h"

namespace Tolvane {

using engine::Native;

void TestNative::SetClientVersion(int version) {
  Native::Handle(std::string(Mirel::GlobalConstant::ANDROID_DIRECT_CALL) + ".GetClientVersion",
                 [version](const std::vector<Value>&) { return Value(version); });
}

TestNative::Calls TestNative::Listen(const std::string& type, const std::string& method,
                                     std::vector<std::string> replies) {
  const auto calls = std::make_shared<std::vector<std::string>>();
  Native::Handle(type + "." + method, [calls, replies](const std::vector<Value>& arguments) {
    if (calls->size() < replies.size()) Native::Send("LeanCloudReceiver", "ReceiveMsg", replies[calls->size()]);
    std::vector<std::string> texts;
    for (const Value& argument : arguments) texts.push_back(argument.Text());
    calls->push_back(engine::Text::Join(texts, " "));
    return Value();
  });
  return calls;
}

TestNative::Calls TestNative::ListenToGame(const std::string& method, std::vector<std::string> replies) {
  return Listen(Mirel::GlobalConstant::ANDROID_DIRECT_CALL, method, std::move(replies));
}

TestNative::Calls TestNative::AnalyticsEvents() { return Listen(AdjustJP::kKit, "trackEvent"); }

TestNative::Calls TestNative::PublisherEvents() {
  SetClientVersion(Mirel::GlobalConstant::CLIENT_VERSION_ORVIK);
  return ListenToGame("OrvikTrack");
}

}  // namespace Tolvane
