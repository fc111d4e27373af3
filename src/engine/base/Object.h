#pragma once

#include <concepts>
#include <cstdint>
#include <utility>

namespace wendlow {

class Object;

// Outlives its object for as long as someone remembers it. Everything runs on the main thread, so it counts plainly.
struct LifeMark {
    Object* object;
    uint32_t count;
};

// The root of all that can be created by class name, described and remembered.
class Object {
public:
    Object() = default;
    Object(const Object&) {}
    Object& operator=(const Object&) { return *this; }
    virtual ~Object();

    LifeMark* GetLifeMark() const;

protected:
    // From now on everybody who remembers this object finds it missing, though its memory stays for the moment.
    void Forget();

private:
    mutable LifeMark* m_mark = nullptr;
};

// Remembers an object without owning it, and reads as missing once the object is destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(U* object) : m_pointer(object) {
        if (object)
            Take(MarkOf(object));
    }
    Ref(const Ref& other) : m_pointer(other.m_pointer) { Take(other.m_mark); }
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : Ref(other.Get()) {}
    Ref(Ref&& other) noexcept
        : m_pointer(std::exchange(other.m_pointer, nullptr)), m_mark(std::exchange(other.m_mark, nullptr)) {}
    ~Ref() { Release(); }

    Ref& operator=(Ref other) noexcept {
        std::swap(m_pointer, other.m_pointer);
        std::swap(m_mark, other.m_mark);
        return *this;
    }

    T* Get() const { return m_mark && m_mark->object ? m_pointer : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    operator T*() const { return Get(); }

private:
    template <class U>
    static LifeMark* MarkOf(U* object) {
        if constexpr (std::convertible_to<U*, const Object*>)
            return object->GetLifeMark();
        else
            return dynamic_cast<const Object*>(object)->GetLifeMark();
    }
    void Take(LifeMark* mark) {
        m_mark = mark;
        if (mark)
            ++mark->count;
    }
    void Release() {
        if (m_mark && --m_mark->count == 0)
            delete m_mark;
    }

    T* m_pointer = nullptr;
    LifeMark* m_mark = nullptr;
};

}  // namespace wendlow
