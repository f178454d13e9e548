#pragma once

#include "sample/server/Json.h"

#include <functional>
#include <map>
#include <optional>
#include <set>

struct Journey;

// Spoils single fields of the answers that a journey gets. The journey's own steps lead to each kind of answer; there
// the process forks, and the copy gets the spoiled answer and has to find home with the server's balance, while the
// journey itself goes on with the good one.
//
//     SPOIL='*' ./test 'ShopJourney*'                     every field in every way that no journey has tried yet
//     SPOIL='mobileShopFacade.*,currencyFacade.*' ./test 'ShopJourney*'
//                                                         those of them whose names begin so
//     SPOIL='mobileShopFacade.doPurchase 305.balance null' ./test 'ShopJourney.ACoinPackage'
//                                                         that one, without a copy
//
// One copy tries many faults, as long as none of them shows. How a fault went stands in a file of its name in
// build/spoiled/, which is empty when all went well.
class AnswerSpoiler {
public:
    // "" spoils nothing by itself.
    AnswerSpoiler(Journey& journey, std::string what);

    // Chosen by that chance, instead of all.
    void tryAFew(uint64_t seed, double chance);
    // An answer comes by. In a copy it is spoiled when this returns.
    void meet(const std::string& call, std::string& body);
    // What an answer says by the address of a file counts as a part of it.
    void onPublished(const std::string& address, const std::string& name, const sample::Json& content);

    // Whether this process lives with a spoiled answer. From then on it only goes home, and ends there; with
    // SPOIL_GOES_ON, the journey first goes on for so many milliseconds, as far as it can.
    bool hasSpoiled() const { return !_case.empty(); }
    void onTimePassed(double milliseconds);
    void goHome();
    bool goesHome() const { return _goesHome; }
    void onComplaint(const std::string& text, bool isUncaught);
    [[noreturn]] void end(const std::string& failure);

    int tried = 0;

private:
    using Place = sample::Json::json_pointer;
    struct Fault {
        std::string name;
        Place place;
        std::function<void(sample::Json& answer)> make;
    };
    using Faults = std::vector<Fault>;
    enum Fate { Unnoticed, GotPast, Ill, IsCopy };

    // All that can be wrong in it, each kind of field once.
    void collect(const sample::Json& json, const std::string& name, const Place& place);
    void collectField(const sample::Json& value, const std::string& name, const Place& place);
    void add(const std::string& name, const Place& place, std::function<void(sample::Json& answer)> make);
    // What was asked for is a single fault.
    bool isOne() const { return _chance == 1 && !_what.ends_with('*'); }
    bool isWanted(const std::string& name);

    // They answer true in a copy.
    bool tryAll(const std::string& call, sample::Json& answer);
    bool tryTogether(const std::string& call, sample::Json& answer, const Faults& faults);
    void leaveOutUnreadable(const std::string& call, const sample::Json& answer);
    std::vector<Faults> groups() const;
    Fate tryInACopy(const std::string& name);
    void comeBack();
    void reachHome();
    void touchAWayOut(int tries);

    Journey& _journey;
    std::string _what, _case, _failure;
    std::set<std::string> _known;
    std::map<std::string, std::pair<std::string, sample::Json>> _files;
    // A group of so many may be got past as one: SPOIL_TOGETHER, for a quick look.
    size_t _together = std::getenv("SPOIL_TOGETHER") ? std::stoul(std::getenv("SPOIL_TOGETHER")) : 1;
    uint64_t _seed = 0;
    double _chance = 1, _left = std::getenv("SPOIL_GOES_ON") ? std::stod(std::getenv("SPOIL_GOES_ON")) : 0;
    bool _goesHome = false, _isNoticed = false, _isGotPast = false;
    // Of the answer that is looked at.
    Faults _faults;
    // Whether the journey finds the way home after a good one, if that is known.
    std::optional<bool> _leadsHome;
};
