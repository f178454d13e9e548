/*
 * Stands in for the network, the sound output and the window of a device, so that the client runs
 * against the test's sample server in one process. post() gets the server's reply at once, but
 * carry() hands it to the client bit by bit in later frames, as the manual clock and the line
 * permit. Sounds are silent and end when their computed time has passed. The constructor installs
 * these replacements before it makes the application, launch() puts that on the stage, and
 * switchOff() takes things down again. Uptime and delays are in milliseconds.
 */
#include "tests/journeys/JourneyDevice.h"

#include "tests/journeys/AnswerSpoiler.h"

#include "ApplicationRestartHelper.h"
#include "OrvantaMobileApplication.h"
#include "common/tasks/AbstractTaskAggregator.h"
#include "common/tasks/TaskGroupLifecycle.h"
#include "gpu/GpuInitTask.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/data/Uri.h"
#include "platform/files/Directories.h"
#include "platform/log/Log.h"
#include "platform/loop/Loop.h"
#include "platform/sound/openal/Mp3.h"
#include "platform/worker/Worker.h"

using sample::Reply;

// Keeps the graphics driver loaded between two windows. Loading it takes longer than starting the game.
extern "C" __attribute__((weak)) int dlclose(void*) noexcept { return 0; }

// ---- The network ----

class JourneyHttp::Load final : public HttpLoad {
public:
    void close() override
    {
        isOver = true;
        // The client doesn't use the connection of a request that it gives up.
        if (isLost)
            line.isDead = false;
    }
    void visitReferences(ReferenceVisitor& visitor) override { HttpLoad::visitReferences(visitor); }

    // Continues the transfer. `budget` is the number of bytes that the network can still carry in this frame.
    void goOn(SampleServer& server, double& budget)
    {
        double now = Clock::the().uptime();
        if (isOver)
            return;
        // The failure is reported here and not in post(), because the caller can add its listeners
        // only after post() has returned the load.
        if (hasFailed) {
            isOver = true;
            failed->dispatch("no network");
            return;
        }
        // Once lost, a load stays lost, even if the line works again. It reports nothing to the
        // client and remains in the list until the client closes it.
        isLost |= line.isDead;
        if (isLost)
            return;
        // Asks the server again in each frame. While it has no answer, the reply stays Held and
        // the check below returns.
        if (reply.manner == Reply::Held)
            reply = server.heldAnswer(request).value_or(reply);
        if (now < due || reply.manner == Reply::Never || reply.manner == Reply::Held
            || (reply.manner == Reply::Stall && sent > 0))
            return;
        // Holds the answer back until the server has seen the same request ID twice, so that it
        // arrives after the client's second attempt. Delivery then starts 100 ms later.
        if (reply.manner == Reply::AfterNextAttempt) {
            if (server.attemptsOf(request.fields["OrvixRPC_requestId"]) >= 2)
                reply.manner = Reply::Whole, due = now + 100;
            return;
        }
        size_t size = reply.body.size();
        // An empty body needs no budget, so it can complete even when other loads have used up the
        // frame's bytes.
        if (budget < 1 && size > 0)
            return;
        if (sent == 0)
            statusReceived->dispatch(reply.status);
        size_t before = sent;
        // Whole sends what the budget permits: with 300 bytes per frame, a body of 1000 arrives as
        // 300, 600, 900, 1000. Trickle sends a fixed number of bytes per step, whatever the budget
        // is, though they are still deducted from it. Cut and Stall stop at half, rounded up, so 3
        // of 5 bytes.
        sent = reply.manner == Reply::Whole  ? size_t(std::min(double(size), double(sent) + budget))
            : reply.manner == Reply::Trickle ? std::min(size, sent + reply.bytes)
                                             : (size + 1) / 2;
        budget -= double(sent - before);
        due = now + reply.delay;
        // Listeners may close the load during any dispatch, so isOver is checked again before the
        // next one.
        if (!isOver)
            progressed->dispatch(double(sent), double(size));
        if (isOver)
            return;
        // An error status is reported only after the status and the first progress were
        // dispatched.
        if (reply.status >= 400 || reply.manner == Reply::Cut) {
            isOver = true;
            failed->dispatch(reply.status >= 400 ? Text("HTTP status ") + reply.status : Text("the line broke"));
        } else if (sent == size && reply.manner != Reply::Stall) {
            // Set before the dispatch, so that carry() removes the load whatever the listeners do.
            isOver = true;
            answer = make<Bytes>(std::string_view(reply.body));
            completed->dispatch();
        }
    }

