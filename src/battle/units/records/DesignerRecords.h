// Records of monsters and waves that designers edit by hand. Battles themselves run on the server's rows.
#pragma once

#include <string>
#include <vector>

#include "core/UtilLog.h"
#include "engine/content/RawAsset.h"
#include "model/servants/ServantTable.h"

namespace Tolvane {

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
