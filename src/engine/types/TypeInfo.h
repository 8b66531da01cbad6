// How a class declares what content, scripts and calls by name may reach. Include it in the source with Describe:
//
//   void MoneyBar::Describe(TypeInfo<MoneyBar>& type) {
//     FIELDS(gold, label);
//     METHODS(OnClickAdd);
//     type.Property("interval", &MoneyBar::Interval, &MoneyBar::SetInterval);
//   }
#pragma once

#include <cstring>
#include <functional>
#include <span>
#include <tuple>
#include <utility>

#include "engine/base/Signal.h"
#include "engine/types/Type.h"

namespace engine {

// What the templates below share.
class TypeBuilder {
 protected:
  explicit TypeBuilder(Type& type) : type_(type) {}
  TypeMember& Add(const char* name, TypeMember::Kind kind);
  void AddField(const char* name, ptrdiff_t offset, const FieldKind& kind);
  void MarkOptional();  // the member added last
  // Stores what was passed as argument `index`. A text that is a number fits a number too, since events pass texts.
  static void TakeArgument(const TypeMember& member, size_t index, const Value& passed, const FieldKind& kind,
                           void* out);

  Type& type_;
};

template <class V>
inline constexpr bool kIsSpan = false;
template <class I, size_t N>
inline constexpr bool kIsSpan<std::span<I, N>> = true;

template <class T>
class TypeInfo : public TypeBuilder {
 public:
  using Class = T;
  explicit TypeInfo(Type& type) : TypeBuilder(type) {}

  // Set by content, copied, seen by scripts. C is T or a base.
  template <class M, class C>
  TypeInfo& Field(const char* name, M C::* field) {
    T* somewhere = reinterpret_cast<T*>(kSomewhere);
    AddField(name, reinterpret_cast<char*>(&(somewhere->*field)) - Start(somewhere), KindOf<M>());
    return *this;
  }
  // A reference field that a template may leave unset, because the class does without it or fills it itself. The packer
  // refuses a template that leaves any other reference of a game component unset.
  template <class M, class C>
  TypeInfo& Optional(const char* name, M C::* field) {
    Field(name, field);
    MarkOptional();
    return *this;
  }
  // A function that a script assigns joins the handlers that are there. They are neither shown nor copied.
  template <class... A, class C>
  TypeInfo& Field(const char* name, Signal<A...> C::* field) {
    using Handler = typename Signal<A...>::Handler;
    TypeMember& member = Add(name, TypeMember::Field);
    member.type = &KindOf<Handler>();
    member.getter_ = CodeOf(field);
    member.through_ = &Join<Handler, decltype(field)>;
    member.copy_ = [](const TypeMember&, void*, const void*) {};
    member.shift_ = Shift();
    return *this;
  }
  // Getter and setter may also be functions that take the object; without it, they make a value of the class itself.
  // A null setter makes it read-only, unless the getter returns a reference through which it can be written.
  template <class Getter, class Setter>
  TypeInfo& Property(const char* name, Getter getter, Setter setter) {
    using Answer = Got<Getter>;
    using M = Kept<Answer>;
    TypeMember& member = Add(name, std::is_invocable_v<Getter> ? TypeMember::ClassField : TypeMember::Field);
    member.type = &KindOf<M>();
    member.readOnly = std::is_null_pointer_v<Setter> && !kWritable<Answer>;
    member.isComputed = std::is_null_pointer_v<Setter> && !std::is_lvalue_reference_v<Answer>;
    member.getter_ = CodeOf(getter);
    member.setter_ = CodeOf(setter);
    member.through_ = &Through<M, Getter, Setter>;
    member.copy_ = &CopyAcross<M, Getter, Setter>;
    member.shift_ = member.IsField() ? Shift() : 0;
    return *this;
  }
  // One that returns a pointer or reference to a record, or a reference through which a list or map can be written, is
  // a look-up: for a script it is repeated with each use of what it has found. So the script writes to the thing
  // itself, and never to one that is gone.
  template <class R, class C, class... A>
  TypeInfo& Method(const char* name, R (C::*method)(A...)) {
    return AddMethod<R, A...>(name, TypeMember::Method, method);
  }
  template <class R, class C, class... A>
  TypeInfo& Method(const char* name, R (C::*method)(A...) const) {
    AddMethod<R, A...>(name, TypeMember::Method, method);
    type_.own_.back().isConst = true;
    return *this;
  }
  // A function that takes the object.
  template <class R, class... A>
  TypeInfo& Method(const char* name, R (*function)(T&, A...)) {
    return AddMethod<R, A...>(name, TypeMember::Method, function);
  }
  // Only methods declared this way receive calls from the native side.
  template <class R, class C, class... A>
  TypeInfo& NativeMethod(const char* name, R (C::*method)(A...)) {
    return AddMethod<R, A...>(name, TypeMember::NativeMethod, method);
  }

