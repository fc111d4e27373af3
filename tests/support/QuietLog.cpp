#include <gtest/gtest.h>

#include <cstdio>
#include <string>

#include "engine/base/Log.h"

namespace wendlow {
namespace {

// Many tests provoke warnings. They are only of interest when the test fails.
class QuietLog : public testing::EmptyTestEventListener {
public:
    QuietLog() {
        Log::SetConsoleLevel(LogKind::Exception);
        m_connection = Log::MessageEvent().Subscribe([this](const std::string& message, LogKind kind) {
            if (kind != LogKind::Log)
                m_messages += "    " + message + "\n";
        });
    }

    void OnTestStart(const testing::TestInfo&) override { m_messages.clear(); }
    void OnTestEnd(const testing::TestInfo& test) override {
        if (test.result()->Failed() && !m_messages.empty())
            std::fprintf(stderr, "The log of %s.%s:\n%s", test.test_suite_name(), test.name(), m_messages.c_str());
    }

private:
    std::string m_messages;
    Connection m_connection;
};

[[maybe_unused]] const bool s_listening = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new QuietLog);
    return true;
}();

}  // namespace
}  // namespace wendlow
