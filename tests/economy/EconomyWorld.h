#pragma once

#include <fstream>

#include "BuildPaths.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeManager.h"
#include "economy/abilities/AbilityManager.h"
#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "economy/traits/TraitManager.h"
#include "engine/base/Log.h"
#include "platform/Platform.h"
#include "tests/platform/TemporaryFolder.h"
#include "workers/WorkerManager.h"

namespace wendlow {

// The rules of the economy without a single view, for a player of their own.
class EconomyWorld {
public:
    static constexpr int START = 1'800'000'000;

    // With the content that ships with the game, or with what `WriteConfig` writes.
    explicit EconomyWorld(bool ownContent)
        : platform({folder.path, ownContent ? MakeContent() : WENDLOW_SOURCE_DIR "/content", true}) {
        Log::SetConsoleLevel(LogKind::Error);  // without sounds and dialogs there is much to warn about
        // Its start-up would bring up the whole game.
        game.SetEnabled(false);
        game.initialized = true;
        TimeManager::instance().SetServerTime(START);
    }

    ~EconomyWorld() { Log::SetConsoleLevel(LogKind::Warning); }

    void WriteConfig(const std::string& name, std::string_view text) {
        const std::filesystem::path file = platform.contentFolder / "config" / (name + ".json");
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << text;
    }

    void SetPlayer(std::unique_ptr<UserModel> player) { UserManager::instance().SetUser(std::move(player)); }

    // Reads the configuration and builds the economy for the player as he stands.
    void StartEconomy() {
        RunAll([](auto& manager) { return manager.PreInitialize(); });
        RunAll([](auto& manager) { return manager.initialized ? manager.Reset(true) : manager.Initialize(); });
    }

    // Frame by frame to its end.
    template <class Manager>
    void RunRoutine(Manager& manager, Routine routine) {
        const RoutineHandle handle = manager.StartRoutine(std::move(routine));
        while (handle.IsRunning()) {
            clock.BeginFrame();
            scene.GetRoutines().ResumeFrame();
        }
    }

    // Values that have been set in place are seen from the next frame on.
    void NextFrame(double seconds = 1.0 / 60) {
        time->Advance(seconds);
        clock.BeginFrame();
    }

    TemporaryFolder folder;
    Platform platform;
    std::shared_ptr<ManualTimeSource> time = std::make_shared<ManualTimeSource>(START);
    Clock clock{time};
    Scene scene;
    GameManager& game = GameManager::instance();
    ResourceManager& resources = ResourceManager::instance();
    TraitManager& traits = TraitManager::instance();
    PrestigeManager& prestige = PrestigeManager::instance();
    InvestmentManager& investments = InvestmentManager::instance();
    IdleManager& idle = IdleManager::instance();

private:
    // Empty, but for the file that is read first of all.
    std::filesystem::path MakeContent() const {
        const std::filesystem::path content = folder.path / "content";
        std::filesystem::create_directories(content / "data/config");
        std::ofstream(content / "data/config/environment.json") << "{}";
        return content;
    }

    template <class Method>
    void RunAll(Method method) {
        const auto run = [&](auto& manager) { RunRoutine(manager, method(manager)); };
        run(traits);
        run(resources);
        run(prestige);
        run(investments);
        run(WorkerManager::instance());
        run(AbilityManager::instance());
        run(idle);
    }
};

}  // namespace wendlow
