#include "engine/reflection/Type.h"

#include <gtest/gtest.h>

#include "engine/reflection/Register.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

namespace {

enum class Mood { None, Calm = 5, Angry };
WENDLOW_DESCRIBE_ENUM(Mood, None, Calm, Angry)

struct INamed {
    virtual ~INamed() = default;
    virtual std::string GetTitle() const = 0;
    WENDLOW_DESCRIBE(INamed, (), ())
};

class Animal : public Object {
public:
    int legs = 4;
    Mood mood = Mood::Calm;

private:
    WENDLOW_DESCRIBE(Animal, (), (legs, mood, m_age))
    double m_age = 1.5;
};

class Dog : public INamed, public Animal {
public:
    std::string GetTitle() const override { return title; }
    std::string title = "dog";
    Ref<INamed> friendOfDog;
    std::vector<Ref<Animal>> pack;
    Vec2 position;
    Color coat;
    std::string class_;
    WENDLOW_DESCRIBE(Dog, (Animal, INamed), (title, friendOfDog, pack, position, coat, class_))
};

WENDLOW_REGISTER(Mood)
WENDLOW_REGISTER(INamed)
WENDLOW_REGISTER(Animal)
WENDLOW_REGISTER(Dog)

}  // namespace

TEST(Type, CreatesByNameAndCastsToAnyInterface) {
    const Type* type = Type::Find("Dog");
    ASSERT_TRUE(type);
    EXPECT_TRUE(type->IsKindOf<INamed>());
    EXPECT_FALSE(Type::Of<Animal>().IsKindOf(*type));
    const std::unique_ptr<INamed> named = type->Create<INamed>();
    ASSERT_TRUE(named);
    EXPECT_EQ(named->GetTitle(), "dog");
    EXPECT_FALSE(Type::Of<Animal>().Create<INamed>());
    EXPECT_FALSE(Type::Of<INamed>().CanCreate());
    EXPECT_EQ(ClassName(dynamic_cast<Object&>(*named)), "Dog");
}

TEST(Type, FieldsOfBasesComeFirstAndAreReachedThroughTheObject) {
    Dog dog;
    Object& object = dog;
    std::string names;
    for (const Field& field : Type::Of(object).GetFields())
        names += std::string(field.GetName()) + " ";
    EXPECT_EQ(names, "legs mood m_age title friendOfDog pack position coat class ");

    const struct {
        const char *field, *text, *back;
    } cases[] = {{"legs", " 3 ", "3"},
                 {"mood", "Angry", "Angry"},
                 {"mood", "6", "Angry"},
                 {"m_age", "1e3", "1000"},
                 {"title", " Rex ", " Rex "},
                 {"position", "1.5 -2", "1.5 -2"},
                 {"coat", "#102030", "#102030FF"},
                 {"coat", "#10203040", "#10203040"},
                 {"coat", "#08F", "#0088FFFF"},
                 {"coat", "orange", "#FFA500FF"}};
    for (const auto& [name, text, back] : cases) {
        const Field* field = Type::Of(object).FindField(name);
        ASSERT_TRUE(field) << name;
        EXPECT_TRUE(field->SetText(object, text)) << name;
        EXPECT_EQ(field->GetText(object), back);
        EXPECT_FALSE(field->IsDefault(object)) << name;
    }
    for (const auto& [name, text] : {std::pair{"legs", "three"},
                                     {"mood", "Happy"},
                                     {"position", "1"},
                                     {"position", "1 2 3"},
                                     {"coat", "#12345"},
                                     {"coat", "#12345g"},
                                     {"pack", "1"}})
        EXPECT_FALSE(Type::Of(object).FindField(name)->SetText(object, text)) << name << " " << text;
    EXPECT_EQ(dog.legs, 3);
    EXPECT_EQ(dog.position, (Vec2{1.5, -2}));
}

enum class Forgotten { A };
WENDLOW_DESCRIBE_ENUM(Forgotten, A)

TEST(Type, AnEnumerationThatNobodyRegisteredIsReported) {
    LogWatch log;
    EXPECT_EQ(EnumName(Forgotten::A), "");
    EXPECT_NE(log.Take().find("Forgotten"), std::string::npos);
}

TEST(Type, ReferencesTakeOnlyWhatFits) {
    Dog dog, other;
    Animal animal;
    const Field& reference = *Type::Of<Dog>().FindField("friendOfDog");
    const Field& pack = *Type::Of<Dog>().FindField("pack");
    EXPECT_FALSE(reference.SetReference(dog, &animal));
    EXPECT_TRUE(reference.SetReference(dog, &other));
    EXPECT_EQ(dog.friendOfDog.Get(), &other);
    EXPECT_TRUE(pack.SetReference(dog, &animal) && pack.SetReference(dog, &other));
    EXPECT_EQ(dog.pack.size(), 2u);
    EXPECT_TRUE(pack.AcceptsReference(animal));
    EXPECT_FALSE(reference.AcceptsReference(animal));
}

}  // namespace wendlow
