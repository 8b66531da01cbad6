/*
 * Draws textured ribbons from a source to its targets, growing them by one sample per Update and
 * shrinking them after Break. show copies a template and stores source, targets and arrival
 * handler, from which Start builds one SampleView per target that is not null. Grow adds samples
 * along the view's Bézier curve; Retract takes them off until the object can be destroyed. Both
 * follow ends that move and mark changed views with tempDrawView, and Update then rebuilds each
 * marked mesh once. With type Sign the views form a chain and grow or shrink one at a time.
 */
#include "battle/fx/GEffectLine.h"

#include <glm/gtc/quaternion.hpp>

#include "assets/AssetsManager.h"
#include "battle/fx/EffectRandom.h"
#include "battle/skills/script/ScriptAssets.h"
#include "battle/units/Entity.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr float kSampleSeconds = 1 / 30.0f;
constexpr float kBendPerMetre = 0.1f;
constexpr float kLeastMove = 0.03f;  // of an end, before the curve is rebuilt

const engine::ShaderId kLineTexture = "_MainTex";

Ref<SceneObject> EffectTemplate(int64_t effectID) {
  const std::string* path = ScriptAssets::EffectPath(effectID);
  return path ? AssetsManager::LoadResources(*path, AssetsManager::AssetsType::Effect) : nullptr;
}

// `backwards` looks from the middle of the line to its start.
Vec3 BendDirection(GEffectLineDraw shape, Quat backwards) {
  switch (shape) {
    case GEffectLineDraw::BezierLeft:
      return backwards * Vec3(-1, 0, 0);
    case GEffectLineDraw::BezierRight:
      return backwards * Vec3(1, 0, 0);
    case GEffectLineDraw::BezierTop:
      return backwards * Vec3(0, 1, 0);
    case GEffectLineDraw::BezierBottom:
      return backwards * Vec3(0, -1, 0);
    default:
      engine::Random& random = EffectRandom();
      // The height is drawn from Unit, not from -1 to 1, so a random bend does not go downwards.
      return engine::Normalize(Vec3{random.Float(-1, 1), random.Unit(), random.Float(-1, 1)});
  }
}

// A ribbon is rebuilt in every step, and Mesh::Clear would free its buffers.
void EmptyKeepingStorage(engine::Mesh& ribbon) {
  ribbon.vertices.clear();
  ribbon.uv.clear();
  ribbon.triangles.clear();
}

void ShowAt(const Ref<SceneObject>& effect, Vec3 point, Quat rotation) {
  if (!effect) return;
  effect->SetPosition(point);
  effect->SetRotation(rotation);
  effect->SetActive(true);
}

}  // namespace

// One ribbon's curve

std::optional<Vec3> GEffectLine::SampleView::StartPoint() const {
  // The previous target of a chain comes first, then the center of the source's unit, then the
  // bare object. Nothing is returned once all of them are gone.
  if (sourceEntity) return sourceEntity->centerPosition();
  if (sourceUnit) return sourceUnit->centerPosition();
  if (source) return source->Position();
  return std::nullopt;
}

void GEffectLine::SampleView::mathBezier(GEffectLineDraw shape) {
  // Callers must make sure that there is a start point and a target; both are used unchecked.
  const Vec3 start = *StartPoint(), end = target->centerPosition();
  std::vector points{start, end};
  if (shape != GEffectLineDraw::Line) {
    const Vec3 bend = BendDirection(shape, engine::LookRotation(start - end)) * kBendPerMetre;
    // The middle point moves aside in proportion to the length: ends 10 metres apart bend it by 1
    // metre.
    points.insert(points.begin() + 1, (start + end) / 2.0f + bend * glm::distance(start, end));
  }
  bezierData = GMathBezier::getBezier(std::move(points), 0);
}

bool GEffectLine::SampleView::isChangePosition() const {
  const std::optional<Vec3> start = StartPoint();
  // With an end gone the curve stays where it was. This check also guards modfineBezier, which
  // uses both ends unchecked.
  if (!start || !target) return false;
  return glm::distance(*start, bezierData.pointArr.front()) >= kLeastMove ||
         glm::distance(target->centerPosition(), bezierData.pointArr.back()) >= kLeastMove;
}

// Moves the ends to their units; a bend stays where it is.
void GEffectLine::SampleView::modfineBezier() {
  bezierData.pointArr.front() = *StartPoint();
  bezierData.pointArr.back() = target->centerPosition();
  GMathBezier::mathCPPoint(bezierData);
  GMathBezier::mathT(bezierData);
  // Goes from front to back, because Place builds on the sample before it.
  for (size_t i = 0; i < samplePoint.size(); ++i) Place(i);
  tempDrawView = true;
}

