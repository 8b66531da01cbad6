// Records of monsters and waves that designers edit by hand. Battles themselves run on the server's rows.
#pragma once

#include <string>
#include <vector>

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

// Marks the object that carries a monster's sounds.
class MobSndRes : public engine::Component {};

}  // namespace Tolvane