  // For scripts.
  template <class R, class... A>
  TypeInfo& Static(const char* name, R (*function)(A...)) {
    TypeMember& member = Add(name, TypeMember::Static);
    member.getter_ = CodeOf(function);
    SetCalls<R, A...>(member, [](const TypeMember& self, void*) {
      return [&self](A... a) -> R { return CodeAs<R (*)(A...)>(self.getter_)(static_cast<A&&>(a)...); };
    });
    return *this;
  }
  template <class V>
  TypeInfo& Constant(const char* name, V value) {
    Add(name, TypeMember::Constant).constant_ = Value(std::move(value));
    return *this;
  }
  template <class... A>
  TypeInfo& Constructor() {
    TypeMember& member = Add("", TypeMember::Constructor);
    member.parameters = CountKinds<A...>();
    member.invoke_ = [](const TypeMember& self, void*, const std::vector<Value>& args) {
      return Run<std::shared_ptr<T>, A...>(self, args,
                                           [](A... a) { return std::make_shared<T>(static_cast<A&&>(a)...); });
    };
    return *this;
  }

  // C is added to the object before this component.
  template <class C>
  TypeInfo& Require() {
    type_.required_.push_back(&typeid(C));
    return *this;
  }
  // Types with a lower order run their hooks earlier; the default is 0.
  TypeInfo& Order(int order) {
    type_.order_ = order;
    return *this;
  }
  // Declares a base that is never registered itself, such as a class template.
  template <class B>
  TypeInfo& Base();  // in TypeRegistry.h

 private:
  friend class TypeRegistry;
  static constexpr uintptr_t kSomewhere = 0x10000;  // A dummy address for measuring offsets; it is never read.

  // Members are counted from the Object of an object, and from the beginning of any other record.
  static char* Start(T* object) {
    if constexpr (std::is_convertible_v<T*, Object*>)
      return reinterpret_cast<char*>(static_cast<Object*>(object));
    else
      return reinterpret_cast<char*>(object);
  }
  static ptrdiff_t Shift() {
    T* somewhere = reinterpret_cast<T*>(kSomewhere);
    return reinterpret_cast<char*>(somewhere) - Start(somewhere);
  }

  template <class P>
  static TypeMember::Code CodeOf(P pointer) {
    TypeMember::Code code;
    static_assert(sizeof(P) <= sizeof(code));
    std::memcpy(code.words, &pointer, sizeof(P));
    return code;
  }
  template <class P>
  static P CodeAs(const TypeMember::Code& code) {
    P pointer;
    std::memcpy(&pointer, code.words, sizeof(P));
    return pointer;
  }

  // The type in which a passing value is stored: a view becomes an owning copy.
  template <class V>
  struct KeptOf {
    using type = V;
  };
  template <class I, size_t N>
  struct KeptOf<std::span<I, N>> {
    using type = std::vector<std::remove_cv_t<I>>;
  };
  template <class V>
  using Kept = typename KeptOf<std::conditional_t<std::is_same_v<std::decay_t<V>, std::string_view> ||
                                                      std::is_same_v<std::decay_t<V>, const char*>,
                                                  std::string, std::decay_t<V>>>::type;

