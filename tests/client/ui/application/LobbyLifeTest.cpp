// Tests the animations and sounds that the lobby plays by itself.

#include "tests/client/starpak/ui/ClipFixture.h"

#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "common/ApplicationRestartSignal.h"
#include "common/sound/SoundDefinition.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/LobbyIdleAnimationManager.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

// Logs its name each time it plays its animation.
class Blinker : public Object, public virtual IdleAnimationPlayer {
    // Its registration with a manager lets the tests read from the log what the manager did and in
    // which order.
    CLASS()
public:
    explicit Blinker(char name = ' ', std::string* log = nullptr, bool canPlay = true)
        : name(name), log(log), canPlay(canPlay)
    {
    }
    // The result tells the caller whether anything played. A blinker that can't play leaves the
    // log untouched, so its name is missing from it.
    bool playIdleAnimation() override
    {
        if (canPlay)
            *log += name;
        return canPlay;
    }
    void resumeLoopingIdleAnimation() override { *log += '+'; }
    void stopLoopingIdleAnimation() override { *log += '-'; }

    char name;
    // Borrowed, so the string must outlive the blinker. It is null by default, and a blinker
    // without a log must not be played, resumed or stopped.
    std::string* log;
    bool canPlay;
};

struct LobbyLifeTest : ClipTest {
    Ref<LobbyIdleAnimationManager> manager = make<LobbyIdleAnimationManager>();

    void SetUp() override
    {
        OrvixEnvironment::current = OrvixEnvironment::Dev;
        // The tests steer the manager through these signals, so they exist before it is
        // initialized.
        GameSignals::instance = make<GameSignals>();
        ApplicationGameView::setCurrentView(ApplicationGameView::Lobby);
        RaraPakLibrary::init();
        manager->init();
    }
    void TearDown() override
    {
        // The manager goes first, while the signals and the lobby view are still in place.
        manager->destroy();
        ApplicationGameView::setCurrentView(nullptr);
        // A restart replaces singletons such as the sound player, so the next test doesn't inherit
        // them.
        ApplicationRestartSignal::signal()->dispatch();
        RaraPakLibrary::clearLibrary();
        GameSignals::instance = nullptr;
    }
    Ref<Blinker> blinker(char name, bool canPlay = true) { return make<Blinker>(name, &log, canPlay); }
    // Empties the log as it returns it, so an expectation sees just what was logged since the one
    // before.
    std::string played() { return std::exchange(log, ""); }
};

TEST_F(LobbyLifeTest, EveryElementPlaysOncePerRound)
{
    // With no players yet, this call must do nothing.
    manager->playRandomAnimation();
    for (char name : {'a', 'b', 'c'})
        manager->addPlayer(blinker(name));
    manager->addPlayer(blinker('x', false));
    for (int round = 0; round < 5; ++round) {
        // Counts log entries instead of calls, because x adds nothing. Three entries that sort to
        // "abc" prove that no name came twice within the round.
        while (log.size() < 3)
            manager->playRandomAnimation();
        std::ranges::sort(log);
        EXPECT_EQ(played(), "abc");
    }
}

TEST_F(LobbyLifeTest, NoRoomPlaysTwiceInARow)
{
    auto rooms = make<List<Ref<IdleAnimationPlayer>>>();
    // An empty list must be harmless too.
    manager->playRandomPageIdleAnimation(rooms);
    rooms->push(blinker('a'));
    for (int i = 0; i < 3; ++i)
        manager->playRandomPageIdleAnimation(rooms);
    EXPECT_EQ(played(), "aaa");
    rooms->push(blinker('b'));
    // With a single room, repeating it was allowed. With two, the log has to alternate between a
    // and b.
    for (int i = 0; i < 100; ++i)
        manager->playRandomPageIdleAnimation(rooms);
    EXPECT_EQ(log.find("aa"), log.npos);
    EXPECT_EQ(log.find("bb"), log.npos);
    // An empty log would pass both checks above. This one tolerates at most nine calls out of 100
    // that play nothing.
    EXPECT_GT(log.size(), 90u);
}

