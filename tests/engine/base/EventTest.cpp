/*
 * Checks that events and references survive changes at awkward moments: listeners that come, go or
 * destroy the event while it is raised, and objects that vanish before their references.
 */
#include "engine/base/Event.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "engine/base/Object.h"

namespace wendlow {

TEST(Event, ListenersMayLeaveJoinAndDestroyTheEventDuringARaise) {
    auto event = std::make_unique<Event<int>>();
    std::string calls;
    Connection second, late;
    const Connection first = event->Subscribe([&](int) {
        calls += "a";
        second.Disconnect();
        late = event->Subscribe([&](int) { calls += "late"; });
    });
    second = event->Subscribe([&](int) { calls += "b"; });
    const Connection third = event->Subscribe([&](int value) {
        calls += "c";
        if (value == 2)
            event.reset();
    });
    event->Raise(1);
    // The second listener was disconnected before its turn, and one that joins during a raise
    // isn't called in it.
    EXPECT_EQ(calls, "ac");
    // The third listener destroys the event before a later one has its turn.
    event->Raise(2);
    EXPECT_EQ(calls, "acac");
}

TEST(Ref, ReadsAsMissingOnceTheObjectIsDestroyed) {
    auto object = std::make_unique<Object>();
    Ref<Object> ref(object.get());
    const Ref<Object> copy = ref;
    EXPECT_EQ(copy.Get(), object.get());
    object.reset();
    EXPECT_FALSE(ref);
    EXPECT_FALSE(copy);
}

}  // namespace wendlow
