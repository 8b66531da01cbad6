// Parts of the servant screens that no template carries at present; older templates and scripts may name them.
#pragma once

#include <string>

#include "features/growth/development/VGU_CvItem.h"

namespace Tolvane {

class ServantDevelopMainInfoView;

class PropertyShow : public engine::Component {};

class SpellShowViewItem : public engine::Component {
 public:
  Ref<SceneObject> _Icon, _Name, _TypePoint, _IconPoint, rank;
  std::string _id, Text1, Text2, SpellType;

  static void Describe(engine::TypeInfo<SpellShowViewItem>& type) {
    OPTIONALS(_Icon, _Name, _TypePoint, _IconPoint, rank);
    FIELDS(_id, Text1, Text2, SpellType);
  }
};

struct StarUpData {};

struct ServantFavData {
  int id = 0, level = 0;
  float exp = 0;
  int getSlotExp(int) const { return 500; }
};
class FavDataController : public engine::Component {};
class FavorPanelController : public engine::Component {};

// A servant's attributes as plain numbers.
struct PropertyData {
  int id = 0, fightingValue = 0, hp = 0, hit = 0, dodge = 0;
  int addEnergy = 0, attackAddEnergy = 0, attackedAddEnergy = 0, lossHpForAddEnergy = 0;
  int physicalDamage = 0, physicalDefense = 0, magicDamage = 0, magicDefense = 0;
  int ignorePhysicalDefense = 0, ignoreMagicDefense = 0;
  float physicalCrit = 0, magicCrit = 0, physicalCritValue = 0, magicCritValue = 0;
};

namespace Mirel::View::Panel {

class UIPanelSingleContainer;

// The voice lines of one servant, to try the rows out.
class VGU_CvPanel : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<UIPanelSingleContainer> soundItems;
  Ref<ButtonEx> closeButton;
  Ref<ServantDevelopMainInfoView> servantDevelopMainInfoView;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<VGU_CvPanel>& type);
};

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
