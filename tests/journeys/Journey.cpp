/*
 * Runs the game inside the test process on a manual clock, against a sample server, and acts as
 * its player. Starting builds a new clock and device, and endProgram takes the device down.
 * Gestures find their target in the display tree, become SDL events and move the clock on by
 * frames; waiting moves it in small steps until a condition holds, or ends the journey through
 * giveUp. Errors from the log, the server, uncaught exceptions and popup checks meet in complain.
 * Once the spoiler has spoiled an answer, it receives complaints and dead ends instead of the
 * test.
 */
#include "tests/journeys/JourneyDevice.h"

#include "GameClock.h"
#include "pm/CoinLedger.h"
#include "tests/journeys/AnswerSpoiler.h"

#include "common/gui/SmartButton.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/NumberFormatUtils.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/display/Bitmap.h"
#include "platform/display/TextField.h"
#include "platform/log/LogWatcher.h"
#include "platform/loop/Loop.h"
#include "platform/worker/Worker.h"
#include "pm/GiftSendDates.h"
#include "runtime/Lives.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/dynamiccontent/ApplicationPopupHelper.h"

#include <SDL.h>
#include <malloc.h>
#include <sys/wait.h>
#include <unistd.h>

namespace fs = std::filesystem;

// Milliseconds between two checks of a condition.
constexpr double kGlance = 50;
// Bounds the memory a long journey needs. Lines beyond it aren't kept, so logged can't count them,
// but errors among them are still reported.
constexpr size_t kLinesKept = 200'000;

// Follows the link to the running program, so the result doesn't depend on the working directory.
static fs::path buildFolder() { return fs::read_symlink("/proc/self/exe").parent_path(); }

// mkdtemp replaces the X letters in place, which is why it gets the writable buffer of the string.
static fs::path newFolder()
{
    std::string path = (fs::temp_directory_path() / "journey-XXXXXX").string();
    return mkdtemp(path.data());
}

static std::vector<fs::path> servedFolders()
{
    return {buildFolder() / "served", buildFolder() / "assets/bundled/assets"};
}

// Without SEED the seed is 1, so that runs can be repeated.
static uint64_t seed() { return std::getenv("SEED") ? std::stoull(std::getenv("SEED")) : 1; }

// The game asks for the time through `this`, so it follows whichever clock startAgain has
// installed last.
Journey::Journey()
    : game(SAMPLE_FOLDER, seed(), [this] { return clock->now(); }), server(game, servedFolders()), folder(newFolder()),
      spoiler(std::make_shared<AnswerSpoiler>(*this, std::getenv("SPOIL") ? std::getenv("SPOIL") : ""))
{
    // Wraps the existing publish function, which the capture copies before the assignment replaces
    // it. It has to run first, because the spoiler is told the address it returns.
    game.publish = [this, publish = game.publish](auto& name, auto& content) {
        auto address = publish(name, content);
        spoiler->onPublished(address, name, content);
        return address;
    };
    // The tests have no zip extension. Real phones do.
    allowError("The zip extension has started, but is not supported");
    // An invisible button in the settings, which is only used by testers.
    allowError("no code listens to the button devButton");
    // The sample news contain a button whose target is missing on purpose.
    allowError("no code listens to the button popupButton3");
    server.complain = [this](auto& text) { complain("the server complains: " + text, false); };
    // The watcher is shared by the whole process and holds `this`, so the destructor must remove
    // it.
    logWatcher() = [this](LogLevel level, const Text& message) {
        if (_log.size() < kLinesKept)
            _log.emplace_back(message.orEmpty());
        if (level >= LogLevel::Error)
            complain("ERROR in the log: " + std::string(message.orEmpty()), false);
    };
}

// The program ends first, because it may still log errors and use its folder while it shuts down.
Journey::~Journey()
{
    endProgram();
    logWatcher() = nullptr;
    fs::remove_all(folder);
}

// The window, context, game and server are all dropped again, so only what their creation leaves
// behind can help later journeys. If no window can be created, that step is skipped.
void Journey::prepare()
{
    JourneyDevice::useNoScreen();
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    if (SDL_Window* window = SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL)) {
        SDL_GL_DeleteContext(SDL_GL_CreateContext(window));
        SDL_DestroyWindow(window);
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);

    try {
        sample::Game game(SAMPLE_FOLDER, 1, [] { return 0; });
        sample::SampleServer server(game, servedFolders());
        game.assets();
    } catch (const std::exception&) {
        // Each journey will report this error.
    }
}

