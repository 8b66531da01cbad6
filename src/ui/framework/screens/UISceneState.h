// A request for one screen of the lobby.
#pragma once

#include <memory>

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::UIFrame {

enum class UISceneID {
#define SCREEN_ID(name, number) name = number,
#include "ui/framework/screens/UISceneIDs.inc"
#undef SCREEN_ID
};

struct UISceneState {
  explicit UISceneState(UISceneID sceneID = UISceneID::NOT_DEFINE, Panel::UIDataPtr sceneArgs = nullptr)
      : SceneID(sceneID), SceneArgs(std::move(sceneArgs)) {}

  UISceneID SceneID;
  Panel::UIDataPtr SceneArgs;  // for the screen's root panel; may be null

  static void Describe(engine::TypeInfo<UISceneState>& type) {
    type.Constructor<UISceneID, Panel::UIDataPtr>();
    FIELDS(SceneID, SceneArgs);
  }
};

using UISceneStatePtr = std::shared_ptr<UISceneState>;

inline UISceneStatePtr StateOf(UISceneID id, Panel::UIDataPtr args = nullptr) {
  return std::make_shared<UISceneState>(id, std::move(args));
}

}  // namespace Tolvane::Mirel::View::UIFrame
