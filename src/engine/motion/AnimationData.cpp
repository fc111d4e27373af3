/*
 * Reads animations from XML and hands them out by name. AddFolder only notes where the files lie;
 * Find parses a file when its animation is first asked for and keeps the result in a table that
 * lives as long as the program. The reader goes through the root's parameters first, then state by
 * state, and links transitions to their states last. Whatever it cannot accept it throws as a
 * runtime_error, which Parse turns into a message with a line number and an empty animation.
 */
#include "engine/motion/AnimationData.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Type.h"

namespace wendlow {

namespace {

namespace fs = std::filesystem;
using State = AnimationData::State;
using Property = AnimationData::Property;
using Compare = AnimationData::Compare;

// Counted in played time: at speed 2 a looping state needs a length of at least 2/60 of a second.
constexpr float SHORTEST_LOOP = 1.f / 60;  // in seconds

// The data stays null until Find first asks for it, and owns what Find hands out.
struct AnimationFile {
    fs::path path;
    std::unique_ptr<AnimationData> data;
};

// Built at the first call, so it is ready whenever the first folder is added. The transparent
// comparison lets Find search with a string_view.
std::map<std::string, AnimationFile, std::less<>>& Files() {
    static std::map<std::string, AnimationFile, std::less<>> files;
    return files;
}

// The result is a view into the given text. A text of blanks alone gives an empty view.
std::string_view Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\r\n");
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// Each character of `separators` separates by itself. Parts are trimmed and empty ones dropped:
// "a,, b" split at "," gives "a" and "b".
std::vector<std::string_view> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string_view> parts;
    while (!text.empty()) {
        const size_t end = std::min(text.find_first_of(separators), text.size());
        if (const std::string_view part = Trim(text.substr(0, end)); !part.empty())
            parts.push_back(part);
        // The last part has no separator behind it, so end + 1 would reach past the text; the
        // minimum keeps remove_prefix within its bounds.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

// Serves for one text and one call of Read, which moves the data out. The text must outlive the
// reader, since GetLine still counts in it after a failure.
class AnimationReader {
public:
    explicit AnimationReader(std::string_view xml) : m_xml(xml) {}

    std::unique_ptr<AnimationData> Read() {
        pugi::xml_document document;
        const pugi::xml_parse_result result = document.load_buffer(m_xml.data(), m_xml.size());
        // Noted before the check, so that GetLine can tell the line of a syntax error too.
        m_place = result.offset;
        if (!result)
            throw std::runtime_error(result.description());
        const pugi::xml_node root = document.document_element();
        // Has to come before the states: conditions take their kinds from the declared parameters,
        // and curves fall back on the root's ease.
        ReadRoot(root);
        for (const pugi::xml_node node : root.children("State"))
            ReadState(node);
        // Waits for all states, because a transition may name one that is written further down.
        ResolveTransitions();
        return std::move(m_data);
    }
    // Counts the line breaks before the place noted last, so with two of them in front the answer
    // is 3. The clamp covers the negative offset that pugixml gives when it knows none.
    ptrdiff_t GetLine() const {
        const auto place = m_xml.begin() + std::clamp<ptrdiff_t>(m_place, 0, static_cast<ptrdiff_t>(m_xml.size()));
        return 1 + std::count(m_xml.begin(), place, '\n');
    }

private:
    // One curve or flip book as the file has it; its length may depend on that of the state.
    struct Book {
        // An index, not a pointer, because the tracks may move in memory while more are added. It
        // holds only until ReadState sorts them.
        size_t track;
        // In sprites per second. Zero, also when the attribute is missing, spreads the pictures
        // over the state's length.
        float rate;
    };

    [[noreturn]] static void Fail(const std::string& problem) { throw std::runtime_error(problem); }
    static std::string Quote(std::string_view text) { return "\"" + std::string(text) + "\""; }

    // The whole text has to be the number: "1.5s" fails, and so do blanks around it and values out
    // of range. from_chars also accepts "inf" and "nan", which isfinite turns away.
    static float ToNumber(std::string_view text) {
        float number = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number))
            Fail(Quote(text) + " is no number");
        return number;
    }
    static bool ToBool(std::string_view text) {
        if (text != "true" && text != "false")
            Fail(Quote(text) + " is neither true nor false");
        return text == "true";
    }
    static Ease ToEase(std::string_view text) {
        Ease ease = Ease::Linear;
        if (!ParseEase(text, ease))
            Fail("there is no ease " + Quote(text));
        return ease;
    }
    [[noreturn]] static void FailUnknown(const pugi::xml_attribute& attribute, const pugi::xml_node& node) {
        Fail("<" + std::string(node.name()) + "> knows no attribute " + Quote(attribute.name()));
    }

