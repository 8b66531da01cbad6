#include "core/retired/VideoScreen.h"

#include <imgui/imgui.h>

#include "core/FilmPlayer.h"
#include "engine/devgui/DevGui.h"
#include "engine/input/Input.h"

namespace Tolvane {

Ref<VideoScreen> VideoScreen::Play(const std::string& file) {
  const Ref<SceneObject> object = SceneObject::Create("Video");
  const Ref<FilmPlayer> film = object->Add<FilmPlayer>();
  film->OnEnd += {film, [object] { engine::Destroy(object); }};
  film->OnVideoError += {film, [object] { engine::Destroy(object); }};
  film->Load(file);
  return object->Add<VideoScreen>();
}

void VideoScreen::OnEnable() { engine::DevGui::OnDraw() += {this, &VideoScreen::Draw}; }
void VideoScreen::OnDisable() { engine::DevGui::OnDraw() -= {this, &VideoScreen::Draw}; }

void VideoScreen::Update() {
  if (engine::Input::ButtonDown(0)) engine::Destroy(Owner());
}

void VideoScreen::Draw() const {
  ImGui::GetForegroundDrawList()->AddRectFilled(ImVec2(0, 0), ImGui::GetIO().DisplaySize, IM_COL32_BLACK);
}

}  // namespace Tolvane
