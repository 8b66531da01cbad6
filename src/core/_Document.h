// Starts the game in its first scene.
#pragma once

namespace Tolvane {

class _Document : public engine::Component {
 public:
  // Whether this build updates its content from a server: then it ships a list of its bundles.
  static bool isCDNLoad();
  static void JudgeIsCDNLoad();  // looks again
};

}  // namespace Tolvane