// The log is sent to the server and by email, so it must not contain secrets.
static void expectNoSecretIsLogged(const sample::Json& asked, const std::set<std::string>& answered)
{
    std::string log(OrvantaLoggingUtils::logContentHolder->getLogContent().orEmpty());
    // Answers shorter than five characters are skipped, since they could turn up in the log by
    // chance.
    for (auto& secret : answered)
        EXPECT_TRUE(secret.size() < 5 || log.find(secret) == log.npos) << "the log has " << secret;
    // Only the listed parameters count, and only if they are strings that aren't empty.
    for (auto& request : asked)
        for (auto* key : {"authToken", "pushToken", "transactionReceipt", "appleUserId", "email"})
            if (auto secret = request.value("parameters", sample::Json()); secret.contains(key) && secret[key] != "")
                EXPECT_FALSE(secret[key].is_string() && log.find(secret[key].get<std::string>()) != log.npos)
                    << "the log has the " << key;
}

// The balance is compared only if the game still runs and nothing has failed yet, so one failure
// doesn't cause a second one here. Expected errors are checked after endProgram, because they may
// still come during the shutdown.
void Journey::TearDown()
{
    if (spoiler->hasSpoiled())
        spoiler->goHome();
    auto balance = _device && checksBalance && !HasFailure() ? find("userBalance") : nullptr;
    // If a popup covers the balance, the last coins may only arrive when it closes.
    if (balance && placeToTap(balance))
        waitUntilAtRest();
    endProgram();
    for (auto& [words, hasCome] : _expected)
        EXPECT_TRUE(hasCome) << "no error said: " << words;
}

// ---- Starting and ending the game ----

void Journey::start(const std::string& scene)
{
    // The old program must be gone before the scene changes, or it would run on with the data of
    // the new one. The second call of endProgram in startAgain finds no device to switch off.
    endProgram();
    game.begin(scene);
    startAgain();
}

// Neither the state of the server nor the folder is touched, so this acts like closing the app and
// opening it again on the same device.
void Journey::startAgain()
{
    endProgram();
    // Read before the old clock is replaced. It becomes the epoch of the new clock, so that dates
    // go on from there in the next run.
    double now = clock->now();
    clock = ManualClock::install();
    clock->epoch = now;
    uncaughtErrors()->add(clock,
        [this](Error error) { complain("uncaught: " + error.message().str() + "\n" + error.stackText().str(), true); });
    _device = make<JourneyDevice>(this);
    // The game starts with the next frame, so that the journey can still prepare the server.
    Loop::the().later({_device, &JourneyDevice::launch});
}

// May be called repeatedly: without a device, the check for secrets and the switching off are
// skipped. The secrets are compared first, because they belong to the device that is about to go.
void Journey::endProgram()
{
    if (_device && OrvantaLoggingUtils::logContentHolder)
        expectNoSecretIsLogged(server.asked(), _device->http->secrets);
    // A copy with a spoiled answer must reach the lobby before it ends.
    if (spoiler->hasSpoiled() && !spoiler->goesHome())
        spoiler->goHome();
    // _device is already null while the old device switches off.
    if (auto running = std::exchange(_device, nullptr))
        running->switchOff();
    system = nullptr;
    // The timer uses the clock of this run.
    GameTimer::record().setStatic("_instance", nullptr);
    // Clear what a new process would read from the device again.
    GameClock::instance = nullptr;
    HostCookieManager::getAppCookie()->close();
    GiftSendDates::record().setStatic("_dates", nullptr);
    ApplicationPopupHelper::record().setStatic("_seen", nullptr);
}

// Empties the folder but keeps it, since the path stays in use for the next start. The program
// ends first so that it can't write files again. The server keeps its state.
void Journey::uninstall()
{
    endProgram();
    for (auto& entry : fs::directory_iterator(folder))
        fs::remove_all(entry);
}

// A forked process lacks the thread that writes the driver's cache, and the driver would wait for it forever.
void Journey::prepareForCopies() { setenv("MESA_SHADER_CACHE_DISABLE", "true", 1); }

