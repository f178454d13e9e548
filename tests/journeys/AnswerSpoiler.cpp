/*
 * Checks that the player can still get back to the lobby after the server has sent wrong data.
 * onAnswer() takes a correct answer, collect() derives faults from its fields, and groups()
 * combines those that don't affect each other. For each group, tryInACopy() forks the running
 * journey: the copy continues with the spoiled answer, while the original waits for its exit
 * status and goes on with the correct one. In these functions, true means that this process now
 * carries the fault and must try no others. A copy finally goes through goHome() and leaves
 * through end(), whose exit code is the verdict. Files in a common folder divide the faults among
 * simultaneous journeys and hold the output of the copies.
 */
#include "tests/journeys/AnswerSpoiler.h"

#include "tests/journeys/Journey.h"

#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/display/Gpu.h"
#include "platform/log/Log.h"
#include "platform/log/LogWatcher.h"
#include "rpc/OrvixRPCResponse.h"
#include "rpc/serialization/JSONObject.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationSplashScreen.h"

#include <gtest/gtest-spi.h>

#include <cstring>
#include <fcntl.h>
#include <iostream>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

using sample::Json;
using View = ApplicationGameView;
namespace fs = std::filesystem;

// How many seconds a copy may take.
constexpr int kTimeLimit = 120;
constexpr auto kLogin = "mobileLobbyFacade.loginToApplication";
// Exit codes of a copy.
constexpr int kGotPast = 3, kFailed = 77;

// Without a selection the journey isn't prepared for copies, and onAnswer() leaves answers alone
// unless tryAFew() is called.
AnswerSpoiler::AnswerSpoiler(Journey& journey, std::string what) : _journey(journey), _what(std::move(what))
{
    if (!_what.empty())
        Journey::prepareForCopies();
}

// Chooses faults by chance instead of by name. The choice depends on the seed and the fault's
// name, so the same seed selects the same faults again.
void AnswerSpoiler::tryAFew(uint64_t seed, double chance)
{
    _seed = seed, _chance = chance;
    Journey::prepareForCopies();
}

// ---- What can be wrong ----

void AnswerSpoiler::add(const std::string& name, const Place& place, std::function<void(Json& answer)> make)
{
    // The name must be recorded first. isWanted() may create the fault's file, and asking it a
    // second time would find that file and take the fault for someone else's.
    if (_known.insert(name).second && isWanted(name))
        _faults.push_back({name, place, std::move(make)});
}

void AnswerSpoiler::collect(const Json& json, const std::string& name, const Place& place)
{
    auto isNumber = [](auto& text) { return text.find_first_not_of("-0123456789") == text.npos; };
    if (json.is_array())
        for (size_t i = 0; i < json.size(); ++i)
            collectField(json[i], name + "[]", place / i);
    if (!json.is_object())
        return;
    std::string outer = name;
    if (json.contains("$") && json["$"].is_string()) {
        // Starts the name afresh at each typed object, keeping only the call. With the call "x.y",
        // an object of type Pmko yields "x.y Pmko.id" wherever it lies in the answer, so its
        // fields aren't tried again at every depth.
        outer = name.substr(0, name.find(' ') + 1) + json["$"].get<std::string>();
        // Objects with a key, such as system parameters, are treated as different kinds.
        if (json.contains("key") && json["key"].is_string())
            outer += "(" + json["key"].get<std::string>() + ")";
    }
    // The outermost fields are the same for all calls.
    if (place.empty() && json.contains("success") && json.contains("data"))
        outer = "any";
    // Only "data" keeps the name of its call. Its neighbours become "any.success" and the like,
    // and are therefore tried with one call only.
    for (auto& [key, value] : json.items())
        collectField(
            value, (outer == "any" && key == "data" ? name : outer) + "." + (isNumber(key) ? "#" : key), place / key);
}

