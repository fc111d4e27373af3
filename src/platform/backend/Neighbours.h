#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

// The other players, all played by the embedded backend. A neighbour is the same person on every leaderboard, in every
// guild and behind every profile. Whatever neighbours are and do follows from their number and the time: nothing is
// stored for them, and nothing grows.
class Neighbours {
public:
    static constexpr int COUNT = 5000;
    // Whoever has only just begun isn't seen yet: neither guilds nor festivals are for them.
    static constexpr int FIRST_VILLAGE = 3, LAST_VILLAGE = 12;
    static constexpr int64_t VISIT_LENGTH = 720;  // seconds

    // `file` holds their countries and names. Without it they are nameless.
    explicit Neighbours(const std::filesystem::path& file);

    // Like an account's: 16 hexadecimal digits.
    static std::string GetPlayerId(int number);
    // The number behind an id, if it is a neighbour's.
    static std::optional<int> Find(std::string_view playerId);
    // A first name with an initial, or a name of the neighbour's own choice.
    const std::string& GetName(int number) const { return m_people[number].name; }
    const std::string& GetCountry(int number) const;  // its id
    // The village that the neighbour has reached by then. All move on slowly, but not up to the last one: its boards
    // are for those who have always been there.
    static int GetVillage(int number, int64_t now = 0);

    // Neighbours look into the game a few times a day, between morning and night where they live. Whatever they say and
    // do happens then.
    int64_t GetLastVisit(int number, int64_t now) const;
    int64_t GetNextVisit(int number, int64_t time) const;  // after that time
    bool IsHere(int number, int64_t now) const { return now - GetLastVisit(number, now) < VISIT_LENGTH; }

    // The neighbour's league, from 0 to 3. The best fiftieth part is in the highest one, the next tenth in the one
    // below.
    static int GetLeague(int number);
    // What the neighbour reaches in a competition, by day of play. 1 is a good player who plays an hour a day; each
    // competition has other winners, but they come from the same people.
    static double GetStrength(int number, uint64_t competition);
    // The days that the neighbour has played of a competition, up to now. Grows with every look into the game and never
    // shrinks. Some come late or lose interest.
    double GetDaysPlayed(int number, uint64_t competition, int64_t start, int64_t now) const;

    // A number between 0 and 1 for each neighbour and purpose, always the same one.
    static double Chance(int number, uint64_t purpose);
    static uint64_t HashText(std::string_view text);

private:
    struct Country {
        std::string id;
        int secondsAhead = 0;  // of UTC
    };
    struct Person {
        std::string name;
        uint32_t country = 0;
    };

    std::vector<Country> m_countries;
    std::vector<Person> m_people;
};

}  // namespace wendlow
