// What the servant screens are opened with.
#pragma once

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct EquipDetailPanelCacheData;

// The growth screen
struct ServantDevelopUIData : UIDataBase {
  static constexpr const char *kMain = "Main", *kStar = "Star", *kSummary = "Summary";  // parts of the screen

  explicit ServantDevelopUIData(int64_t ServantID, int64_t WeaponID = 0,
                                std::shared_ptr<EquipDetailPanelCacheData> equipDetailPanelCacheData = nullptr)
      : ServantID(ServantID), WeaponID(WeaponID), equipDetailPanelCacheData(std::move(equipDetailPanelCacheData)) {}

  int64_t ServantID;
  int64_t WeaponID;                                                      // 0: the one that is selected
  std::shared_ptr<EquipDetailPanelCacheData> equipDetailPanelCacheData;  // reopens the equipment where it was left
  std::string part = equipDetailPanelCacheData ? kSummary : kMain;       // the one that opens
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