// Adds the faults of one field, then descends into it. The functions hold their place and value by
// copy, because they are applied later and to other copies of the answer.
void AnswerSpoiler::collectField(const Json& value, const std::string& name, const Place& place)
{
    auto set = [&](const char* way, const Json& other) {
        // A replacement that equals the correct value would be no fault.
        if (other != value)
            add(name + " " + way, place, [place, other](Json& answer) { answer[place] = other; });
    };
    add(name + " missing", place, [place](Json& answer) {
        auto& outer = answer[place.parent_pointer()];
        if (outer.is_array())
            outer.erase(std::stoul(place.back()));
        else
            outer.erase(place.back());
    });
    set("null", nullptr);
    if (name.ends_with(".$")) {
        // A type id that belongs to another class.
        set("other", "Pmko");
        set("unknown", "spoiled");
        // Sizes and other types aren't tried for a type id.
        return;
    }
    set("other", value.is_string() || value.is_structured() ? Json(12345) : Json("spoiled"));
    // Still a valid double, but far beyond the range of any integer type.
    if (value.is_number())
        set("huge", 1e300);
    if (value.is_string())
        set("huge", std::string(50'000, 'W'));
    if (value.is_array() && !value.empty())
        add(name + " huge", place, [place](Json& answer) {
            Json& list = answer[place];
            // Repeats the elements in turn: with 3 elements, the fourth is again the first. The
            // count is taken before the list grows, and each element is copied before push_back()
            // can move the list's storage.
            for (size_t i = 0, count = list.size(); list.size() < 1000; ++i)
                list.push_back(Json(list[i % count]));
        });
    collect(value, name, place);
}

// ---- The copies ----

static fs::path fileOf(std::string name)
{
    // Names contain characters such as slashes and colons, which would lead to other folders or
    // make awkward file names.
    for (char& letter : name)
        if (!std::isalnum(static_cast<unsigned char>(letter)) && !std::strchr(".$#[]()-_ ", letter))
            letter = '_';
    // The folder lies beside the program, so all journeys started from it share the files. The cut
    // at 200 letters stays below the usual limit of 255 bytes for a file name.
    return fs::read_symlink("/proc/self/exe").parent_path() / "spoiled" / (name.substr(0, 200) + ".txt");
}

bool AnswerSpoiler::isWanted(const std::string& name)
{
    // A chance of 0.01 selects the names whose hash falls below 10,000 out of 1,000,000. No files
    // are claimed here.
    if (_chance < 1)
        return double(std::hash<std::string>()(name + std::to_string(_seed)) % 1'000'000) < _chance * 1e6;
    if (isOne())
        return name == _what;
    std::stringstream beginnings(_what);
    bool isMeant = false;
    // The last character of each part is dropped, so "mobileLobbyFacade.*" stands for all names
    // that begin with "mobileLobbyFacade.". Commas separate several beginnings.
    for (std::string each; std::getline(beginnings, each, ',');)
        isMeant |= name.starts_with(each.substr(0, each.size() - 1));
    if (!isMeant)
        return false;
    // Journeys run at the same time. The one that creates the file tries this field.
    int file = open(fileOf(name).c_str(), O_CREAT | O_EXCL | O_WRONLY, 0644);
    // Only the existence of the file matters at this point. The copy opens it again for its
    // output.
    if (file >= 0)
        close(file);
    return file >= 0;
}

void AnswerSpoiler::onPublished(const std::string& address, const std::string& name, const Json& content)
{
    _files[address] = {name, content};
}

// Gets the body before the client does, and changes it only if this process is to continue with a
// fault.
void AnswerSpoiler::onAnswer(const std::string& endpoint, std::string& body)
{
    // When the player connects an account, the answer contains a complete login, so it is treated like one.
    std::string call = endpoint.find(".connectDevice") == endpoint.npos ? endpoint : kLogin;
    if (hasSpoiled() || (_what.empty() && _chance == 1))
        return;
    // Asks for no exceptions: text that isn't JSON gives a discarded value, which isn't an object
    // either.
    auto answer = Json::parse(body, nullptr, false);
    if (!answer.is_object())
        return;
    fs::create_directories(fileOf("").parent_path());
    // Loops over a copy of the map, because publishing a spoiled file can call onPublished(),
    // which changes the original.
    for (auto [address, file] : std::map(_files)) {
        size_t at = body.find(address);
        auto& [name, content] = file;
        // A file is tried when an answer mentions its address, before the client can have fetched
        // it from there. The spoiled content is then published anew and its address put into the
        // answer.
        if (at != body.npos && tryAll(name, content)) {
            body.replace(at, address.size(), _journey.game.publish(name, content));
            return;
        }
    }
    if (tryAll(call, answer))
        body = answer.dump();
}

bool AnswerSpoiler::tryAll(const std::string& call, Json& answer)
{
    _faults.clear();
    // Whether the lobby can be reached depends on the current place in the journey, so it has to
    // be found out again for each answer.
    _leadsHome = std::nullopt;
    collect(answer, call + " ", Place());
    if (_faults.empty())
        return false;
    // A single named fault is made in this process, without any copy.
    if (isOne()) {
        _case = _what;
        _faults[0].make(answer);
        return true;
    }
    size_t count = _faults.size();
    int before = tried;
    // Published files aren't RPC responses, so the parser used for this check says nothing about
    // them.
    if (call.find(".json") == call.npos)
        leaveOutUnreadable(call, answer);
    size_t readable = _faults.size();
    for (auto& group : groups())
        if (tryTogether(call, answer, group))
            return true;
    std::cout << "SPOILED: " << count << " faults of " << call << ", " << readable << " readable, in " << tried - before
              << " copies" << std::endl;
    return false;
}

// Removes all but one of the answers that the client can't even parse. It rejects them all in the same way.
void AnswerSpoiler::leaveOutUnreadable(const std::string& call, const Json& answer)
{
    // The memory is shared, so the parent sees what the child writes. It starts out as zeros: if
    // the child crashes or runs out of time, the remaining faults count as readable and are tried
    // in copies.
    auto* isUnreadable = static_cast<char*>(
        mmap(nullptr, _faults.size() + 1, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    // Output that is still buffered would be duplicated by the fork and could appear twice.
    std::fflush(nullptr);
    pid_t reader = fork();
    if (reader == 0) {
        // Setting _case prevents errors in this process from failing the journey.
        _case = call;
        logWatcher() = nullptr;
        LogSetup::replace(LogLevel::Off, {});
        alarm(kTimeLimit);
        for (size_t i = 0; i < _faults.size(); ++i) {
            Json spoiled = answer;
            _faults[i].make(spoiled);
            try {
                make<OrvixRPCResponse>()->parseJSON(nullptr, JSONObject::fromString(Text(spoiled.dump())));
            } catch (const std::exception&) {
                isUnreadable[i] = 1;
            }
        }
        // Leaves without running exit handlers and destructors, which belong to the parent.
        _exit(0);
    }
    int status = 0;
    waitpid(reader, &status, 0);
    // True if an unreadable answer of this call was already kept earlier in the journey. With the
    // marks 0, 1, 1, 0 and none kept so far, faults 0, 1 and 3 remain.
    bool isTried = !_known.insert(call + " unreadable").second;
    Faults readable;
    for (size_t i = 0; i < _faults.size(); ++i)
        if (!isUnreadable[i] || !std::exchange(isTried, true))
            readable.push_back(_faults[i]);
    munmap(isUnreadable, _faults.size() + 1);
    _faults = readable;
}

// Groups the wrong fields so that no two fields of a group affect each other.
std::vector<AnswerSpoiler::Faults> AnswerSpoiler::groups() const
{
    constexpr size_t kMost = 24;
    auto areApart = [](const Fault& one, const Fault& other) {
        // The slash at the end keeps "/data/1" from being taken for the beginning of "/data/10".
        // Faults of the same field have the same place and so always land in different groups.
        std::string a = one.place.to_string() + "/", b = other.place.to_string() + "/";
        // Removing an element from a list moves the others.
        if (one.name.ends_with("[] missing"))
            a = one.place.parent_pointer().to_string() + "/";
        if (other.name.ends_with("[] missing"))
            b = other.place.parent_pointer().to_string() + "/";
        return !a.starts_with(b) && !b.starts_with(a);
    };
    std::vector<Faults> all;
    for (auto& fault : _faults) {
        auto fits = [&](const Faults& group) {
            return group.size() < kMost
                && std::ranges::all_of(group, [&](auto& other) { return areApart(fault, other); });
        };
        // Puts each fault into the first group that has room and no conflict, and opens a new
        // group if there is none.
        auto group = std::ranges::find_if(all, fits);
        if (group == all.end())
            group = all.insert(all.end(), Faults());
        group->push_back(fault);
    }
    return all;
}

// Tries a group at once and halves it if something goes wrong, down to the single fault. A group
// of 24 needs one copy if all is well, and at most 47 if every part has to be split.
bool AnswerSpoiler::tryTogether(const std::string& call, Json& answer, const Faults& faults)
{
    // From some places, journeys can't return to the lobby even with correct answers. Delete the files, so that another
    // journey tries these fields.
    if (_leadsHome == false) {
        for (auto& fault : faults)
            fs::remove(fileOf(fault.name));
        return false;
    }
    auto& name = faults[0].name;
    Fate fate = tryInACopy(name);
    if (fate == IsCopy) {
        for (auto& fault : faults)
            fault.make(answer);
        return true;
    }
    // If the client complained, one fault may have hidden the others. Such a result is therefore
    // accepted only for groups of up to _together faults, and larger ones are split.
    if (fate == Unnoticed || (fate == GotPast && faults.size() <= _together))
        return false;
    if (faults.size() > 1) {
        auto middle = faults.begin() + std::ptrdiff_t(faults.size() / 2);
        // In a copy the first half returns true, which keeps the copy from trying the second half.
        return tryTogether(call, answer, {faults.begin(), middle}) || tryTogether(call, answer, {middle, faults.end()});
    }
    // Before a single fault is blamed, the correct answer is tried in the same way, once per
    // answer. If even that fails, the repeated call takes the branch at the top and releases the
    // fault's file.
    if (!_leadsHome) {
        std::string good = call + " as it is";
        fate = tryInACopy(good);
        if (fate == IsCopy)
            return true;
        fs::remove(fileOf(good));
        _leadsHome = fate != Failed;
        if (!*_leadsHome)
            return tryTogether(call, answer, faults);
    }
    // Faults chosen by chance fail the test. For a named selection, the file with the copy's
    // output is the only result.
    if (_chance < 1)
        ADD_FAILURE() << "the player can't return to the lobby after SPOIL='" << name << "': see " << fileOf(name);
    return false;
}

AnswerSpoiler::Fate AnswerSpoiler::tryInACopy(const std::string& name)
{
    fs::path file = fileOf(name);
    // Empty in the copy, while the original receives the exit status as waitpid() reports it.
    auto ending = _journey.copy();
    if (!ending) {
        _case = name;
        // Ends a copy that hangs. The original then sees a signal and notes it in the file.
        alarm(kTimeLimit);
        int log = open(file.c_str(), O_CREAT | O_WRONLY | O_TRUNC, 0644);
        dup2(log, STDOUT_FILENO);
        dup2(log, STDERR_FILENO);
        close(log);
        // Failures of the journey's own expectations don't matter in the copy.
        static testing::TestPartResultArray unheard;
        // Deliberately not deleted, since its destructor would bring back the previous reporter.
        // The results it writes to are static because they must last as long as the copy.
        new testing::ScopedFakeTestPartResultReporter(
            testing::ScopedFakeTestPartResultReporter::INTERCEPT_ALL_THREADS, &unheard);
        auto* test = testing::UnitTest::GetInstance()->current_test_info();
        // Begins the file with the command that repeats this case. For a group, it names the first
        // fault only.
        std::cout << "SPOIL='" << name << "' ./test '" << test->test_suite_name() << "." << test->name() << "'\n";
        return IsCopy;
    }
    int status = *ending;
    ++tried;
    if (status == 0 || (WIFEXITED(status) && WEXITSTATUS(status) == kGotPast)) {
        // Another test may have removed the file of the correct answer.
        std::error_code removed;
        // Empties the file but leaves it in place, so that other journeys still see the fault as
        // taken. What remains with content belongs to failures.
        fs::resize_file(file, 0, removed);
        return status == 0 ? Unnoticed : GotPast;
    }
    if (WIFSIGNALED(status))
        std::ofstream(file, std::ios::app) << "\nFAULT: " << strsignal(WTERMSIG(status)) << "\n";
    return Failed;
}

void AnswerSpoiler::onComplaint(const std::string& text, bool isUncaught)
{
    _isNoticed = true;
    // These places report their errors as uncaught, although the player can continue.
    for (auto* meant :
        {"###Room Initialization Error###", "#MOBILE_LOGIN_FLOW_FAILED#", "MobileApplicationLoginRequestTask::deliver(",
            "uncaught: Unknown FeatureViewType", "AbstractMiniGameTask::grant(", "ModuleAppendices::parse"})
        _isGotPast |= text.find(meant) != text.npos;
    // A known text excuses one uncaught error, either the one that contains it or the next one.
    // Only the first error that isn't excused is kept.
    if (isUncaught && !std::exchange(_isGotPast, false) && _failure.empty())
        _failure = text;
}

// Ends the process and never returns. An uncaught error noted earlier takes precedence over the
// failure passed in, and it counts even if the player has reached the lobby.
void AnswerSpoiler::end(const std::string& failure)
{
    if (_failure.empty())
        _failure = failure;
    if (!_failure.empty())
        std::cout << "\nFAULT: " << _failure << (failure.empty() ? "\nIt has come home." : "") << std::endl;
    std::fflush(nullptr);
    // _exit() doesn't flush, hence the call before it. A complaint the player got past has its own
    // code, except when a single named fault is tried, where it counts as success.
    _exit(!_failure.empty() ? kFailed : _isNoticed && !isOne() ? kGotPast : 0);
}

// ---- Returning to the lobby ----

void AnswerSpoiler::onTimePassed(double milliseconds)
{
    // The copy needs no pictures.
    Gpu::install(nullptr);
    // The journey goes on for a while with the wrong data before the player heads home.
    _left -= milliseconds;
    if (_left <= 0)
        goHome();
}

void AnswerSpoiler::goHome()
{
    // Waiting on the way home lets time pass, which calls onTimePassed() and so this method again.
    if (std::exchange(_goesHome, true))
        return;
    Gpu::install(nullptr);
    _journey.server.behave({{"what", "*"}, {"how", "well"}});
    _journey.checksBalance = true;
    _journey.wait(500);
    reachHome();
    // Start the game again, to check that no wrong data was saved on the device.
    bool isOfTheStart = _case.starts_with("mobileLobbyFacade.") || _case.find(".json ") != _case.npos;
    // Unneeded if the client has complained, because only data accepted without a word are
    // suspected of having been saved.
    if (isOfTheStart && !_isNoticed) {
        comeBack();
        reachHome();
    }
    end("");
}

void AnswerSpoiler::comeBack()
{
    _journey.startAgain();
    // Switches the pictures off for the newly started game too.
    Gpu::install(nullptr);
    _journey.wait(100);
}

// Home counts as reached after two successive checks, 600 ms apart, with no popup, splash screen
// or spin, and once the shown balance matches the server's. If it still differs at the tenth check
// in a row, the game is started again.
void AnswerSpoiler::reachHome()
{
    const int mostTries = 100, triesAtHome = 2, mostWaits = 60;
    // The Mirtaz edition has no lobby.
    bool isMirtaz = _journey.launchValues.contains("brand") && _journey.launchValues["brand"] == "mirtaz";
    auto home = isMirtaz ? View::Room : View::Lobby;
    auto isSettled = [&] { return _journey.shownBalance() == _journey.game.balance(); };
    for (int tries = 0, atHome = 0; atHome < triesAtHome || !isSettled(); ++tries, _journey.wait(600)) {
        // Serves as a check and not as a wait: it fails the copy after 100 tries, or after 60
        // checks at home with a wrong balance.
        _journey.waitUntil("the way home", [&] { return tries < mostTries && atHome < mostWaits; }, 0);
        bool isFree =
            !BaseMessagePopup::hasOpenModalWindow() && !ApplicationSplashScreen::instance && !_journey.isSpinning();
        atHome = isFree && View::currentView() == home ? atHome + 1 : 0;
        if (atHome == 0)
            touchAWayOut(tries);
        // A wrong balance may stay until the next login.
        if (atHome == 10 && !isSettled())
            comeBack();
        // The game has closed itself, so the player has to open it again.
        if (_journey.system && _journey.system->exitCode >= 0)
            comeBack();
    }
}

void AnswerSpoiler::touchAWayOut(int tries)
{
    static const char* const kWays[] = {"closeButton", "collectButton", "okButton", "continueButton", "playButton",
        "startButton", "nextButton", "hitButton", "cancelButton", "'OK", "'TRY AGAIN", "backToLobbyButton"};
    // Start with a different button after a few tries, because some buttons don't lead to the lobby.
    for (size_t i = 0; i < std::size(kWays); ++i)
        if (auto place = _journey.placeToTap(kWays[(i + size_t(tries / 4)) % std::size(kWays)]))
            return _journey.tapAt(*place);
    // Reached only if none of the buttons can be tapped.
    _journey.press("Escape");
}
