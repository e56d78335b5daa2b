#include "Skills.h"

#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "framework/messages/MessageType.h"
#include "protocol/SkillData.h"

namespace fs = std::filesystem;

namespace {

using Node = std::shared_ptr<Msg::BTSkillNodeData>;
using Type = Msg::EBTSkillNodeType;

// A word of assets/skills/README.md, with its kind of node and the fields that the words after it fill in.
struct Word {
    std::string_view name;
    Type type;
    std::string_view record;  // the node's field that holds the record with these fields
    std::string_view fields;
};
constexpr Word kWords[]{
    {"sequence", Type::Sequence},
    {"first", Type::Selector},
    {"together", Type::ParallelSequence},
    {"race", Type::ParallelSelector},
    {"random", Type::WeightRandomSelector},
    {"is-crit", Type::IsCrit},
    {"is-at-self", Type::IsSelfAsTarget},
    {"is-countered", Type::IsCounterAtk},
    {"is-at-player", Type::IsTargetAsPlayer},
    {"is-splash", Type::IsAdditionalDamage, "ConditionalIsAdditionalDamageData", "ActorType"},
    {"every", Type::DecoratorTimer, "DecoratorTimer", "Interval"},
    {"after", Type::DecoratorDelay, "DecoratorDelay", "Delay"},
    {"try", Type::DecoratorAlwaySucceed},
    {"when-hit", Type::DecoratorIsHited, "DrtIsHited", "ActorType"},
    {"when-result", Type::DrtIsEqualClearObjResult, "DrtIsEqualClearObjResult", "Result"},
    {"log", Type::ActionLog, "ActionLog", "LogContent"},
    {"wait", Type::ActionWait, "ActionWait", "WaitTime"},
    {"wait-about", Type::ActionWaitRandom, "ActionWaitRandom", "MinTime MaxTime"},
    {"pose", Type::ActionPlayAnimation, "ActionPlayAnimation", "ActorType Animation IsAdditionalDamage"},
    {"effect", Type::ActionPlayEffect, "ActionPlayEffect", "ActorType MEffect Duration OffsetX OffsetY"},
    {"lift", Type::ActionUnitCloseup, "ActionUnitCloseup", "ActorType CloseupPos OffsetX OffsetY"},
    {"camera", Type::ActionCameraCloseup, "ActionCameraCloseup", "CameraActionID"},
    {"move", Type::ActionUnitMovement, "ActionUnitMovement", "ActorType MoveDisX MoveDisY Duration"},
    {"return", Type::ActionResetUnit, "ActionResetUnit", "Duration"},
    {"camera-back", Type::ActionResetCamera, "ActionResetCamera", "Duration"},
    {"deaths", Type::ActionCheckUnitDead},
    {"counter", Type::ActionConnectExSkill, "ActionConnectExSkill", ""},
    {"object", Type::ActionSceneObjCloseup, "ActionSceneObjCloseup", "PrefabName CloseupPos OffsetX OffsetY"},
    {"effect-at", Type::ActionPlayEffectEx, "ActionPlayEffectEx", "CloseupPos EffectName Duration OffsetX OffsetY"},
    {"sound", Type::ActionPlaySound, "ActionPlaySound", "AudioID"},
    {"spread", Type::ActionUnitCloseupOffset, "ActionUnitCloseupOffset", "OffsetX0 OffsetX1 OffsetX2"},
};
constexpr std::string_view kActors[]{"nobody", "self", "target", "all", "bearer"};

bool IsDecorator(Type type) { return type >= Type::DecoratorTimer && type < Type::ActionLog; }

std::vector<std::string> Split(const std::string& text, char end = ' ') {
    std::istringstream in(text);
    std::vector<std::string> words;
    for (std::string word; std::getline(in, word, end);)
        if (!word.empty()) words.push_back(word);
    return words;
}

struct Line {
    std::string place;  // file and line, like "skills/1010.txt:12"
    std::vector<std::string> words;
    std::vector<Line> below;
};

// Reads the lines of a file. Indented lines belong to the line above them.
std::vector<Line> ReadLines(const fs::path& path) {
    Line top;
    std::vector<std::pair<size_t, Line*>> open{{0, &top}};
    std::istringstream in(ReadWhole(path));
    int number = 0;
    for (std::string text; std::getline(in, text);) {
        ++number;
        text = text.substr(0, text.find("//"));
        const size_t indent = text.find_first_not_of(' ');
        if (indent == text.npos) continue;
        while (open.size() > 1 && open.back().first > indent) open.pop_back();
        Line& line = open.back().second->below.emplace_back();
        line = {"skills/" + path.filename().string() + ":" + std::to_string(number), Split(text), {}};
        open.emplace_back(indent + 1, &line);
    }
    return std::move(top.below);
}

class Reader {
public:
    explicit Reader(const fs::path& assets) {
        for (const auto& row : nlohmann::json::parse(ReadWhole(assets / "tables/AudioBase.json")))
            mSounds[row["Name"]] = row["ID"];
    }

