// Directions in the horizontal plane, rays against the level's blocks, and a few helpers of the battle's screens.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Tolvane {

// Angles are degrees; a positive one turns +z towards +x. A block is a collider whose object's name starts with
// "block".
struct Utils {
  static Vec3 RotateVectorByY(Vec3 vector, float angle);
  static bool IsOnLeft(Vec3 from, Vec3 to) { return from.z * to.x - from.x * to.z > 0; }  // a positive turn nears `to`
  // `from`, flattened and turned towards `to` by at most `absAngle`. It does not turn to what lies behind it, and a
  // limit above 90 gives the zero vector.
  static Vec3 GetDirByDirs(Vec3 from, Vec3 to, float absAngle);
  static Vec3 PolarCoordinateConvert(Vec3 origin, Vec3 direction, float radius, float angle);
  static bool inRange(float range, Vec3 pos1, Vec3 pos2);
  static bool IsVectorEmpty(Vec3 vector) { return vector == Vec3(0); }
  static void LookAtPosition(SceneObject& transform, Vec3 position);
  static void LookAtDirection(SceneObject& transform, Vec3 direction);

  static bool IsHitBlock(Vec3 from, Vec3 to);  // on a level line at the height of `from`
  // Where the line between the points, taken at floor height, first meets any collider.
  static std::optional<Vec3> HitBlockPoint(Vec3 from, Vec3 to);
  static Vec3 CompareNestPoint(Vec3 soursepoint, Vec3 point1, Vec3 point2);  // the nearer one; point2 on a tie
  // Where the line, taken one metre above the floor, first meets a collider, if that is the wanted one. The form with a
  // name returns the zero vector otherwise.
  static std::optional<Vec3> HitEntityPoint(Vec3 from, Vec3 to, const SceneObject& target);
  static Vec3 HitEntityPoint(Vec3 from, Vec3 to, std::string_view name);
  // `to` when the way is free; else the nearest free point found by turning `to` about `center`; else one before a
  // block.
  static Vec3 HitBlockPointRot(Vec3 from, Vec3 to, Vec3 center);

  // A place for a body of `radius`, `length` away: straight ahead and back from a block, or on the first free heading
  // in steps of `angle` to both sides.
  static Vec3 GetEmptyPlaceByLinear(Vec3 sourcePlaces, Vec3 direction, float length, int angle, float radius);
  static Vec3 GetEmptyPlaceByRound(Vec3 sourcePlaces, Vec3 direction, float length, int angle, float radius);

  static void MoveToFaraway(SceneObject& obj, bool isLocal);             // and deactivates it
  static void MoveToCurrent(SceneObject& obj, bool isLocal);             // to the origin, and activates it
  static Ref<SceneObject> GetCallSkillServant(const std::string& name);  // the cut-in model, brought into view
  static void CreateGolds(const SceneObject& transform);                 // coins that fly away from the hero

  static int GetColorByRank(int rank);   // 1 to 5
  static int GetRankStripNum(int rank);  // the strips within the rank's colour

  // Appends to the file path + fileName + tail, if it exists.
  static void Write(const std::string& path, std::string_view text, const std::string& fileName,
                    const std::string& tail);
  static std::vector<std::string> ReadAll(const std::string& path);
  static std::vector<std::string>& ConvertAll(std::vector<std::string>& list);  // puts "path: " lines below "__root__"
  static void WriteAll(const std::string& fileName, const std::vector<std::string>& all);
  static std::string CombinList(const std::vector<std::string>& list);  // a line for each
};

// Probes the directions around an object for a free place.
class RadarEx {
 public:
  static Vec3 FindEmptyPlace(const SceneObject& origin, float range, Vec3 initDirection, float favAngle);

  RadarEx(const SceneObject& origin, float range, Vec3 direction, float favAngle);
  // Tries the favourite angle, then each time `angle` degrees more, up to 180, to both sides. When nothing is free it
  // returns the place at the favourite angle.
  Vec3 ScanEmptyPlace(float angle) const;
  std::optional<float> GetAngleOffset(float angle, int index) const;  // the candidate of that number, if any is left
  bool CheckDirectionEmpty(float angleOffset) const;
  bool ConfirmIsEmpty(float angleOffset) const;  // the directions to both sides of it are free
  Vec3 GetDirectionVector(float focusAngle) const { return Utils::RotateVectorByY(direction_, focusAngle); }

 private:
  std::optional<float> FindFreeAngle(float step) const;

  Vec3 origin_;
  float range_;
  Vec3 direction_;
  float favAngle_;
};

}  // namespace Tolvane
