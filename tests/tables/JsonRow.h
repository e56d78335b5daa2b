/*
 * Builds a JSON object from the columns that a row reports, in the order in which they come. A
 * stack of pointers tells which object or list is being filled: records, lists and elements push
 * themselves, the column calls write into the top one, and an empty stack means the row itself.
 * One instance serves one row, since nothing empties mRow again.
 */
#pragma once
#include <nlohmann/json.hpp>
#include <random>

#include "tables/ColumnVisitor.h"

// Turns the columns of any row into JSON. With a random generator, it first fills them with random values, among them
// the lowest and highest of their type.
class JsonRow final : public QX_Table::ColumnVisitor {
public:
    explicit JsonRow(std::mt19937* chance = nullptr) : mChance(chance) {}
    nlohmann::ordered_json mRow = nlohmann::ordered_json::object();

    void Column(std::string_view name, int32_t& value) override {
        if (mChance) value = Number();
        Now()[std::string(name)] = value;
    }
    void Column(std::string_view name, float& value) override {
        // Dividing by 8 gives fractions that a float can hold exactly: 1 becomes 0.125.
        if (mChance) value = static_cast<float>(Number()) / 8;
        Now()[std::string(name)] = value;
    }
    void Column(std::string_view name, std::string& value) override {
        if (mChance) value = Text();
        Now()[std::string(name)] = value;
    }
    void Column(std::string_view name, std::vector<int32_t>& values) override {
        for (int left = mChance ? Pick(4) : 0; left > 0; --left) values.push_back(Number());
        Now()[std::string(name)] = values;
    }
    void Column(std::string_view name, std::vector<std::string>& values) override {
        for (int left = mChance ? Pick(4) : 0; left > 0; --left) values.push_back(Text());
        Now()[std::string(name)] = values;
    }

protected:
    void BeginRecord(std::string_view name) override {
        auto& record = Now()[std::string(name)] = nlohmann::ordered_json::object();
        // The pointer stays valid while the record is open, because new keys go into the innermost
        // entry and not into its parent.
        mOpen.push_back(&record);
    }
    void EndRecord() override { mOpen.pop_back(); }
    size_t BeginList(std::string_view name, size_t size) override {
        if (mChance) size = Pick(4);
        auto& list = Now()[std::string(name)] = nlohmann::ordered_json::array();
        // All elements exist before the first one is opened, so the list does not grow and move
        // them while BeginElement's pointers are in use.
        for (size_t i = 0; i < size; ++i) list.push_back(nlohmann::ordered_json::object());
        mOpen.push_back(&list);
        return size;
    }
    // EndList takes off only the list's own entry, so each element needs an EndRecord as well.
    void BeginElement(size_t index) override { mOpen.push_back(&Now()[index]); }
    void EndList() override { mOpen.pop_back(); }

private:
    nlohmann::ordered_json& Now() { return mOpen.empty() ? mRow : *mOpen.back(); }
    int Pick(int count) { return static_cast<int>((*mChance)() % count); }
    int32_t Number() {
        static constexpr std::array<int32_t, 8> borders{0, 1, 127, 128, -1, 16384, INT32_MIN, INT32_MAX};
        return Pick(2) ? borders[Pick(borders.size())] : static_cast<int32_t>((*mChance)());
    }
    std::string Text() {
        static const std::array<std::string, 4> texts{"", "铁剑", "{0}/{1}", "101001-5000,2-100"};
        return texts[Pick(texts.size())];
    }

    std::mt19937* mChance;
    std::vector<nlohmann::ordered_json*> mOpen;
};
