// A ribbon that grows from one object to one or more units, and follows them.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "battle/fx/GMathBezier.h"

namespace Tolvane {

class Entity;

enum class GEffectLineDraw { Line, BezierRandom, BezierLeft, BezierRight, BezierTop, BezierBottom };
enum class GEffectLineAnim { None, Source2Target, Target2Source };
enum class GEffectLineType {
  Sign,  // a chain from target to target, one link after another
  Both,  // from the source to all targets at once
};

// A ribbon gains one sample in each step until it has arrived, and loses one in each step once the line is broken.
class GEffectLine : public engine::Component {
 public:
  using FunctionEntity = Delegate<void(Ref<Entity>)>;

  // `sID` is a row of the effect table. Returns null without a source or targets, and if the row's template is no line.
  // `sHD` is called with each target that the line reaches.
  static Ref<GEffectLine> show(int64_t sID, Ref<SceneObject> sSource, std::vector<Ref<Entity>> sTarget,
                               FunctionEntity sHD = {});
  void Break();  // it retracts, and then destroys itself
  void destroy() { engine::Destroy(Owner()); }

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<GEffectLine>& type);

  GEffectLineDraw _typeLineDraw = GEffectLineDraw::Line;
  GEffectLineAnim _typeLineAnimStart = GEffectLineAnim::Source2Target;
  GEffectLineAnim _typeLineAnimEnd = GEffectLineAnim::Target2Source;  // None: it vanishes at once
  GEffectLineType _typeLineType = GEffectLineType::Sign;
  Asset<engine::Material> _material;
  int64_t _effectStart = 0, _effectEnd = 0;  // rows of the effect table, shown at the ends
  float _lifeTime = 1;                       // seconds in which a ribbon grows
  Vec3 _offsetLocation{0.1f, 0, 0};          // half of the ribbon's cross-section
  std::vector<float> _width{0.3f};           // by how much that is widened, along the ribbon
  float _tilingMul = 2;                      // repeats of the texture in a metre
  bool _isDebug = false;                     // it stays in the scene when it has retracted

 private:
  struct SamplePoint {
    Vec3 point;
    Quat rotation{1, 0, 0, 0};
    float distance = 0;  // along the ribbon
    float share = 0;     // the curve's parameter
  };

  // The ribbon to one target.
  struct SampleView {
    std::optional<Vec3> StartPoint() const;
    void mathBezier(GEffectLineDraw shape);
    bool isChangePosition() const;
    void modfineBezier();
    void Place(size_t index);  // puts a sample on the curve, behind the one before it

    Ref<SceneObject> source;
    Ref<Entity> sourceUnit;            // null unless the source is a unit
    Ref<Entity> sourceEntity, target;  // the first is null unless it starts at another target
    GMathBezier::BezierData bezierData;
    std::vector<SamplePoint> samplePoint;
    Asset<engine::Mesh> trailMesh;
    Asset<engine::Material> material;
    Ref<SceneObject> effectViewEnd;
    float time = 0;
    int frame = -1;  // in which it was last sampled
    bool isFinished = false;
    bool tempDrawView = false;  // its mesh is out of date
  };

  void AddView(Ref<Entity> from, Ref<Entity> target);
  Ref<SceneObject> CreateEndEffect(int64_t effectID) const;
  void Grow();
  void eventSample(SampleView& view);
  void Retract();
  void Shorten(SampleView& view) const;
  void eventDraw(SampleView& view) const;
  void BuildRibbon(const std::vector<SamplePoint>& samples, engine::Mesh& mesh) const;
  float WideningAt(size_t index, size_t count) const;

  Ref<SceneObject> source_;
  std::vector<Ref<Entity>> entity_;
  FunctionEntity finishedHD_;
  Ref<SceneObject> effectViewStart_;
  std::vector<SampleView> viewList_;
  bool isBreak_ = false;
};

}  // namespace Tolvane
