// The managers that take part in every battle, and the data of the current one.
#pragma once

#include "model/progress/BattleResult.h"

namespace Tolvane {
class BattleDataStore;
class EntityPool;
}  // namespace Tolvane
namespace Tolvane::Framework::Event {
class EventEngine;
}
namespace Tolvane::Mirel::View::UIFrame {
class UISceneManager;
}
namespace Tolvane::Mirel::Level {
class Battle2DUIManager;
class Battle3DMapManager;
class BattleFieldManager;
class BattlePlayerSettingManager;
class BattleQuestManager;
class MonsterManager;
}  // namespace Tolvane::Mirel::Level
namespace Tolvane::Mirel::Level::Model {
struct InstanceSettingData;
struct MapInfo;
}  // namespace Tolvane::Mirel::Level::Model

namespace Tolvane::Mirel::Playmode {

class PlayModeMngr;

struct MngrCollection {
  static MngrCollection& GetInstance();  // also creates the play-mode manager
  MngrCollection();

  const Level::Model::MapInfo* CurrentMapInfo() const;  // null without a usable level

  Ref<PlayModeMngr> rootMono;  // runs the tasks of a battle
  Ref<SceneObject> rootNode;   // its object: the level is laid out under it

  Level::BattlePlayerSettingManager& playerSettingMngr;
  Level::BattleFieldManager& fieldMngr;
  Level::BattleQuestManager& questMngr;
  Level::MonsterManager& monsterMngr;
  Level::Battle2DUIManager& uiMngr;
  Level::Battle3DMapManager& mapMngr;
  View::UIFrame::UISceneManager& sceneMngr;
  BattleDataStore& dataStore;
  EntityPool& entityPool;
  Framework::Event::EventEngine& evtEngine;

  std::shared_ptr<Level::Model::InstanceSettingData> eData;  // null from the start of a load-in until its level is read
  BattleResult battleResult;
  std::unordered_map<int64_t, int64_t> latestCard2weaponDict;  // the weapon last used, by servant card
};

}  // namespace Tolvane::Mirel::Playmode