void GEffectLine::SampleView::Place(size_t index) {
  static const Quat kTilt = engine::Euler({-1, 0, 0});
  SamplePoint& sample = samplePoint[index];
  sample.point = GMathBezier::getBezier(bezierData, sample.share).result;
  if (index == 0) return;
  SamplePoint& previous = samplePoint[index - 1];
  sample.rotation = kTilt * engine::LookRotation(previous.point - sample.point);
  // A running length along the ribbon; that of the last sample sets the tiling in eventDraw.
  sample.distance = previous.distance + glm::distance(previous.point, sample.point);
  // The first sample has no predecessor to take a direction from, so it borrows that of the
  // second.
  if (index == 1) previous.rotation = sample.rotation;
}

// Setting up

Ref<GEffectLine> GEffectLine::show(int64_t sID, Ref<SceneObject> sSource, std::vector<Ref<Entity>> sTarget,
                                   FunctionEntity sHD) {
  if (!sSource || sTarget.empty()) return nullptr;
  const Ref<SceneObject> model = EffectTemplate(sID);
  if (!model || !model->Get<GEffectLine>()) return nullptr;

  const Ref<GEffectLine> line = engine::Instantiate(model->Get<GEffectLine>());
  line->source_ = sSource;
  line->entity_ = std::move(sTarget);
  line->finishedHD_ = std::move(sHD);
  return line;
}

void GEffectLine::Start() {
  // Written as a negation so that NaN is replaced too. The lifetime is a divisor in eventSample.
  if (!(_lifeTime >= kSampleSeconds)) _lifeTime = kSampleSeconds;
  if (!source_) return;
  effectViewStart_ = CreateEndEffect(_effectStart);
  for (size_t i = 0; i < entity_.size(); ++i) {
    // Targets A, B, C of type Sign give the lines source to A, A to B and B to C. After a null
    // entry the line starts at the source again.
    const bool isChained = _typeLineType == GEffectLineType::Sign && i > 0 && entity_[i - 1];
    if (entity_[i]) AddView(isChained ? entity_[i - 1] : nullptr, entity_[i]);
  }
}

void GEffectLine::AddView(Ref<Entity> from, Ref<Entity> target) {
  SampleView& view = viewList_.emplace_back();
  view.source = source_;
  view.sourceUnit = source_->Get<Entity>();
  view.sourceEntity = from;
  view.target = target;
  view.trailMesh = std::make_shared<engine::Mesh>();
  // Each ribbon needs its own copy, since eventDraw scales the texture by that ribbon's length.
  view.material = _material ? _material->Copy() : nullptr;
  view.effectViewEnd = CreateEndEffect(_effectEnd);
  // Comes after source and target are set, because the curve is computed from them.
  view.mathBezier(_typeLineDraw);

  const Ref<SceneObject> object = SceneObject::Create("EFFECT_LINE");  // at the origin: its mesh is in world space
  object->SetParent(Owner());
  const auto renderer = object->Add<engine::MeshRenderer>();
  renderer->SetShape(view.trailMesh);
  renderer->SetMaterials({view.material});
}

Ref<SceneObject> GEffectLine::CreateEndEffect(int64_t effectID) const {
  const Ref<SceneObject> model = effectID != 0 ? EffectTemplate(effectID) : nullptr;
  if (!model) return nullptr;
  const Ref<SceneObject> effect = engine::Instantiate(model, Owner());
  // Stays hidden until eventDraw has a ribbon of at least two samples to place it on.
  effect->SetActive(false);
  return effect;
}

// Growing and retracting

void GEffectLine::Update() {
  if (!isBreak_) Grow();
  if (isBreak_) Retract();  // also when the arrival handler has just broken it
  for (SampleView& view : viewList_) {
    if (std::exchange(view.tempDrawView, false)) eventDraw(view);
  }
}

void GEffectLine::Grow() {
  for (SampleView& view : viewList_) {
    if (view.isChangePosition()) view.modfineBezier();
    if (view.isFinished) continue;
    eventSample(view);
    // The first unfinished view takes the whole step, so the next link waits until this one has
    // arrived.
    if (_typeLineType == GEffectLineType::Sign) return;
  }
}

