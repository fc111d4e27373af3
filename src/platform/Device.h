#pragma once

#include <cstdint>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"

namespace wendlow {

// Another game runs on the same data folder.
struct FolderInUse : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What the machine is, and what the game may ask of it.
class Device {
public:
    // Keeps the data folder for itself, so that no two games overwrite each other's progress: throws FolderInUse.
    // `isolated` is for runs without a player: nothing outside the game opens.
    explicit Device(std::filesystem::path dataFolder, bool isolated = false);
    ~Device();
    Device(const Device&) = delete;

    // The one given by `--data DIR`, or the platform's usual place for application data.
    static std::filesystem::path FindDataFolder(std::string_view given = {});

    const std::filesystem::path& GetDataFolder() const { return m_dataFolder; }
    const std::string& GetModel() const { return m_model; }
    const std::string& GetOperatingSystem() const { return m_operatingSystem; }
    const std::string& GetPlatform() const { return m_platform; }
    int GetMemoryMegabytes() const { return m_memoryMegabytes; }
    int64_t GetFreeBytes() const;  // where the player's data lies
    // As "en" or "pt-BR"; "en" when the system names none.
    const std::string& GetLanguage() const { return m_language; }
    static std::string FindLanguage();

    // Pixels, with y measured from the bottom edge. Told by the window when it opens or changes.
    void SetScreen(Vec2 size, const Rect& safeArea);
    Vec2 GetScreenSize() const { return m_screenSize; }
    const Rect& GetSafeArea() const { return m_safeArea; }

    // Only web addresses, for many come with data; false when nothing could be opened.
    bool OpenAddress(const std::string& address);

    // Asks the application to end. Who owns the main loop listens, and lets the game finish its last save first.
    void Quit() const { quitEvent.Raise(); }
    Event<> quitEvent;

    // A random id in the usual form: 32 hexadecimal digits in groups of 8-4-4-4-12. Not to be guessed.
    static std::string NewGuid();

private:
    void TakeFolder();

    std::filesystem::path m_dataFolder;
    int m_lock = -1;
    bool m_isolated;
    std::string m_model;
    std::string m_operatingSystem;
    std::string m_platform = "Linux";
    std::string m_language;
    int m_memoryMegabytes = 0;
    Vec2 m_screenSize;
    Rect m_safeArea;
};

}  // namespace wendlow
