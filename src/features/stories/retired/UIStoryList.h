// An older list of the stories that lessons have told, by chapters. Nothing opens it any more.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

namespace Mirel::Guide::DataModel {
class LessonTrigger;
}

// Chapters slide out when one is chosen, and its lessons slide in. The picture in the middle is the chapter's.
class UIStoryList : public GUtilUISuper {
 public:
  using Args = std::vector<std::string>;
  using Stories = std::vector<std::shared_ptr<Mirel::Guide::DataModel::LessonTrigger>>;

  // Called by the names of its buttons: "btn_03", "lesson_17_suffix" and "close"
  void btn(const Args& sArg);
  void lesson(const Args& sArg);
  void close();
  Function BackAction() override { return {this, &UIStoryList::close}; }

  void Start() override;
  static void Describe(engine::TypeInfo<UIStoryList>& type);

 private:
  void FindStories();
  void FindGroups();
  void showImage(int sData);
  void hideLesson();
  void showLesson();
  void showStorySon(const Stories& sData);
  void hideStorySon();
  void hideStorySonHD();
  void UpdateBar();

  std::vector<Ref<SceneObject>> viewLesson_;     // the buttons of the chapters
  std::vector<Ref<SceneObject>> viewLessonSon_;  // and those of the chosen one's lessons
  std::map<std::string, Stories> story_;         // by the two digits of the chapter
  bool isHideLesson_ = false;                    // a chapter is chosen
  Ref<engine::Sprite> imageTemp_;                // the picture before
};

}  // namespace Tolvane
