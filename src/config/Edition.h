// Which edition of the game is running, and in which language it shows itself. Needs no table.
#pragma once

namespace Tolvane {

// A part of ManagerCsv, where callers find it: ManagerCsv::language().
class Edition {
 public:
  enum class Language { cn, tw, jp, kr, en };
  enum class SDKPlatform {
#define SDK_PLATFORM(name, language) name,
#include "config/SDKPlatforms.inc"
#undef SDK_PLATFORM
  };

  static int CID();  // the channel id, from which the others follow
  static SDKPlatform sdkPlatform();
  static int channel_group();  // whose rows of the tables apply
  static Language languageDefault();

  // What the player sees. It may be a number without a name; texts are then Chinese.
  static Language language();
  static void SetLanguage(Language language);  // remembered, and told to all who listen to this:
  static constexpr const char* LISTENER_CHANGE_LANGUAGE = "CHANGE_LANGUAGE";

  static void Describe(engine::TypeInfo<Edition>& type);
};

}  // namespace Tolvane
