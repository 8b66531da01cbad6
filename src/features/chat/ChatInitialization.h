// Logs the chat in once the login has brought the ids of the conversations, and anew when the world's changes.
#pragma once

#include <string>

namespace Tolvane {

class ChatInitialization : public engine::Component {
 public:
  static Ref<ChatInitialization> GetInstance();  // null, with an error line, before the login scene
  void Init();                                   // chooses the edition's service

  void Awake() override;
  void Update() override;

  std::string WordChannelID;  // of the world conversation that the chat has last logged in for

 private:
  static inline Ref<ChatInitialization> instance_;
};

}  // namespace Tolvane
