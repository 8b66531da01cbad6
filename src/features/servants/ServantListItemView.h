// A card of the servant list.
#pragma once

#include <vector>

#include "core/GlobalEnum.h"
#include "engine/viewmodel/View.h"
#include "features/servants/ServantListItem.h"

namespace Tolvane {

struct TypeCsvServantWeapon;
namespace Mirel::Data::Entity {
class ObservableSingleServant;
}

class ServantListItemView : public engine::View<ServantListItemViewModel> {
 public:
  static constexpr const char* kTemplate = "UI/Prefab/ServantList/ServantRework";

  int GetSortNum();          // draws the new card; greater numbers go first
  void SetServantInfo();     // draws it as owned,
  void SetCanServantInfo();  // as one that can join now,
  void SetNotServantInfo();  // and as neither
  void ServantClick();

  static int64_t GetWpBySv(int64_t id);  // the first weapon with which the servant can be called; 0: none

  // For a card with large weapons, each a frame with a badge, a picture and a kind
  void SetIcon(int index, const TypeCsvServantWeapon& row, Mirel::Data::Entity::ObservableSingleServant& servant);
  static void SetIconInfo(Ref<SceneObject> slot, const TypeCsvServantWeapon& row,
                          Mirel::Data::Entity::ObservableSingleServant& servant);

  using State = GlobalEnum::ServantItemTypes;
  State servantState = State::HAVENOTSERVANT;
  int sortNum = 0;

  Ref<engine::Sprite> servant_image, servant_rank;
  Ref<engine::Label> servant_name, servant_level, weapon_level;
  Ref<SceneObject> canHaveBg, nothingBg;  // shown in those states
  Ref<SceneObject> Stars;                 // its children are the stars
  Ref<SceneObject> point, newSprite;
  std::vector<Ref<SceneObject>> weaponWidgets, icons;

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantListItemView>& type);

 private:
  void Bind(ServantListItemViewModel& vm) override;
  void Redraw();
  void Draw(State state);
  void RedrawAndSort();
  void ReDrwaServantImage();
  void UpdateServantLevel(int level);
  void UpdateWeaponLevel(int level);
  void UpdateServantRank(int rank);
  void UpdateServantStar(int stars);
  void SetWeaponState();
  void GetWeaponRare();

  Ref<SceneObject> weaponIcon_;  // the template
  bool isDrawn_ = false;
};

}  // namespace Tolvane
