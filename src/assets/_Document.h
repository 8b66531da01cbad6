// Starts the game in its first scene.
#pragma once

#include <string>

namespace Tolvane {

class _Document : public engine::Component {
 public:
  // Whether this build updates its content from a server: then it ships a list of its bundles.
  static bool isCDNLoad();
  static void JudgeIsCDNLoad();  // looks again

  static std::string Channel();           // by which lists of servers know the edition: "android_en:62"
  static void AssetBundleLoadingCheck();  // goes on to the login, by way of the update where there is one

  void Awake() override;
  void Start() override;
};

}  // namespace Tolvane