    void ReadRoot(const pugi::xml_node& root) {
        for (const pugi::xml_attribute attribute : root.attributes())
            if (std::string_view(attribute.name()) == "ease")
                m_ease = ToEase(attribute.value());
            else
                FailUnknown(attribute, root);
        // States are passed over here and read afterwards, so a parameter may be declared below
        // the states that use it. Bools and triggers are kept as 1 or 0, like the numbers beside
        // them.
        for (const pugi::xml_node node : root.children()) {
            m_place = node.offset_debug();
            const std::string_view kind = node.name(), value = node.attribute("value").value();
            if (kind == "Float" || kind == "Int")
                m_data->parameters.push_back({node.attribute("name").value(),
                                              kind == "Int" ? ParameterKind::Int : ParameterKind::Float,
                                              value.empty() ? 0 : ToNumber(value)});
            else if (kind == "Bool" || kind == "Trigger")
                m_data->parameters.push_back({node.attribute("name").value(),
                                              kind == "Bool" ? ParameterKind::Bool : ParameterKind::Trigger,
                                              !value.empty() && ToBool(value) ? 1.f : 0.f});
            else if (kind != "State")
                Fail("<Animation> knows no <" + std::string(kind) + ">");
        }
    }

    // Works in a fixed order: attributes, children, length, flip books, sorting. Each step uses
    // what the ones before it found.
    void ReadState(const pugi::xml_node& node) {
        m_place = node.offset_debug();
        State& state = m_data->states.emplace_back();
        AnimationData::Transition then;
        // Below zero means that the length is to be measured from the content.
        float length = -1;
        // The root's ease holds unless the state's own attribute replaces it. Attributes are read
        // before the parts, so every curve of the state gets the final one.
        m_stateEase = m_ease;
        // The indices in the books belong to the tracks of one state.
        m_books.clear();
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const std::string_view name = attribute.name(), value = attribute.value();
            if (name == "name")
                state.name = value;
            else if (name == "length")
                length = ToNumber(value);
            else if (name == "speed")
                state.speed = ToNumber(value);
            else if (name == "loop")
                state.loop = ToBool(value);
            else if (name == "ornament")
                state.ornament = ToBool(value);
            else if (name == "ease")
                m_stateEase = ToEase(value);
            else if (name == "on")
                state.entry = ReadConditions(value);
            else if (name == "then")
                then.target = value;
            else
                FailUnknown(attribute, node);
        }
        for (const pugi::xml_node child : node.children()) {
            m_place = child.offset_debug();
            const std::string_view kind = child.name();
            if (kind == "Part")
                ReadPart(child, state);
            else if (kind == "Call")
                state.calls.push_back({child.attribute("at").as_float(), child.attribute("method").value(),
                                       child.attribute("text").value()});
            else if (kind == "Go")
                state.transitions.push_back({child.attribute("to").value(), -1, child.attribute("at").as_float(),
                                             ReadConditions(child.attribute("when").value())});
            else
                state.behaviours.push_back(ReadBehaviour(child));
        }
        // Calls at the same time keep the order of the file. MeasureLength relies on the latest
        // being last.
        std::stable_sort(state.calls.begin(), state.calls.end(),
                         [](const auto& a, const auto& b) { return a.time < b.time; });
        // The target of `then` is appended after the children, so it stands behind every <Go> of
        // the state.
        if (!then.target.empty()) {
            then.at = 1;
            state.transitions.push_back(std::move(then));
        }
        state.length = length < 0 ? MeasureLength(state) : length;
        // At speed 1 a loop of 0.01 seconds is refused, being shorter than 1/60. A length of 0
        // passes, as does any length at speed 0.
        if (state.loop && state.length > 0 && state.length < SHORTEST_LOOP * state.speed) {
            // The children have moved the place on; the message should point to the state itself.
            m_place = node.offset_debug();
            Fail("the loop is over within a frame");
        }
        // Needs the final length for books without a rate, and has to run before the sorting,
        // which would make their track indices wrong.
        for (const Book& book : m_books)
            FinishBook(state, book);
        // Channel numbers are shared by all states of the animation, so this order means the same
        // in each of them.
        std::sort(state.tracks.begin(), state.tracks.end(),
                  [](const auto& a, const auto& b) { return a.channel < b.channel; });
    }