void GEffectLine::eventSample(SampleView& view) {
  // Retract compares this stamp, so a view does not lose a sample in the frame in which it gained
  // one.
  view.frame = engine::Time::Frame();
  const float share = view.time / _lifeTime;
  // Time advances by a fixed step per call. A lifetime of 0.05 gives samples at shares 0 and 0.67,
  // and the third call, at 1.33, reports the arrival.
  if (share > 1) {
    // Set before the handler runs, so Grow does not sample this view again and the handler is
    // called once per view.
    view.isFinished = true;
    if (finishedHD_) finishedHD_(view.target);
    return;
  }
  view.samplePoint.emplace_back().share = _typeLineAnimStart == GEffectLineAnim::Source2Target ? share : 1 - share;
  view.Place(view.samplePoint.size() - 1);
  view.time += kSampleSeconds;
  view.tempDrawView = true;
}

void GEffectLine::Break() {
  isBreak_ = true;
  // The other kinds stay alive and are shortened by Retract in the following updates.
  if (_typeLineAnimEnd == GEffectLineAnim::None) destroy();
}

void GEffectLine::Retract() {
  bool hasSamples = false;
  for (SampleView& view : viewList_) {
    if (view.samplePoint.empty()) continue;
    hasSamples = true;
    if (view.isChangePosition()) view.modfineBezier();
    if (view.frame != engine::Time::Frame()) Shorten(view);
    if (_typeLineType == GEffectLineType::Sign) break;
  }
  // The step that removes the last sample still counts as having some, so the emptied mesh is
  // drawn before the object goes.
  if (!hasSamples && !_isDebug) destroy();
}

void GEffectLine::Shorten(SampleView& view) const {
  std::vector<SamplePoint>& samples = view.samplePoint;
  // Hidden here because eventDraw only shows it and leaves it alone below two samples.
  if (samples.size() == 1 && view.effectViewEnd) view.effectViewEnd->SetActive(false);
  if (_typeLineAnimEnd == GEffectLineAnim::Target2Source) {
    samples.pop_back();
  } else {
    // Keeps the last distance equal to the remaining length: 0, 2, 5, 9 becomes 2, 5, 7.
    if (samples.size() > 1) samples.back().distance -= samples[1].distance - samples[0].distance;
    samples.erase(samples.begin());
  }
  view.tempDrawView = true;
}

// Drawing

void GEffectLine::eventDraw(SampleView& view) const {
  const std::vector<SamplePoint>& samples = view.samplePoint;
  EmptyKeepingStorage(*view.trailMesh);
  if (samples.size() > 1) {
    ShowAt(effectViewStart_, samples.front().point, samples.front().rotation);
    ShowAt(view.effectViewEnd, samples.back().point, samples.back().rotation);
    // A ribbon of length 6 with a _tilingMul of 0.5 repeats the texture 3 times.
    if (view.material) view.material->SetScale(kLineTexture, {samples.back().distance * _tilingMul, 1});
    BuildRibbon(samples, *view.trailMesh);
  }
  // Also reached with fewer than two samples, so that the emptied mesh replaces the old ribbon.
  view.trailMesh->Changed();
}

void GEffectLine::BuildRibbon(const std::vector<SamplePoint>& samples, engine::Mesh& mesh) const {
  for (size_t i = 0; i < samples.size(); ++i) {
    const Vec3 half = samples[i].rotation * _offsetLocation * (1 + WideningAt(i, samples.size()));
    // Needs at least two samples, or it would divide by zero; eventDraw checks that.
    const float along = static_cast<float>(i) / static_cast<float>(samples.size() - 1);
    mesh.vertices.insert(mesh.vertices.end(), {samples[i].point - half, samples[i].point + half});
    mesh.uv.insert(mesh.uv.end(), {Vec2(along, 0), Vec2(along, 1)});
    const int first = static_cast<int>(2 * i);
    // Each sample adds two vertices and, after the first, two triangles. Sample 1 joins 0, 1, 2
    // and 2, 1, 3.
    if (i > 0) mesh.triangles.insert(mesh.triangles.end(), {first - 2, first - 1, first, first, first - 1, first + 1});
  }
}

float GEffectLine::WideningAt(size_t index, size_t count) const {
  if (_width.size() < 2) return _width.empty() ? 0 : _width.front();
  const size_t scaled = (_width.size() - 1) * index;
  const size_t entry = scaled / count;
  // Widths 0, 1, 0 over 4 samples give sample 3 a scaled value of 6, so entry 1 and a rest of 2,
  // halfway from 1 to 0. As index is below count, entry + 1 stays in range.
  return std::lerp(_width[entry], _width[entry + 1], static_cast<float>(scaled % count) / static_cast<float>(count));
}

void GEffectLine::Describe(engine::TypeInfo<GEffectLine>& type) {
  FIELDS(_typeLineDraw, _typeLineType, _typeLineAnimStart, _typeLineAnimEnd, _effectStart, _effectEnd, _material,
         _tilingMul, _offsetLocation, _width, _lifeTime, _isDebug);
}

}  // namespace Tolvane
