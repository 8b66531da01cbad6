// A servant's combat style: six strengths on a hexagon, each with its grade beside it.
#pragma once

#include <string>

namespace Tolvane {

struct TypeCsvServantClient;

// Draws a mesh in the units of the interface. The axes run counter-clockwise from the right: single, heal, control,
// area, support, defence.
class PropertyRadar : public engine::Component {
 public:
  static constexpr int VERTICES_COUNT = 7;  // the middle and the six points

  // Grades from 1, the best, which reaches the tip, to 6.
  void Draw(int single, int aoe, int defense, int heal, int control, int support);
  void Draw(const TypeCsvServantClient& servant);
  static std::string GetEnumSprite(int grade);  // empty outside 1 to 6

  float scale = 1;
  Ref<engine::MeshRenderer> meshFilter;
  Ref<engine::Sprite> singleIcon, healIcon, supportIcon, aoeIcon, controlIcon, defenseIcon;

  static void Describe(engine::TypeInfo<PropertyRadar>& type);

 private:
  Asset<engine::Mesh> mesh_;  // made with the first drawing
};

// How far a servant leans to its style, for a bar.
float StyleShareOf(const TypeCsvServantClient& servant);

}  // namespace Tolvane
