#pragma once
#include <atomic>
#include <cstddef>
#include <stdexcept>
#include <string_view>
#include <type_traits>
#include <utility>

namespace engine {

class TypeInfo;

// What `Ref` can point at: scene objects and components. Its life ends when it is destroyed, not
// when its memory is freed.
class Object {
 public:
  // The shared note that tells references whether their object still lives.
  struct Life {
    std::atomic<int> users{1};
    bool alive = true;
  };

  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object() {
    EndLife();
    if (life_) Release(life_);
  }

  virtual const TypeInfo& Type() const = 0;
  bool IsAlive() const { return alive_; }

  Life* ShareLife() const {
    if (!life_) {
      life_ = new Life;
      life_->alive = alive_;
    }
    life_->users.fetch_add(1, std::memory_order_relaxed);
    return life_;
  }
  static void Release(Life* life) {
    if (life->users.fetch_sub(1, std::memory_order_acq_rel) == 1) delete life;
  }

 protected:
  void EndLife() {
    alive_ = false;
    if (life_) life_->alive = false;
  }

 private:
  mutable Life* life_ = nullptr;
  bool alive_ = true;
};

// Thrown when an empty reference is used.
class EmptyRef : public std::logic_error {
 public:
  enum class Why { Gone, NeverSet };
  EmptyRef(std::string_view type, Why why);
  // With what the compiler calls the function that uses a `Ref<T>`: that names T, declared or not.
  [[noreturn]] static void Throw(std::string_view function, Why why);
};

// A reference to a scene object or component that is empty once that is destroyed. Using an empty
// one throws. Works with types that are only declared, except where it is set.
template <class T>
class Ref {
 public:
  using Target = T;

  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : target_(target), life_(target ? target->ShareLife() : nullptr) {}
  template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
  Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}
  Ref(const Ref& other) : target_(other.target_), life_(other.life_) {
    if (life_) life_->users.fetch_add(1, std::memory_order_relaxed);
  }
  Ref(Ref&& other) noexcept
      : target_(std::exchange(other.target_, nullptr)),
        life_(std::exchange(other.life_, nullptr)) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(target_, other.target_);
    std::swap(life_, other.life_);
    return *this;
  }
  ~Ref() {
    if (life_) Object::Release(life_);
  }

  // The object, or null when there is none.
  T* Get() const { return life_ && life_->alive ? target_ : nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* target = Get()) return *target;
    EmptyRef::Throw(__PRETTY_FUNCTION__, life_ ? EmptyRef::Why::Gone : EmptyRef::Why::NeverSet);
  }
  explicit operator bool() const { return Get() != nullptr; }
  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return a.Get() == nullptr; }

 private:
  T* target_ = nullptr;
  Object::Life* life_ = nullptr;
};

// A `Ref` that a template may leave empty.
template <class T>
class Optional : public Ref<T> {
 public:
  using Ref<T>::Ref;
  Optional() = default;
  Optional(const Ref<T>& other) : Ref<T>(other) {}
};

}  // namespace engine
