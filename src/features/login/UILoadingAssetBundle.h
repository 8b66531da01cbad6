// The screen that updates the content before the login.
#pragma once

#include <memory>
#include <string>

#include "core/Function.h"

namespace Tolvane {

class C2RM;
class NetEnvRemote;

// It requests the server addresses, has AssetsBundle check for changes, asks the player and shows the download. Each
// failure opens a box whose button retries the failed step.
class UILoadingAssetBundle : public engine::Component {
 public:
  Ref<engine::BasicSprite> _scroll, _scrollBg, _scrollLight, _barBG, _labelBG;  // the bar, and what is behind the text
  Ref<engine::Label> _labelState;

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UILoadingAssetBundle>& type);

 private:
  void initNetRouter();
  void OnTask1Finish(int error);

  void CheckVersion();
  void notify(int count);
  void notifyError(int param);

  void GetSerVersion();
  void GetSerVersionSucceed(C2RM& request);
  void GetSerUrlSucceed(C2RM& request);
  void GetSerError(C2RM& request);

  void AskToUpdate();
  void MsgLoad();
  void MsgLoadYesHD();
  void MsgReDownLoadYesHD();
  void MsgLoadAPK();
  void MsgLoadAPKYesHD();
  void TakeNewContent();

  void ShowProgressWidgets(bool show);
  void ShowState(const char* key);
  void NetworkError(Function retry);

  std::shared_ptr<NetEnvRemote> env_;
  bool isStartDownloadingAssets_ = false;
};

}  // namespace Tolvane
