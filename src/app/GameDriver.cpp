/*
 * Plays a Game by lines of text, such as "tap 100 200", and answers each with success or failure
 * and a text. Execute cuts the line into words, finds the command in COMMANDS and calls its
 * method; a method that can't go on throws through Fail, and Execute turns that into the answer.
 * Time is a manual clock that stands still between commands. The clock and the log belong to the
 * driver and outlast the Game, which Restart replaces.
 */
#include "app/GameDriver.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

#include "app/SceneReport.h"
#include "board/GameboardPanel.h"
#include "engine/app/StateValues.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/ScrollView.h"
#include "tutorial/TutorialManager.h"

namespace wendlow {

namespace {

constexpr double FRAME = 1.0 / 60;
constexpr int DRAG_FRAMES = 12;

[[noreturn]] void Fail(const std::string& reason) {
    throw std::runtime_error(reason);
}

// Takes the next word and one space after it. From "type  hi" it gives "type" and leaves " hi", so
// further spaces stay part of the rest. A text of nothing but spaces gives an empty word and ends
// up empty.
std::string_view TakeWord(std::string_view& text) {
    const size_t start = std::min(text.find_first_not_of(' '), text.size());
    const size_t end = std::min(text.find(' ', start), text.size());
    const std::string_view word = text.substr(start, end - start);
    text.remove_prefix(std::min(end + 1, text.size()));
    return word;
}

// The whole text must be the number: "12x" fails, and so does "inf", which from_chars would take.
bool ParseNumber(std::string_view text, double& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && std::isfinite(number);
}

std::string FormatNumber(double number) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, number).ptr};
}

}  // namespace

const GameDriver::Command GameDriver::COMMANDS[] = {
    {"ready", "[SECONDS]", &GameDriver::Ready},
    {"run", "SECONDS", &GameDriver::Run},
    {"tap", "PATH | X Y", &GameDriver::Tap},
    {"drag", "X1 Y1 X2 Y2", &GameDriver::Drag},
    {"type", "TEXT", &GameDriver::Type},
    {"back", "", &GameDriver::Back},
    {"shot", "FILE.png", &GameDriver::Shot},
    {"texts", "", &GameDriver::Texts},
    {"tree", "[PATH]", &GameDriver::Tree},
    {"value", "KIND NAME", &GameDriver::Value},
    {"away", "SECONDS", &GameDriver::Away},
    {"sleep", "SECONDS", &GameDriver::Sleep},
    {"restart", "[SECONDS]", &GameDriver::Restart},
    {"log", "", &GameDriver::ReadLog},
    {"skip-tutorials", "", &GameDriver::SkipTutorials},
    {"help", "", &GameDriver::Help},
};

double GameDriver::Arguments::Number(size_t index) const {
    double number = 0;
    if (index >= words.size())
        Fail("a number is missing");
    if (!ParseNumber(words[index], number))
        Fail("\"" + std::string(words[index]) + "\" is no number");
    return number;
}

double GameDriver::Arguments::Seconds(size_t index, double usual) const {
    const double seconds = index < words.size() ? Number(index) : usual;
    if (seconds < 0)
        Fail("time only goes forwards");
    return seconds;
}

std::string_view GameDriver::Arguments::Text() const {
    if (rest.empty())
        Fail("something is missing after the command");
    return rest;
}

GameDriver::GameDriver(const Options& options)
    : m_options(options), m_clock(std::make_shared<ManualTimeSource>(options.utcSeconds)) {
    // Comes before Start, so that warnings from the start are kept too. Past LONGEST_LOG the
    // oldest go first.
    m_logConnection = Log::MessageEvent().Subscribe([this](const std::string& message, LogKind kind) {
        if (kind == LogKind::Log)
            return;
        m_log.push_back((kind == LogKind::Warning ? "warning: " : "error: ") + message);
        if (m_log.size() > LONGEST_LOG)
            m_log.pop_front();
    });
    Random::Seed(1);  // every run of the same commands is the same
    Start();
}

GameDriver::~GameDriver() = default;

void GameDriver::Start() {
    m_game =
        std::make_unique<Game>(Game::Options{m_options.dataFolder, m_options.size, m_clock, m_options.contentFolder,
                                             m_options.notch, m_options.hasScreenKeyboard});
}

GameDriver::Answer GameDriver::Execute(std::string_view line) {
    const std::string_view name = TakeWord(line);
    const auto* command = std::find_if(std::begin(COMMANDS), std::end(COMMANDS),
                                       [name](const Command& candidate) { return candidate.name == name; });
    if (command == std::end(COMMANDS))
        return {false, "there is no command \"" + std::string(name) + "\"; \"help\" lists them"};
    Arguments arguments;
    // Kept whole before the cutting, for paths and texts with spaces. The words are views into the
    // caller's line and last no longer than it.
    arguments.rest = line;
    while (!line.empty())
        if (const std::string_view word = TakeWord(line); !word.empty())
            arguments.words.push_back(word);
    try {
        // Restart drops the old game before it makes the new one, so a failed start leaves none,
        // and even "help" is refused.
        if (!m_game && command->run != &GameDriver::Restart)
            Fail("the game could not start; \"restart\" tries again");
        return {true, (this->*command->run)(arguments)};
    } catch (const std::exception& problem) {
        return {false, problem.what()};
    }
}

