/*
 * Keeps one Type for each class asked about, and a second index by name for the registered ones.
 * Registration stores little more than a name and function pointers; bases, fields and enumerators
 * are worked out by Complete at the first query that needs them, which calls back into
 * TypeBuilder. A type must therefore be registered before that query, or its lists stay empty.
 * Fields are found by their offset from the owner, so the offsets of inherited ones are shifted
 * when they are copied from a base.
 */
#include "engine/reflection/Type.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <typeindex>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

namespace {

struct Registry {
    // Types are held by pointer so that their addresses outlast rehashing: they are compared by
    // address, and the keys of `byName` are views into their names.
    std::unordered_map<std::type_index, std::unique_ptr<Type>> byClass;
    std::unordered_map<std::string_view, const Type*> byName;
};

// Types register themselves before main, in any order, so the registry is made by whoever comes first.
Registry& GetRegistry() {
    // Never destroyed, so types can still be used while other statics are torn down.
    static auto& registry = *new Registry();
    return registry;
}

std::string_view BareName(std::string_view name) {
    const size_t colon = name.rfind(':');
    return colon == std::string_view::npos ? name : name.substr(colon + 1);
}

std::string BareName(const std::type_info& typeInfo) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeInfo.name(), nullptr, nullptr, &status), &std::free);
    std::string_view bare = name ? name.get() : typeInfo.name();
    // Template arguments go first, as they may hold colons too: "a::List<b::Item>" becomes
    // "a::List", then "List".
    return std::string(BareName(bare.substr(0, bare.find('<'))));
}

}  // namespace

const Type& Type::Of(const std::type_info& typeInfo) {
    // The first request inserts an empty entry, which is filled at once.
    std::unique_ptr<Type>& type = GetRegistry().byClass[typeInfo];
    if (!type) {
        type = std::make_unique<Type>();
        type->m_name = BareName(typeInfo);
    }
    return *type;
}

const Type* Type::Find(std::string_view name) {
    const auto& types = GetRegistry().byName;
    const auto found = types.find(name);
    return found == types.end() ? nullptr : found->second;
}

std::vector<const Type*> Type::GetAll() {
    std::vector<const Type*> types;
    for (const auto& [name, type] : GetRegistry().byName)
        types.push_back(type);
    // The map has no useful order; sorting by name gives a stable one.
    std::sort(types.begin(), types.end(), [](auto* a, auto* b) { return a->m_name < b->m_name; });
    return types;
}

bool Type::IsKindOf(const Type& base) const {
    if (this == &base)
        return true;
    Complete();
    return std::any_of(m_bases.begin(), m_bases.end(), [&](const Type* own) { return own->IsKindOf(base); });
}

std::unique_ptr<Object> Type::Create() const {
    return m_create ? m_create() : nullptr;
}

std::span<const Field> Type::GetFields() const {
    Complete();
    return m_fields;
}

const Field* Type::FindField(std::string_view name) const {
    Complete();
    for (const Field& field : m_fields)
        if (field.GetName() == name)
            return &field;
    return nullptr;
}

std::span<const Enumerator> Type::GetEnumerators() const {
    // Complete sets `m_complete`, so this is logged once for a type.
    if (!m_registered && !m_complete)
        Log::Error("The names of " + m_name + " are unknown; it needs WENDLOW_REGISTER.");
    Complete();
    return m_enumerators;
}

const Enumerator* Type::FindEnumerator(std::string_view name) const {
    for (const Enumerator& enumerator : GetEnumerators())
        if (enumerator.name == name)
            return &enumerator;
    return nullptr;
}

const Enumerator* Type::FindEnumerator(int64_t value) const {
    for (const Enumerator& enumerator : GetEnumerators())
        if (enumerator.value == value)
            return &enumerator;
    return nullptr;
}

const void* Type::GetDefaults() const {
    return m_defaults ? m_defaults() : nullptr;
}

void Type::Complete() const {
    if (m_complete)
        return;
    // Set before building, so that a query which comes back to this type meanwhile returns instead
    // of recursing without end.
    m_complete = true;
    if (m_build) {
        TypeBuilder builder(*this);
        m_build(builder);
    }
}

Type& TypeBuilder::Begin(const std::type_info& typeInfo, std::string_view name) {
    auto& type = const_cast<Type&>(Type::Of(typeInfo));
    type.m_name = BareName(name);
    type.m_registered = true;
    // On a clash the first type keeps the name; the second is still found by its class.
    if (!GetRegistry().byName.emplace(type.m_name, &type).second)
        Log::Error("Two types are registered as " + type.m_name + ".");
    return type;
}

void TypeBuilder::AddBase(const Type& base, ptrdiff_t offset) {
    m_type.m_bases.push_back(&base);
    // Goes from the base's owner to the base's start, then to this class's owner. With a field at
    // 8, the base's owner at 16 and an offset of -16, it lands at 8 again.
    for (const Field& field : base.GetFields())
        AddField(field.GetName(), field.m_offset + base.m_ownerOffset + offset, field.GetValueType());
}

void TypeBuilder::AddField(std::string_view name, ptrdiff_t offset, const ValueType& type) {
    if (name.ends_with('_'))
        name.remove_suffix(1);
    m_type.m_fields.emplace_back(name, offset, type);
}

void TypeBuilder::AddEnumerator(std::string_view name, int64_t value) {
    m_type.m_enumerators.push_back({name, value});
}

bool Field::IsDefault(const Object& owner) const {
    const Type& type = Type::Of(owner);
    const void* defaults = type.GetDefaults();
    // Defaults point to the start of the object, while fields count from its owner part. Without
    // defaults no value counts as default.
    return defaults && m_type->Equals(In(owner), In(type.GetOwner(defaults)));
}

bool Field::AcceptsReference(const Object& target) const {
    return IsReferenceList() ? m_type->GetElement()->Accepts(target) : IsReference() && m_type->Accepts(target);
}

bool Field::SetReference(Object& owner, Object* target) const {
    if (!IsReferenceList())
        return m_type->SetReference(In(owner), target);
    // A list takes no null entries.
    if (!target || !AcceptsReference(*target))
        return false;
    return m_type->Add(In(owner), {}, [&](void* element) { m_type->GetElement()->SetReference(element, target); });
}

}  // namespace wendlow