// Forks the journey. The copy gets nullopt and plays on, while the original waits for its end and
// returns the raw status of waitpid, which still has to be decoded with macros such as WIFEXITED.
std::optional<int> Journey::copy()
{
    // Only the calling thread survives a fork, so work in other threads has to be finished before.
    // Output that is still buffered would be written twice, once by each process.
    Worker::finish();
    std::fflush(nullptr);
    // The name contains the process id, because a copy can be copied, too.
    fs::path kept = folder.string() + "-kept" + std::to_string(getpid());
    // The copy must find its files under the same path, so it gets a duplicate there while the
    // original files wait under another name. Afterwards the duplicate is deleted and the original
    // moves back.
    fs::rename(folder, kept);
    fs::copy(kept, folder, fs::copy_options::recursive);
    // Return unused memory to the system. The copy would have to duplicate it before it could write to it.
    malloc_trim(0);
    pid_t copy = fork();
    if (copy == 0)
        return std::nullopt;
    int status = 0;
    waitpid(copy, &status, 0);
    fs::remove_all(folder);
    fs::rename(kept, folder);
    return status;
}

// ---- Errors ----

void Journey::expectError(const std::string& words) { _expected[words] = false; }

// An allowed error may come or not, whereas one passed to expectError must come, or TearDown
// fails. Empty words match everything except uncaught errors.
void Journey::allowError(const std::string& words) { _allowed.push_back(words); }

// Records a failure without stopping the journey, unless the error is allowed, expected or already
// reported with the same text.
void Journey::complain(const std::string& text, bool isUncaught)
{
    if (spoiler->hasSpoiled())
        return spoiler->onComplaint(text, isUncaught);
    auto isMeant = [&](auto& words) { return words.empty() ? !isUncaught : text.find(words) != std::string::npos; };
    bool isKnown = std::ranges::any_of(_allowed, isMeant) || std::ranges::count(_errors, text) > 0;
    // Doesn't stop at the first match, because one error can fulfil several expectations.
    for (auto& [words, hasCome] : _expected)
        if (isMeant(words))
            isKnown = hasCome = true;
    // After eight different errors the rest are dropped, but the expectations above are still
    // marked.
    if (isKnown || _errors.size() >= 8)
        return;
    _errors.push_back(text);
    std::string plain = text;
    // The log marks errors with these characters.
    for (size_t at; (at = plain.find("*@!\n*")) != std::string::npos;)
        plain.erase(at, 5);
    ADD_FAILURE() << "at " << int(clock->uptime()) << " ms, " << plain.substr(0, 2000);
}

// Counts lines, so a line that contains the words twice counts once.
int Journey::logged(const std::string& words) const
{
    return int(std::ranges::count_if(_log, [&](auto& line) { return line.find(words) != std::string::npos; }));
}

// Ends the journey by an exception, so callers needn't handle a return. In a spoiled copy the
// first dead end sends the spoiler home; if the way home gets stuck too, goesHome is true and the
// copy ends with this report.
void Journey::giveUp(const std::string& what)
{
    if (spoiler->hasSpoiled() && !spoiler->goesHome())
        spoiler->goHome();
    if (spoiler->hasSpoiled())
        spoiler->end(
            what + "\nOn the screen: " + screen().substr(0, 3000) + "\nRunning:\n" + _device->runningTasks().str());
    auto* test = testing::UnitTest::GetInstance()->current_test_info();
    std::string name = std::string("stuck in ") + (test ? test->name() : "a journey");
    // The names of parameterized tests contain slashes, which would be taken for folders in the
    // file name.
    std::ranges::replace(name, '/', ' ');
    // The last argument 0 keeps a folder that the caller has already set.
    setenv("TEST_PICTURES", (buildFolder() / "pictures").c_str(), 0);
    picture(name);
    ADD_FAILURE() << what << "\nSee " << std::getenv("TEST_PICTURES") << "/" << name
                  << ".png\nOn the screen: " << screen().substr(0, 3000) << "\nRunning:\n"
                  << _device->runningTasks().str();
    // GoogleTest takes this exception for a failure that has already been reported, so the
    // ADD_FAILURE before it is what carries the message.
    throw testing::AssertionException({testing::TestPartResult::kFatalFailure, __FILE__, __LINE__, "the journey ends"});
}

int Journey::runLength(int usually) { return std::getenv("LONG_RUN") ? std::stoi(std::getenv("LONG_RUN")) : usually; }

