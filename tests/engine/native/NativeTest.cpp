/*
 * Drives the bridge to native code without a platform behind it. Calls are answered by a packed
 * native.json or by a handler set in code, and messages travel back by object and method name to a
 * component, here SignIn. A message waits until the World steps, so the tests call first, then
 * step, then read the listener's fields.
 */
#include "engine/native/Native.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/app/World.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

class SignIn : public Component {
 public:
  void OnSignedIn(const std::string& text) { answer = text; }
  void Grant(const std::string&) { granted = true; }
  static void Describe(TypeInfo<SignIn>& type);

  std::string answer;
  bool granted = false;
};

void SignIn::Describe(TypeInfo<SignIn>& type) {
  // Only a method registered this way can be reached by a message; Grant is described as an
  // ordinary method, and the tests rely on that difference.
  type.NativeMethod("OnSignedIn", &SignIn::OnSignedIn);
  METHODS(Grant);
}

Ref<SignIn> Listener(const char* name) {
  TypeRegistry::Instance().Add<SignIn>("Test.SignIn");
  return SceneObject::Create(name)->Add<SignIn>();
}

TEST(NativeTest, AScriptedSignInAnswersTwoFramesLater) {
  TestContent content;
  content.Write("files/native.json", R"({
    "com.x.Sdk.SignIn": {"answer": true, "send": [{"object": "Sdk", "method": "OnSignedIn", "text": {"id": 7}, "frames": 2}]},
    "com.x.Sdk.Level": {"answer": 12},
    "com.x.Sdk.Broken": {"send": [{"frames": "many"}]}})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  auto listener = Listener("Sdk");

  EXPECT_EQ(Native::Field("com.x.Sdk", "Level"), Value(12));
  // The answer comes at once, while the message is due after 2 frames: the first step leaves the
  // listener untouched, the second delivers the object as compact JSON text.
  EXPECT_EQ(Native::Call("com.x.Sdk", "SignIn"), Value(true));
  world.Step(0.1);
  EXPECT_EQ(listener->answer, "");
  world.Step(0.1);
  EXPECT_EQ(listener->answer, R"({"id":7})");
  EXPECT_FALSE(Native::Call("com.x.Sdk", "Broken"));
}

TEST(NativeTest, MessagesReachOnlyNativeMethods) {
  World world;
  TestLog log;
  auto listener = Listener("Sdk");
  // Sent from another thread and joined before the step, so all three messages are waiting when
  // the World takes them up.
  std::thread([] {
    Native::Send("Sdk", "OnSignedIn", "hello");
    Native::Send("Sdk", "Grant", "");
    Native::Send("Nobody", "OnSignedIn", "");
  }).join();
  world.Step(0.1);
  EXPECT_EQ(listener->answer, "hello");
  EXPECT_FALSE(listener->granted);
  // One line for Grant, which exists but is not native, and one for the object that doesn't exist.
  EXPECT_EQ(log.Count("nobody hears"), 2);
}

TEST(NativeTest, WithoutAHandlerTheAnswerIsNone) {
  World world;
  TestLog log;
  EXPECT_FALSE(Native::Call("com.x.Pay", "Buy", {"gold", 5}));
  EXPECT_FALSE(Native::Call("com.x.Pay", "Buy"));
  EXPECT_EQ(log.Count("com.x.Pay.Buy"), 1) << "told once";

  Native::Handle("com.x.Pay.Buy", [](const std::vector<Value>& args) -> Value {
    // A call without arguments throws; the caller gets an empty value and the log one line, so the
    // exception does not pass through Call.
    return args.empty() ? throw std::runtime_error("nothing to buy") : args.back();
  });
  EXPECT_EQ(Native::Call("com.x.Pay", "Buy", {"gold", 5}), Value(5));
  EXPECT_FALSE(Native::Call("com.x.Pay", "Buy"));
  EXPECT_EQ(log.Count("nothing to buy"), 1);
}

}  // namespace
}  // namespace engine
