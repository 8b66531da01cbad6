// A ribbon from one object to one or more units.
// Incomplete: it knows its ends and can be broken, but it draws nothing, does not retract and reports no arrival.
#pragma once

#include <cstdint>
#include <vector>

namespace Tolvane {

class Entity;

class GEffectLine : public engine::Component {
 public:
  using FunctionEntity = Delegate<void(Ref<Entity>)>;

  // `sID` is a row of the effect table. Returns null without a source or targets, and if the row's template is no line.
  static Ref<GEffectLine> show(int64_t sID, Ref<SceneObject> sSource, std::vector<Ref<Entity>> sTarget,
                               FunctionEntity sHD = {});
  void Break() { destroy(); }
  void destroy() { engine::Destroy(Owner()); }

 private:
  Ref<SceneObject> _source;
  std::vector<Ref<Entity>> _entity;
  FunctionEntity _finishedHD;
};

}  // namespace Tolvane
