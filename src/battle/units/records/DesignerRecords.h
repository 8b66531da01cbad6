// Records of monsters and waves that designers edit by hand. Battles themselves run on the server's rows.
#pragma once

#include <string>
#include <vector>

#include "core/UtilLog.h"
#include "engine/content/RawAsset.h"

namespace Tolvane {

struct MainAttr {
  int hp = 0;
  int pAtk = 0, pDef = 0, pCrt = 0, pHit = 0, pDdg = 0, pCrtMul = 0;  // physical
  int mAtk = 0, mDef = 0, mCrt = 0, mHit = 0, mDdg = 0, mCrtMul = 0;  // magical
};

struct MonsterStatVO {
  MainAttr attrSet;
  std::string levelInfo;
};

struct MonsterTable {
  void Add(std::string id, MonsterStatVO stat) {
    midList.push_back(std::move(id));
    monsterList.push_back(std::move(stat));
  }

  std::vector<std::string> midList;
  std::vector<MonsterStatVO> monsterList;  // one for each id
};

// A battle of waves on a named map. Its description is only logged; levels have taken its place.
class Battle : public engine::Component {
 public:
  explicit Battle(std::string map = "") : _map(std::move(map)) {}
  void generateWaveInfo() const {
    if (xmldata) UtilLog::Log(xmldata->bytes);
  }

  std::string _map;
  Asset<engine::RawAsset> xmldata;
  Value::List _waves, _monstersAllNeed;
  int _MaxEnemy = 0, _currentWave = 0, _MaxWave = 0;
};

// Marks the object that carries a monster's sounds.
class MobSndRes : public engine::Component {};

}  // namespace Tolvane
