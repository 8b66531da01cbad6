// What the servant screens are opened with.
#pragma once

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct EquipDetailPanelCacheData;

// The growth screen
struct ServantDevelopUIData : UIDataBase {
  explicit ServantDevelopUIData(int64_t ServantID, int64_t WeaponID = 0,
                                std::shared_ptr<EquipDetailPanelCacheData> equipDetailPanelCacheData = nullptr)
      : ServantID(ServantID), WeaponID(WeaponID), equipDetailPanelCacheData(std::move(equipDetailPanelCacheData)) {}

  int64_t ServantID;
  int64_t WeaponID;                                                      // 0: the one that is selected
  std::shared_ptr<EquipDetailPanelCacheData> equipDetailPanelCacheData;  // reopens the equipment where it was left
  std::string part = equipDetailPanelCacheData ? "Summary" : "Main";     // the one that opens, as in VGUMain
};

// The preview of a weapon, which shows the servant of the preview hub
struct ServantPreviewData : UIDataBase {
  explicit ServantPreviewData(int64_t weaponID) : weaponID(weaponID) {}

  int64_t weaponID;
};

// The archive
struct ServantArchiveData : UIDataBase {
  explicit ServantArchiveData(int64_t weaponID) : weaponID(weaponID) {}

  int64_t weaponID;
};

}  // namespace Tolvane::Mirel::View::Panel
