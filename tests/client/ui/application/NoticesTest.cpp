// Tests the popups that tell the player what is wrong.

#include "tests/client/ui/application/InstalledArt.h"

#include "common/utils/ScriptingUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/PlayingOnDifferentDevicePopup.h"
#include "ui/application/ReconnectingMessagePopup.h"
#include "ui/application/TandivoGameController.h"

// Takes the place of the game's controller and counts how often a popup leads back to the lobby.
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
    // Collects the words of the callbacks, so it shows which of them ran, how often and in which
    // order.
    std::string called;
    Ref<LeftRooms> leftRooms = make<LeftRooms>();

    void SetUp() override
    {
        InstalledArt::SetUp();
        TandivoGameController::instance = leftRooms;
    }
    void TearDown() override
    {
        // The controller belongs to this fixture, so it is removed before the base class cleans
        // up.
        TandivoGameController::instance = nullptr;
        InstalledArt::TearDown();
    }
    // The callback is tied to mails, so it ends with that object. It stores the pointer and not
    // the text, so the name should be a literal.
    Function<void()> call(const char* name)
    {
        return {mails, [this, name] { called += name; }};
    }
    static bool isOpen() { return BaseMessagePopup::hasOpenModalWindow(); }
    // Throws if no popup opens, because there would be no clip to return. The pause afterwards
    // gives the popup time to appear before it is read or tapped.
    Ref<RaraClip> shownPopup()
    {
        if (!waitUntil([] { return isOpen(); }))
            throw Error("no popup comes");
        wait(0.5);
        return BaseMessagePopup::getOpenedModalWindows()->last()->getPopupRaraClip();
    }
    void close(Ref<RaraClip> popup)
    {
        tap(popup->fishRaraClip("closeButton"));
        // The popup needs this time to go away. Its callback has run by then, and the tests check
        // that right after closing.
        wait(0.6);
    }
};

TEST_F(NoticesTest, SayWhatFailedAndWhatTheButtonDoes)
{
    // Help is offered in one case, the login error whose second argument is true. The button says
    // "TRY AGAIN" for login errors and "OK" for the rest.
    struct {
        std::function<void(Function<void()>)> show;
        const char *title, *button;
        bool offersHelp;
    } cases[] = {
        {[](auto callback) { ErrorPopup::showOnAppLoginError("io", false, callback); }, "Connection lost", "TRY AGAIN",
            false},
        {[](auto callback) { ErrorPopup::showOnAppLoginError("io", true, callback); }, "Connection lost", "TRY AGAIN",
            true},
        {[](auto callback) { ErrorPopup::showOnRoomLoginError("io", callback); }, "We couldn't open this game", "OK",
            false},
        {[](auto callback) { ErrorPopup::showOnSpinError("io", callback); }, "Your spin didn't go through", "OK",
            false},
        {[](auto callback) { ErrorPopup::showOnGeneralError("io", callback); }, "Something went wrong on our side",
            "OK", false},
    };
    for (auto& [show, title, button, offersHelp] : cases) {
        SCOPED_TRACE(title);
        show(call("again "));
        auto popup = shownPopup();
        EXPECT_EQ(textIn(popup, "title"), title);
        EXPECT_EQ(textIn(popup->fishRaraClip("closeButtons"), "caption"), button);
        EXPECT_EQ(popup->fishRaraClip("contactSupportButton")->visible(), offersHelp);
        EXPECT_FALSE(popup->fishRaraClip("viewErrorButton")->visible());
        close(popup);
        // Exactly one "again " is expected, so a callback that runs twice fails here.
        EXPECT_EQ(std::exchange(called, ""), "again ");
    }
}

TEST_F(NoticesTest, ComeOneAtATime)
{
    // Runs when the first popup closes and opens another at once, which gets ahead of the notice
    // that is waiting in whenFree.
    auto failAgain = [this] {
        called += "first ";
        ErrorPopup::showOnAppLoginError("3", true, call("third "));
    };
    ErrorPopup::showOnAppLoginError("1", false, {mails, failAgain});
    // Another error is already on show, so this one is dropped with its callback: "second "
    // appears in none of the texts below.
    ErrorPopup::showOnSpinError("2", call("second "));
    auto room = make<Array>();
    ErrorPopup::whenFree({mails, [this] { ErrorPopup::showOnSpinError("4", call("fourth ")); }});
    ErrorPopup::whenFree({room, [this] { called += "of a room that was left "; }});
    // Ends the callbacks tied to the room, so its waiting notice must not come up later.
    endCallbacks(room.get());
    close(shownPopup());
    EXPECT_EQ(called, "first ");
    // Asking for support sends the mail but leaves the popup open. Going back then closes it and
    // runs its callback like the close button.
    tap(shownPopup()->fishRaraClip("contactSupportButton"));
    EXPECT_EQ(mails->sent, "support: ");
    goBack();
    wait(0.6);
    EXPECT_EQ(called, "first third ");
    wait(0.5);
    close(shownPopup());
    EXPECT_EQ(called, "first third fourth ");
    wait(0.6);
    EXPECT_FALSE(isOpen());
}

TEST_F(NoticesTest, ContinueWithoutTheirArt)
{
    auto directories = make<Directories>();
    // No art can be found in this directory, so loading the popup fails.
    directories->application = "/nowhere";
    Directories::install(directories);
    ErrorPopup::showOnAppLoginError("1", false, call("again "));
    ASSERT_TRUE(waitUntil([this] { return hasLogged("Error loading popup"); }));
    EXPECT_EQ(called, "") << "a notice needs some time to be read";
    // The callback still comes without a popup, but after a delay. It hasn't run when the error is
    // logged, and it has 5.1 seconds later.
    wait(5.1);
    EXPECT_EQ(called, "again ");
    PlayingOnDifferentDevicePopup::showSharedInstance();
    // Without its popup, this notice still has to lead out of the room.
    EXPECT_TRUE(waitUntil([this] { return leftRooms->count == 1; }));
}

