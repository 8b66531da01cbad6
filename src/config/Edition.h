// Which edition of the game is running, and in which language it shows itself. Needs no table.
#pragma once

namespace Tolvane {

// A part of ManagerCsv, where callers find it: ManagerCsv::language().
class Edition {
 public:
  enum class Language { cn, tw, jp, kr, en };
  enum class SDKPlatform {  // whose login, payment and sharing it uses
    android_taptap,
    android_tw,
    android_jp,
    android_kr_one,
    android_kr_google,
    android_kr_one_test,
    android_kr_google_test,
    android_jp_test,
    ios_taptap,
    ios_tw,
    ios_jp,
    ios_jp_test,
    ios_kr,
    ios_kr_test,
    android_en,
    ios_en
  };

  static int CID();  // the channel id, from which the others follow
  static SDKPlatform sdkPlatform();
  static int channel_group();  // whose rows of the tables apply
  static Language languageDefault();

  // What the player sees. It may be a number without a name; texts are then Chinese.
  static Language language();
  static void SetLanguage(Language language);  // remembered, and told as LISTENER_CHANGE_LANGUAGE
  static constexpr const char* LISTENER_CHANGE_LANGUAGE = "CHANGE_LANGUAGE";

  static void Describe(engine::TypeInfo<Edition>& type);
};

}  // namespace Tolvane
