#include "battle/fx/EffectCreater.h"

#include "assets/AssetsManager.h"
#include "battle/fx/AniCombiner.h"
#include "battle/fx/EffectConfParser.h"
#include "battle/fx/EffectsBander.h"
#include "battle/fx/ParticleSucider.h"
#include "battle/units/CharacterBase.h"
#include "core/UtilLog.h"
#include "engine/render/ParticleSystem.h"

namespace Tolvane {
namespace {

constexpr std::string_view kLoadFailure = "AssetManager Load Null Asset >> ";

// The effect stays hidden until it stands in its place, so that trails and particles do not start at the origin.
Ref<EffectBase> InstantiateHidden(const std::string& url) {
  const Ref<SceneObject> object = AssetsManager::LoadAndInstantiate(url, AssetsManager::AssetsType::Effect);
  if (!object) return nullptr;
  object->SetActive(false);
  Ref<EffectBase> effect = object->Get<EffectBase>();
  if (!effect) effect = EffectCreater::BindScript(object, url);
  effect->url = url;
  return effect;
}

Ref<EffectBase> RegisterAndShow(const Ref<EffectBase>& effect, const EffectCreater::Masters& masters) {
  EffectCreater::AddToPool(effect, masters);
  effect->Owner()->SetActive(true);
  return effect;
}

}  // namespace

Ref<EffectBase> EffectCreater::CreateAtTargetEntity(const std::string& url, Ref<CharacterBase> unit,
                                                    const Masters& masters) {
  if (url.empty() || !unit) return nullptr;
  const Ref<EffectBase> effect = InstantiateHidden(url);
  if (!effect) {
    UtilLog::LogError("{}{}", kLoadFailure, url);
    return nullptr;
  }
  if (!unit->effectsBander) unit->effectsBander = unit->Owner()->GetOrAdd<EffectsBander>();
  effect->Bind(unit->effectsBander, unit);
  return RegisterAndShow(effect, masters);
}

Ref<EffectBase> EffectCreater::CreateAtTargetPosition(const std::string& url, Vec3 position, const Masters& masters) {
  if (url.empty()) return nullptr;
  const Ref<EffectBase> effect = InstantiateHidden(url);
  if (!effect) {
    engine::Log::Error("{}{}", kLoadFailure, url);
    return nullptr;
  }
  effect->Owner()->SetPosition(position);
  AddScript(effect->Owner());
  return RegisterAndShow(effect, masters);
}

Ref<EffectBase> EffectCreater::BindScript(const Ref<SceneObject>& object, const std::string& url) {
  const Ref<EffectBase> effect = object->Add<EffectBase>();
  EffectConfParser::FullFillProperties(url, *effect);
  return effect;
}

void EffectCreater::AddScript(const Ref<SceneObject>& object) {
  if (object->Get<engine::ParticleSystem>()) object->GetOrAdd<ParticleSucider>();
  object->GetOrAdd<AniCombinerEx>()->SetEnabled(true);
}

void EffectCreater::AddToPool(const Ref<EffectBase>& effect, const Masters& masters) {
  for (const Ref<EffectMaster>& master : masters) effect->AppendMaster(master);
  SharedObjectPool::GetInstance().AddSharedObject(effect);
}

}  // namespace Tolvane
