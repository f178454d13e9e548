#pragma once

#include "tests/journeys/Journey.h"

#include "platform/display/sdl/SdlWindow.h"
#include "platform/http/Http.h"
#include "platform/sound/Sound.h"

class ITaskAggregator;

// The network between the game and the server. A journey can make it as bad as a real one.
struct ServerLine {
    // Each request fails at once.
    bool isDown = false;
    // All connections are dead, as after the device has changed its network. No request is answered until the client
    // opens new connections.
    bool isDead = false;
    // The speed at which all responses together arrive. The oldest response is sent first.
    double bytesPerSecond = INFINITY;
};

// Passes requests to the sample server and returns its replies, without using sockets.
class JourneyHttp final : public Http {
    CLASS()
public:
    UNLISTED explicit JourneyHttp(Journey* journey) : _server(&journey->server), _spoiler(journey->spoiler) {}
    Ref<HttpLoad> get(Text url) override { return post(url, nullptr); }
    Ref<HttpLoad> post(Text url, Ref<Map<Text, Text>> fields) override;
    void renewConnections() override { line.isDead = false; }
    void carry();
    bool isIdle() const;
    // Unlike isIdle(), this counts calls and downloads that will never be answered. They last until the client gives
    // up.
    bool isLoading() const { return !_loads.empty(); }

    static inline ServerLine line;
    // Called with the path of each request, before the server answers it.
    static inline std::function<void(const std::string& path)> requested = [](auto&) {};

    // Secrets that the server has sent, such as access tokens. They must not be logged.
    std::set<std::string> secrets;

private:
    class Load;

    UNSEEN SampleServer* _server;
    UNSEEN std::shared_ptr<AnswerSpoiler> _spoiler;
    std::vector<Ref<HttpLoad>> _loads;
    double _carriedAt = 0;
};

// A sound output without a speaker. Each sound lasts as long as a real one.
class JourneySounds final : public SoundOutput {
    CLASS()
public:
    Ref<Sound> load(Ref<Bytes> mp3) override;
    double volume() const override { return _volume; }
    void setVolume(double volume) override { _volume = volume; }
    void stopAll() override;
    void endWhatIsOver();
    int playing();

    int played = 0, loaded = 0;

private:
    class Piece;
    class Channel;

    double _volume = 1;
    std::vector<Ref<SoundChannel>> _channels;
};

// A window that only draws when a picture is taken.
class JourneyWindow final : public SdlWindow {
    CLASS()
public:
    JourneyWindow(int width, int height) : SdlWindow("Journey", width, height, 0) {}

protected:
    void draw() override {}
};

// Everything that exists once per run of the game: the window, the network, the sounds and the application.
class JourneyDevice : public Object {
    CLASS()
public:
    UNLISTED explicit JourneyDevice(Journey* journey);
    UNLISTED static void useNoScreen();
    void launch();
    // Ends the game, and clears what the end of a real process would clear.
    void switchOff();
    Text runningTasks() const;

    Ref<JourneyHttp> http;
    Ref<JourneySounds> sounds = make<JourneySounds>();
    Ref<JourneyWindow> window;

private:
    void endFrame();
    void onGroupStarts(Ref<ITaskAggregator> group);
    void onGroupEnds(Ref<ITaskAggregator> group);

    Ref<DisplayObject> _application;
    UNSEEN std::vector<Weak<Object>> _groups;
};
