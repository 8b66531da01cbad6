// What a lesson file says about the lesson as a whole.
#pragma once

#include <string>
#include <vector>

namespace Tolvane::Mirel::Guide::DataModel {

// One character of a lesson.
struct ConversationRole {
  std::string roleSN;  // its portrait's name
  std::string name;    // as shown; empty: the text "role" + roleSN of the dictionary
  int depth = 0;       // orders portraits that overlap
  std::string imgIconResPath;

  static void Describe(engine::TypeInfo<ConversationRole>& type);
};

struct StageInfo {
  bool allowQuickOpen = false;  // the story's curtain is there at once

  static void Describe(engine::TypeInfo<StageInfo>& type);
};

struct ClaimInfo {
  static constexpr const char* kMusicGoesOn = "goes on";

  std::vector<ConversationRole> role;
  StageInfo stage;
  std::string defaultBGM =
      kMusicGoesOn;  // a sound's id; "0" is silence; empty: only starts the lobby's anew at the end

  static void Describe(engine::TypeInfo<ClaimInfo>& type);
};

}  // namespace Tolvane::Mirel::Guide::DataModel
