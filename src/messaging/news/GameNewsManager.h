#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"

namespace wendlow {

class GameNewsConfig : public Object {
public:
    std::string forumLink;              // a web address; empty while there is no forum
    std::vector<std::string> articles;  // the newest last

    WENDLOW_DESCRIBE(GameNewsConfig, (), (forumLink, articles))
};

// The chronicle of the game: an article for everything that has been added. An article is its texts "GameNewsTitle_"
// and "GameNewsDesc_" and its picture "GameNewsIcon_" with its name.
class GameNewsManager : public BaseManager<GameNewsManager> {
public:
    void OnCreated() override;
    Routine Initialize();

    const GameNewsConfig& GetConfig() const;
    std::string GetLastArticle() const;  // empty when there is none
    // The newest one that the player knows of.
    void SetLastArticleSeen();
    bool HasUnseenArticles() const;

private:
    const GameNewsConfig* m_config = nullptr;
};

}  // namespace wendlow
