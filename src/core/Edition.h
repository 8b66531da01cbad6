// The running edition of the game, and its display language. Works without the tables.
#pragma once

namespace Tolvane {

// The base class of ManagerCsv, through which callers use it: ManagerCsv::language().
class Edition {
 public:
  enum class Language { cn, tw, jp, kr, en };
  enum class SDKPlatform {
#define SDK_PLATFORM(name, language) name,
#include "core/SDKPlatforms.inc"
#undef SDK_PLATFORM
  };

  static int CID();  // the channel id, from which the others follow
  static SDKPlatform sdkPlatform();
  static int channel_group();  // selects the table rows that apply
  static Language languageDefault();

  // The display language. It may be a value without a name; texts are then Chinese.
  static Language language();
  static void SetLanguage(Language language);  // saved, and dispatched as this event:
  static constexpr const char* LISTENER_CHANGE_LANGUAGE = "CHANGE_LANGUAGE";

  static void Describe(engine::TypeInfo<Edition>& type);
};

}  // namespace Tolvane
