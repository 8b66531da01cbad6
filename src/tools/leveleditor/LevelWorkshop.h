// The level that a designer works on in the scene "WorkShopScene": opened, changed as a scene tree, saved and fought.
#pragma once

#include "battle/levels/model/InstanceSettingData.h"
#include "config/MobDataRow.h"

namespace Tolvane::LevelDesign {

// What a level has besides monsters.
enum class LevelPart { Wall, Trigger, Item, JumpPoint, CameraTurn };

// Works with the level that SelectLevelDataModel has chosen. Operations return whether they were carried out; `message`
// tells what came of the last one.
class LevelWorkshop : public engine::Component {
 public:
  using Node = Ref<SceneObject>;

  bool NewLevel();
  bool OpenLevel();
  bool SaveLevel();   // in the persistent folder
  bool FightLevel();  // saves, and opens the test battles with this level

  // A wall or trigger belongs to the zone around `node`, all others to the level. Null when there is no such template.
  Node PlacePart(LevelPart kind, const std::string& templateName, Node node);
  static std::vector<std::string> TemplatesOf(LevelPart kind);
  void AddAreas(int areas, int zones, int waves);  // of empty waves
  bool MoveNode(Node node, Node parent);
  void DeleteNode(Node node);
  // For the figures of MobDesignStat. A monster whose name is no trigger name gets a new one, and triggers follow.
  void CountMonsters();
  void LoadMarkedMonsters(bool asNPCs);
  void ShowGround();  // of the level's scene

  int64_t levelID = 0;  // of the open level; 0 for none
  std::string fileName;
  // What a designer sets beside the tree
  Mirel::Level::Model::QuestInfo questInfo;
  Mirel::Level::Model::MapInfo mapInfo;
  Mirel::Level::Model::AIInfo aiInfo;

  std::string message;
  Ref<engine::Camera> view;

  void Start() override;
  void Update() override;  // keeps the whole level in view when the window changes its shape
  static void Describe(engine::TypeInfo<LevelWorkshop>& type);

 private:
  bool Say(bool isDone, std::string text);
  bool TakeChosenLevel();
  std::string Sharers() const;
  void NameMonsters();
  void FrameLevel();

  std::string groundScene_;  // shown, or on its way
  Vec2 framedFor_;           // the size of the view in pixels
};

}  // namespace Tolvane::LevelDesign