  template <class M, class V>
  static M ToKept(V&& passing) {
    if constexpr (kIsSpan<std::decay_t<V>>)
      return M(passing.begin(), passing.end());
    else
      return M(std::forward<V>(passing));
  }

  template <class Getter>
  static auto GotFrom() {
    if constexpr (std::is_invocable_v<Getter>)
      return std::type_identity<std::invoke_result_t<Getter>>();
    else
      return std::type_identity<std::invoke_result_t<Getter, T&>>();
  }
  template <class Getter>
  using Got = typename decltype(GotFrom<Getter>())::type;
  template <class Answer>
  static constexpr bool kWritable =
      std::is_lvalue_reference_v<Answer> && !std::is_const_v<std::remove_reference_t<Answer>>;

  template <class Getter>
  static Got<Getter> GetFrom(const TypeMember& member, void* self) {
    if constexpr (std::is_invocable_v<Getter>)
      return CodeAs<Getter>(member.getter_)();
    else
      return std::invoke(CodeAs<Getter>(member.getter_), *static_cast<T*>(self));
  }
  template <class Setter, class M>
  static void SetAt(const TypeMember& member, void* self, M value) {
    if constexpr (std::is_invocable_v<Setter, M>)
      CodeAs<Setter>(member.setter_)(std::move(value));
    else
      std::invoke(CodeAs<Setter>(member.setter_), *static_cast<T*>(self), std::move(value));
  }
  template <class M, class Getter, class Setter>
  static bool Through(const TypeMember& member, void* self, TypeMember::Use use, bool (*work)(void*, void*),
                      void* context) {
    using Answer = Got<Getter>;
    constexpr bool canSet = !std::is_null_pointer_v<Setter>;
    if constexpr (std::is_lvalue_reference_v<Answer> && std::is_same_v<std::remove_cvref_t<Answer>, M>) {
      if (use == TypeMember::Use::Look || (!canSet && kWritable<Answer>))
        return work(const_cast<M*>(&GetFrom<Getter>(member, self)), context);
    }
    if constexpr (std::is_constructible_v<M, Answer> || kIsSpan<Answer>) {
      M value = use == TypeMember::Use::Replace ? M() : ToKept<M>(GetFrom<Getter>(member, self));
      if (!work(&value, context)) return false;
      if constexpr (canSet) {
        if (use != TypeMember::Use::Look) SetAt<Setter>(member, self, std::move(value));
        return true;
      }
      return use == TypeMember::Use::Look;
    }
    return false;  // read-only
  }
  template <class Handler, class Handlers>
  static bool Join(const TypeMember& member, void* self, TypeMember::Use, bool (*work)(void*, void*), void* context) {
    Handler handler;
    if (!work(&handler, context)) return false;
    if (handler) static_cast<T*>(self)->*CodeAs<Handlers>(member.getter_) += std::move(handler);
    return true;
  }
  template <class M, class Getter, class Setter>
  static void CopyAcross(const TypeMember& member, void* to, const void* from) {
    if constexpr (!std::is_null_pointer_v<Setter> && !std::is_invocable_v<Getter>) {
      void* source = const_cast<void*>(from);
      if constexpr (std::is_arithmetic_v<M> || std::is_enum_v<M> || std::is_same_v<M, std::string>) {
        SetAt<Setter>(member, to, M(GetFrom<Getter>(member, source)));
      } else {
        M original = GetFrom<Getter>(member, source), copy{};
        member.type->Copy(&copy, &original);
        SetAt<Setter>(member, to, std::move(copy));
      }
    }
  }

  template <class R, class... A, class M>
  TypeInfo& AddMethod(const char* name, TypeMember::Kind kind, M method) {
    TypeMember& member = Add(name, kind);
    member.getter_ = CodeOf(method);
    member.shift_ = Shift();
    SetCalls<R, A...>(member, [](const TypeMember& self, void* object) {
      return [&self, object](A... a) -> R {
        return std::invoke(CodeAs<M>(self.getter_), *static_cast<T*>(object), static_cast<A&&>(a)...);
      };
    });
    return *this;
  }

