// The update screen's requests to the version server, sent before it asks the player.
#pragma once

#include "assets/TextFetcher.h"

namespace Tolvane {

//   C2RM::Send<C2RM_SER_VERSION>({this, &Screen::OnVersion}, {this, &Screen::OnVersionError});
class C2RM : public TextFetcher {
 public:
  using FunctionC2RM = Delegate<void(C2RM&)>;

  template <class T>
  static void Send(FunctionC2RM succeed, FunctionC2RM error) {
    auto request = std::make_shared<T>();
    request->succeed_ = std::move(succeed);
    request->error_ = std::move(error);
    request->Load();
  }

  void Load();  // sends the request, also again after an error
  int loadTimes() const { return times_; }

 protected:
  virtual std::string Url() const = 0;
  virtual bool Take(const std::string& text) = 0;  // returns false if the reply is not valid

  void OnText(const std::string& text) override;
  void OnFailure(const std::string& detail) override;

 private:
  int times_ = 0;
  FunctionC2RM succeed_, error_;
};

class C2RM_SER_VERSION : public C2RM {
  std::string Url() const override;
  bool Take(const std::string& text) override;
};

// The page with new packages.
class C2RM_SER_URL : public C2RM {
  std::string Url() const override;
  bool Take(const std::string& text) override;
};

}  // namespace Tolvane
