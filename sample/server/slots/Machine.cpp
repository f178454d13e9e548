/*
 * Turns the table of slot machines into objects that hold symbols, paylines and reel strips, and
 * looks up symbols and payouts in them. Each row may borrow columns from an earlier one, and its
 * constructor then checks it and fills in what it leaves out. Symbols must be read first, because
 * strips and grids refer to them by index. An error in a row stops the reading, with the machine's
 * key in the message.
 */
#include "sample/server/slots/Machine.h"

namespace sample {

// JSON keys are strings, so "3" becomes 3. A symbol without this key gets an empty map.
template <class T> static std::map<int, T> byCount(const Json& symbol, const char* key)
{
    std::map<int, T> values;
    for (auto& [count, value] : symbol.value(key, std::map<std::string, T>()))
        values[std::stoi(count)] = value;
    return values;
}

// Returns the paylines of machines that don't define their own. Each digit is the row on one reel, from 0 at the top to
// 2 at the bottom. Other numbers of rows and reels use scaled and repeated digits.
static std::vector<std::vector<int>> usualLines(int reels, int rows)
{
    static const std::vector<std::string> three{"111", "000", "222", "012", "210"},
        five{"11111", "00000", "22222", "01210", "21012", "00100", "22122", "12221", "10001", "01110", "21112", "01010",
            "21212", "11011", "11211", "10101", "12121", "00122", "22100", "01222"};
    std::vector<std::vector<int>> lines;
    for (auto& digits : reels <= 3 ? three : five) {
        std::vector<int> line;
        // With five rows, the digits 0, 1 and 2 become the rows 0, 2 and 4. A sixth reel uses the
        // first digit again.
        for (int reel = 0; reel < reels; ++reel)
            line.push_back((digits[size_t(reel) % digits.size()] - '0') * (rows - 1) / 2);
        // With few rows, different digits can give the same line: with two rows, both 0 and 1
        // become row 0. A line that occurs twice would pay twice and lower the value of a line
        // bet.
        if (std::find(lines.begin(), lines.end(), line) == lines.end())
            lines.push_back(line);
    }
    return lines;
}

std::shared_ptr<const std::vector<Machine>> Machine::readAll(const std::filesystem::path& table)
{
    auto all = std::make_shared<std::vector<Machine>>();
    std::string where = table.string();
    try {
        for (auto& row : Json::parse(readFile(table))) {
            where = table.string() + ", machine " + row.value("key", "without a key");
            auto others = row.value("alsoKeys", std::vector<std::string>());
            row.erase("alsoKeys");
            if (std::string like = row.value("like", ""); !like.empty()) {
                auto model = std::ranges::find(*all, like, &Machine::key);
                if (model == all->end())
                    throw std::invalid_argument(
                        "\"like\" names the machine " + like + ", but no earlier row has this key");
                // Only fills in columns that the row lacks, so its own values win over those of
                // its model.
                for (auto* column : {"template", "reels", "rows", "symbols"})
                    row.emplace(column, model->row[column]);
            }
            all->emplace_back(row, int(all->size()) + 1);
            // Each twin copies the machine before it, so the ids go on without gaps: a machine in
            // room 5 with two more keys takes rooms 5 to 7, and the next row gets 8. Twins also
            // share its strips, which are not mixed again for their own keys.
            for (auto& key : others) {
                Machine twin = all->back();
                twin.key = key;
                twin.roomId += 1;
                twin.row.update({{"key", key}, {"title", key}, {"inLobby", false}});
                all->push_back(std::move(twin));
            }
        }
    } catch (const Refusal& refusal) {
        throw std::runtime_error(where + ": " + refusal.message);
    } catch (const std::exception& error) {
        throw std::runtime_error(where + ": " + error.what());
    }
    return all;
}

// `key`, `reels` and `rows` are read from the member `row`, so it must stay declared before them
// in the class.
Machine::Machine(Json machine, int roomId)
    : row(std::move(machine)), roomId(roomId), key(row.at("key")), reels(row.at("reels")), rows(row.at("rows"))
{
    for (auto& symbol : row.at("symbols")) {
        std::string kind = symbol.value("kind", "regular");
        symbols.push_back(
            {symbol.at("name"), kind == "wild", kind == "scatter", kind == "blank", symbol.value("multiplier", 1.),
                byCount<double>(symbol, "pays"), byCount<int>(symbol, "freeSpins"), symbol.value("respins", false)});
    }
    lines = row.value("lines", usualLines(reels, rows));
    for (auto& line : lines)
        if (int(line.size()) != reels || std::ranges::any_of(line, [&](int at) { return at < 0 || at >= rows; }))
            throw std::invalid_argument("each payline needs one of the machine's rows for each reel");

    for (auto& [name, set] : row.value("strips", std::map<std::string, std::vector<std::vector<std::string>>>())) {
        if (int(set.size()) != reels || std::ranges::any_of(set, &std::vector<std::string>::empty))
            throw std::invalid_argument("the strips " + name + " need at least one symbol for each reel");
        for (auto& names : set) {
            auto& strip = strips[name].emplace_back();
            for (auto& symbol : names)
                strip.push_back(symbolNamed(symbol));
        }
    }
    // Sets from the table are kept, and only missing ones are added. The main game must come
    // first, because the other sets copy it.
    strips.try_emplace("MainGame", mixStrips());
    strips.try_emplace("FreeSpins", strips["MainGame"]);
    if (row.value("mixedStrips", false))
        for (auto* set : {"MainGameSetA", "MainGameSetB", "FreeSpinsSetA", "FreeSpinsSetB"})
            strips.try_emplace(set, strips["MainGame"]);
    // Each reel of a classic machine takes its strip from one of several sets. Here, all reels use set A.
    if (row.value("template", "") == "classic") {
        strips.try_emplace("SetA", strips["MainGame"]);
        Json& state = row["roomState"];
        // Values that the table gives for the room's state are kept. With three reels, the default
        // order is "AAA".
        state.emplace("$", "95");
        state.emplace("roomStateSwappableReelsData", wire("yKVJ", {{"reelsOrder", std::string(size_t(reels), 'A')}}));
    }
}

// Mixes a strip for each reel, on which each symbol is as frequent as its weight. The order is the same at every start.
Machine::Grid Machine::mixStrips() const
{
    // The key is the only seed, so a machine with a new key gets other strips. Adding a symbol or
    // changing a weight also changes the mix.
    std::seed_seq seed(key.begin(), key.end());
    std::mt19937_64 chance(seed);
    Grid mixed{size_t(reels)};
    for (int reel = 0; reel < reels; ++reel) {
        auto& strip = mixed[size_t(reel)];
        // Scatters and blanks are inserted last and at equal distances, so that two of the same kind are never next to
        // each other.
        for (bool rare : {false, true})
            for (int place = 0; place < int(symbols.size()); ++place) {
                const Json& symbol = row["symbols"][size_t(place)];
                // A symbol that doesn't list its reels is on all of them.
                auto on = symbol.value("reels", std::vector{reel});
                if (rare != (symbols[size_t(place)].isScatter || symbols[size_t(place)].isBlank)
                    || std::find(on.begin(), on.end(), reel) == on.end())
                    continue;
                size_t weight = symbol.value("weight", 1u), start = chance() % (strip.size() + 1);
                for (size_t i = 0, before = strip.size(); i < weight; ++i) {
                    // The last `i` makes room for the copies already inserted. With weight 2, 10
                    // symbols so far and a start of 3, the copies go to 3 and 3 + 5 + 1 = 9, with
                    // five symbols between them. Places beyond the end continue at the top.
                    size_t at = rare ? start + i * before / weight + i : chance();
                    strip.insert(strip.begin() + ptrdiff_t(at % (strip.size() + 1)), place);
                }
            }
        if (strip.empty())
            throw std::invalid_argument("a reel has no symbol");
    }
    return mixed;
}

int Machine::symbolNamed(const std::string& name) const
{
    auto at = std::ranges::find(symbols, name, &Symbol::name);
    if (at == symbols.end())
        throw Refusal{"The machine " + key + " has no symbol " + name + "."};
    return int(at - symbols.begin());
}

Json Machine::namesOf(const std::vector<int>& places) const
{
    Json names = Json::array();
    for (int place : places)
        names.push_back(symbols[size_t(place)].name);
    return names;
}

double Machine::payFactor(int symbol, int count) const
{
    auto& pays = symbols[size_t(symbol)].pays;
    // The table counts in line bets, and the total bet is spread over all lines: a pay of 100 on
    // 20 lines is 5 times the total bet. A count that isn't listed pays nothing.
    return pays.contains(count) ? pays.at(count) / double(lines.size()) : 0;
}

bool Machine::hasFreeSpins() const
{
    // The flag in the row is for machines whose free spins come from a feature instead of from a
    // number of symbols.
    return row.value("freeSpins", false)
        || std::ranges::any_of(symbols, [](auto& symbol) { return !symbol.freeSpins.empty(); });
}

} // namespace sample