// The collection is requested within a turn, and the objects are counted after it.
int Journey::livingObjects()
{
    turn([] { Lives::collectSoon(); });
    return Lives::count();
}

// ---- What the player sees ----

static std::optional<Text> textIn(const Ref<DisplayObject>& thing)
{
    if (auto field = as<ITextField>(thing))
        return field->text();
    if (auto field = as<TextField>(thing))
        return field->text();
    return std::nullopt;
}

// Visits all visible things in `thing`, the topmost last. `visit` returns whether to continue with the children.
template <class Visit> static void walk(const Ref<DisplayObject>& thing, const Visit& visit)
{
    // A hidden or fully transparent thing hides all its children, too. A thing whose typeInt is 0
    // is still visited, but its children aren't.
    if (!thing || !thing->visible() || thing->alpha() <= 0 || !visit(thing) || thing->typeInt() == 0)
        return;
    if (auto container = as<Container>(thing))
        for (auto& child : container->children())
            walk(child, visit);
}

// Returns pixels of the window. With a view 800 wide at x = 100 and a stage 400 wide, the scale is
// 2, so x = 50 on the stage becomes 200. An empty view means that the bounds need no conversion.
Rectangle Journey::boundsOf(const Ref<DisplayObject>& thing)
{
    auto stage = thing->stage();
    Rectangle bounds = thing->getBounds(stage), view = stage->viewPort();
    if (view.isEmpty())
        return bounds;
    return Matrix{view.width / stage->stageWidth(), 0, 0, view.height / stage->stageHeight(), view.x, view.y}.map(
        bounds);
}

// One visible corner is enough; isCutOff is the stricter check.
static bool isOnScreen(Journey& journey, const Ref<DisplayObject>& thing)
{
    Rectangle screen{0, 0, double(Window::the().width()), double(Window::the().height())};
    return !journey.boundsOf(thing).intersected(screen).isEmpty();
}

// Understands a path such as "userBalance/lblBalance": each step searches inside the matches of
// the step before. A step that starts with an apostrophe takes the whole rest, slashes included,
// and finds fields that contain this text. The result is ordered from back to front.
std::vector<Ref<DisplayObject>> Journey::findAll(const std::string& name)
{
    std::vector<Ref<DisplayObject>> found{_device->window->stage(), _device->window->nativeStage()};
    for (std::string_view rest = name; !rest.empty();) {
        bool isText = rest.starts_with('\'');
        std::string_view step = isText ? rest.substr(1) : rest.substr(0, rest.find('/'));
        // The last step has no slash behind it, so the length is limited to what is left.
        rest.remove_prefix(std::min(step.size() + 1, rest.size()));
        for (auto& outer : std::exchange(found, {}))
            walk(outer, [&](const Ref<DisplayObject>& thing) {
                auto text = isText ? textIn(thing) : std::nullopt;
                // A name must belong to something inside the outer thing, but a text may be that
                // of the outer thing itself, so a path can name a field and then its text.
                if (isText ? text && text->orEmpty().find(step) != step.npos
                           : thing != outer && thing->name().orEmpty() == step)
                    found.push_back(thing);
                return !text;
            });
    }
    // Only the final matches have to be on the screen; the things they were found in may have any
    // bounds.
    std::erase_if(found, [&](auto& thing) { return !isOnScreen(*this, thing); });
    return found;
}

// Takes the topmost match, or null if there is none.
Ref<DisplayObject> Journey::find(const std::string& name)
{
    auto all = findAll(name);
    return all.empty() ? nullptr : all.back();
}

// Returns the button to which this thing belongs, or null.
static Ref<SmartButton> buttonAround(Ref<DisplayObject> thing)
{
    for (; thing; thing = thing->parent())
        if (auto clip = as<RaraClip>(thing))
            if (auto button = SmartButton::getSmartButton(clip))
                return button;
    return nullptr;
}

// A thing counts as being in itself.
static bool isIn(Ref<DisplayObject> thing, const Ref<DisplayObject>& outer)
{
    while (thing && thing != outer)
        thing = thing->parent();
    return bool(thing);
}

