#include "platform/Device.h"

#include <SDL_misc.h>
#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/random.h>
#include <sys/sysinfo.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <stdexcept>
#include <thread>

#include "engine/base/Log.h"

namespace wendlow {

namespace fs = std::filesystem;

namespace {

std::string ReadVariable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::string ReadModel() {
    std::string maker, product;
    std::getline(std::ifstream("/sys/devices/virtual/dmi/id/sys_vendor"), maker);
    std::getline(std::ifstream("/sys/devices/virtual/dmi/id/product_name"), product);
    if (product.empty())
        return "Unknown computer";
    return maker.empty() ? product : maker + " " + product;
}

std::string ReadOperatingSystem() {
    utsname names{};
    uname(&names);
    return fmt::format("{} {} {}", names.sysname, names.release, names.machine);
}

}  // namespace

Device::Device(fs::path dataFolder, bool isolated)
    : m_dataFolder(std::move(dataFolder)),
      m_isolated(isolated),
      m_model(ReadModel()),
      m_operatingSystem(ReadOperatingSystem()),
      m_language(FindLanguage()) {
    struct sysinfo memory {};
    if (sysinfo(&memory) == 0)
        m_memoryMegabytes = static_cast<int>(static_cast<uint64_t>(memory.totalram) * memory.mem_unit >> 20);
    std::error_code failure;
    fs::create_directories(m_dataFolder, failure);
    if (failure)
        throw std::runtime_error(
            fmt::format("Cannot create the data folder {}: {}", m_dataFolder.string(), failure.message()));
    TakeFolder();
}

Device::~Device() {
    close(m_lock);
}

void Device::TakeFolder() {
    m_lock = open((m_dataFolder / "game.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (m_lock < 0)
        throw std::runtime_error(
            fmt::format("Cannot write into the data folder {}: {}", m_dataFolder.string(), std::strerror(errno)));
    if (flock(m_lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK)
        return;  // a file system without locks is no reason not to play
    close(m_lock);
    throw FolderInUse(fmt::format("The game is already open, with the data folder {}", m_dataFolder.string()));
}

// "pt_BR.UTF-8" gives "pt-BR"; the "C" locale names no language.
std::string Device::FindLanguage() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        std::string locale = ReadVariable(variable);
        locale = locale.substr(0, locale.find_first_of(".@"));
        if (locale.empty())
            continue;
        if (locale == "C" || locale == "POSIX")
            break;
        std::replace(locale.begin(), locale.end(), '_', '-');
        return locale;
    }
    return "en";
}

fs::path Device::FindDataFolder(std::string_view given) {
    if (!given.empty())
        return fs::absolute(given);
    const std::string shared = ReadVariable("XDG_DATA_HOME");
    if (fs::path(shared).is_absolute())
        return fs::path(shared) / "idle-wendlow";
    const std::string home = ReadVariable("HOME");
    return (home.empty() ? fs::current_path() : fs::path(home) / ".local/share") / "idle-wendlow";
}

int64_t Device::GetFreeBytes() const {
    std::error_code failure;
    const fs::space_info space = fs::space(m_dataFolder, failure);
    return failure ? 0 : static_cast<int64_t>(space.available);
}

void Device::SetScreen(Vec2 size, const Rect& safeArea) {
    m_screenSize = size;
    m_safeArea = safeArea;
}

bool Device::OpenAddress(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://")) {
        Log::Warning("Cannot open \"" + address + "\"; it is no web address.");
        return false;
    }
    return m_isolated || SDL_OpenURL(address.c_str()) == 0;
}

std::string Device::NewGuid() {
    std::array<uint8_t, 16> bytes{};
    if (getrandom(bytes.data(), bytes.size(), 0) != static_cast<ssize_t>(bytes.size()))
        throw std::runtime_error("The system gives no random numbers.");
    bytes[6] = static_cast<uint8_t>((bytes[6] & 0x0f) | 0x40);
    bytes[8] = static_cast<uint8_t>((bytes[8] & 0x3f) | 0x80);
    std::string text;
    for (size_t i = 0; i < bytes.size(); ++i) {
        if (i == 4 || i == 6 || i == 8 || i == 10)
            text += '-';
        text += fmt::format("{:02x}", bytes[i]);
    }
    return text;
}

}  // namespace wendlow