// The clock moves first, so that the frame sees the new time. Once the game quits, the command
// that ran the frame fails.
void GameDriver::Frame() {
    m_clock->Advance(FRAME);
    m_game->GetApplication().RunFrame();
    if (m_game->GetApplication().IsQuitting())
        Fail("the game has quit; \"restart\" starts it again");
}

void GameDriver::Frames(double seconds) {
    // Rounded to whole frames: 0.01 seconds make one frame, 0.005 none.
    for (auto frames = std::llround(seconds / FRAME); frames > 0; --frames)
        Frame();
}

std::string GameDriver::Ready(const Arguments& arguments) {
    const double seconds = arguments.Seconds(0, 60);
    // The limit counts the game's time, not that of the computer; 60 seconds are about 3600
    // frames.
    const double end = m_clock->GetRealSeconds() + seconds;
    while (!m_game->IsReady()) {
        if (m_clock->GetRealSeconds() >= end)
            Fail("the game is not ready after " + FormatNumber(seconds) + " seconds");
        Frame();
    }
    return {};
}

std::string GameDriver::Run(const Arguments& arguments) {
    // Makes the number a must, since Seconds would take its usual 0 for a missing one.
    arguments.Number(0);
    Frames(arguments.Seconds(0, 0));
    return {};
}

std::string GameDriver::Tap(const Arguments& arguments) {
    double x = 0, y = 0;
    // Exactly two numbers are a point; anything else is a path, spaces included.
    if (arguments.words.size() == 2 && ParseNumber(arguments.words[0], x) && ParseNumber(arguments.words[1], y))
        TapAt({static_cast<float>(x), static_cast<float>(y)});
    else
        TapAt(FindTarget(arguments.Text()));
    return {};
}

void GameDriver::TapAt(Vec2 window) {
    Input& input = Input::Current();
    // Held for two frames, so the game sees it pressed before it is released.
    input.Press(window);
    Frame();
    Frame();
    input.Release(window);
    Frame();
}

// Where to tap the object, after scrolling it into view. A dialog that has just opened doesn't answer yet.
Vec2 GameDriver::FindTarget(std::string_view path) {
    constexpr double PATIENCE = 0.4;
    const Ref<SceneObject> target = SceneReport::Find(path);
    if (!target)
        Fail("there is no " + std::string(path));
    if (!target->IsActiveInHierarchy())
        Fail(target->GetPath() + " is hidden");
    const Ref<Control> control = target->GetComponent<Control>();
    // A control that can't answer within about 25 frames counts as disabled. Objects without a
    // Control skip the wait.
    for (double waited = 0; control && !control->CanAnswer(); waited += FRAME) {
        if (waited > PATIENCE)
            Fail(target->GetPath() + " is disabled");
        Frame();
    }
    const auto look = [&] {  // it may have gone in a frame that passed meanwhile
        if (!target)
            Fail(std::string(path) + " went away");
        return Input::Current().FindReach(*target);
    };
    Input::Reach reach = look();
    // From the inside out, as a list may lie in another list. StopMovement keeps an earlier swing
    // from carrying the target off again, and the frame lets the new place take effect before the
    // next look.
    for (SceneObject* parent = target->GetParent(); parent && !reach.reachable; parent = parent->GetParent())
        if (auto* scrollView = parent->GetComponent<ScrollView>()) {
            scrollView->Reveal(*target);
            scrollView->StopMovement();
            Frame();
            reach = look();
        }
    // The board moves by its camera instead.
    auto* board = target->GetComponentInParent<GameboardPanel>();
    if (board && !reach.reachable) {
        board->ScrollTo(*target);
        // Waits for the board's animation to end, with two frames to spare.
        Frames(GameboardPanel::DEFAULT_SCROLL_ANIMATION_TIME + 2 * FRAME);
        reach = look();
    }
    if (reach.coveredBy)
        Fail(target->GetPath() + " is covered by " + reach.coveredBy->GetPath());
    if (!reach.reachable)
        Fail(target->GetPath() + " is outside of the picture");
    return reach.window;
}

