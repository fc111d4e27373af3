#include "platform/Dispatcher.h"

#include <gtest/gtest.h>

#include <atomic>

#include "tests/platform/PumpUntil.h"

namespace wendlow {

namespace {
Outcome<int> Seven() {
    return 7;
}
}  // namespace

TEST(Dispatcher, AnswersComeInTheNextFrameAtTheEarliestAndNeverToTheDeadOrCancelled) {
    Dispatcher dispatcher;
    dispatcher.SetWaitForWork(true);
    int answers = 0;
    auto owner = std::make_unique<Object>();
    dispatcher.Run<int>("a", owner.get(), Seven, [&](auto) { ADD_FAILURE() << "its owner is gone"; });
    const auto cancelled = dispatcher.Run<int>("a", nullptr, Seven, [&](auto) { ADD_FAILURE() << "cancelled"; });
    dispatcher.Run<int>("a", nullptr, Seven, [&](Outcome<int> outcome) {
        answers += *outcome;
        dispatcher.Run<int>("a", nullptr, Seven, [&](Outcome<int> next) { answers += *next; });
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    });
    EXPECT_EQ(answers, 0);
    owner.reset();
    dispatcher.Cancel(cancelled);
    dispatcher.Pump();
    EXPECT_EQ(answers, 7) << "the call made within the frame waits for the next";
    dispatcher.Pump();
    EXPECT_EQ(answers, 14);
}

TEST(Dispatcher, FaultsStrikeAsOftenAsAsked) {
    struct Case {
        const char* name;
        Fault fault;
        int framesUntilAnswer;  // 0 for never
        bool worked;
        int code;
    };
    const Case cases[] = {
        {"fail", {Fault::Kind::Fail, {1153, "ExpiredAuthToken"}}, 1, false, 1153},
        {"lose reply", {Fault::Kind::LoseReply}, 1, true, 2},
        {"stall", {Fault::Kind::Stall}, 0, false, 0},
        {"late", {Fault::Kind::Late, {}, 3}, 4, true, 0},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        Dispatcher dispatcher;
        dispatcher.SetWaitForWork(true);
        dispatcher.SetFault("a", test.fault);
        std::atomic<int> worked = 0;
        const auto call = [&](int& frame, int& code) {
            frame = 0;
            dispatcher.Run<int>(
                "a", nullptr, [&]() -> Outcome<int> { return ++worked; },
                [&](const Outcome<int>& outcome) {
                    frame = -frame;
                    code = outcome ? 0 : outcome.Error().code;
                });
            for (int i = 1; i <= 8 && frame >= 0; ++i) {
                frame = i;
                dispatcher.Pump();
            }
        };
        int frame = 0, code = 0;
        call(frame, code);
        EXPECT_EQ(frame < 0 ? -frame : 0, test.framesUntilAnswer);
        EXPECT_EQ(code, test.code);
        EXPECT_EQ(worked, test.worked ? 1 : 0);
        call(frame, code);
        EXPECT_EQ(frame, -1) << "the next call is sound";
        EXPECT_EQ(code, 0);
    }
}

TEST(Dispatcher, WorkThatThrowsAnswersWithAnError) {
    Dispatcher dispatcher;
    std::string message;
    dispatcher.Run<int>(
        "a", nullptr, []() -> Outcome<int> { throw std::runtime_error("broken"); },
        [&](const Outcome<int>& outcome) { message = outcome.Error().message; });
    PumpUntil(dispatcher, [&] { return !message.empty(); });
    EXPECT_EQ(message, "broken");
}

}  // namespace wendlow
