// What a script makes by itself has nothing to show yet.
#include <gtest/gtest.h>

#include "engine/types/TypeRegistry.h"
#include "support/Player.h"

namespace Tolvane {
namespace {

// As for a script, a failure costs only that call.
void Try(const std::function<void()>& call) {
  try {
    call();
  } catch (const std::exception&) {
  }
}

TEST(ScriptedComponentsTest, TheProgramOutlivesEachCallOfAnEmptyOne) {
  Player player;
  player.EnterLobby();
  player.Tap("Mail");
  player.Expect("");  // most of them miss something
  for (const engine::Type* type : engine::TypeRegistry::Instance().All()) {
    if (!type->IsComponent()) continue;
    const Ref<SceneObject> object = SceneObject::Create(type->Name());
    Ref<engine::Component> component;
    Try([&] { component = object->Add(*type); });
    for (const engine::TypeMember& member : type->Members()) {
      if (component && member.IsMethod()) Try([&] { member.Call(component.Get()); });
    }
    if (object) engine::Destroy(object);
    player.Wait(0.03f);  // for the replies: a busy game takes no further call
  }
}

}  // namespace
}  // namespace Tolvane
