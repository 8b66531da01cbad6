#include "ui/framework/PreLoadingComp.h"

#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvClientGeneralConfig.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/render/Texture.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextureWidget.h"
#include "ui/framework/MngrAntMethod.h"

namespace Tolvane {
namespace {

using AssetsType = AssetsManager::AssetsType;

constexpr float kMinProgress = 0.05f, kMaxProgress = 0.96f;  // of the bar's length
constexpr int kTips = 22;

struct Loading {
  Ref<PreLoadingComp> screen;
  PreLoadingComp::LoadMode mode = PreLoadingComp::LoadMode::Uninited;
  bool allowUnload = true;
};
Loading& TheLoading() { return engine::Services::Get<Loading>(); }

}  // namespace

void PreLoadingComp::LoadScene() {
  TheLoading().mode = LoadMode::LoadingFromUI;
  TheLoading().allowUnload = true;
  AssetsManager::LoadScene("Loading");
}

void PreLoadingComp::LoadBackScene() {
  TheLoading().mode = LoadMode::LoadingFromBattle;
  AssetsManager::LoadScene("Loading");
}

Ref<PreLoadingComp> PreLoadingComp::GetInstance() { return TheLoading().screen; }
PreLoadingComp::LoadMode PreLoadingComp::mode() { return TheLoading().mode; }
bool PreLoadingComp::AllowUnload() { return TheLoading().allowUnload; }
void PreLoadingComp::SetAllowUnload(bool allow) { TheLoading().allowUnload = allow; }

void PreLoadingComp::Awake() {
  TheLoading().screen = this;
  Owner()->KeepAcrossScenes();
  MngrAntMethod::instance()->SetRun(false);
  if (mode() == LoadMode::Uninited) {
    UtilLog::LogError("Preloading 的初始化调用方法有误，没有通过 static Load调用");
  } else {
    preloadingFromUIContainer->SetActive(mode() == LoadMode::LoadingFromUI);
    preloadingFromBattleContainer->SetActive(mode() == LoadMode::LoadingFromBattle);
    progressBarHeader->Owner()->SetActive(false);
    bg->SetPicture(AssetsManager::LoadResources<engine::Texture>(GetRandomBgPrefab(), AssetsType::WaitCall));
    loadTip->SetText(GetRandomTip1());
  }
  if (mode() == LoadMode::LoadingFromUI) Fill(kMinProgress);
  if (mode() != LoadMode::LoadingFromBattle) ClearCache();
}

std::string PreLoadingComp::GetRandomBgPrefab() {
  const TypeCsvClientGeneralConfig* row = ManagerCsv::GetInstance().GetClientGeneralConfig("Loading_Bg");
  auto pictures = engine::Text::Split(row && !row->paraVal1.empty() ? row->paraVal1 : "0", "|");
  int one = engine::Random::Shared().Int(0, static_cast<int>(pictures.size()));
  return "UI/UIImage/Loading/Loading_Bg_" + pictures[one] + ".jpg";
}

std::pair<std::string, std::string> PreLoadingComp::GetRandomBgAndRolePrefab() {
  std::string picture = fmt::format("UI/UIImage/Loading/Loading_{}", engine::Random::Shared().Int(1, 4));
  return {picture + "_0", picture + "_1"};
}

std::string PreLoadingComp::GetRandomTip1() {
  int one = engine::Random::Shared().Int(1, kTips + 1);
  return ManagerCsv::GetInstance().GetNameStatic("PreLoading" + std::to_string(one));
}

void PreLoadingComp::ClearCache() {
  AssetsManager::UnloadCache();
  AssetsManager::UnloadScene();
}

void PreLoadingComp::Update() {
  constexpr float kLargestStep = 0.03f;
  if (mode() != LoadMode::LoadingFromUI || lateUpdateCount_ == 0) return;
  if (!data) return Fill(kMinProgress);
  float target = data->GetProgress();
  if (target >= currProgress) {
    currProgress += std::min((target - currProgress) / 5, kLargestStep);
    Fill(kMinProgress + (kMaxProgress - kMinProgress) * currProgress);
  } else {  // also for NaN
    UtilLog::Log(" targetPercent ={}", target);
  }
  if (closesItself && MayClose()) Unload();
}

bool PreLoadingComp::IsFull() const {
  constexpr float kNearlyAll = 0.99f;
  return data && data->GetProgress() >= 1 && currProgress >= kNearlyAll;
}

void PreLoadingComp::Fill(float amount) {
  constexpr float kHeadFrom = 0.1f, xposInitial = -347.2f, xposIncMax = 692.7f, kHeadY = -293;
  progressBar->SetFillAmount(amount);
  if (amount < kHeadFrom) return;
  progressBarHeader->Owner()->SetActive(true);
  float headerX = xposInitial + xposIncMax * (amount - kHeadFrom) / (kMaxProgress - kHeadFrom);
  progressBarHeader->Owner()->SetLocalPosition({headerX, kHeadY, 0});
}

// A battle's assets are unloaded one frame later, since its last objects may still use them.
void PreLoadingComp::LateUpdate() {
  if (lateUpdateCount_++ == 0 && mode() == LoadMode::LoadingFromBattle) ClearCache();
}

void PreLoadingComp::Unload() {
  TheLoading().screen = nullptr;
  engine::Destroy(Owner());
  AssetsManager::UnloadCacheWaitCall();
  MngrAntMethod::instance()->SetRun(true);
}

void PreLoadingComp::Describe(engine::TypeInfo<PreLoadingComp>& type) {
  FIELDS(preloadingFromUIContainer, preloadingFromBattleContainer, loadTip, bg, progressBar, progressBarHeader);
}

}  // namespace Tolvane
