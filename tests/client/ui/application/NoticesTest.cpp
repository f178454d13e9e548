// The popups that tell the player what is wrong.

#include "tests/client/ui/application/InstalledArt.h"

#include "common/retry/RetryManager.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/PlayingOnDifferentDevicePopup.h"
#include "ui/application/ReconnectingMessagePopup.h"
#include "ui/application/TandivoGameController.h"

class LeftRooms : public Object, public virtual ITandivoGameController {
    CLASS()
public:
    void performExitToLobby() override { ++count; }
    void openInviteFriendsPopup() override {}
    void beforeApplicationRestart() override {}
    Text getDeviceModel() override { return ""; }
    int count = 0;
};

struct NoticesTest : InstalledArt {
    std::string called;
    Ref<LeftRooms> leftRooms = make<LeftRooms>();

    void SetUp() override
    {
        InstalledArt::SetUp();
        TandivoGameController::instance = leftRooms;
    }
    void TearDown() override
    {
        TandivoGameController::instance = nullptr;
        InstalledArt::TearDown();
    }
    Function<void()> call(const char* name)
    {
        return {mails, [this, name] { called += name; }};
    }
    Ref<RaraClip> shown()
    {
        if (!comes([] { return BaseMessagePopup::hasOpenModalWindow(); }))
            return nullptr;
        pass(400);
        return BaseMessagePopup::getOpenedModalWindows()->last()->getPopupRaraClip();
    }
    void close(Ref<RaraClip> popup)
    {
        click(popup, "closeButton");
        pass(500);
    }
    static bool isOpen() { return BaseMessagePopup::hasOpenModalWindow(); }
};

TEST_F(NoticesTest, SayWhatFailedAndWhatTheButtonDoes)
{
    struct {
        std::function<void(Function<void()>)> show;
        const char *title, *button;
        bool offersHelp;
    } cases[] = {
        {[](auto callback) { ErrorPopup::showOnAppLoginError("io", false, callback); }, "We can't reach the game",
            "TRY AGAIN", false},
        {[](auto callback) { ErrorPopup::showOnAppLoginError("io", true, callback); }, "We can't reach the game",
            "TRY AGAIN", true},
        {[](auto callback) { ErrorPopup::showOnRoomLoginError("io", callback); }, "This room didn't open", "OK", false},
        {[](auto callback) { ErrorPopup::showOnSpinError("io", callback); }, "Your spin didn't go through", "OK", false},
        {[](auto callback) { ErrorPopup::showOnGeneralError("io", callback); }, "Something went wrong", "OK", false},
    };
    for (auto& [show, title, button, offersHelp] : cases) {
        SCOPED_TRACE(title);
        show(call("again "));
        auto popup = shown();
        ASSERT_TRUE(popup);
        EXPECT_EQ(textIn(popup, "title"), title);
        EXPECT_EQ(textIn(popup->fishRaraClip("closeButtons"), "caption"), button);
        EXPECT_EQ(popup->fishRaraClip("contactSupportButton")->visible(), offersHelp);
        EXPECT_FALSE(popup->fishRaraClip("viewErrorButton")->visible());
        close(popup);
        EXPECT_EQ(std::exchange(called, ""), "again ");
    }
}

TEST_F(NoticesTest, ComeOneAtATime)
{
    ErrorPopup::showOnAppLoginError("1", false, {mails, [this] {
        called += "first ";
        ErrorPopup::showOnAppLoginError("3", true, call("third "));
    }});
    ErrorPopup::showOnSpinError("2", call("second "));
    close(shown());
    EXPECT_EQ(called, "first ");
    click(shown(), "contactSupportButton");
    EXPECT_EQ(mails->sent, "support ");
    close(shown());
    EXPECT_EQ(called, "first third ");
    EXPECT_FALSE(isOpen());
}

