#include "core/retired/VideoScreen.h"

#include <imgui/imgui.h>

#include "core/FilmPlayer.h"
#include "engine/devgui/DevGui.h"
#include "engine/input/Input.h"

namespace Tolvane {

Ref<VideoScreen> VideoScreen::Play(const std::string& file) {
  const Ref<VideoScreen> screen = SceneObject::Create("Video")->Add<VideoScreen>();
  const Ref<FilmPlayer> film = screen->Owner()->Add<FilmPlayer>();
  film->OnEnd += {screen, &VideoScreen::Close};
  film->OnVideoError += {screen, &VideoScreen::Close};
  film->Load(file);
  return screen;
}

void VideoScreen::OnEnable() { engine::DevGui::OnDraw() += {this, &VideoScreen::Draw}; }
void VideoScreen::OnDisable() { engine::DevGui::OnDraw() -= {this, &VideoScreen::Draw}; }

void VideoScreen::Update() {
  if (engine::Input::ButtonDown(0)) Close();
}

void VideoScreen::Close() { engine::Destroy(Owner()); }

void VideoScreen::Draw() const {
  ImGui::GetForegroundDrawList()->AddRectFilled(ImVec2(0, 0), ImGui::GetIO().DisplaySize, IM_COL32_BLACK);
}

}  // namespace Tolvane
