/*
 * Holds the parts of Value that need no template. Copies of a boxed value share one box and count
 * its users; Unshare gives a writer a box of its own, and the last Drop deletes the box. Work that
 * depends on the content's type goes through the functions in kind_.
 */
#include "engine/base/Value.h"

#include "engine/base/Errors.h"
#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"

namespace engine {

Value::Value(const Value& other) : kind_(other.kind_), place_(other.place_) {
  // place_ already points to the same box, which now has one more user.
  if (kind_ && !kind_->inPlace) ++InBox().box->users;
}

void Value::Drop() {
  if (--InBox().box->users == 0) delete InBox().box;
}

void Value::Unshare() {
  if (InBox().box->users == 1) return;
  // Copied before Drop, since other users may leave meanwhile and Drop would then delete the
  // content.
  Boxed own = kind_->copy(Content());
  Drop();
  new (place_.bytes) Boxed(own);
}

bool Value::operator==(const Value& other) const {
  // Empty values equal each other and nothing else.
  if (!kind_ || !other.kind_) return kind_ == other.kind_;
  return kind_->type == other.kind_->type && kind_->equal(Content(), other.Content());
}

std::string Value::Text() const { return kind_ ? kind_->text(Content()) : "none"; }

std::string Value::TextOf(bool value) { return engine::Text::Of(value); }
std::string Value::TextOf(int64_t value) { return engine::Text::Of(value); }
std::string Value::TextOf(float value) { return engine::Text::Of(value); }
std::string Value::TextOf(double value) { return engine::Text::Of(value); }
std::string Value::TextOf(const std::type_info& type) { return ReadableTypeName(type.name()); }

std::string Value::TextOf(const Ref<Object>& value) {
  if (!value) return "a destroyed object";
  return TextOf(typeid(*value)) + " #" + engine::Text::Of(value.Id());
}

std::string Value::TextOf(const List& value) {
  std::string text;
  for (const Value& item : value) text += (text.empty() ? "" : ", ") + item.Text();
  return "[" + text + "]";
}

void Value::ThrowWrongKind(const std::type_info& asked) const {
  throw WrongKind("a value of kind " + TextOf(Type()) + " was read as " + TextOf(asked));
}

}  // namespace engine
