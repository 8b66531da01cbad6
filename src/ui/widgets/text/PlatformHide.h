// Hides its object in chosen editions of the game.
#pragma once

#include <cstdint>

#include "core/Edition.h"

namespace Tolvane {

class PlatformHide : public engine::Component {
 public:
  // Applies the masks and disables this component. It never shows the object.
  void Check() {
    if (Has(mHideLanguage, Edition::languageDefault()) || Has(mHidePlatform, Edition::sdkPlatform()))
      Owner()->SetActive(false);
    SetEnabled(false);
  }

  int64_t mHidePlatform = 0;  // a bit for each SDK platform
  int64_t mHideLanguage = 0;  // a bit for each default language; the player's own choice does not count

  void Start() override { Check(); }
  void Update() override { Check(); }
  static void Describe(engine::TypeInfo<PlatformHide>& type) { FIELDS(mHidePlatform, mHideLanguage); }

 private:
  static bool Has(int64_t mask, auto bit) { return (mask >> static_cast<int>(bit) & 1) != 0; }
};

}  // namespace Tolvane
