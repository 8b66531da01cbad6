// The console by which testers have the game server change their role: "gold 5000".
#pragma once

#include <optional>
#include <string>

#include "net/requests/GameRequest.h"
#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

//   GUtilUISuper::show<UIToolGM>("UIToolGM");
class UIToolGM : public GUtilUISuper {
 public:
  // Any reply that is no refusal means success.
  class GMToolCommand : public Mirel::Data::NetIO::GameRequestBase {
   public:
    GMToolCommand(const std::string& cmd, const std::string& arg);
    void OnTextData(const std::string& text) override;
  };

  void submitHD();  // Enter in the command line
  void OnSuccessHD();
  void OnFailedHD(const std::string& sData);
  void cmdUpdateData(const std::string& sCmd);   // tells whether the command concerns data that the client keeps
  static std::string repace(std::string sData);  // without bells and empty lines
  void btnClose() { animClose(); }

  Function BackAction() override { return {this, &UIToolGM::btnClose}; }
  void Start() override;
  static void Describe(engine::TypeInfo<UIToolGM>& type);

 private:
  void initUI();
  void Send(const std::string& command, const std::string& parameters);
  void SetAutoUpdate(const std::string& value);
  void Write(const std::string& entry);  // above the older ones

  Ref<engine::TextInput> input_;
  Ref<engine::Label> log_;
  std::optional<std::string> preCMD_;  // the command that waits for its reply
};

}  // namespace Tolvane