std::string GameDriver::Drag(const Arguments& arguments) {
    const auto point = [&arguments](size_t index) {
        return Vec2{static_cast<float>(arguments.Number(index)), static_cast<float>(arguments.Number(index + 1))};
    };
    // Both points are read before the press, so a missing number fails with nothing held down.
    const Vec2 from = point(0), to = point(2);
    Input& input = Input::Current();
    input.Press(from);
    for (int i = 1; i <= DRAG_FRAMES; ++i) {
        Frame();
        // Twelve equal steps: from x 100 to 220 it moves 10 a frame, and the last lands on the end
        // itself.
        input.Move(Lerp(from, to, static_cast<float>(i) / DRAG_FRAMES));
    }
    // The last Move comes after its frame, so the game needs one more to see the end point before
    // the release.
    Frame();
    input.Release(to);
    Frame();
    return {};
}

std::string GameDriver::Type(const Arguments& arguments) {
    if (!Input::Current().GetSelected())
        Fail("no field has the focus");
    Input::Current().Type(arguments.Text());
    Frame();
    return {};
}

std::string GameDriver::Back(const Arguments&) {
    Input::Current().PressKey(Key::Back);
    Frame();
    Input::Current().ReleaseKey(Key::Back);
    Frame();
    return {};
}

std::string GameDriver::Shot(const Arguments& arguments) {
    if (!m_game->GetApplication().SaveScreenshot(std::string(arguments.Text())))
        Fail("cannot write " + std::string(arguments.rest));
    return {};
}

std::string GameDriver::Texts(const Arguments&) {
    return SceneReport::Texts();
}

std::string GameDriver::Tree(const Arguments& arguments) {
    if (arguments.rest.empty())
        return SceneReport::Tree(nullptr);
    const SceneObject* object = SceneReport::Find(arguments.rest);
    if (!object)
        Fail("there is no " + std::string(arguments.rest));
    return SceneReport::Tree(object);
}

std::string GameDriver::Value(const Arguments& arguments) {
    if (arguments.words.size() < 2)
        Fail("a kind and a name are needed");
    std::string_view rest = arguments.rest;
    // The kind is cut off first, so the name is all that remains and may hold spaces.
    const std::string kind(TakeWord(rest)), name(rest);
    if (!StateValues::HasKind(kind)) {
        std::string known;
        for (const std::string& other : StateValues::GetKinds())
            known += " " + other;
        Fail("there is no kind \"" + kind + "\"; known are:" + known);
    }
    const std::optional<double> value = StateValues::Get(kind, name);
    if (!value)
        Fail("there is no " + kind + " \"" + name + "\"");
    return FormatNumber(*value);
}

std::string GameDriver::Away(const Arguments& arguments) {
    arguments.Number(0);
    const double end = m_clock->GetRealSeconds() + arguments.Seconds(0, 0);
    Application& application = m_game->GetApplication();
    application.SetPaused(true);
    // Frames run while the application is awake, and the rest passes in one jump: if it stays
    // awake for 5 of 3600 seconds, the clock leaps 3595. The max keeps it from going back when the
    // last frame overshot.
    while (application.IsAwake() && m_clock->GetRealSeconds() < end)
        Frame();
    m_clock->Advance(std::max(end - m_clock->GetRealSeconds(), 0.0));
    application.SetPaused(false);
    Frame();
    return {};
}

// The computer sleeps with the game open, which hears nothing of it: only the device's clock goes on.
std::string GameDriver::Sleep(const Arguments& arguments) {
    arguments.Number(0);
    m_clock->SetUtc(m_clock->GetUtcSeconds() + arguments.Seconds(0, 0));
    if (m_game->GetApplication().IsAwake())
        Frame();
    return {};
}

std::string GameDriver::Restart(const Arguments& arguments) {
    // Read first, so a bad number leaves the game running.
    const double seconds = arguments.Seconds(0, 0);
    if (m_game) {
        Application& application = m_game->GetApplication();
        application.Quit();
        // Not by Frame, which fails once the game is quitting.
        while (application.IsAwake()) {
            m_clock->Advance(FRAME);
            application.RunFrame();
        }
        // The old game has to be gone before Start makes the next, as its destructor saves
        // settings and sets GameManager::quitting, which the new one clears.
        m_game.reset();
    }
    m_clock->Advance(seconds);
    Start();
    return {};
}

std::string GameDriver::SkipTutorials(const Arguments&) {
    if (!m_game->IsReady())
        Fail("the game is not ready");
    TutorialManager::instance().SkipAllTutorials();
    return {};
}

std::string GameDriver::ReadLog(const Arguments&) {
    std::string lines;
    // The exchange empties the log, so a message is read once.
    for (const std::string& line : std::exchange(m_log, {}))
        lines += (lines.empty() ? "" : "\n") + line;
    return lines;
}

std::string GameDriver::Help(const Arguments&) {
    std::string lines;
    for (const Command& command : COMMANDS)
        lines += (lines.empty() ? "" : "\n") + std::string(command.name) + " " + std::string(command.usage);
    return lines;
}

}  // namespace wendlow