TEST_F(NoticesTest, GoOnWithoutTheirArt)
{
    OrvantaCommons::preFetched_raraPakAvailabilityHelper = make<RaraPakAvailabilityHelper_MobileApplicationDirectory>();
    auto directories = make<Directories>();
    directories->application = "/nowhere";
    Directories::install(directories);

    ErrorPopup::showOnAppLoginError("1", false, call("again "));
    ASSERT_TRUE(comes([this] { return log->lines.find("Error loading popup") != std::string::npos; }));
    EXPECT_EQ(called, "");
    pass(5000);
    EXPECT_EQ(called, "again ");
    PlayingOnDifferentDevicePopup::showSharedInstance();
    EXPECT_TRUE(comes([this] { return leftRooms->count == 1; }));
}

TEST_F(NoticesTest, OfTheRunBeforeHoldNothingUp)
{
    ErrorPopup::showOnGeneralError("before", call("before "));
    ASSERT_TRUE(shown());
    ApplicationRestartSignal::signal()->dispatch();
    ErrorPopup::showOnGeneralError("after", call("after "));
    close(shown());
    EXPECT_EQ(called, "after ");
}

TEST_F(NoticesTest, ShowTestersTheError)
{
    player->tests = true;
    ErrorPopup::showOnGeneralError("#RPC_FAILED#");
    auto popup = shown();
    ASSERT_TRUE(popup->fishRaraClip("viewErrorButton")->visible());
    click(popup, "viewErrorButton");
    EXPECT_NE(log->lines.find("DebugMessagePopup:: #RPC_FAILED#"), std::string::npos);
    EXPECT_TRUE(isOpen());
}

TEST_F(NoticesTest, LeadOutOfTheRoomWhenTheAccountIsInUseElsewhere)
{
    PlayingOnDifferentDevicePopup::showSharedInstance();
    PlayingOnDifferentDevicePopup::showSharedInstance();
    close(shown());
    EXPECT_EQ(leftRooms->count, 1);
    EXPECT_FALSE(isOpen());

    auto spinError = make<Signal<>>();
    spinError->add(call("spin error "));
    SharedMap::registerGet("Mirtaz.spinError", {spinError, [spinError = spinError.get()] { return Ref(spinError); }});
    Brand::init(Brand::Mirtaz);
    PlayingOnDifferentDevicePopup::showSharedInstance();
    close(shown());
    EXPECT_EQ(called, "spin error ");
    EXPECT_EQ(leftRooms->count, 1);
}

TEST_F(NoticesTest, TellOfALateSpinUnlessThePlayerIsAskedAlready)
{
    load("gpu/brand/orvanta/application/brand-commons.starpak");
    bool asksPlayer = true;
    SharedMap::registerInvoke("RetryPopup.isOpen", {mails, [&] { return asksPlayer; }});
    ReconnectingMessagePopup::showSharedInstance();
    EXPECT_FALSE(isOpen());
    asksPlayer = false;
    ReconnectingMessagePopup::showSharedInstance();
    ReconnectingMessagePopup::showSharedInstance();
    EXPECT_EQ(BaseMessagePopup::getOpenedModalWindows()->size(), 1);
    EXPECT_EQ(StageHelper::getLayerChildren(StageLayer::Popup)->size(), 1) << "the reels are dimmed";
    ReconnectingMessagePopup::closeSharedInstance();
    pass(500);
    EXPECT_FALSE(isOpen());
}

TEST_F(NoticesTest, FitTheScreen)
{
    load("gpu/brand/orvanta/application/brand-commons.starpak");
    keepPictures("error", [&] {
        ApplicationRestartSignal::signal()->dispatch();
        ErrorPopup::showOnAppLoginError("timeout", true);
        shown();
    });
    keepPictures("account-in-use", [&] {
        ApplicationRestartSignal::signal()->dispatch();
        PlayingOnDifferentDevicePopup::showSharedInstance();
        shown();
    });
    keepPictures("reconnecting", [&] {
        ApplicationRestartSignal::signal()->dispatch();
        ReconnectingMessagePopup::showSharedInstance();
        shown();
    });
}

#include "tests/client/ui/application/NoticesTest.classes.h"
