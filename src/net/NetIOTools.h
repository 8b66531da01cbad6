// A stopwatch: notes when the program passes certain points, and writes the trace into the log.
#pragma once

#include <string>

namespace Tolvane::Mirel::Data::NetIO {

class NetIOTools {
 public:
  static NetIOTools& GetInstance();

  void StartTestDelay(const std::string& name);  // a new trace
  void TestDelay(const std::string& name);  // a point of it, with the milliseconds since the last one and the start
  void GenerateTimeLog() const;

  void StartClickButton(const std::string& name) { StartTestDelay(name); }
  void StartLoadingGame(const std::string& name) { StartTestDelay(name); }
  void DelayInLoading(const std::string& name) { TestDelay(name); }
  void DelayInUFreme(const std::string& name) { TestDelay("DelayInUFreme:" + name); }
  void StartSendMsg(const std::string& name) { TestDelay("StartSendMsg:" + name); }
  void FinishSendMsg(const std::string& name) { TestDelay("FinishSendMsg:" + name); }
  void StartReceiveMsg(const std::string& name) { TestDelay("StartReceiveMsg:" + name); }
  void ReceiveMsg(const std::string& name) { TestDelay("ReceiveMsg:" + name); }
  void FinishReceiveMsg(const std::string& name) {
    TestDelay("FinishReceiveMsg:" + name);
    GenerateTimeLog();
  }
  void FinishRefresh(const std::string& name) { TestDelay("FinishRefresh:" + name); }
  void FinishLoadingGame() const { GenerateTimeLog(); }

  bool isTest = true;  // the trace reaches the log

 private:
  std::string tmpLog_;
  engine::DateTime startTime_, lastTime_;
};

}  // namespace Tolvane::Mirel::Data::NetIO
