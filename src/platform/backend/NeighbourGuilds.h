#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/backend/Neighbours.h"

namespace wendlow {

// The neighbours among each other: their guilds, what they have reached, what they wear, and the portraits that they
// wish for. All of it follows from their numbers and the time.
class NeighbourGuilds {
public:
    static constexpr int COUNT = 300;

    struct Cosmetic {
        std::string name;
        int tiers = 0;
    };
    struct Guild {
        std::string id;
        std::string name;
        std::string introMessage;
        std::string internalMessage;
        std::string language;
        std::string country;
        std::vector<std::pair<std::string, int>> cosmetics;  // what it shows, with the tier
        int minPlayerLevel = 0;                              // 0: none
        bool isPublic = false;
        std::vector<int> members;  // the first leads it
    };
    struct Wish {
        std::string id;
        std::string worker;
        int requested = 0;
        int received = 0;  // from other neighbours
        int64_t createdAt = 0;
        int64_t expiresAt = 0;
    };

    // `content` is what ships with the game. The neighbours have to outlive this.
    NeighbourGuilds(const std::filesystem::path& content, const Neighbours& neighbours);

    const std::vector<Guild>& GetGuilds() const { return m_guilds; }
    const Guild* Find(std::string_view guildId) const;
    // Null for a neighbour without a guild.
    const Guild* GetGuildOf(int neighbour) const;
    // Neighbours who have no guild, and would like one.
    const std::vector<int>& GetLoners() const { return m_loners; }

    // The neighbour's wishes whose time hasn't run out, the older one first.
    std::vector<Wish> GetWishes(int neighbour, int64_t now) const;
    // How many workers of a rarity the neighbour knows.
    int CountWorkers(int neighbour, std::string_view rarity, int64_t now) const;
    // The dress of that kind that the neighbour wears; null for none.
    const Cosmetic* GetCosmetic(int neighbour, std::string_view type) const;
    int GetTier(int neighbour, const Cosmetic& cosmetic) const;

private:
    struct Worker {
        std::string name;
        std::string rarity;
    };
    void ReadConfiguration(const std::filesystem::path& config);
    void FoundGuilds(const std::filesystem::path& texts);

    const Neighbours& m_neighbours;
    std::vector<Guild> m_guilds;
    std::unordered_map<std::string_view, const Guild*> m_guildsById;
    std::vector<const Guild*> m_guildByNeighbour;
    std::vector<int> m_loners;
    std::vector<Worker> m_workers;
    std::unordered_map<std::string, int> m_wishedByRarity;
    int64_t m_wishLifetime = 0;
    using CosmeticsByType = std::unordered_map<std::string, std::vector<Cosmetic>>;
    CosmeticsByType m_cosmetics;
    CosmeticsByType m_guildCosmetics;
};

}  // namespace wendlow
