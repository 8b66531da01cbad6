// The icons of a unit's buffs, beside its health bar.
#pragma once

#include <memory>
#include <vector>

#include "config/RowTypes.h"

namespace Tolvane {

class BuffEntity;
class Entity;
class UIBattleHpEnemy;

// It shows the unit of the monster's bar that it is on, or the one that it follows, or else the hero. An icon darkens
// as its time runs out and carries its stack count.
class UIBuffBattle : public engine::Component {
 public:
  static constexpr int kMostIcons = 10;
  static constexpr int kIconsPerRow = 5;

  void Follow(Ref<Entity> monster) { followed_ = monster; }  // before its first frame
  Vec3 mathPosition(int index) const;

  void Start() override;
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<UIBuffBattle>& type);

 private:
  struct ItemView {
    Ref<BuffEntity> buff;
    const TypeCsvBuff* row = nullptr;
    int frame = -1;  // in which its buff was last seen
    Ref<SceneObject> view;
    Ref<engine::Sprite> icon, fore;
    std::vector<Ref<engine::Sprite>> num;  // from the right
    int shownLayers = 1;
  };

  Ref<Entity> Unit() const;
  bool eventBuffData(const Entity& unit);  // returns whether it added an icon
  bool RemoveExpired();
  void Arrange();
  const TypeCsvBuff* RowOf(const BuffEntity& buff);
  ItemView& drawIcon(BuffEntity& buff, const TypeCsvBuff& row);
  void drawNum(ItemView& item) const;
  Ref<engine::Sprite> AddSprite(const ItemView& item, const char* name, int depth, int width, int height) const;

  std::vector<ItemView> data_;  // in display order
  std::vector<int64_t> reportedIDs_;
  Ref<UIBattleHpEnemy> enemyBar_;
  Ref<Entity> followed_;
  Vec3 offset_{0};
  int size_ = 0;
  bool isPlayer_ = false;
  bool growsDown_ = false;  // below the bars at the screen's top; the others lie above a monster's head
};

}  // namespace Tolvane
