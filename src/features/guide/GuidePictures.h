// The pictures of lessons.
#pragma once

#include <string>

namespace Tolvane::Mirel::Guide {

// By its name below UI/UIImage/Guide. Null if it is missing, which is logged.
Asset<engine::Texture> LoadGuidePicture(const std::string& name);

std::string LanguageSuffix();  // of assets that hold texts, such as "_jp"; empty for Chinese

}  // namespace Tolvane::Mirel::Guide
