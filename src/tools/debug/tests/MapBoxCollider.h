// A grid of square cells with which designers lay out the ground of a level.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

struct GUtilListenerEvent;

// The grid is one mesh, centred on its object, whose cells show tiles of an atlas. Cells and tiles are numbered row by
// row. A click selects a cell, which turns red on every grid of the scene, and moves it on to its next tile.
class MapBoxCollider : public engine::Component {
 public:
  static constexpr const char* MOUSE_DOWN_LISTENER = "MapBoxCollider.MOUSE_DOWN_LISTENER";
  static constexpr int kNone = -1;

  struct MapBoxColliderStruct {  // a cell
    std::vector<int> allView;    // the tiles that it can show; the first one of the atlas if there are none
    bool isBlock = false;
    int nowIndex = 0;  // of `allView`
    int y = 0;         // its height in tenths
    static void Describe(engine::TypeInfo<MapBoxColliderStruct>& type);
  };
  struct MapBoxColliderData {
    int mapSizeX = 8, mapSizeY = 8;  // columns and rows
    int uvCountX = 3, uvCountY = 3;  // those of the atlas
    std::string material;            // with the atlas as its main texture
    std::vector<MapBoxColliderStruct> uvData;
    static void Describe(engine::TypeInfo<MapBoxColliderData>& type);
  };
  struct MapObjectStruct {
    int index = 0;       // of its cell
    std::string assets;  // the path of its template
    std::string type;
    static void Describe(engine::TypeInfo<MapObjectStruct>& type);
  };
  struct MapObjectData {
    std::vector<MapObjectStruct> objects;
    static void Describe(engine::TypeInfo<MapObjectData>& type);
  };

  void drawBox();     // shape, collider and colours
  void drawView();    // tiles
  void drawObject();  // the objects on the cells, all anew
  void Click(Vec2 pixel);
  Vec3 GetPositionByIndex(int sIndex) const;  // the middle of a cell; the grid's own position if there is none
  Asset<engine::Texture> texture() const;
  const Asset<engine::Mesh>& Shape() const { return mesh_; }

  MapBoxColliderData boxColliderData;
  MapObjectData objectData;
  bool isDraw = false;  // draw all again in the next frame
  std::string editorFile;
  int editorIndex = kNone;  // the selected cell

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<MapBoxCollider>& type);

 private:
  void DrawAll();
  void drawViewColorSelectHD(const GUtilListenerEvent& sEvent);
  void ColourCells(int selected);

  Ref<engine::MeshRenderer> meshRenderer_;
  Asset<engine::Mesh> mesh_;
  OrderedMap<int, Ref<SceneObject>> objectViewDic_;  // by cell
};

}  // namespace Tolvane