  // One argument while its call runs.
  template <class A>
  struct Argument {
    using M = Kept<A>;
    static constexpr bool kPointer = std::is_pointer_v<M> && std::is_convertible_v<M, const Object*>;
    using Holder = std::conditional_t<kPointer, Ref<std::remove_cv_t<std::remove_pointer_t<M>>>, M>;
    Holder value{};

    Argument(const TypeMember& member, const std::vector<Value>& args, size_t index) {
      if (index < args.size() && !args[index].IsNone())
        TakeArgument(member, index, args[index], KindOf<Holder>(), &value);
    }
    A Pass() {
      if constexpr (kPointer)
        return value.Get();
      else if constexpr (std::is_lvalue_reference_v<A>)
        return value;
      else
        return A(std::move(value));
    }
  };
  template <class R>
  using Found = std::remove_cv_t<std::remove_pointer_t<std::remove_reference_t<R>>>;
  template <class R>
  static constexpr bool kLooksUp = (std::is_pointer_v<R> || std::is_lvalue_reference_v<R>) &&
                                   (kIsRecord<Found<R>> || (kWritable<R> && kHasItems<Found<R>>));

  // `bind` makes the call for one object.
  template <class R, class... A, class Bind>
  static void SetCalls(TypeMember& member, Bind) {
    member.parameters = CountKinds<A...>();
    member.invoke_ = [](const TypeMember& self, void* object, const std::vector<Value>& args) {
      return Run<R, A...>(self, args, Bind()(self, object));
    };
    if constexpr (kLooksUp<R>) {
      member.type = &KindOf<Found<R>>();
      member.readOnly = std::is_const_v<std::remove_pointer_t<std::remove_reference_t<R>>>;
      member.lookUp_ = [](const TypeMember& self, void* object, const std::vector<Value>& args) -> void* {
        return Pass<A...>(self, args, [&](A... a) {
          R found = Bind()(self, object)(static_cast<A&&>(a)...);
          if constexpr (std::is_pointer_v<R>)
            return const_cast<Found<R>*>(found);
          else
            return const_cast<Found<R>*>(&found);
        });
      };
    }
  }
  template <class... A>
  static int CountKinds() {  // Also registers the kinds.
    (KindOf<typename Argument<A>::Holder>(), ...);
    return sizeof...(A);
  }
  template <class... A, class F>
  static decltype(auto) Pass(const TypeMember& member, const std::vector<Value>& args, F&& call) {
    return [&]<size_t... I>(std::index_sequence<I...>) -> decltype(auto) {
      std::tuple<Argument<A>...> arguments{Argument<A>(member, args, I)...};
      return call(std::get<I>(arguments).Pass()...);
    }(std::index_sequence_for<A...>());
  }
  template <class R, class... A, class F>
  static Value Run(const TypeMember& member, const std::vector<Value>& args, F&& call) {
    return Pass<A...>(member, args, [&](A... a) -> Value {
      if constexpr (std::is_void_v<R>) {
        call(static_cast<A&&>(a)...);
        return {};
      } else if constexpr (std::is_pointer_v<R> && kLooksUp<R>) {
        R found = call(static_cast<A&&>(a)...);
        return found ? KindOf<Found<R>>().Get(found) : Value();
      } else if constexpr (std::is_reference_v<R> && !std::copy_constructible<std::decay_t<R>>) {
        return &call(static_cast<A&&>(a)...);
      } else {
        Kept<R> result = ToKept<Kept<R>>(call(static_cast<A&&>(a)...));
        return KindOf<Kept<R>>().Get(&result);
      }
    });
  }
};

template <class Info>
using ClassOf = typename std::remove_reference_t<Info>::Class;

}  // namespace engine

#include "engine/types/OwnNames.h"
#include "engine/types/TypeRegistry.h"  // what the templates above look records up in
