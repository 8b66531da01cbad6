// A player in front of an empty interface, onto which a test puts parts of the kit.
#pragma once

#include <string>

#include "engine/content/Template.h"
#include "engine/ui/Widget.h"
#include "support/OnScreen.h"
#include "support/Player.h"

namespace Tolvane {

class Stagehand : public Player {
 public:
  explicit Stagehand(bool draws = false) : Player({.draws = draws, .scene = "Kit"}) {
    engine::DestroyNow(engine::Find("/ui/panel"));
  }

  // Shows a panel named "stage" with these children, written as in a template.
  Ref<SceneObject> Show(const std::string& children) {
    const std::string json = R"({"name": "stage", "layer": "UI", "components": [{"type": "Panel"}], "children": [)";
    const Ref<SceneObject> stage = engine::AddChild(engine::Find("/ui"), engine::ParseTemplate(json + children + "]}"));
    stage->SetName("stage");
    world.Steps(2);
    return stage;
  }

  static Ref<SceneObject> Part(const std::string& path) { return engine::Find("/ui/stage")->FindChild(path); }
  template <class T>
  static Ref<T> Part(const std::string& path) {
    return Part(path)->Get<T>();
  }
  static Vec2 PixelOf(const std::string& path) { return OnScreen::TapPointOf(Part(path)); }
};

}  // namespace Tolvane