    // Every attribute but the name and the rate becomes a track, and `scale` becomes two. The same
    // part may appear in several elements; AddPart gives them one index.
    void ReadPart(const pugi::xml_node& node, State& state) {
        const size_t part = AddPart(node.attribute("name").value());
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const std::string_view name = attribute.name(), value = attribute.value();
            if (name == "name" || name == "rate")
                continue;
            if (name == "sprites") {
                // Noted before the track is added, so the size is the index that the track is
                // about to get. Its curve stays empty until FinishBook.
                m_books.push_back({state.tracks.size(), node.attribute("rate").as_float()});
                state.tracks.push_back({AddChannel(part, Property::Sprite), {}, ReadSprites(value)});
                continue;
            }
            Curve curve;
            std::string problem;
            if (!Curve::Parse(value, curve, problem, m_stateEase))
                Fail(problem);
            // The first track copies the curve and the second takes it over, so their order
            // matters.
            if (name == "scale") {
                state.tracks.push_back({AddChannel(part, Property::ScaleX), curve, {}});
                state.tracks.push_back({AddChannel(part, Property::ScaleY), std::move(curve), {}});
            } else {
                state.tracks.push_back({AddChannel(part, ToProperty(attribute, node)), std::move(curve), {}});
            }
        }
    }

    static Property ToProperty(const pugi::xml_attribute& attribute, const pugi::xml_node& node) {
        static constexpr std::pair<std::string_view, Property> PROPERTIES[] = {{"x", Property::X},
                                                                               {"y", Property::Y},
                                                                               {"rotation", Property::Rotation},
                                                                               {"scaleX", Property::ScaleX},
                                                                               {"scaleY", Property::ScaleY},
                                                                               {"alpha", Property::Alpha},
                                                                               {"visible", Property::Visible}};
        for (const auto& [name, property] : PROPERTIES)
            if (name == attribute.name())
                return property;
        FailUnknown(attribute, node);
    }

    // Gives the index of the part, adding it when it is new. The index is worked out before
    // emplace_back, which may invalidate the iterator; for a new name it equals the old size, just
    // where the name ends up.
    size_t AddPart(std::string_view name) {
        auto& parts = m_data->parts;
        const auto found = std::find(parts.begin(), parts.end(), name);
        const auto index = static_cast<size_t>(found - parts.begin());
        if (found == parts.end())
            parts.emplace_back(name);
        return index;
    }

    // Finds or adds like AddPart. A part and a property that several states move share one
    // channel.
    size_t AddChannel(size_t part, Property property) {
        const AnimationData::Channel channel{part, property};
        auto& channels = m_data->channels;
        const auto found = std::find(channels.begin(), channels.end(), channel);
        const auto index = static_cast<size_t>(found - channels.begin());
        if (found == channels.end())
            channels.push_back(channel);
        return index;
    }

    // "step-1..4" stands for step-1, step-2, step-3 and step-4.
    static std::vector<const Sprite*> ReadSprites(std::string_view text) {
        std::vector<const Sprite*> sprites;
        for (const std::string_view name : Split(text, " \t\r\n")) {
            const size_t dots = name.find("..");
            if (dots == name.npos) {
                sprites.push_back(SpriteAtlas::Get(name));
                continue;
            }
            // In "step-1..4" the dots start at 6 and the last character before them that is no
            // digit is the hyphen at 4, so the number starts at 5: first is 1, last is 4, and the
            // prefix is "step-".
            const size_t digits = name.find_last_not_of("0123456789", dots - 1) + 1;
            const int first = static_cast<int>(ToNumber(name.substr(digits, dots - digits)));
            const int last = static_cast<int>(ToNumber(name.substr(dots + 2)));
            // A range that runs backwards adds nothing; if it stands alone, the check below fails.
            for (int i = first; i <= last; ++i)
                sprites.push_back(SpriteAtlas::Get(std::string(name.substr(0, digits)) + std::to_string(i)));
        }
        if (sprites.empty())
            Fail("no sprites are named");
        return sprites;
    }

    // Takes the latest end among calls, curves and books with a rate: with a call at 0.5, a curve
    // of 0.6 seconds and 8 sprites at rate 10, the state lasts 0.8. Books without a rate are left
    // out, as they take their length from the state.
    float MeasureLength(const State& state) const {
        float length = state.calls.empty() ? 0 : state.calls.back().time;
        for (const auto& track : state.tracks)
            length = std::max(length, track.curve.GetDuration());
        for (const Book& book : m_books)
            if (book.rate > 0)
                length = std::max(length, static_cast<float>(state.tracks[book.track].sprites.size()) / book.rate);
        return length;
    }

    // Pictures without a rate spread over the whole state.
    void FinishBook(State& state, const Book& book) {
        // The curve rises from 0 to the number of pictures: 4 sprites at rate 8 take it from 0 to
        // 4 in half a second. Without any duration only a single picture makes sense, and it gets
        // the constant 0.
        AnimationData::Track& track = state.tracks[book.track];
        const auto count = static_cast<float>(track.sprites.size());
        const float duration = book.rate > 0 ? count / book.rate : state.length;
        if (duration > 0)
            track.curve = Curve({{0, 0}, {duration, count}}, state.loop ? Curve::Wrap::Loop : Curve::Wrap::Clamp);
        else if (count > 1)
            Fail("several sprites need a rate, or a state with a length");
        else
            track.curve = Curve(0);
    }

    std::vector<AnimationData::Condition> ReadConditions(std::string_view text) {
        std::vector<AnimationData::Condition> conditions;
        for (const std::string_view condition : Split(text, ","))
            conditions.push_back(ReadCondition(condition));
        return conditions;
    }

    // Accepts a name alone, or a name, one of = != < > and a value. "speed<=2" fails, because "=2"
    // is left as the value and is no number.
    AnimationData::Condition ReadCondition(std::string_view text) {
        const size_t sign = text.find_first_of("=!<>");
        const std::string_view name = Trim(text.substr(0, sign));
        if (name.empty())
            Fail(Quote(text) + " is no condition");
        // A name alone asks for the value 1. If nothing has introduced the parameter yet, it
        // becomes a trigger.
        if (sign == text.npos) {
            const auto* known = m_data->FindParameter(name);
            return {AddParameter(name, known ? known->kind : ParameterKind::Trigger), Compare::Equal, 1};
        }
        const bool different = text.substr(sign).starts_with("!=");
        const std::string_view value = Trim(text.substr(sign + (different ? 2 : 1)));
        const Compare compare = different           ? Compare::Different
                                : text[sign] == '<' ? Compare::Less
                                : text[sign] == '>' ? Compare::Greater
                                                    : Compare::Equal;
        if (value == "true" || value == "false")
            return {AddParameter(name, ParameterKind::Bool), compare, value == "true" ? 1.f : 0.f};
        const float number = ToNumber(value);
        const auto* known = m_data->FindParameter(name);
        // A known parameter decides by its kind, so a declared Float may be compared with 1. For a
        // new one the dot decides: "speed>1.5" makes a Float, "count>1" an Int.
        const bool whole = known ? known->kind == ParameterKind::Int : value.find('.') == value.npos;
        return {AddParameter(name, whole ? ParameterKind::Int : ParameterKind::Float), compare, number};
    }

    // The first mention fixes the kind, and a later one of another kind fails. New parameters
    // start at 0. Conditions hold the index because the vector may move its elements as it grows.
    size_t AddParameter(std::string_view name, ParameterKind kind) {
        if (const auto* known = m_data->FindParameter(name)) {
            if (known->kind != kind)
                Fail(Quote(name) + " is compared with different kinds of values");
            return static_cast<size_t>(known - m_data->parameters.data());
        }
        m_data->parameters.push_back({std::string(name), kind, 0});
        return m_data->parameters.size() - 1;
    }

    // The element's name is looked up as a type and its attributes as fields of that type, so a
    // behaviour that Type::Find knows needs no code here.
    static std::unique_ptr<StateBehaviour> ReadBehaviour(const pugi::xml_node& node) {
        const Type* type = Type::Find(node.name());
        auto behaviour = type ? type->Create<StateBehaviour>() : nullptr;
        if (!behaviour)
            Fail("<State> knows no <" + std::string(node.name()) + ">");
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const Field* field = type->FindField(attribute.name());
            if (!field)
                FailUnknown(attribute, node);
            if (!field->SetText(*behaviour, attribute.value()))
                Fail(Quote(attribute.value()) + " does not fit " + attribute.name());
        }
        return behaviour;
    }

    void ResolveTransitions() {
        for (State& state : m_data->states)
            for (auto& transition : state.transitions) {
                transition.state = m_data->FindState(transition.target);
                if (transition.state < 0)
                    Fail("state " + Quote(state.name) + " goes to " + Quote(transition.target) + ", which isn't there");
            }
    }

    std::string_view m_xml;
    // Offset in the text of what is being read. Set it before any step that may fail, or the
    // message names an earlier line.
    ptrdiff_t m_place = 0;
    std::unique_ptr<AnimationData> m_data = std::make_unique<AnimationData>();
    Ease m_ease = Ease::Linear;
    Ease m_stateEase = Ease::Linear;
    std::vector<Book> m_books;
};

}  // namespace

