// How the screens of stories show one kind of them.
#pragma once

#include <string>

namespace Tolvane {

struct StoryStyle {
  std::string name;
  std::string bg;            // sprites, as are the two boxes
  std::string chapterIndex;  // stands before a chapter's number, such as "CHAPTER."
  std::string levelIndex;    // and before a part's
  Color levelColor{}, levelIndexColor{}, chapterIndexColor{}, chapterSelectBoxColor{};
  std::string storyBox, storyGroupBox;
};

}  // namespace Tolvane
