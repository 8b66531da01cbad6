// The servant who keeps the player company on the lobby's isle, in the posture that he has chosen.
#pragma once

namespace Tolvane::Mirel::View::Panel {

class ServantDisplayGestureControl : public engine::Component {
 public:
  static constexpr const char* MODEL_PATH = "UI/KanbanPosture/Model/";
  static inline Ref<ServantDisplayGestureControl> current;  // the one in the loaded lobby

  // Shows a board action. Without its row or model, the present one stays.
  static void SetGesture(int64_t id);
  int64_t currentID = 0;

  // While the player chooses, the servant takes the lead character's place.
  void TakeStage(bool isOnStage);
  Ref<SceneObject> hero;

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantDisplayGestureControl>& type);

 private:
  void ShowModel(int64_t id);

  Vec3 place_{}, size_{1, 1, 1};  // beside her
};

}  // namespace Tolvane::Mirel::View::Panel