// Tries up to 25 points of the visible part, the centre first, and returns the first pixel where a
// touch really arrives. Nullopt means that the thing is covered at all of them, or that its button
// doesn't respond.
std::optional<Point> Journey::placeToTap(const Ref<DisplayObject>& thing)
{
    auto window = _device->window;
    auto stage = thing->stage();
    Rectangle place = boundsOf(thing).intersected({0, 0, window->width(), window->height()}), view = stage->viewPort();
    for (double down : {0.5, 0.3, 0.7, 0.1, 0.9})
        for (double across : {0.5, 0.3, 0.7, 0.1, 0.9}) {
            // A part that starts at x = 100 and is 50 wide is tried at 125, 115, 135, 105 and 145.
            // Whole pixels are needed because SDL's mouse events carry integers.
            Point pixel{std::floor(place.x + across * place.width), std::floor(place.y + down * place.height)};
            // The hit test expects units of the stage, so this reverses the conversion of
            // boundsOf.
            auto hit = stage->hitTest(view.isEmpty() ? pixel
                                                     : Point{(pixel.x - view.x) * stage->stageWidth() / view.width,
                                                           (pixel.y - view.y) * stage->stageHeight() / view.height});
            auto button = buttonAround(hit);
            // Captions ignore touches, so it is enough if the button or the parent of the caption is touched.
            bool isReached = isIn(hit, thing) || (button && isIn(thing, button->displayObject()))
                || (textIn(thing) && hit && isIn(hit, thing->parent()));
            if (isReached && (!button || button->responsive()))
                return pixel;
        }
    return std::nullopt;
}

// Goes from the topmost match down, so a covered one doesn't hide another that can be tapped.
std::optional<Point> Journey::placeToTap(const std::string& name)
{
    auto all = findAll(name);
    for (auto thing = all.rbegin(); thing != all.rend(); ++thing)
        if (auto place = placeToTap(*thing))
            return place;
    return std::nullopt;
}

// Joins the texts with spaces. Null gives an empty string, because walk ignores it.
static std::string allTextsIn(const Ref<DisplayObject>& outer)
{
    std::string all;
    walk(outer, [&](const Ref<DisplayObject>& thing) {
        auto text = textIn(thing);
        if (text && !text->isEmpty())
            all += (all.empty() ? "" : " ") + text->str();
        return !text;
    });
    return all;
}

// Drops everything but digits, so "1,234" gives 1234, but "1.5" gives 15 and "12 of 30" gives
// 1230. Without digits the result is NaN.
static double digitsIn(std::string text)
{
    std::erase_if(text, [](char letter) { return letter < '0' || letter > '9'; });
    return text.empty() ? NaN : std::stod(text);
}

std::string Journey::textOf(const std::string& name)
{
    waitFor(name);
    return allTextsIn(find(name));
}

double Journey::numberOf(const std::string& name) { return digitsIn(textOf(name)); }

double Journey::shownBalance()
{
    auto label = find("userBalance/lblBalance");
    auto view = label ? label : find("userBalance");
    std::string text = view ? allTextsIn(view) : "";
    // A shortened amount such as "1.2M" can't be compared with the exact balance, so it gives NaN,
    // which waitUntilAtRest accepts as settled.
    return text.find_first_of("KMBTQ") == std::string::npos ? digitsIn(text) : NaN;
}

// Looks for a part that isn't a container, because the bounds of a container alone don't prove
// that something is drawn.
static bool hasPartOnScreen(Journey& journey, const Ref<DisplayObject>& outer)
{
    bool isFound = false;
    walk(outer, [&](const Ref<DisplayObject>& thing) {
        isFound |= !as<Container>(thing) && isOnScreen(journey, thing);
        return !isFound;
    });
    return isFound;
}

// A container "popup" with a field "title" that says "Hi" becomes "popup( title='Hi' ) ".
// Containers without a name pass their content up, and empty or off-screen texts are left out.
static std::string describe(Journey& journey, const Ref<DisplayObject>& thing)
{
    if (!thing || !thing->visible() || thing->alpha() <= 0)
        return "";
    std::string name(thing->name().orEmpty()), inner;
    if (auto text = textIn(thing))
        return text->isEmpty() || !isOnScreen(journey, thing) ? "" : name + "='" + text->str() + "' ";
    if (auto container = as<Container>(thing))
        for (auto& child : container->children())
            inner += describe(journey, child);
    if (!inner.empty())
        return name.empty() ? inner : name + "( " + inner + ") ";
    return name.empty() || !hasPartOnScreen(journey, thing) ? "" : name + " ";
}

