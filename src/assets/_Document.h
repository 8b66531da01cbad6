// Starts the game in its first scene.
#pragma once

#include <string>

namespace Tolvane {

class _Document : public engine::Component {
 public:
  // Whether this build updates its content from a server. Such a build ships an index of its bundles.
  static bool isCDNLoad();
  static void JudgeIsCDNLoad();  // reads the shipped index again

  static std::string Channel();           // the edition's key in the channel list: "android_en:62"
  static void AssetBundleLoadingCheck();  // loads the update scene or the login scene

  void Awake() override;
  void Start() override;
};

}  // namespace Tolvane
