// A form for the conditions of achievements, of an editor that no screen opens.
#pragma once

namespace Tolvane {

// The first child of each row is the label with the typed number; behind it stand as many selectors.
class AchievementUtil : public engine::Component {
 public:
  void CharacterLevelChange();
  void ServantNumberChange();
  void ServantLevelNumberChange();
  void ServantRankNumberChange();
  void ServantStarNumberChange();
  void ServantFavorNumberChange();

  Ref<SceneObject> CharacterLevel, ServantNumber, ServantLevelNumber, ServantRankNumber, ServantStarNumber,
      ServantFavorNumber;

  static void Describe(engine::TypeInfo<AchievementUtil>& type);

 private:
  static void Change(Ref<SceneObject> row, const char* selector = "UI/Prefab/AchievementUtil/Select_Label",
                     float spacing = 200);
};

}  // namespace Tolvane
