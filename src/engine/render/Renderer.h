// The base of all components that show something in the scene.
#pragma once

#include <vector>

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {

class DrawList;
class Material;

class Renderer : public Component {
 public:
  int SortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int value) { sortingOrder_ = value; }
  virtual Bounds WorldBounds() const = 0;

  // Shared materials: writing to one changes all its users.
  const std::vector<Asset<Material>>& SharedMaterials() const;
  void SetMaterials(std::vector<Asset<Material>> list);
  Asset<Material> SharedMaterial() const;  // the first, or null

  // Copies for this renderer alone, made at the first call and kept until SetMaterials.
  const std::vector<Asset<Material>>& Materials();
  Asset<Material> OwnMaterial();  // the first, or null

  // Hands what it shows to the camera that is drawing.
  virtual void Draw(DrawList& list) = 0;

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<Renderer>& type);

 protected:
  // How it looks until it gets materials: not at all, plain, or as soft dots.
  enum class Look { None, Flat, Dots };
  explicit Renderer(Look look = Look::None) : look_(look) {}
  static Bounds Moved(const Bounds& box, const Mat4& transform);

 private:
  void TakeMaterials(std::vector<Asset<Material>> list);  // from content or the renderer that this one is a copy of

  const Look look_;
  int sortingOrder_ = 0;
  bool hasMaterials_ = false, ownsMaterials_ = false;
  std::vector<Asset<Material>> materials_;
};

}  // namespace engine