TEST_F(LobbyLifeTest, NothingMovesWhileTheLobbyIsHidden)
{
    manager->addPlayer(blinker('a'));
    auto signals = GameSignals::instance;
    std::pair<Ref<Signal<>>, Ref<Signal<>>> pairs[] = {{signals->lobbyBecameHidden, signals->lobbyBecameVisible},
        {signals->stopLobbyIdleAnimation, signals->resumeLobbyIdleAnimation}};
    for (auto& [stop, resume] : pairs) {
        stop->dispatch();
        manager->playRandomAnimation();
        EXPECT_EQ(played(), "");
        resume->dispatch();
        manager->playRandomAnimation();
        EXPECT_EQ(played(), "a");
    }
    // Leaving the lobby view is enough to stop the animations, without either pair of signals.
    ApplicationGameView::setCurrentView(ApplicationGameView::Room);
    manager->playRandomAnimation();
    EXPECT_EQ(played(), "");
    ApplicationGameView::setCurrentView(ApplicationGameView::Lobby);

    // The a is missing, as the manager is switched off when it is asked to play. The log ends with
    // a stop: after stopIdleAnimations, switching off and on again resumes nothing.
    manager->toggleGlobalEnabled();
    manager->playRandomAnimation();
    manager->toggleGlobalEnabled();
    manager->stopIdleAnimations();
    manager->toggleGlobalEnabled();
    manager->toggleGlobalEnabled();
    EXPECT_EQ(played(), "-+-") << "a hidden clip doesn't start again";
}

TEST_F(LobbyLifeTest, AnElementPlaysItsIdleClip)
{
    add("Idle", {frameLabel("#Still"), showFrame(), frameLabel("#Play"), showFrame(), showFrame()});
    add("Bare", {frameLabel("#Still"), showFrame()});
    auto element = make<Container>(), inner = make<Container>();
    element->addChild(inner);
    EXPECT_FALSE(LobbyIdleAnimationManager::playDefaultIdleAnimation(element));
    for (auto [name, plays] : {std::pair{"Bare", false}, {"Idle", true}}) {
        auto idle = show(name);
        // Parks the clip on frame 0, so that a jump to "#Play" on frame 1 can be seen.
        idle->gotoAndStop("#Still");
        idle->setName("idleAnimation");
        inner->removeChildren();
        inner->addChild(idle);
        LobbyIdleAnimationManager::fishAndInitIdleAnimation(element);
        EXPECT_FALSE(idle->touchable());
        EXPECT_EQ(LobbyIdleAnimationManager::playDefaultIdleAnimation(element), plays);
        // The flag doubles as the frame number: Idle moves to frame 1, while Bare has no "#Play"
        // and stays on frame 0.
        EXPECT_EQ(idle->currentFrame(), plays);
        // playChild looks at direct children, so it misses the clip from the outer container. From
        // the inner one it reports true even for Bare, which lacks the label.
        EXPECT_FALSE(LobbyIdleAnimationManager::playChild(element, "idleAnimation", "#Play"));
        EXPECT_TRUE(LobbyIdleAnimationManager::playChild(inner, "idleAnimation", "#Play"));
    }
}

TEST_F(LobbyLifeTest, SoundsAreAsLoudAsTheirDictionarySays)
{
    auto volumeOf = [](const char* role) { return LobbySoundPlayer::instance()->getSound(role)->volume(); };
    EXPECT_EQ(volumeOf("SendGift"), 1);
    EXPECT_EQ(LobbySoundPlayer::instance()->getSounds()->size(), 13);
    EXPECT_EQ(LobbySoundPlayer::instance()->getSound(LobbySoundRole::RoomButtonClick)->linkageName(),
        "com.orvanta.lobby.RoomButtonClick");
    // The player made so far had no dictionary to read, so it is replaced before one is
    // registered.
    ApplicationRestartSignal::signal()->dispatch();

    const char* dictionary = "com.orvanta.lobby.SoundDictionary";
    add(dictionary, {showFrame()});
    auto volumes = make<Record>();
    definition(dictionary)->setClientProperty("soundVolume", volumes);
    RaraPakLibrary::registerLibrary(pak);
    volumes->set("com.orvanta.lobby.SendGift", 0.4);
    volumes->set("BonusClaim", 0.2);
    EXPECT_EQ(volumeOf("SendGift"), 0.4);
    EXPECT_EQ(volumeOf("BonusClaim"), 1) << "the volume depends on the linkage name";
    // Holding on to the old player keeps its address in use, so the comparison below can't be
    // fooled, and lets the test see that its sounds were dropped.
    auto first = LobbySoundPlayer::instance();
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_NE(LobbySoundPlayer::instance(), first);
    EXPECT_EQ(first->getSounds()->size(), 0);
}

#include "tests/client/ui/application/LobbyLifeTest.classes.h"