std::string Journey::screen()
{
    return describe(*this, _device->window->stage()) + describe(*this, _device->window->nativeStage());
}

static void save(const Ref<Bitmap>& picture, const std::string& name)
{
    const char* pictures = std::getenv("TEST_PICTURES");
    if (!pictures || !*pictures)
        return;
    fs::create_directories(pictures);
    std::ofstream(fs::path(pictures) / (name + ".png"), std::ios::binary) << picture->toPng()->view();
}

// Returns the picture even if no folder is set to save it in, and null in a spoiled copy or
// without a GPU.
Ref<Bitmap> Journey::picture(const std::string& name)
{
    Ref<Bitmap> picture;
    if (spoiler->hasSpoiled() || !Gpu::isThere())
        return picture;
    turn([&] { picture = _device->window->picture(); });
    if (picture)
        save(picture, name);
    return picture;
}

// Puts the pictures into one sheet, four in a row and each a third of the size. Without a folder
// it still waits for the same total time, so the journey goes on alike.
void Journey::pictures(const std::string& name, int count, double everyMilliseconds)
{
    const char* folder = std::getenv("TEST_PICTURES");
    if (!folder || !*folder || spoiler->hasSpoiled())
        return wait(count * everyMilliseconds);
    const int across = 4, shrink = 3;
    int width = int(_device->window->width()) / shrink, height = int(_device->window->height()) / shrink;
    // Rounds the number of rows up: 10 pictures need (10 + 3) / 4 = 3 rows.
    auto sheet = make<Bitmap>(width * across, height * ((count + across - 1) / across));
    for (int i = 0; i < count; ++i, wait(everyMilliseconds)) {
        auto one = _device->window->picture();
        // The window may change its size between two pictures, so both the planned and the actual
        // size limit the loops.
        for (int y = 0; y < std::min(height, one->height() / shrink); ++y)
            for (int x = 0; x < std::min(width, one->width() / shrink) * 4; ++x) {
                // x counts bytes, four for each pixel. So x = 5 is channel 1 of pixel 1, which
                // starts at column 3 of the full picture. The loop below averages this channel
                // over a block of 3 by 3 pixels.
                const uint8_t* corner = &one->pixels[size_t((y * one->width() + x / 4) * shrink * 4 + x % 4)];
                int sum = 0;
                for (int at = 0; at < shrink * shrink; ++at)
                    sum += corner[(at / shrink * one->width() + at % shrink) * 4];
                // Picture 5 goes to row 1 and column 1 of the sheet, since 5 / 4 and 5 % 4 are
                // both 1.
                sheet->pixels[size_t(((i / across * height + y) * sheet->width() + i % across * width) * 4 + x)] =
                    uint8_t(sum / (shrink * shrink));
            }
    }
    save(sheet, name);
}

int Journey::soundsPlayed() const { return _device->sounds->played; }
int Journey::soundsPlaying() const { return _device->sounds->playing(); }
int Journey::soundsLoaded() const { return _device->sounds->loaded; }

// ---- Waiting ----

// Pictures can have an empty margin, so a small part of them may be off the screen.
static bool isCutOff(Journey& journey, const Ref<DisplayObject>& thing)
{
    Rectangle whole = journey.boundsOf(thing),
              shown = whole.intersected({0, 0, double(Window::the().width()), double(Window::the().height())});
    // Up to a fifth of the area may be missing. A heading of 100 by 50 pixels passes with 10
    // columns outside, but not with 25.
    return shown.width * shown.height < 0.8 * whole.width * whole.height;
}

