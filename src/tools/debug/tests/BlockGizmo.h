// What the level editor's view shows of a level's blocks. Players never see it.
#pragma once

namespace Assets::Script::Mirel::Level::Map {

// A translucent green box over its object's box collider.
class BlockGizmo : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnDrawGizmos() const;
};

// Gives all of its children whose names begin with "block" a BlockGizmo, and takes them away again.
class DynamicColliderView : public engine::Component {
 public:
  void OnDrawGizmos();

  bool enable = false;

  void Update() override;
  static void Describe(engine::TypeInfo<DynamicColliderView>& type);

 private:
  bool lastEnableState_ = false;
};

}  // namespace Assets::Script::Mirel::Level::Map
