/*
 * Finds templates for scenes in two separate steps: the name methods turn a key into a template
 * name, and GetTemplate and AddChildTemplate take such a name and get the object. The name table
 * must be loaded first, which Initialize does. Unlike sprite names, the names found here aren't
 * searched for references to other keys.
 */
#include "content/names/TemplateManager.h"

#include "content/assets/AssetManager.h"
#include "content/names/ContentKey.h"
#include "core/managers/SingletonInstance.h"
#include "engine/base/Log.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_SINGLETON(TemplateManager)

Routine TemplateManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    // Without this resource the views' own names are missing as well, since they are added only
    // while a table is loaded.
    if (const TextAsset* table = AssetManager::instance().LoadAssetFromResources<TextAsset>(templatesCSV))
        LoadCSV(table->text);
    else
        Log::Error("templates CSV is empty.");
    co_await NextFrame();
}

void TemplateManager::LoadCSV(std::string_view table) {
    // Takes the names that the library has at this moment; one that is added later needs another
    // load to stand for itself.
    m_names.Load(table, ViewLibrary::GetNames());
}

std::string_view TemplateManager::GetTemplateName(std::string_view key, bool suppressDebugLog,
                                                  GameMode gameMode) const {
    return m_names.Find(key, suppressDebugLog, gameMode);
}

std::string_view TemplateManager::GetTemplateNameForCurrentGameMode(std::string_view key, bool suppressDebugLog) const {
    // The mode is read at each call, so the same key can give another name once the mode has
    // changed. Names shouldn't be kept across such a change.
    return GetTemplateName(key, suppressDebugLog, GetCurrentGameMode());
}

std::string_view TemplateManager::GetPrefixedTemplateName(std::string_view prefix, std::string_view key,
                                                          bool suppressDebugLog, GameMode gameMode) const {
    // The result points into the name table, not into this short-lived key.
    return GetTemplateName(ContentKey(prefix, key), suppressDebugLog, gameMode);
}

std::string_view TemplateManager::GetPrefixedTemplateNameForCurrentGameMode(std::string_view prefix,
                                                                            std::string_view key,
                                                                            bool suppressDebugLog) const {
    return GetTemplateNameForCurrentGameMode(ContentKey(prefix, key), suppressDebugLog);
}

SceneObject* TemplateManager::GetTemplate(std::string_view templateName, std::string_view templatePath,
                                          bool suppressDebugLog) const {
    // The name methods return an empty name for an unknown key, so their result can be passed on
    // without a check.
    if (templateName.empty()) {
        if (!suppressDebugLog)
            Log::Warning("Cannot get template; template name is null or empty.");
        return nullptr;
    }
    // Handed on as the asset manager returns it, without a copy; AddChildTemplate is the way to
    // get one under a parent.
    SceneObject* found = AssetManager::instance().LoadAsset<SceneObject>(templateName, templatePath);
    if (!found && !suppressDebugLog)
        Log::Warning("Template not found " + std::string(templateName));
    return found;
}

SceneObject* TemplateManager::AddChildTemplate(SceneObject* parent, std::string_view templateName,
                                               bool suppressDebugLog) const {
    const SceneObject* original = GetTemplate(templateName, {}, suppressDebugLog);
    // Without a template nothing is copied, and the parent stays as it was.
    return original ? &ViewLibrary::Copy(*original, parent) : nullptr;
}

}  // namespace wendlow