// Finds headings and close buttons that aren't completely on the screen, and buttons that can be tapped although
// nothing reacts to them. Checks each popup once, after it has been open for a while, because popups may connect their
// buttons late.
static std::vector<std::string> findFlawsOfPopups(Journey& journey, double now)
{
    constexpr double kSettled = 1500;
    constexpr const char* kOpenSince = "the journey has seen it since";
    std::vector<std::string> flaws;
    auto examine = [&](const Ref<RaraClip>& clip) {
        // A button that doesn't respond at the moment counts as heard, because the player can't
        // expect a reaction from it.
        auto button = SmartButton::getSmartButton(clip);
        bool isHeard = clip->hasEventListener("click") || clip->hasLabel("#Clicked")
            || (button
                && (!button->responsive() || button->clicked()->listenerCount() > 0
                    || button->clickedWithButton()->listenerCount() > 0 || button->mouseDown()->listenerCount() > 0));
        if (!isHeard && journey.placeToTap(clip))
            flaws.push_back("no code listens to the button " + clip->name().str());
    };
    for (auto popup : BaseMessagePopup::getOpenedModalWindows()) {
        // The time of the first sight is stored in the popup itself. A popup first seen at 10000
        // is due from 11500 on, as soon as it is visible. INFINITY then makes the difference
        // negative for good, so it isn't checked again.
        double since = popup->extraData()->getValue(kOpenSince, now).toNumber();
        bool isDue = popup->popupVisible() && now - since >= kSettled;
        popup->extraData()->put(kOpenSince, isDue ? INFINITY : since);
        if (isDue)
            walk(popup->getPopupRaraClip(), [&](const Ref<DisplayObject>& thing) {
                Text name(thing->name().orEmpty());
                if ((name == "_heading" || name.toLower().contains("closebutton")) && isCutOff(journey, thing))
                    flaws.push_back(("the edge of the screen cuts off " + name + " of " + popup->toString()).str());
                auto clip = as<RaraClip>(thing);
                bool isButton = clip && SmartButton::isSmartButtonReady(clip);
                if (isButton)
                    examine(clip);
                // The inside of a button isn't searched for further buttons or headings.
                return !isButton;
            });
    }
    return flaws;
}

// The spoiler is asked after the clock has moved, since an answer may have been spoiled meanwhile.
// In that case popups aren't examined.
void Journey::wait(double milliseconds)
{
    clock->advance(milliseconds);
    if (!spoiler->hasSpoiled())
        for (auto& flaw : findFlawsOfPopups(*this, clock->now()))
            complain(flaw, false);
    if (spoiler->hasSpoiled())
        spoiler->onTimePassed(milliseconds);
}

// Checks the condition before the first wait, so nothing passes if it already holds. With atMost =
// 100 it is checked at 0, 50 and 100 ms before the journey gives up.
void Journey::waitUntil(const std::string& what, const std::function<bool()>& condition, double atMost)
{
    for (double waited = 0; !condition(); waited += kGlance) {
        if (waited >= atMost)
            giveUp("waited in vain for " + what);
        wait(kGlance);
    }
}

void Journey::waitFor(const std::string& name, double atMost)
{
    waitUntil(name, [&] { return sees(name); }, atMost);
}

// Also ends at once if the thing has never been there.
void Journey::waitUntilGone(const std::string& name, double atMost)
{
    waitUntil("the end of " + name, [&] { return !sees(name); }, atMost);
}

// The joined texts must match exactly. A missing thing has an empty text, so waiting for "" also
// ends when it is gone.
void Journey::waitForText(const std::string& name, const std::string& text, double atMost)
{
    waitUntil(name + " to say " + text, [&] { return allTextsIn(find(name)) == text; }, atMost);
}

static std::string written(double coins) { return NumberFormatUtils::formatNumber(coins).str(); }

// Rest means six glances in a row without open requests, spins or a difference between the shown
// balance and that of the server. One busy glance starts the count again, which bridges short gaps
// between two requests.
void Journey::waitUntilAtRest(double atMost)
{
    const int glancesOfRest = 6;
    for (int calm = 0, glances = 0; calm < glancesOfRest; ++glances, wait(kGlance)) {
        double shown = checksBalance ? shownBalance() : NaN;
        // The server may hold fractions of a coin, so its balance is rounded down for the
        // comparison.
        bool isSettled = std::isnan(shown) || shown == std::floor(game.balance());
        calm = isSettled && _device->http->isIdle() && !isSpinning() ? calm + 1 : 0;
        if (glances * kGlance > atMost)
            giveUp(isSettled
                    ? "waited in vain for rest"
                    : "the screen shows " + written(shown) + ", the server has " + written(std::floor(game.balance()))
                        + ". The last changes of the balance were:\n" + CoinLedger::trace().str());
    }
}

// ---- What the player does ----

