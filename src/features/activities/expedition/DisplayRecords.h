// Small records through which the team and expedition screens show a play mode.
#pragma once

namespace Tolvane {

// What the servant selection shows beside each servant.
struct Mode {
  enum class PropertyType { isShow, noShow };
  enum class HpType { isShow, noShow };

  PropertyType propery = PropertyType::isShow;
  HpType hp = HpType::isShow;
};

struct StoryMode : Mode {
  StoryMode() { hp = HpType::noShow; }
};

struct DailyMode : Mode {};

// Notifies with a property's name whenever it is set, also to the value that it had.
class ExpeditionDisplayRecord {
 public:
  Signal<const std::string&> PropertyChanged;

 protected:
  template <class T>
  void Set(T& field, T value, const char* name) {
    field = value;
    PropertyChanged.CallGuarded(name);
  }
};

// A node of the expedition's road.
class ExpeditionProgressInfo : public ExpeditionDisplayRecord {
 public:
  int64_t InstanceID() const { return instanceID_; }  // 0 for a chest
  int Level() const { return level_; }
  void SetInstanceID(int64_t value) { Set(instanceID_, value, "InstanceID"); }
  void SetLevel(int value) { Set(level_, value, "Level"); }

 private:
  int64_t instanceID_ = 0;
  int level_ = 0;
};

// A servant of the expedition's party. The player's record has a struct of the same name.
class ExpeditionServant : public ExpeditionDisplayRecord {
 public:
  int64_t ID() const { return id_; }
  int64_t Energy() const { return energy_; }
  void SetID(int64_t value) { Set(id_, value, "ID"); }
  void SetEnergy(int64_t value) { Set(energy_, value, "Energy"); }

 private:
  int64_t id_ = 0, energy_ = 0;
};

}  // namespace Tolvane