    Reply reply;
    sample::Request request;
    double due = 0;
    size_t sent = 0;
    bool isOver = false, hasFailed = false, isLost = false;
};

static void collectSecrets(const std::string& answer, std::set<std::string>& secrets)
{
    // Searches the raw text instead of parsing it, so only keys written without a space after the
    // colon match. From "fbUserId":"12" it takes 12.
    for (std::string key : {"email", "fbUserId", "accessToken"}) {
        std::string before = "\"" + key + "\":\"";
        for (size_t at = 0; (at = answer.find(before, at)) != answer.npos;) {
            at += before.size();
            secrets.insert(answer.substr(at, answer.find('"', at) - at));
        }
    }
}

Ref<HttpLoad> JourneyHttp::post(Text url, Ref<Map<Text, Text>> fields)
{
    auto load = make<Load>();
    _loads.push_back(load);
    load->hasFailed = line.isDown;
    load->isLost = line.isDead;
    // A request that fails or gets lost here never reaches the server, so it isn't counted or
    // answered there.
    if (load->hasFailed || load->isLost)
        return load;
    // Cuts off "http" but keeps "://", so that the host is found behind both "http" and "https",
    // at index 4 or 5. A later match, such as one in a query, or none at all (npos) counts as
    // another host.
    std::string address = url.str(), host = _server->address().substr(std::size("http") - 1);
    // The address from which released versions of the game load their assets.
    if (std::string cloud = "://assets.orvanta.example"; address.find(cloud) != address.npos)
        host = cloud;
    size_t at = address.find(host);
    if (at > std::size("http")) {
        _server->complain("the client asks another host: " + address);
        load->reply = {404};
    } else {
        std::string path = address.substr(at + host.size());
        // The query is cut off before decoding, so that an encoded question mark stays part of the
        // path.
        sample::Request request{decodeUriComponent(Text(path.substr(0, path.find('?')))).str()};
        if (fields)
            for (auto [name, value] : fields)
                request.fields[name.str()] = value.orEmpty();
        load->request = request;
        requested(request.path);
        load->reply = _server->answer(request);
        collectSecrets(load->reply.body, secrets);
        if (fields)
            _spoiler->onAnswer(
                request.fields["OrvixRPC_facade"] + "." + request.fields["OrvixRPC_method"], load->reply.body);
    }
    load->due = Clock::the().uptime() + load->reply.delay;
    return load;
}

void JourneyHttp::carry()
{
    // The bytes for this frame follow from the time since the last call: 50,000 bytes per second
    // and 16 ms give 800. Infinity is handled separately, because infinity times zero would be NaN
    // if the clock hasn't moved.
    double now = Clock::the().uptime(), passed = now - std::exchange(_carriedAt, now);
    double budget = std::isinf(line.bytesPerSecond) ? INFINITY : line.bytesPerSecond * passed / 1000;
    // Iterates over a copy, because listeners may post new requests, which changes _loads. The
    // loads share one budget, so earlier ones are served first.
    for (auto& load : std::vector(_loads))
        turn([&] { static_cast<Load*>(load.get())->goOn(*_server, budget); });
    std::erase_if(_loads, [](auto& load) { return static_cast<Load*>(load.get())->isOver; });
}

bool JourneyHttp::isIdle() const
{
    // Lost loads and those with a Never reply don't count, because waiting for them would not end.
    // Held and stalled ones still count as busy.
    return std::ranges::all_of(_loads, [](auto& each) {
        auto* load = static_cast<Load*>(each.get());
        return load->isLost || load->reply.manner == Reply::Never;
    });
}