static void sendMouse(uint32_t type, Point place)
{
    SDL_Event event{};
    // The pressed button in the state marks the motion as a drag.
    if (type == SDL_MOUSEMOTION)
        event.motion = {.type = type, .state = SDL_BUTTON_LMASK, .x = toInt32(place.x), .y = toInt32(place.y)};
    else
        event.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = toInt32(place.x), .y = toInt32(place.y)};
    SDL_PushEvent(&event);
}

// Remembers the place, because fingerUp lifts the finger where it was last. The frames let the
// game handle the event before the next one comes.
void Journey::fingerDown(Point place)
{
    sendMouse(SDL_MOUSEBUTTONDOWN, _finger = place);
    clock->advanceFrames();
}

void Journey::fingerTo(Point place)
{
    sendMouse(SDL_MOUSEMOTION, _finger = place);
    clock->advanceFrames();
}

void Journey::fingerUp()
{
    sendMouse(SDL_MOUSEBUTTONUP, _finger);
    clock->advanceFrames();
}

void Journey::tapAt(Point place)
{
    fingerDown(place);
    clock->advanceFrames();
    fingerUp();
}

// Waits until the thing can be tapped and has stopped moving, and returns the place to tap. Doesn't wait longer for a
// thing that never stops.
Point Journey::waitForPlace(const std::string& name)
{
    std::optional<Point> place;
    int moves = 0;
    waitUntil(name + " to take a touch", [&] {
        // Compares the place with that of the glance before, so at least two glances are needed. A
        // shift of less than 3 pixels counts as standing still, and after more than 20 larger
        // moves the current place is taken anyway. If the thing can't be tapped for a moment, the
        // comparison starts anew.
        auto before = std::exchange(place, placeToTap(name));
        return place && before && (std::hypot(place->x - before->x, place->y - before->y) < 3 || ++moves > 20);
    });
    return *place;
}

void Journey::tap(const std::string& name) { tapAt(waitForPlace(name)); }

void Journey::hold(const std::string& name, double milliseconds)
{
    fingerDown(waitForPlace(name));
    wait(milliseconds);
    fingerUp();
}

void Journey::drag(const std::string& name, Point by, double milliseconds)
{
    Point from = waitForPlace(name);
    fingerDown(from);
    // Plans 60 steps for each second, so 500 ms give 30. At least one step is made, and the last
    // one lands exactly at the start plus `by`.
    int steps = std::max(1, toInt32(milliseconds * 60 / 1000));
    for (int step = 1; step <= steps; ++step)
        fingerTo({from.x + by.x * step / steps, from.y + by.y * step / steps});
    fingerUp();
}

// Keys have the names that SDL gives them, such as "Escape". An unknown name fails the test but
// doesn't stop it.
void Journey::sendKey(bool down, const std::string& key, int modifiers)
{
    SDL_Event event{.type = down ? SDL_KEYDOWN : SDL_KEYUP};
    event.key.keysym = {.sym = SDL_GetKeyFromName(key.c_str()), .mod = Uint16(modifiers)};
    EXPECT_NE(event.key.keysym.sym, SDLK_UNKNOWN) << "there is no key " << key;
    SDL_PushEvent(&event);
    clock->advanceFrames();
}

void Journey::keyDown(const std::string& key, int modifiers) { sendKey(true, key, modifiers); }

void Journey::keyUp(const std::string& key, int modifiers) { sendKey(false, key, modifiers); }

void Journey::press(const std::string& key, int modifiers)
{
    keyDown(key, modifiers);
    keyUp(key, modifiers);
}

// Sends each byte as an event of its own, so only ASCII letters arrive intact. The rest of the
// event is zero, which ends the string.
void Journey::type(const std::string& text)
{
    for (char letter : text) {
        SDL_Event event{.type = SDL_TEXTINPUT};
        event.text.text[0] = letter;
        SDL_PushEvent(&event);
        clock->advanceFrames();
    }
}

void Journey::resize(int width, int height)
{
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), width, height);
    clock->advanceFrames(2);
}

bool Journey::isLoading() const { return _device->http->isLoading(); }

void Journey::turnDevice() { resize(int(_device->window->height()), int(_device->window->width())); }

void Journey::useAnotherApp(double milliseconds)
{
    for (auto change : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED}) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = change;
        SDL_PushEvent(&event);
        clock->advanceFrames();
        // The exchange leaves 0 for the second round, so the whole time passes between losing and
        // regaining the focus.
        wait(std::exchange(milliseconds, 0));
    }
}
