#pragma once

#include "config/Edition.h"

namespace Tolvane {

// The language in which texts are shown to those who have chosen this one. If the tables have none in it, that is
// English, or Chinese where its column is empty.
Edition::Language TextLanguage(Edition::Language chosen);

}  // namespace Tolvane
