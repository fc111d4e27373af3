#include "messaging/news/GameNewsManager.h"

#include "backend/PlayFabManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_SINGLETON(GameNewsManager)
WENDLOW_REGISTER(GameNewsConfig)

namespace {

constexpr std::string_view LAST_SEEN_ARTICLE_TAG = "last_seen_news";

}  // namespace

void GameNewsManager::OnCreated() {
    connections += SessionManager::userResetEvent.Subscribe([this] { SetLastArticleSeen(); });
}

// Articles older than the player's account count as read.
Routine GameNewsManager::Initialize() {
    if (!BeginInitialize())
        return {};
    m_config = ConfigManager::instance().GetConfig<GameNewsConfig>("config");
    if (!m_config)
        Log::Error("unable to load config.");
    else if (PlayFabManager::instance().newlyCreated)
        SetLastArticleSeen();
    return {};
}

const GameNewsConfig& GameNewsManager::GetConfig() const {
    static const GameNewsConfig s_none;
    return m_config ? *m_config : s_none;
}

std::string GameNewsManager::GetLastArticle() const {
    const std::vector<std::string>& articles = GetConfig().articles;
    return articles.empty() ? std::string() : articles.back();
}

void GameNewsManager::SetLastArticleSeen() {
    if (const std::string article = GetLastArticle(); !article.empty())
        UserManager::instance().SetTag(LAST_SEEN_ARTICLE_TAG, article, GameMode::Default);
}

bool GameNewsManager::HasUnseenArticles() const {
    const std::string article = GetLastArticle();
    return !article.empty() && article != UserManager::instance().GetTag(LAST_SEEN_ARTICLE_TAG, GameMode::Default);
}

}  // namespace wendlow
