// A request that a script puts together, and whose reply it reads by itself.
#pragma once

#include "config/Response.h"
#include "net/NetMsgBase.h"

namespace Tolvane {

//   local request = LuaNetProxy()
//   request:InitParams(31002)
//   request:AppendKeyValue("roleid", role)
//   request.ondata = function(response) Show(response.bytes) end
//   request:SendMsg()
class LuaNetProxy : public Mirel::Data::NetIO::NetMsgBase {
 public:
  using OnDataDelegate = Delegate<void(const Response&)>;
  OnDataDelegate ondata;  // before it succeeds

  void AppendKeyValue(const std::string& key, const Value& value);  // of a key the first value stays
  void Send();                                                      // through the request manager: the scripts' SendMsg
  void TrySendMsgInBackGround();  // without alerts, and not at all while another request is under way

  // Take over a reward, a lootmod.LootResult: the first one also shows it.
  void Callback(const std::string& data);
  void CallbackEX(const std::string& data);
  void ShowStamina();  // the server has granted a meal

  void OnProtoBufData(const engine::Bytes& bytes) override;
  std::string offlineValue() const override { return std::to_string(code); }  // one class serves all operations
  static void Describe(engine::TypeInfo<LuaNetProxy>& type);
};

}  // namespace Tolvane
