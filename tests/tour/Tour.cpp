#include "tour/Tour.h"

#include <gtest/gtest.h>

namespace Tolvane::Touring {
namespace {

constexpr std::pair<int, int> kShapes[] = {{1334, 750}, {2340, 1080}, {1024, 768}};

bool IsActive(const std::string& className) {
  const engine::TypeRegistry& types = engine::TypeRegistry::Instance();
  const engine::Type* wanted = types.Find(className);
  return wanted && std::ranges::any_of(engine::FindAll<engine::Component>(), [&](const auto& component) {
           const engine::Type* type = types.Of(typeid(*component));
           return type && type->Is(*wanted);
         });
}

class RowTest : public testing::Test {
 public:
  explicit RowTest(Row row) : row_(std::move(row)) {}

  void TestBody() override {
    const char* shots = std::getenv("TOUR_SHOTS");  // a folder; set by scripts/shots
    row_.setup.draws = shots != nullptr;
    Player player(row_.setup);
    if (row_.from == From::Lobby) player.EnterLobby();
    for (const Step& step : row_.steps) step(player);
    for (const std::string& name : row_.classes) EXPECT_TRUE(IsActive(name)) << name << " is not shown";

    for (auto [width, height] : kShapes) {
      player.Resize(width, height);
      if (shots) player.SavePicture(fmt::format("{}/{}x{}/{}.png", shots, width, height, row_.name));
    }

    if (row_.leave.empty() || row_.classes.empty()) return;
    for (const Step& step : row_.leave) step(player);
    player.WaitUntil([&] { return !IsActive(row_.classes.front()); }, row_.classes.front() + " to close");
  }

 private:
  Row row_;
};

}  // namespace

Step Tap(std::string control) {
  return [=](Player& player) { player.Tap(control); };
}

Step Type(std::string control, std::string text) {
  return [=](Player& player) { player.Type(control, text); };
}

Step Back() { return &Player::Back; }

Step WaitFor(std::string name, float seconds) {
  return [=](Player& player) { player.WaitFor(name, seconds); };
}

Step Wait(float seconds) {
  return [=](Player& player) { player.Wait(seconds); };
}

Step Expect(std::string text) {
  return [=](Player& player) { player.Expect(text); };
}

Tour::Tour(std::vector<Row> rows, std::vector<Unreached> unreached) {
  for (const Row& row : rows) {
    std::ranges::copy(row.classes, std::back_inserter(ListedClasses()));
    testing::RegisterTest("Tour", row.name.c_str(), nullptr, nullptr, __FILE__, __LINE__,
                          [row]() -> testing::Test* { return new RowTest(row); });
  }
  for (const Unreached& each : unreached) ListedClasses().push_back(each.name);
}

std::vector<std::string>& Tour::ListedClasses() {
  static std::vector<std::string> classes;
  return classes;
}

}  // namespace Tolvane::Touring