    void Define(const Line& line) {
        std::string name = line.words[0];
        name.pop_back();
        mPatterns[name] = line;
    }

    Node Read(const Line& line) const {
        const std::string& name = line.words[0];
        if (const auto pattern = mPatterns.find(name); pattern != mPatterns.end())
            return ReadSequence(Filled(pattern->second, line), line);
        const auto* word = std::ranges::find(kWords, name, &Word::name);
        if (word == std::end(kWords)) throw std::runtime_error(line.place + ": nothing is called \"" + name + "\"");
        auto node = std::make_shared<Msg::BTSkillNodeData>();
        node->NodeType = word->type;
        size_t used = 1;
        if (!word->record.empty()) Fill(*node, *word, line, used);
        if (IsDecorator(word->type)) {
            Line child{line.place, {line.words.begin() + static_cast<long>(used), line.words.end()}, line.below};
            node->ChildNodes.push_back(child.words.empty() ? ReadSequence(line.below, line) : Read(child));
        } else {
            if (used < line.words.size()) throw std::runtime_error(line.place + ": too much: " + line.words[used]);
            for (const Line& child : line.below) node->ChildNodes.push_back(Read(child));
        }
        return node;
    }

    // Reads lines into one node; several of them play one after the other.
    Node ReadSequence(const std::vector<Line>& lines, const Line& owner) const {
        if (lines.empty()) throw std::runtime_error(owner.place + ": something must follow");
        if (lines.size() == 1) return Read(lines[0]);
        auto node = std::make_shared<Msg::BTSkillNodeData>();
        for (const Line& line : lines) node->ChildNodes.push_back(Read(line));
        return node;
    }

private:
    // Returns a pattern's lines, filled with the words of its use: "stroke: effect sound=hit_slash" takes one or two.
    static std::vector<Line> Filled(const Line& pattern, const Line& use) {
        std::map<std::string, std::string> values;
        for (size_t index = 1; index < pattern.words.size(); ++index) {
            const std::string& parameter = pattern.words[index];
            const size_t end = std::min(parameter.find('='), parameter.size());
            if (index >= use.words.size() && end == parameter.size())
                throw std::runtime_error(use.place + ": what is its " + parameter + "?");
            values["$" + parameter.substr(0, end)] =
                index < use.words.size() ? use.words[index] : parameter.substr(end + 1);
        }
        if (use.words.size() > pattern.words.size()) throw std::runtime_error(use.place + ": too much for a pattern");
        std::vector<Line> lines = pattern.below;
        for (Line& line : lines) Replace(line, values, use.place);
        return lines;
    }
    static void Replace(Line& line, const std::map<std::string, std::string>& values, const std::string& place) {
        for (std::string& word : line.words)
            if (const auto value = values.find(word); value != values.end()) word = value->second;
        line.place = place;
        for (Line& below : line.below) Replace(below, values, place);
    }

