// The map of a level scene, and the play mode's handle on it.
#pragma once

#include "engine/math/Shapes.h"

namespace Tolvane {

// An animated door. Its object has an animator and the collider that blocks the way.
class KeepOut : public engine::Component {
 public:
  void Close() { SetClosed(true); }
  void Open() { SetClosed(false); }
  bool closed() const { return closed_; }

  // Clip events at the ends of the closing and the opening movement: the door rests there.
  void StopClosed();
  void StopOpen();

  bool closeWhileAwake = true;

  void Awake() override;
  static void Describe(engine::TypeInfo<KeepOut>& type);

 private:
  void SetClosed(bool closed);
  void SetMoving(bool moving);

  Ref<engine::Animator> animator_;
  bool closed_ = false;
};

// One piece of a level's map: a child of the MapManager's object.
class MapData : public engine::Component {
 public:
  void init();  // activates the piece, and closes or opens its door
  void closeDoor();
  void openDoor();
  void disable() { Owner()->SetActive(false); }

  Ref<KeepOut> door;                      // optional
  Ref<SceneObject> protal;                // optional; shown while the door is open
  Asset<engine::RawAsset> astarTextData;  // what engine::Paths::Save wrote; optional
  Vec3 brithPoint;
  bool closeWhenAwake = false;
  float width = 500, height = 500;

  static void Describe(engine::TypeInfo<MapData>& type);
};

}  // namespace Tolvane

namespace Tolvane::Mirel::Level {

// The map folder of a level scene. Its first child is the piece on which the battle is fought.
class MapManager : public engine::Component {
 public:
  static inline Ref<MapManager> instance;

  void OnLoadIn();
  void OnRestart() {}
  void LoadFirstChildAsInitMap();
  void ActiveCurrMapAStart();  // loads the piece's path-finding data, if it has any

  float WIDTH() const { return Owner()->LocalScale().x; }
  float HEIGHT() const { return Owner()->LocalScale().y; }
  // Between the world and the frame of the folder's parent.
  Vec3 globalToLocal(Vec3 pos) const;
  Vec3 localToGlobal(Vec3 pos) const;

  Ref<SceneObject> ground;  // tagged "MapGround"
  Ref<MapData> currMapData;

  void Awake() override;
};

class Battle3DMapManager {
 public:
  static Battle3DMapManager& GetInstance();

  void OnLoadIn();
  void OnRestart() {}  // the map piece stays active
  void ActiveMapAStar() {}
};

}  // namespace Tolvane::Mirel::Level
