// The table over all requests: what each posts, what its reply changes, and whom it tells of that in which order.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <typeindex>

#include "net/NetMsgBase.h"
#include "support/TestSession.h"

namespace google::protobuf {
class Message;
}

namespace Tolvane::Mirel::Data::NetIO {

// An argument that does not matter: the empty value of whatever a constructor takes.
struct Nothing {
  template <class T>
    requires(!std::derived_from<T, NetMsgBase>)
  operator T() const {
    return {};
  }
};

template <class R, class... A>
std::shared_ptr<NetMsgBase> MakeWithNothing(A... arguments) {
  if constexpr (std::is_constructible_v<R, A...>)
    return std::make_shared<R>(arguments...);
  else
    return MakeWithNothing<R>(arguments..., Nothing());
}

// Each file of requests has its rows in a test of its own:
//
//   TEST_F(RequestTable, Time) {
//     Check({
//         {Make<BuyGold>(), "roleid=7", Reply<rolemod::BuyGold>("Multi: 2 extraInfo { ApOpen: 1 }"),
//          "result 2, side data, success"},
//         {Make<GetTimeDatas>(), "roleid=7", Reply<timermod::TimeDatas>("Data { key: 5 }"), "success",
//          [] { EXPECT_TRUE(TimeInfoHelper::GetTimeDatas(5)); }},
//     });
//   }
//
// The side data show when they have ApOpen in them. Sample values that are no business of the log have "secret" in
// them.
class RequestTable : public testing::Test {
 public:
  // All requests that have a row in this program. OfflineTableTest has each read its canned reply.
  using Makers = std::map<std::type_index, std::shared_ptr<NetMsgBase> (*)()>;
  static Makers& All();

 protected:
  RequestTable();

  struct Row {
    std::shared_ptr<NetMsgBase> request;
    std::string arguments;  // those of its own, in order
    std::string reply;
    std::string told;  // in order; nothing, or an error: the request waits to be sent again
    std::function<void()> effect = {};
  };
  void Check(const std::vector<Row>& rows);

  // A request all of whose callbacks are told.
  template <class R, class... A>
  std::shared_ptr<R> Make(A&&... arguments) {
    static_cast<void>(isKnown_<R>);
    auto request = std::make_shared<R>(std::forward<A>(arguments)...);
    WatchEnds(*request);
    if constexpr (requires { request->DearResult; }) WatchResult(request->DearResult);
    if constexpr (requires { request->DealResult; }) WatchResult(request->DealResult);
    if constexpr (requires { request->DealBuyStoryResult; }) WatchResult(request->DealBuyStoryResult);
    return request;
  }
  template <class M>
  static std::string Reply(const std::string& text) {  // as protobuf's text form has it
    M message;
    return Encode(message, text);
  }

  TestSession session;

 private:
  template <class R>  // set before main() for all that Make is used for
  static inline const bool isKnown_ = All().emplace(typeid(R), [] { return MakeWithNothing<R>(); }).second;

  void WatchEnds(NetMsgBase& request);
  template <class Callback>
  void WatchResult(Callback& callback) {
    const auto tell = [this](const auto&... values) { Tell(("result" + ... + (" " + TextOf(values)))); };
    if constexpr (requires { callback += tell; })
      callback += tell;
    else
      callback = tell;
  }
  template <class T>
  static std::string TextOf(const T& value) {
    if constexpr (std::is_arithmetic_v<T> || std::is_convertible_v<T, std::string>)
      return NetMsgBase::ArgumentText(value);
    else if constexpr (requires { value.size(); })
      return "[" + std::to_string(value.size()) + "]";
    else
      return "{}";
  }
  void Tell(const std::string& what);
  static std::string Encode(google::protobuf::Message& message, const std::string& text);

  std::string told_;
};

}  // namespace Tolvane::Mirel::Data::NetIO
