#include "tools/debug/server/UIToolGM.h"

#include "core/GUtilListener.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "model/player/ProtocolConstant.h"
#include "net/ProtocolManager.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;
using Mirel::Data::NetIO::ProtocolConstant;
using Mirel::Data::NetIO::ProtocolManager;

struct ConsoleState {
  bool _autoupdate = true;  // a command that has succeeded also tells what becomes of the client's data
};
ConsoleState& AllConsoles() { return engine::Services::Get<ConsoleState>(); }

std::string Folded(std::string line) {
  while (line.find("  ") != line.npos) line = Text::Replace(line, "  ", " ");
  return line;
}

}  // namespace

UIToolGM::GMToolCommand::GMToolCommand(const std::string& cmd, const std::string& arg)
    : GameRequestBase(31801, Mirel::Data::NetIO::NetMsgType::unassign, {{"command", cmd}, {"parameters", arg}}) {}

void UIToolGM::GMToolCommand::OnTextData(const std::string& text) {
  GameRequestBase::OnTextData(text);
  OnSuccess();
}

void UIToolGM::Start() {
  GUtilUISuper::Start();
  initUI();
}

void UIToolGM::initUI() {
  input_ = Owner()->FindChild("TopLeft/labelCMD")->Get<engine::TextInput>();
  log_ = Owner()->FindChild("TopLeft/labelLOG")->Get<engine::Label>();
  input_->onSubmit.Add({this, &UIToolGM::submitHD});
  input_->SetIsSelected(true);
}

void UIToolGM::Write(const std::string& entry) { log_->SetText(entry + log_->Text()); }

void UIToolGM::submitHD() {
  if (preCMD_) return Write("[i][ff0000]前令未消,后令不遵!!![-][-]\n");
  const std::string line = input_->Value();
  Write(ProtocolConstant::Instance().RoleID + ">>" + line + "\n");
  log_->SetText(repace(log_->Text()));
  input_->SetValue("");
  input_->SetIsSelected(false);

  const std::vector<std::string> words = Text::Split(Folded(line), " ");
  const std::string second = words.size() > 1 ? words[1] : "";
  words[0] == "autoupdate" ? SetAutoUpdate(second) : Send(words[0], second);
}

void UIToolGM::SetAutoUpdate(const std::string& value) {
  if (value != "true" && value != "false") return Write("[i][ff0000]autoupdate setting failed!!![-][-]\n");
  AllConsoles()._autoupdate = value == "true";
}

// The console tells of each failure itself. A request that was left waiting would hold up all later ones.
void UIToolGM::Send(const std::string& command, const std::string& parameters) {
  preCMD_ = command;
  const auto request = std::make_shared<GMToolCommand>(command, parameters);
  const auto fail = [weak = std::weak_ptr(request)](const std::string& reason) {
    const auto pending = weak.lock();
    if (pending && !ProtocolManager::GetInstance().IsMsgConsumed(pending->MsgID)) pending->OnFail(reason);
  };
  request->OnSuccessfulDelegate += {this, &UIToolGM::OnSuccessHD};
  request->OnFailedDelegate += {this, &UIToolGM::OnFailedHD};
  request->OnErrorDelegate += fail;
  request->OnTimeOutDelegate += [fail](engine::HttpState) { fail(" no reply"); };
  ProtocolManager::GetInstance().SendNormalMessageWithoutDelegation(request);
  // A server that says it is still at work never comes back to it.
  constexpr double kLongest = 50;  // seconds; all attempts to send take 40
  GUtilListener::calledTime([fail] { fail(" no reply"); }, kLongest);
}

void UIToolGM::OnSuccessHD() {
  const std::string command = std::exchange(preCMD_, std::nullopt).value_or("");
  if (AllConsoles()._autoupdate) cmdUpdateData(command);
  Write("[b][00ff00]" + command + " call success!!![-][-]\n");
}

void UIToolGM::OnFailedHD(const std::string& sData) {
  Write("[b][ff0000]" + std::exchange(preCMD_, std::nullopt).value_or("") + " call failed!!!" + sData + "[-][-]\n");
}

void UIToolGM::cmdUpdateData(const std::string& sCmd) {
  constexpr std::string_view kKnown[] = {"gold", "rmb",   "item",    "equip", "servant", "weapon",
                                         "exp",  "level", "achieve", "next5", "next0",   "task"};
  const std::string text = "reset data >> " + sCmd + " >> ";
  const bool isKnown = std::ranges::find(kKnown, sCmd) != std::end(kKnown);
  Write("[b][0000ff]>>" + (isKnown ? text + " WILL DONE" : "[ff0000]" + text + " Unfind in client case.[-]") +
        "[-][-]\n");
}

std::string UIToolGM::repace(std::string sData) {
  for (const auto& [what, by] : {std::pair("\a", ""), {"\n\n", "\n"}, {"0]\n", "0]"}})
    sData = Text::Replace(sData, what, by);
  return sData;
}

void UIToolGM::Describe(engine::TypeInfo<UIToolGM>& type) { METHODS(submitHD, btnClose); }

}  // namespace Tolvane
