// The pictures that an activity's row names.
#pragma once

#include "assets/AssetsManager.h"
#include "config/RowTypes.h"

namespace Tolvane::ActivityPictures {

constexpr const char* kBackgrounds = "UI/UIImage/Bg/ActivityBg/";
constexpr const char* kPictures = "UI/UIImage/ActivityPlayMode/";

const TypeCsvActivityGames* RunningActivity();  // logs and returns null if its row is missing

// Without a name, or if the picture is missing, the widget keeps what it shows.
void Show(Ref<engine::TextureWidget> widget, const char* folder, const std::string& name,
          AssetsManager::AssetsType type = AssetsManager::AssetsType::UIPrefab);
void ShowBackground(Ref<engine::TextureWidget> widget);  // of the activity's own screens

}  // namespace Tolvane::ActivityPictures