// ---- The sound ----

class JourneySounds::Channel final : public SoundChannel {
public:
    Channel(double start, double pass, int passes, double volume)
        : _start(start), _pass(pass), _passes(passes), _volume(volume)
    {
    }
    // Each pass begins at _start again, not at zero. A sound of 3000 ms started at 1000 has passes
    // of 2000 ms, so after 5000 ms it is at 2000.
    double position() const override { return _start + (_pass > 0 ? std::fmod(age(), _pass) : 0); }
    double volume() const override { return _volume; }
    void setVolume(double volume) override { _volume = volume; }
    void stop() override { isOver = true; }
    void endWhenOver()
    {
        // A channel that was stopped is already over, so it doesn't dispatch completed. The
        // exchange also prevents a second dispatch.
        if (age() >= _pass * _passes && !std::exchange(isOver, true))
            completed->dispatch();
    }
    void visitReferences(ReferenceVisitor& visitor) override { SoundChannel::visitReferences(visitor); }

    bool isOver = false;

private:
    double age() const { return Clock::the().uptime() - _began; }

    double _began = Clock::the().uptime(), _start, _pass, _passes, _volume;
};

class JourneySounds::Piece final : public Sound {
public:
    Piece(Ref<JourneySounds> output, double length) : _output(output), _length(length) { ++output->loaded; }
    ~Piece() override { close(); }
    double length() const override { return _length; }
    Ref<SoundChannel> play(double start, int passes, double volume) override
    {
        if (!_output || _length <= 0)
            return nullptr;
        ++_output->played;
        // A start beyond the end gives a pass of 0 ms, which is over at the next check. At least
        // one pass is played, even if fewer are asked for.
        return _output->_channels.emplace_back(
            make<Channel>(start, std::max(_length - start, 0.), std::max(passes, 1), volume));
    }
    void close() override
    {
        // The exchange makes close() repeatable: the destructor calls it again, but the sound is
        // subtracted from the count only once. Afterwards play() returns null.
        if (auto output = std::exchange(_output, nullptr))
            --output->loaded;
    }
    // Doesn't visit _output, so that the collector can't free the output before this object.
    void visitReferences(ReferenceVisitor& visitor) override { Sound::visitReferences(visitor); }

private:
    Ref<JourneySounds> _output;
    double _length;
};

Ref<Sound> JourneySounds::load(Ref<Bytes> mp3)
{
    // The MP3 is only read for its length, since nothing is heard.
    Mp3 file({mp3->view().begin(), mp3->view().end()});
    return make<Piece>(this, file.milliseconds(file.frames));
}

void JourneySounds::endWhatIsOver()
{
    // A copy again, because a listener may play the next sound while this loop runs.
    for (auto& channel : std::vector(_channels))
        turn([&] { static_cast<Channel*>(channel.get())->endWhenOver(); });
    // Called for its side effect, which is to remove the channels that are over.
    playing();
}

void JourneySounds::stopAll()
{
    for (auto& channel : _channels)
        channel->stop();
}

int JourneySounds::playing()
{
    std::erase_if(_channels, [](auto& channel) { return static_cast<Channel*>(channel.get())->isOver; });
    return int(_channels.size());
}

// ---- The program ----

class JourneyApplication final : public OrvantaMobileApplication {
public:
    explicit JourneyApplication(std::map<std::string, std::string> values) : _values(std::move(values)) {}
    void visitReferences(ReferenceVisitor& visitor) override { OrvantaMobileApplication::visitReferences(visitor); }

protected:
    Ref<Record> getHostVarsObject() override
    {
        auto values = OrvantaMobileApplication::getHostVarsObject();
        for (auto& [name, value] : _values)
            values->set(Text(name), Text(value));
        return values;
    }

private:
    std::map<std::string, std::string> _values;
};