// The first state of that name, or -1, which ResolveTransitions takes as an error.
int AnimationData::FindState(std::string_view name) const {
    for (size_t i = 0; i < states.size(); ++i)
        if (states[i].name == name)
            return static_cast<int>(i);
    return -1;
}

// The pointer leads into `parameters` and holds only until another one is added.
const AnimationData::Parameter* AnimationData::FindParameter(std::string_view name) const {
    for (const Parameter& parameter : parameters)
        if (parameter.name == name)
            return &parameter;
    return nullptr;
}

// Never returns null. `problem` is written only on failure, so callers pass it in empty and look
// whether it still is. What was read before the failure is dropped.
std::unique_ptr<AnimationData> AnimationData::Parse(std::string_view xml, std::string& problem) {
    AnimationReader reader(xml);
    try {
        return reader.Read();
    } catch (const std::runtime_error& error) {
        problem = "line " + std::to_string(reader.GetLine()) + ": " + error.what();
        return std::make_unique<AnimationData>();
    }
}

// A folder that doesn't exist is skipped silently. Subfolders are searched too, but only the file
// name counts: "menu/open.xml" becomes "open".
void AnimationData::AddFolder(const std::string& folder) {
    std::error_code failure;
    if (!fs::exists(folder, failure))
        return;
    for (const auto& entry : fs::recursive_directory_iterator(folder, failure))
        if (entry.path().extension() == ".xml")
            Files()[entry.path().stem().string()] = {entry.path(), nullptr};
    if (failure)
        Log::Warning("Cannot read the animations in " + folder + ": " + failure.message());
}

const AnimationData* AnimationData::Find(std::string_view name) {
    const auto file = Files().find(name);
    if (file == Files().end()) {
        Log::Warning("There is no animation \"" + std::string(name) + "\".");
        return nullptr;
    }
    // A file that fails is kept as an empty animation, so it is parsed and its error logged only
    // once. The table keeps ownership; callers only borrow the pointer.
    if (!file->second.data) {
        std::string problem;
        file->second.data = Parse(ReadFileBytes(file->second.path).value_or(""), problem);
        if (!problem.empty())
            Log::Error(file->second.path.string() + ", " + problem);
    }
    return file->second.data.get();
}

// In alphabetical order, as the map keeps them, and without parsing anything.
std::vector<std::string> AnimationData::GetNames() {
    std::vector<std::string> names;
    for (const auto& [name, file] : Files())
        names.push_back(name);
    return names;
}

}  // namespace wendlow
