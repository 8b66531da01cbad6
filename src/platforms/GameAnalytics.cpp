#include "platforms/GameAnalytics.h"

#include "engine/core/Services.h"
#include "platforms/AdjustCN.h"
#include "platforms/AdjustJP.h"

namespace Tolvane {
namespace {

struct Backends {
  std::map<GameAnalytics::GA_TYPE, std::unique_ptr<GameAnalytics>> instances;
};

std::unique_ptr<GameAnalytics> Make(GameAnalytics::GA_TYPE kind) {
  if (kind == GameAnalytics::CN_Adjust) return std::make_unique<AdjustCN>();
  if (kind == GameAnalytics::JP_Adjust) return std::make_unique<AdjustJP>();
  return nullptr;
}

}  // namespace

GameAnalytics* GameAnalytics::GetInstance(GA_TYPE kind) {
  auto& instances = engine::Services::Get<Backends>().instances;
  if (auto known = instances.find(kind); known != instances.end()) return known->second.get();
  auto made = Make(kind);
  if (!made) return nullptr;
  GameAnalytics* instance = (instances[kind] = std::move(made)).get();
  instance->Init();
  return instance;
}

}  // namespace Tolvane