    void Fill(Msg::BTSkillNodeData& node, const Word& word, const Line& line, size_t& used) const {
        const Msg::Field* holder = Msg::BTSkillNodeData::kType.Find(word.record);
        const auto record = holder->messages->type.Make();
        Msg::WriteField(node, word.record, record);
        std::vector<std::shared_ptr<Msg::Message>> effects;  // an effect for each skin, with the same measures
        for (const std::string& field : Split(std::string(word.fields))) {
            const bool mayLack = used > 1 && used >= line.words.size();
            if (mayLack || (IsDecorator(word.type) && used >= line.words.size())) break;
            if (used >= line.words.size()) throw std::runtime_error(line.place + ": what is its " + field + "?");
            const std::string& value = line.words[used++];
            if (field == "MEffect") {
                for (const std::string& name : Split(value, '|')) {
                    effects.push_back(std::make_shared<Msg::EffectData>());
                    Msg::WriteField(*effects.back(), "EffectName", name);
                    Msg::WriteField(*record, field, effects.back(), effects.size() - 1);
                }
            } else if (effects.empty()) {
                Set(*record, field, value, line);
            } else {
                for (const auto& effect : effects) Set(*effect, field, value, line);
            }
        }
    }

    void Set(Msg::Message& record, const std::string& field, const std::string& value, const Line& line) const {
        if (field == "ActorType") return SetActor(record, value, line);
        if (record.GetType().Find(field)->kind == Msg::FieldKind::String) {
            Msg::WriteField(record, field, value);
            return;
        }
        if (const auto sound = mSounds.find(value); field == "AudioID" && sound != mSounds.end()) {
            Msg::WriteField(record, field, static_cast<int64_t>(sound->second));
            return;
        }
        size_t end = 0;
        int64_t number = 0;
        try {
            number = std::stoll(value, &end);
        } catch (const std::logic_error&) {
        }
        if (end != value.size()) throw std::runtime_error(line.place + ": no " + field + ": " + value);
        Msg::WriteField(record, field, number);
    }

    // Sets a node's actor: "target2" is the second target.
    static void SetActor(Msg::Message& record, std::string actor, const Line& line) {
        int64_t index = 0;
        if (actor.size() > 1 && std::isdigit(actor.back())) {
            index = actor.back() - '1';
            actor.pop_back();
        }
        const auto* known = std::ranges::find(kActors, actor);
        if (known == std::end(kActors)) throw std::runtime_error(line.place + ": nobody is called " + actor);
        Msg::WriteField(record, "ActorType", static_cast<int64_t>(known - kActors));
        if (index) Msg::WriteField(record, "TargetIndex", index);
    }

    std::map<std::string, Line> mPatterns;
    std::map<std::string, int> mSounds;  // rows of AudioBase, by their names
};

}  // namespace

std::map<int, std::string> ReadSkills(const fs::path& assets) {
    std::vector<Line> skills;
    std::map<int, std::string> files;
    if (!fs::is_directory(assets / "skills")) return files;
    Reader reader(assets);
    std::set<fs::path> sources;
    for (const auto& entry : fs::directory_iterator(assets / "skills"))
        if (entry.path().extension() == ".txt") sources.insert(entry.path());
    for (const fs::path& source : sources)
        for (const Line& line : ReadLines(source)) {
            if (std::isdigit(line.words[0][0]))
                skills.push_back(line);
            else if (line.words[0].ends_with(':'))
                reader.Define(line);
            else
                throw std::runtime_error(line.place + ": neither a skill's number nor a pattern");
        }
    for (Line& line : skills) {
        const int id = std::stoi(line.words[0]);
        line.words.erase(line.words.begin());
        Msg::BTSkillData skill;
        skill.SkillID = id;
        skill.RootNodeData = line.words.empty() ? reader.ReadSequence(line.below, line) : reader.Read(line);
        if (files.contains(id)) throw std::runtime_error(line.place + ": told twice: " + std::to_string(id));
        skill.WriteTo(files[id]);
    }
    return files;
}
