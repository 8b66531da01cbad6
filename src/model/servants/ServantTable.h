// The designers' sheet of servants.
#pragma once

namespace Tolvane {

struct MainAttr {
  int hp = 0;
  int pAtk = 0, pDef = 0, pCrt = 0, pHit = 0, pDdg = 0, pCrtMul = 0;  // physical
  int mAtk = 0, mDef = 0, mCrt = 0, mHit = 0, mDdg = 0, mCrtMul = 0;  // magical

  static void Describe(engine::TypeInfo<MainAttr>& type);
};

struct EnergyAttr {  // gained each second, with each attack, and with each one suffered
  int erPerSec = 0, erPerAtk = 0, erPerAtked = 0;

  static void Describe(engine::TypeInfo<EnergyAttr>& type);
};

struct ServantStat {
  int idx = 0;       // in the sheet
  int prefabID = 0;  // its template
  int starNum = 0;
  int wpType = 0;
  MainAttr attrSet;
  EnergyAttr erSet;
  int rank = 0;  // 1 to 10: a colour, and a step within it

  // 0 for other ranks
  int rankCol() const;
  int rankValue() const;
  std::string ServantName() const;  // "" when the sheet has none

  static void Describe(engine::TypeInfo<ServantStat>& type);
};

// An asset: {"type": "ServantTable", "servantList": [{"idx": 1, "attrSet": {"hp": 900}}]}
class ServantTable {
 public:
  using Stats = std::vector<ServantStat>;

  ServantTable() : ServantTable(std::make_shared<Stats>()) {}
  explicit ServantTable(std::shared_ptr<Stats> list) : servantList(std::move(list)) {}  // shared with the caller
  void Add(const ServantStat& ss) { servantList->push_back(ss); }

  std::shared_ptr<Stats> servantList;

  static void Describe(engine::TypeInfo<ServantTable>& type);

 private:
  const Stats& List() const { return *servantList; }
  void SetList(Stats list) { *servantList = std::move(list); }
};

}  // namespace Tolvane
