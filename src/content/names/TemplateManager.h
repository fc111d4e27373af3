#pragma once

#include <string>
#include <string_view>

#include "content/names/NameTable.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

// Finds templates of views by key, as SpriteManager does for pictures. A template stays for as long as the program
// runs.
class TemplateManager : public BaseManager<TemplateManager> {
public:
    std::string templatesCSV = "Templates";  // the text resource with the table

    Routine Initialize();
    void LoadCSV(std::string_view table);

    // Empty when there is none.
    std::string_view GetTemplateName(std::string_view key, bool suppressDebugLog = false,
                                     GameMode gameMode = GameMode::None) const;
    std::string_view GetTemplateNameForCurrentGameMode(std::string_view key, bool suppressDebugLog = false) const;
    std::string_view GetPrefixedTemplateName(std::string_view prefix, std::string_view key,
                                             bool suppressDebugLog = false, GameMode gameMode = GameMode::None) const;
    std::string_view GetPrefixedTemplateNameForCurrentGameMode(std::string_view prefix, std::string_view key,
                                                               bool suppressDebugLog = false) const;

    // Null when there is no template of that name.
    SceneObject* GetTemplate(std::string_view templateName, std::string_view templatePath = {},
                             bool suppressDebugLog = false) const;
    SceneObject* AddChildTemplate(SceneObject* parent, std::string_view templateName,
                                  bool suppressDebugLog = false) const;

private:
    NameTable m_names{"template", "template"};
};

}  // namespace wendlow
