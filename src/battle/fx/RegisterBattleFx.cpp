#include "battle/fx/AniCombiner.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/EffectProbes.h"
#include "battle/fx/EffectVariants.h"
#include "battle/fx/Effects.h"
#include "battle/fx/EffectsBander.h"
#include "battle/fx/GEffectLine.h"
#include "battle/fx/GLineTarget.h"
#include "battle/fx/MaterialAnimators.h"
#include "battle/fx/MeshTools.h"
#include "battle/fx/ParticleSpark.h"
#include "battle/fx/ParticleSucider.h"
#include "battle/fx/ParticlesCoin.h"
#include "battle/fx/RendererUtil.h"
#include "battle/fx/SharderEffects.h"
#include "battle/fx/SizeFitters.h"
#include "battle/fx/WarningArea.h"
#include "battle/fx/retired/GroupTraceMotion.h"
#include "battle/fx/retired/MotionEffects.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace {

void RegisterEffects(engine::TypeRegistry& types) {
  types.Add<AniCombiner>();
  types.Add<AniCombinerEx>();
  types.Add<Assets::Test::Delay>();
  types.Add<EffectBase>();
  types.Add<EffectTest>();
  types.Add<EffectsBander>();
  types.Add<ParticleLightOff>();
  types.Add<ParticleSucider>();
  types.Add<ParticleUnlooper>();
  types.Add<BaseRenderer>();
  types.Add<Blooder>();
  types.Add<Effects>();
  types.Add<FocusEffectBase>();
  types.Add<Slasher>();
  types.Add<WarningArea>();
  types.Add<WarningAreaCircle>();
  types.Add<WarningAreaSqr>();
  types.Add<WeaponGenEffectBase>();
  using Place = WeaponGenEffectBase::EffectTarget;
  types.AddEnum<Place>("Tolvane.WeaponGenEffectBase.EffectTarget", VALUES(Place, AtkTarget, PlayerSelf));
}

void RegisterLines(engine::TypeRegistry& types) {
  types.Add<GEffectLine>();
  types.Add<GLineTarget>();
  using Draw = GEffectLineDraw;
  using Anim = GEffectLineAnim;
  types.AddEnum<Draw>("Tolvane.GEffectLineDraw",
                      VALUES(Draw, Line, BezierRandom, BezierLeft, BezierRight, BezierTop, BezierBottom));
  types.AddEnum<Anim>("Tolvane.GEffectLineAnim", VALUES(Anim, None, Source2Target, Target2Source));
  types.AddEnum<GEffectLineType>("Tolvane.GEffectLineType", VALUES(GEffectLineType, Sign, Both));
}

void RegisterLooks(engine::TypeRegistry& types) {
  types.Add<AnimationScrollTexture_y>();
  types.Add<CityBaseEffect>();
  types.Add<MeshAnime>();
  types.Add<NativeTrailerController>();
  types.Add<SavedMaterials>();
  types.Add<ShaderAnimator>();
  types.Add<SharderDeath>();
  types.Add<SharderFlash>();
  types.Add<SharderFlashLoop>();
  types.Add<WaterAnimator>();
}

void RegisterParticles(engine::TypeRegistry& types) {
  types.Add<ParticlesCoin>();
  types.Add<ParticlesControllerEx>();
  types.Add<ParticleSpark>();
  types.Add<ProgrameParticleBase>();
  types.Add<Shadow>();
}

void RegisterHelpers(engine::TypeRegistry& types) {
  types.Add<AutoResize3DCamera>();
  types.Add<BakeMeshTest>();
  types.Add<BlockMotion>();
  types.Add<ConstantVisualSize>();
  types.Add<DynamicCombineMeshesTool>();
  types.Add<FaceToCameraObject>();
  types.Add<GEffectSizeAuto4Collider>();
  types.Add<GroupTraceMotion>();
  types.Add<Mirel::View::Panel::GhostEffect>();
  types.Add<ObjectEmiter>();
  types.Add<PlaneAndShadow>();
  types.Add<SceneBlockAutoSize>();
  using Fit = SceneBlockAutoSize::SceneBlockAutoSizeType;
  types.AddEnum<Fit>("Tolvane.SceneBlockAutoSize.SceneBlockAutoSizeType", VALUES(Fit, scale, particle));
}

}  // namespace

void RegisterBattleFx(engine::TypeRegistry& types) {
  RegisterEffects(types);
  RegisterLines(types);
  RegisterLooks(types);
  RegisterParticles(types);
  RegisterHelpers(types);
}

}  // namespace Tolvane
