#include "features/activities/ActivityPictures.h"

#include "config/NeededRow.h"
#include "config/TypeCsvActivityGames.h"
#include "engine/render/Texture.h"
#include "engine/ui/TextureWidget.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"

namespace Tolvane {

const TypeCsvActivityGames* ActivityPictures::RunningActivity() {
  return NeededRow(&ManagerCsv::GetActivityGames, CurrentUser().getActivityPlay().Serial());
}

void ActivityPictures::Show(Ref<engine::TextureWidget> widget, const char* folder, const std::string& name,
                            AssetsManager::AssetsType type) {
  if (!widget || name.empty()) return;
  if (const auto picture = AssetsManager::LoadResources<engine::Texture>(folder + name, type))
    widget->SetPicture(picture);
}

void ActivityPictures::ShowBackground(Ref<engine::TextureWidget> widget) {
  if (const TypeCsvActivityGames* row = RunningActivity())
    Show(widget, kBackgrounds, row->bg_pic, AssetsManager::AssetsType::Atlas);
}

}  // namespace Tolvane
