#include "platform/backend/EmbeddedBackend.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <random>

#include "engine/time/Clock.h"
#include "platform/Database.h"
#include "tests/platform/PumpUntil.h"
#include "tests/platform/TemporaryFolder.h"

namespace wendlow {

namespace {

// One running game's way to the backend.
struct Game {
    explicit Game(const std::filesystem::path& folder, int busyTimeout = 5000)
        : backend({folder / "backend.db", folder / "TitleData.json", busyTimeout}, dispatcher) {}

    Clock clock;
    Dispatcher dispatcher;
    EmbeddedBackend backend;

    template <class T, class Call>
    Outcome<T> Ask(const Call& call) {
        std::optional<Outcome<T>> answer;
        call([&](Outcome<T> outcome) { answer = std::move(outcome); });
        PumpUntil(dispatcher, [&] { return answer.has_value(); });
        return answer ? std::move(*answer) : Outcome<T>();
    }
    Outcome<LoginAnswer> Login(const std::string& id, bool create = true) {
        return Ask<LoginAnswer>([&](auto answer) { backend.LoginWithCustomId(id, create, nullptr, answer); });
    }
    Outcome<uint32_t> Save(const std::string& value, const std::string& key = "user_v2") {
        return Ask<uint32_t>([&](auto answer) { backend.UpdateUserData({{key, value}}, {}, nullptr, answer); });
    }
};

std::string StoredSave(const std::filesystem::path& folder) {
    Database database(folder / "backend.db", {});
    auto query = database.Select("SELECT value FROM userData WHERE key = 'user_v2'");
    return query.Next() ? query.Text(0) : "nothing";
}

}  // namespace

TEST(EmbeddedBackend, KeepsAccountsApartAndDataAcrossStarts) {
    const TemporaryFolder folder;
    std::ofstream(folder.path / "TitleData.json") << R"({"AppDown": "false", "ClientVersion": {"Linux": {}}})";
    std::string player;
    {
        Game game(folder.path);
        EXPECT_EQ(game.Login("device", false).Error().code, 1001);
        EXPECT_EQ(game.Save("x").Error().code, 1034) << "nobody is logged in";
        const auto login = game.Login("device");
        EXPECT_TRUE(login->newlyCreated);
        EXPECT_EQ(login->titleData.Get("ClientVersion"), R"({"Linux":{}})");
        player = login->playerId;
        EXPECT_EQ(*game.Save("mine"), 1u);
        EXPECT_EQ(*game.Save("mine"), 2u) << "the version rises with every write";
        EXPECT_EQ(game.Login("other", false).Error().code, 1001);
        EXPECT_TRUE(game.Save("mine")) << "a failed login leaves the earlier one standing";
        EXPECT_TRUE(game.Login("second device")->userData.empty());
        EXPECT_TRUE(game.Save("theirs"));
    }
    Game game(folder.path);
    const auto login = game.Login("device");
    EXPECT_FALSE(login->newlyCreated);
    EXPECT_EQ(login->playerId, player);
    EXPECT_EQ(login->userData.at("user_v2").value, "mine");
}

TEST(EmbeddedBackend, LinksIdentitiesToOneAccountOnly) {
    const TemporaryFolder folder;
    Game game(folder.path);
    game.Login("other");
    const std::string player = game.Login("device")->playerId;
    const auto link = [&](auto answer) { game.backend.LinkHalvesta("77", "ticket", nullptr, answer); };
    EXPECT_TRUE(game.Ask<Done>(link));
    const auto login = game.Ask<LoginAnswer>(
        [&](auto answer) { game.backend.LoginWithHalvesta("77", "ticket", false, nullptr, answer); });
    EXPECT_EQ(login->playerId, player);
    game.Login("other");
    EXPECT_EQ(game.Ask<Done>(link).Error().code, 1012);
    EXPECT_EQ(game.Ask<Done>([&](auto answer) { game.backend.LinkCustomId("device", nullptr, answer); }).Error().code,
              1184);
}

TEST(EmbeddedBackend, ServerFunctionsAnswerOrUndoWhatTheyWrote) {
    const TemporaryFolder folder;
    Game game(folder.path);
    game.backend.RegisterFunction(
        "count",
        [](const ServerCall& call) {
            call.database.Run("INSERT INTO marks VALUES (1)");
            if (call.parameters == "throw")
                throw std::runtime_error("refused");
            auto query = call.database.Select("SELECT count(*) FROM marks");
            query.Next();
            return std::to_string(query.Int(0));
        },
        "CREATE TABLE IF NOT EXISTS marks (x);");
    game.Login("device");
    const auto run = [&](const char* name, const char* parameters) {
        return *game.Ask<FunctionAnswer>(
            [&](auto answer) { game.backend.ExecuteFunction(name, parameters, nullptr, answer); });
    };
    EXPECT_EQ(run("count", "").result, "1");
    EXPECT_NE(run("count", "throw").error.find("refused"), std::string::npos);
    EXPECT_EQ(run("count", "").result, "2");
    EXPECT_NE(run("unheard of", "").error, "");
    EXPECT_TRUE(run("getServerTime", "").result.starts_with(R"({"serverTime":)"));
}

TEST(EmbeddedBackend, TwoGamesShareOneFile) {
    const TemporaryFolder folder;
    constexpr int SAVES = 40;
    std::vector<pid_t> games;
    for (const char* player : {"a", "b", "c"}) {
        const pid_t child = fork();
        if (child == 0) {
            Game game(folder.path);
            bool sound = static_cast<bool>(game.Login(player));
            for (int i = 0; i < SAVES; ++i)
                sound = sound && game.Save(std::to_string(i));
            _exit(sound ? 0 : 1);
        }
        games.push_back(child);
    }
    for (const pid_t child : games) {
        int status = 0;
        waitpid(child, &status, 0);
        EXPECT_EQ(status, 0);
    }
    Game game(folder.path);
    for (const char* player : {"a", "b", "c"})
        EXPECT_EQ(game.Login(player, false)->userData.at("user_v2").value, std::to_string(SAVES - 1));
}

TEST(EmbeddedBackend, AGameThatIsLeftOpenDoesNotSaveOverThePlayersOtherDevice) {
    const TemporaryFolder folder;
    Game phone(folder.path), tablet(folder.path);
    phone.Login("player");
    EXPECT_TRUE(phone.Save("first"));
    tablet.Login("player");
    EXPECT_EQ(phone.Save("idle").Error().code, static_cast<int>(PlayFabErrorCode::PlayedElsewhere));
    EXPECT_TRUE(tablet.Save("second"));
    EXPECT_TRUE(tablet.Save("third"));
    EXPECT_EQ(phone.Login("player")->userData.at("user_v2").value, "third");
    EXPECT_TRUE(phone.Save("fourth")) << "the player has gone back to it";
    EXPECT_FALSE(tablet.Save("idle"));
}

TEST(EmbeddedBackend, KilledWhileSavingItKeepsTheLastConfirmedSave) {
    const TemporaryFolder folder;
    std::mt19937 random(7);
    int confirmed = 0;
    for (int round = 0; round < 40; ++round) {
        int channel[2];
        ASSERT_EQ(pipe(channel), 0);
        const pid_t child = fork();
        if (child == 0) {
            Game game(folder.path);
            game.Login("device");
            for (int i = confirmed + 1;; ++i) {
                if (game.Save(std::to_string(i) + std::string(20000, ' ')) &&
                    write(channel[1], &i, sizeof i) != sizeof i)
                    _exit(1);
            }
        }
        close(channel[1]);
        int value = 0;
        ASSERT_EQ(read(channel[0], &value, sizeof value), static_cast<ssize_t>(sizeof value));
        usleep(random() % 20000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        do {
            confirmed = value;
        } while (read(channel[0], &value, sizeof value) > 0);
        close(channel[0]);
        const std::string stored = StoredSave(folder.path);
        ASSERT_GE(std::atoi(stored.c_str()), confirmed) << stored.substr(0, 80);
        ASSERT_EQ(stored.size(), std::to_string(std::atoi(stored.c_str())).size() + 20000);
    }
}

TEST(EmbeddedBackend, ALockedOrFullFileFailsTheSaveAndKeepsTheOldOne) {
    const TemporaryFolder folder;
    Game game(folder.path, 50);
    game.Login("device");
    ASSERT_TRUE(game.Save("old"));
    {
        Database other(folder.path / "backend.db", {});
        const Database::Transaction transaction(other);
        EXPECT_EQ(game.Save("new").Error().name, "ServiceUnavailable");
    }
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    const auto previous = signal(SIGXFSZ, SIG_IGN);
    const rlimit full{std::filesystem::file_size(folder.path / "backend.db-wal"), before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    const auto failed = game.Save(std::string(1 << 20, 'x'));
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, previous);
    EXPECT_EQ(failed.Error().name, "StorageFull");
    EXPECT_EQ(StoredSave(folder.path), "old");
    EXPECT_TRUE(game.Save("new"));
}

TEST(EmbeddedBackend, HoursOfSavesTakeNoMoreRoomThanAFew) {
    const TemporaryFolder folder;
    Game game(folder.path);
    game.Login("device");
    for (int i = 0; i < 200; ++i)
        ASSERT_TRUE(game.Save(std::string(20'000, static_cast<char>('a' + i % 26))));
    EXPECT_LT(std::filesystem::file_size(folder.path / "backend.db-wal"), 500'000u);
}

// One byte in an index, a lost column, an empty file, and backups that are no better.
TEST(EmbeddedBackend, NoDamageLocksThePlayerOut) {
    const auto spoil = [](const std::filesystem::path& file, const std::string& from, const std::string& to) {
        std::ifstream stream(file, std::ios::binary);
        std::string bytes(std::istreambuf_iterator<char>(stream), {});
        ASSERT_NE(bytes.find(from), std::string::npos);
        bytes.replace(bytes.find(from), from.size(), to);
        std::ofstream(file, std::ios::binary) << (from.empty() ? std::string() : bytes);
    };
    struct Case {
        const char* from;
        const char* to;
        std::vector<const char*> files;
        const char* left;
    };
    const Case cases[] = {
        {"user_v2", "user_v9", {"backend.db"}, "precious"},
        {"dataVersion", "dataVersiom", {"backend.db"}, "precious"},
        {"", "", {"backend.db"}, "precious"},
        {"dataVersion", "dataVersiom", {"backend.db", "backend.db.backup"}, "old"},
        {"dataVersion", "dataVersiom", {"backend.db", "backend.db.backup", "backend.db.backup-older"}, nullptr}};
    for (const Case& test : cases) {
        SCOPED_TRACE(test.from);
        const TemporaryFolder folder;
        for (const char* value : {"old", "precious"}) {
            Game game(folder.path);
            game.Login("device");
            ASSERT_TRUE(game.Save(value));
        }
        for (const char* file : test.files)
            spoil(folder.path / file, test.from, test.to);
        Game game(folder.path);
        const auto login = game.Login("device");
        ASSERT_TRUE(login) << login.Error().message;
        const auto state = login->userData.find("user_v2");
        EXPECT_EQ(state == login->userData.end() ? "" : state->second.value, test.left ? test.left : "");
        EXPECT_TRUE(game.Save("new"));
    }
}

TEST(EmbeddedBackend, WhoNeverSavedSetsNobodyBack) {
    const TemporaryFolder folder;
    Game game(folder.path);
    game.Login("device");
    game.Save("backed up");
    game.Save("newest");
    game.Login("newcomer");
    EXPECT_FALSE(game.Ask<LoginAnswer>([&](auto answer) { game.backend.RestoreUserData({}, nullptr, answer); }));
    EXPECT_EQ(game.Login("device")->userData.at("user_v2").value, "newest");
}

TEST(EmbeddedBackend, ADamagedFileIsSetAsideAndTheBackupTakesItsPlace) {
    const TemporaryFolder folder;
    const auto file = folder.path / "backend.db";
    {
        Game game(folder.path);
        game.Login("device");
        ASSERT_TRUE(game.Save("precious"));
    }
    {
        std::fstream bytes(file, std::ios::binary | std::ios::in | std::ios::out);
        bytes.seekp(100);
        bytes << std::string(std::filesystem::file_size(file) - 100, '\x5a');
    }
    Game game(folder.path);
    const auto login = game.Login("device", false);
    ASSERT_TRUE(login) << login.Error().message;
    EXPECT_TRUE(login->restored);
    EXPECT_EQ(login->userData.at("user_v2").value, "precious");
    EXPECT_TRUE(std::filesystem::exists(folder.path / "backend.db.damaged-1"));
    EXPECT_FALSE(game.Login("device")->restored) << "told once";
}

}  // namespace wendlow
