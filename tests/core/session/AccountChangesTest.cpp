#include <cstdlib>
#include <map>
#include <random>
#include <set>

#include "backend/PlayFabManager.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "platform/Platform.h"
#include "tests/support/PlayFixture.h"

namespace wendlow {
namespace {

// Two players take turns on two devices, while the backend now and then saves nothing and games are killed as soon as
// they are left. Everybody finds his village as he left it. WENDLOW_ACCOUNT_CHANGES=300 makes it thorough.
class AccountChangesTest : public PlayFixture {
protected:
    AccountChangesTest() {
        for (const TemporaryFolder* device : {&folder, &other})
            std::filesystem::create_symlink(shared.path / "backend.db", device->path / "backend.db");
    }
    ~AccountChangesTest() override { driver.reset(); }

    static int GetChanges() {
        const char* changes = std::getenv("WENDLOW_ACCOUNT_CHANGES");
        return changes ? std::atoi(changes) : 40;
    }
    int Roll(int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); }
    static const std::string& Me() { return PlayFabManager::instance().playFabId; }

    void SetSilent(bool value) {
        isSilent = value;
        Platform::Current().dispatcher.ClearFaults();
        if (value)
            Platform::Current().dispatcher.SetFault("backend/UpdateUserData",
                                                    {.kind = Fault::Kind::Stall, .times = -1});
    }
    void Arrive() {
        Do("run 2");
        // Who moves into an account is saved there first, or told that he can't be.
        if (!driver->Execute("ready 80").ok) {
            SetSilent(false);
            Do("tap acceptButton");
            Do("ready");
        }
        ASSERT_EQ(UserManager::instance().GetCounter("mark", GameMode::Default), marks[Me()]) << history;
    }
    void Play() {
        UserManager::instance().SetCounter("mark", ++marks[Me()], GameMode::Default);
        history += " play";
        Do("run " + std::to_string(Roll(8)));
        if (isSilent)
            unsaved.insert(Me());
    }
    // As the window for signing in does it.
    void ChangeAccount() {
        SessionManager::instance().SaveUserImmediately(nullptr, false);
        Do("run 1");
        EmbeddedPublisher& publisher = Platform::Current().publisher;
        const char* name = Roll(2) ? "Anna" : "Bert";
        history += publisher.IsGuest() ? std::string(" in:") + name : " out";
        if (publisher.IsGuest())
            publisher.SignIn(name);
        else
            publisher.SignOut();
        Do("run 1");
    }
    void Begin() {
        driver = std::make_unique<GameDriver>(GameDriver::Options{devices[device]->path, {540, 960}, utcSeconds});
        SetSilent(isSilent);
    }
    // The system ends the game once the player has left it.
    void LeaveAndReturn() {
        history += " leave";
        driver->GetGame().GetApplication().SetPaused(true);
        driver->GetGame().GetApplication().RunFrame();
        utcSeconds = Clock::Current().GetUtcTime() + Roll(1000);
        driver.reset();
        Begin();
    }
    void TakeOtherDevice() {
        device = 1 - device;
        history += " device" + std::to_string(device);
        Do("restart");
        utcSeconds = Clock::Current().GetUtcTime() + Roll(1000);
        driver.reset();
        Begin();
    }

    TemporaryFolder shared, other;
    const TemporaryFolder* devices[2]{&folder, &other};
    int device = 0;
    std::mt19937 random{7};
    std::map<std::string, int> marks;  // by account
    std::set<std::string> unsaved;     // accounts that only this device knows as they are
    bool isSilent = false;
    std::string history;
};

TEST_F(AccountChangesTest, EverybodyFindsHisVillageAsHeLeftIt) {
    Begin();
    for (int change = 0; change < GetChanges(); ++change) {
        Arrive();
        if (HasFatalFailure())
            return;
        if (!isSilent)
            unsaved.erase(Me());
        Play();
        switch (Roll(5)) {
            case 0:
                history += isSilent ? " loud" : " silent";
                SetSilent(!isSilent);
                Do("run 30");  // until the save that got no answer is made again
                break;
            case 1:
                ChangeAccount();
                break;
            case 2:
                ChangeAccount();
                [[fallthrough]];
            case 3:
                LeaveAndReturn();
                break;
            default:
                if (!isSilent && unsaved.empty())
                    TakeOtherDevice();
        }
    }
}

}  // namespace
}  // namespace wendlow
