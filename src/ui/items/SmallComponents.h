// Small components that templates place: a box's texts, the chapter maps' markers and an atlas chooser.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

class BoxController : public engine::Component {
 public:
  void RefreshBox(const std::string& title, const std::string& content);

  // The targets of its buttons, which do nothing.
  void RefreshClick() {}
  void CannleClick() {}
  void CloseClick() {}

  Ref<SceneObject> boxContent;
  Ref<SceneObject> boxTitle;

  static void Describe(engine::TypeInfo<BoxController>& type);
};

// The question whether to refresh the day's challenges, on the label of its own object.
class BoxText : public engine::Component {
 public:
  int challengeNum = 0;
  int refreshNum = 0;
  bool swi = false;  // asks for the text to be written in the next frame

  void Update() override;
  static void Describe(engine::TypeInfo<BoxText>& type);
};

// Where a chapter's map puts the icon of a level. Its mesh is only for the map's designer.
class BMLevelPos : public engine::Component {
 public:
  int64_t id = 0;

  void Start() override;
  static void Describe(engine::TypeInfo<BMLevelPos>& type);
};

class BMChapter : public engine::Component {
 public:
  void UpdateChild() { levelList = Owner()->GetAllInChildren<BMLevelPos>(); }

  int64_t id = 0;
  std::vector<Ref<BMLevelPos>> levelList;

  static void Describe(engine::TypeInfo<BMChapter>& type);
};

class SelectAtlas : public engine::Component {
 public:
  // Chooses by the group number in a name such as "Equip_Icon_Green_201_009". An unknown group keeps the atlas.
  Asset<engine::Atlas> ChangeAtlas(const std::string& spriteName);

  Asset<engine::Atlas> equipment;
  Asset<engine::Atlas> atlas;

  void Start() override;
  static void Describe(engine::TypeInfo<SelectAtlas>& type);
};

}  // namespace Tolvane
