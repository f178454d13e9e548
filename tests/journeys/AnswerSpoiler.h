#pragma once

#include "sample/server/Json.h"

#include <functional>
#include <map>
#include <optional>
#include <set>

struct Journey;

// Checks that the game survives wrong answers of the server. While a journey plays, this class forks the process at
// each new kind of answer. The copy gets an answer with wrong fields ("spoiled"). It must then return to the lobby ("go
// home") and show the server's balance. The journey itself continues with the correct answer.
//
//     SPOIL='*' ./test 'ShopJourney*'                     spoils every field that no earlier run has spoiled
//     SPOIL='mobileShopFacade.*,currencyFacade.*' ./test 'ShopJourney*'
//                                                         only spoils the answers to these calls
//     SPOIL='mobileShopFacade.doPurchase 305.balance null' ./test 'ShopJourney.ACoinPackage'
//                                                         spoils one field in one way, without a copy
//
// A copy gets many wrong fields at once. If the game reports an error, they are tried again in smaller groups. For each
// wrong field, there is a file in build/spoiled/, which is empty if the copy succeeded.
class AnswerSpoiler {
public:
    // `what` is the value of SPOIL. If it is "", nothing is spoiled until tryAFew() is called.
    AnswerSpoiler(Journey& journey, std::string what);

    // Spoils fields at random. `chance` is the probability for each field.
    void tryAFew(uint64_t seed, double chance);
    // Must be called with each answer of the server. In a copy, it returns with a spoiled `body`.
    void onAnswer(const std::string& call, std::string& body);
    // Must be called with each file that the server publishes. If an answer contains the file's address, the file is
    // spoiled, too.
    void onPublished(const std::string& address, const std::string& name, const sample::Json& content);

    // Returns whether this process is a copy that has got a spoiled answer. It goes home at once, or after
    // SPOIL_GOES_ON milliseconds, and then ends.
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
    enum Fate { Unnoticed, GotPast, Failed, IsCopy };

    // Collects all the ways in which an answer can be wrong, each kind of field once.
    void collect(const sample::Json& json, const std::string& name, const Place& place);
    void collectField(const sample::Json& value, const std::string& name, const Place& place);
    void add(const std::string& name, const Place& place, std::function<void(sample::Json& answer)> make);
    // Returns whether SPOIL names a single wrong field.
    bool isOne() const { return _chance == 1 && !_what.ends_with('*'); }
    bool isWanted(const std::string& name);

    // These functions fork the process. They return true in the copy, and false in the journey itself.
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
    // Set by SPOIL_TOGETHER, to save time: a group of up to this many wrong fields passes if the game reported errors
    // but reached the lobby.
    size_t _together = std::getenv("SPOIL_TOGETHER") ? std::stoul(std::getenv("SPOIL_TOGETHER")) : 1;
    uint64_t _seed = 0;
    double _chance = 1, _left = std::getenv("SPOIL_GOES_ON") ? std::stod(std::getenv("SPOIL_GOES_ON")) : 0;
    bool _goesHome = false, _isNoticed = false, _isGotPast = false;
    // The ways to spoil the current answer.
    Faults _faults;
    // Whether the journey can return to the lobby from here after a correct answer. Not set until this has been tried.
    std::optional<bool> _leadsHome;
};
