// The card of a star goal that a battle has reached for the first time.
#pragma once

#include <string>

namespace engine {
struct TweenPosition;
}

namespace Tolvane {

// Its star flies to a place of the result screen. The flight starts when all cards have theirs.
class QuestFinish : public engine::Component {
 public:
  void SetContent(const std::string& name, const std::string& firstLoot, const std::string& secondLoot,
                  const std::string& thirdLoot, Ref<SceneObject> targetPosition, int index);
  void SetTargetPostion();

  Ref<engine::Label> nameText, detailText;
  Ref<engine::Sprite> loot1, loot2, loot3;
  Ref<engine::TweenPosition> toPostion;  // moves the star
  Ref<engine::Sprite> star;

  static void Describe(engine::TypeInfo<QuestFinish>& type);

 private:
  Ref<SceneObject> target_;
  int starIndex_ = 0;  // of the level's goals, from 0
};

}  // namespace Tolvane
