#include "battle/levels/MngrCollection.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleMaps.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/units/EntityPool.h"
#include "battle/units/records/BattleDataStore.h"
#include "core/EventEngine.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::Mirel::Playmode {

MngrCollection& MngrCollection::GetInstance() {
  PlayModeMngr::GetInstance();  // it enters itself as the root
  return engine::Services::Get<MngrCollection>();
}

MngrCollection::MngrCollection()
    : playerSettingMngr(Level::BattlePlayerSettingManager::GetInstance()),
      fieldMngr(Level::BattleFieldManager::GetInstance()),
      questMngr(Level::BattleQuestManager::GetInstance()),
      monsterMngr(Level::MonsterManager::GetInstance()),
      uiMngr(Level::Battle2DUIManager::GetInstance()),
      mapMngr(Level::Battle3DMapManager::GetInstance()),
      sceneMngr(View::UIFrame::UISceneManager::getInstance()),
      dataStore(BattleDataStore::GetInstance()),
      entityPool(EntityPool::GetInstance()),
      evtEngine(Framework::Event::EventEngine::GetInstance()) {}

const Level::Model::MapInfo* MngrCollection::CurrentMapInfo() const {
  return eData && eData->MapInfo ? &*eData->MapInfo : nullptr;
}

}  // namespace Tolvane::Mirel::Playmode