TEST_F(NoticesTest, ThatCannotBeShownBlockNothing)
{
    // Subscribed once, so just the first popup gets the listener that throws. Its callback must
    // run anyway, and the second popup must open as usual.
    ScriptingUtils::subscribeOnce("BaseMessagePopup.show", [](Ref<AspectJoinPoint> point) {
        point->data().as<BaseMessagePopup>()->popupEvents()->add([] { throw Error("no luck"); });
    });
    ErrorPopup::showOnGeneralError("1", call("first "));
    wait(0.1);
    EXPECT_EQ(called, "first ");
    ErrorPopup::showOnGeneralError("2", call("second "));
    close(shownPopup());
    EXPECT_EQ(called, "first second ");
}

TEST_F(NoticesTest, FromBeforeARestartBlockNothing)
{
    ErrorPopup::showOnGeneralError("before", call("before "));
    shownPopup();
    // The popup is still open at the restart. Its callback is dropped, and it must not keep the
    // next one from showing.
    ApplicationRestartSignal::signal()->dispatch();
    ErrorPopup::showOnGeneralError("after", call("after "));
    close(shownPopup());
    EXPECT_EQ(called, "after ");
}

TEST_F(NoticesTest, ShowTestersTheError)
{
    player->tests = true;
    // Called without a callback, which the popup has to accept.
    ErrorPopup::showOnGeneralError("#RPC_FAILED#");
    tap(shownPopup()->fishRaraClip("viewErrorButton"));
    EXPECT_TRUE(hasLogged("DebugMessagePopup:: #RPC_FAILED#"));
    EXPECT_TRUE(isOpen());
}

TEST_F(NoticesTest, LeadOutOfTheRoomWhenTheAccountIsInUseElsewhere)
{
    PlayingOnDifferentDevicePopup::showSharedInstance();
    // A second call while the popup is open adds nothing: closing once leaves none open and counts
    // one exit.
    PlayingOnDifferentDevicePopup::showSharedInstance();
    close(shownPopup());
    EXPECT_EQ(leftRooms->count, 1);
    EXPECT_FALSE(isOpen());

    auto spinError = make<Signal<>>();
    spinError->add(call("spin error "));
    // The getter is tied to the signal and captures a plain pointer to it, since a Ref inside
    // would keep the signal alive for as long as the getter is stored.
    SharedMap::registerGet("Mirtaz.spinError", {spinError, [spinError = spinError.get()] { return Ref(spinError); }});
    Brand::init(Brand::Mirtaz);
    PlayingOnDifferentDevicePopup::showSharedInstance();
    close(shownPopup());
    EXPECT_EQ(called, "spin error ");
    // In this edition the spin error is raised instead of leaving the room, so the count stays at
    // the 1 from before.
    EXPECT_EQ(leftRooms->count, 1);
}

TEST_F(NoticesTest, ReportAnotherDeviceBeforeTheModulesAreLoaded)
{
    // With neither a controller nor a registered spin error, closing the popup must still work,
    // and it must not ask for the missing getter.
    TandivoGameController::instance = nullptr;
    Brand::init(Brand::Mirtaz);
    PlayingOnDifferentDevicePopup::showSharedInstance();
    close(shownPopup());
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(hasLogged("No getter registered"));
}

TEST_F(NoticesTest, ReportALateSpinUnlessAnotherPopupIsOpen)
{
    // The art is loaded in advance, so the popup can be checked right after the call.
    load("gpu/brand/orvanta/application/brand-commons.starpak");
    bool asksPlayer = true;
    // The retry popup is asked through the shared map. While it says that it is open, no
    // reconnecting popup may appear.
    SharedMap::registerInvoke("RetryPopup.isOpen", {mails, [&] { return asksPlayer; }});
    ReconnectingMessagePopup::showSharedInstance();
    EXPECT_FALSE(isOpen());
    asksPlayer = false;
    ReconnectingMessagePopup::showSharedInstance();
    ReconnectingMessagePopup::showSharedInstance();
    EXPECT_EQ(shown()->size(), 1) << "a second popup is open, or the reels are dimmed";
    ReconnectingMessagePopup::closeSharedInstance();
    wait(0.5);
    EXPECT_EQ(shown()->size(), 0);
}

TEST_F(NoticesTest, ShowErrors)
{
    // Checks the layout alone, so no callback is passed and the popup isn't closed.
    fitsTheScreen([&] {
        ErrorPopup::showOnAppLoginError("timeout", true);
        expectWhole(shownPopup());
    });
}
TEST_F(NoticesTest, ShowAccountInUse)
{
    fitsTheScreen([&] {
        PlayingOnDifferentDevicePopup::showSharedInstance();
        expectWhole(shownPopup());
    });
}
TEST_F(NoticesTest, ShowReconnecting)
{
    fitsTheScreen([&] {
        // As in the test of the late spin, this popup's art has to be loaded before it is shown.
        load("gpu/brand/orvanta/application/brand-commons.starpak");
        ReconnectingMessagePopup::showSharedInstance();
        expectWhole(shownPopup());
    });
}

#include "tests/client/ui/application/NoticesTest.classes.h"
