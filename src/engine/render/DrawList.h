// What one camera sees: gathered from the renderers and the interface, sorted, and drawn in as few pieces as possible.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/render/GpuDevice.h"

namespace engine {

class Renderer;
struct UiDrawPanel;

// The camera's place and axes, for what turns towards it.
struct Eye {
  Vec3 position, right, up, forward;
  bool orthographic = false;
};

// A band along points, its flat side turned to the camera.
struct BandPoint {
  Vec3 position;  // in the world
  float width;
  float along;  // 0..1: the picture's u
};

class DrawList {
 public:
  // Fills the list with what is on these layers.
  void Gather(const Eye& eye, const Mat4& toScreen, uint32_t layers);
  // Draws it in order; `forAll` takes the place of every shader.
  void Draw(GpuDevice& device, const Shader* forAll);

  // For the renderer that is asked to draw. Its materials are applied by the rules of their order.
  const Eye& From() const { return eye_; }
  void Add(const Mesh& mesh, const Mat4& toWorld);
  // Corners in the world, to be written at once: four for each square, or those of the mesh.
  Vertex* AddSquares(int count, const Texture* picture = nullptr);
  Vertex* AddMoved(const Mesh& mesh);
  void AddBand(std::span<const BandPoint> points);
  std::vector<BandPoint>& Band();  // an empty list to fill for it

 private:
  struct Item {
    const Material* material;
    const Texture* picture;
    const Mesh* mesh;  // with this matrix; or
    const Mat4* toWorld;
    int firstVertex;           // streamed: corners from here on, joined
    int corners;               //   so many,
    const int* triangles;      //   by these, or in squares; or
    const UiDrawPanel* panel;  // a draw call of the interface
    const UiDrawCall* call;
    int first, count;  // indexes
  };
  struct Key {
    uint64_t order, distance;
    uint32_t item;
    bool operator<(const Key& other) const {
      if (order != other.order) return order < other.order;
      return distance != other.distance ? distance < other.distance : item < other.item;
    }
  };

  bool Sees(const Bounds& box) const;
  void GatherUi(uint32_t layers);
  void AddParts(const Mesh& mesh, Item item);
  void AddItem(const Item& item);

  Eye eye_;
  std::array<Vec4, 6> sides_;  // of the view; inside is positive
  Renderer* subject_ = nullptr;
  float distance_ = 0;  // of the subject, along the view

  std::vector<Item> items_;
  std::vector<Key> keys_;
  std::vector<Vertex> vertices_;
  std::vector<BandPoint> band_;
  std::vector<uint32_t> indexes_;
  struct Piece {
    const Item* item;
    int first, count;  // in the stream
  };
  std::vector<Piece> pieces_;
};

}  // namespace engine