void JourneyDevice::useNoScreen()
{
    // The last argument decides about existing values: 1 replaces the variable, while the 0 below
    // keeps one that is already set.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    // Draw without extra threads, because many tests run at the same time.
    setenv("LP_NUM_THREADS", "0", 0);
}

JourneyDevice::JourneyDevice(Journey* journey) : http(make<JourneyHttp>(journey))
{
    useNoScreen();
    auto directories = make<Directories>();
    directories->application = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
    directories->storage = (journey->folder / "storage").string();
    directories->cache = (journey->folder / "cache").string();
    directories->documents = (journey->folder / "documents").string();
    Directories::install(directories);
    Http::install(http);
    SoundOutput::install(sounds);
    // Transfers continue in the event phase of a frame, and sounds and file operations end in its
    // last phase.
    Loop::the().add(Loop::Events, {http, &JourneyHttp::carry});
    Loop::the().add(Loop::FrameEnd, {this, &JourneyDevice::endFrame});
    TaskGroupLifecycle::taskGroupStarting()->add(this, &JourneyDevice::onGroupStarts);
    TaskGroupLifecycle::taskGroupCompleting()->add(this, &JourneyDevice::onGroupEnds);
    TaskGroupLifecycle::taskGroupCanceling()->add(this, &JourneyDevice::onGroupEnds);

    auto& device = journey->device;
    journey->system = make<ManualApplication>();
    journey->system->name = "com.orvanta.lab";
    journey->system->system = device.system;
    journey->system->pixelsPerInch = device.pixelsPerInch;
    journey->system->invoke(make<List<Text>>());
    Application::install(journey->system);
    window = make<JourneyWindow>(device.width, device.height);
    Window::install(window);

    // Works on a copy, so that these defaults don't end up in the test's own launchValues.
    // try_emplace() keeps what the test has set.
    auto values = journey->launchValues;
    values.try_emplace("platform", device.platform);
    for (auto* name : {"orvixRPC_address", "staticApplicationUrl"})
        values.try_emplace(name, journey->server.address());
    _application = make<JourneyApplication>(std::move(values));
}

// Gives the application away, so it can be launched only once per device.
void JourneyDevice::launch() { window->nativeStage()->addChild(std::exchange(_application, nullptr)); }

void JourneyDevice::switchOff()
{
    // The device stops listening first, so that the shutdown below doesn't call onGroupEnds() any
    // more.
    endCallbacks(this);
    turn([] {
        ApplicationRestartHelper::restartRequested()->removeAll();
        ApplicationRestartHelper::restartApplication([] {});
    });
    // Pending file operations end before the window closes and before a next start can use the
    // same folder.
    Worker::finish();
    uncaughtErrors()->removeAll();
    // A journey can start the game several times in one process, so static state must not keep
    // pointing to the old game.
    OrvixGpuRoot::instance = nullptr;
    LogSetup::replace(LogLevel::Off, {});
    window->close();
    Window::install(nullptr);
}

// Waits for file operations, so that they end in the same frame in each run.
void JourneyDevice::endFrame()
{
    // Comes before the wait, so that file operations started by listeners of ended sounds also
    // finish in this frame.
    sounds->endWhatIsOver();
    Worker::finish();
}

void JourneyDevice::onGroupStarts(Ref<ITaskAggregator> group) { _groups.emplace_back(Ref<Object>(group.object())); }

void JourneyDevice::onGroupEnds(Ref<ITaskAggregator> group)
{
    // Compares the underlying objects, and also drops entries whose group no longer exists.
    std::erase_if(_groups, [&](auto& other) { return !other.get() || other.get().object() == group.object(); });
}

Text JourneyDevice::runningTasks() const
{
    Text all = "";
    // Skips groups that aren't running, and shortens long descriptions to 300 characters.
    for (auto& known : _groups)
        if (auto group = as<AbstractTaskAggregator>(known.get()); group && group->isRunning())
            all = all + "  " + group->description().substring(0, 300) + "\n";
    return all;
}
