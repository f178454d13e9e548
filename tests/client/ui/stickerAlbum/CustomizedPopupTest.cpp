/*
 * Configures a CustomizedPopup by chained calls, shows it, moves the clock on with pass and taps
 * its buttons. Callbacks write words to told, and take returns and empties it, so each check sees
 * just what happened since the last one. The balance is watched in two values: the model changes
 * with the tap, the visual one follows later.
 */
#include "tests/client/common/gui/WidgetFixture.h"
#include "tests/client/gameBase/popups/PopupFixture.h"

#include "common/gui/tomahawk/CoinsLauncherUserBalanceView.h"
#include "common/tasks/NoOpTask.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

struct GiftPopups : PopupTest {
    // The size is set here so that it is already known when PopupTest::SetUp runs.
    GiftPopups()
    {
        width = 640;
        height = 360;
    }
    void SetUp() override
    {
        PopupTest::SetUp();
        RaraClipCommandInjectionManager::instance()->addRaraClipCommandInjector(make<ByOstrevo>());
        GpuFonts::putFont("DejaVu Sans Bold", make<List<Text>>(std::vector<Text>{"DejaVu Sans Bold"}), 0);
        load(kCommons);
        RaraPakLibrary::registerLibrary(WidgetTest::widgets());
        UserPm::instance = make<UserPm>();
        UserPm::instance->user = make<User>();
        // The popup comes last, after the fonts, clip libraries and user have been set up. Tests
        // that need a second popup replace it and have to add their own listener for its
        // completion.
        popup = make<CustomizedPopup>(nullptr, "com.orvanta.widgets.Gift");
        popup->getCompleteSignal()->add(logs("complete "));
    }
    void TearDown() override
    {
        UserPm::instance = nullptr;
        PopupTest::TearDown();
    }
    Function<void()> logs(const char* word)
    {
        return {clock, [this, word] { told += word; }};
    }
    Ref<DisplayObject> part(const char* name) { return popup->getPopupRaraClip()->fish(name); }
    Text textOf(const char* name) { return as<ITextField>(part(name))->text(); }
    std::string take() { return std::exchange(told, ""); }

    Ref<CustomizedPopup> popup;
    std::string told;
};

TEST_F(GiftPopups, PayThePrize)
{
    auto balance = RaraPakLibrary::createRaraClip("com.orvanta.widgets.Balance");
    make<CoinsLauncherUserBalanceView>(balance, "balance");
    balance->setX(200);
    StageHelper::addChild(balance, StageLayer::TopBar);

    popup->label("title", "A gift for you")->winAmount(12500)->collectButton()->label("lost", "passed over")->show();
    pass(0.5);
    EXPECT_EQ(textOf("title"), "A gift for you");
    EXPECT_EQ(textOf("winAmountLabel"), "12,500");
    picture("a");
    tap(part("collectButton"));
    // The second tap must not pay again: the model is 12500 and not 25000. The visual balance is
    // still 0, because the coins have yet to arrive.
    tap(part("collectButton"));
    EXPECT_EQ(UserPm::instance->userBalanceModel(), 12500);
    EXPECT_EQ(UserPm::instance->userBalanceVisual(), 0);
    pass(0.7);
    picture("b");
    // Completion waits for the payout to be shown. It is still missing 0.7 seconds after the taps
    // and has come once after 1.3 seconds.
    EXPECT_EQ(take(), "");
    pass(0.6);
    picture("c");
    EXPECT_EQ(take(), "complete ");
    pass(1);
    EXPECT_EQ(UserPm::instance->userBalanceVisual(), 12500);
}

TEST_F(GiftPopups, PayThePrizeHoweverTheyAreClosed)
{
    popup->winAmount(500)->closeButton()->collectButton()->show();
    pass(0.5);
    // Closing pays as well, because a popup with a collect button owes the prize. The second popup
    // has no such button, so the balance stays at 500 instead of rising to 1000.
    tap(part("closeButton"));
    pass(1);
    EXPECT_EQ(UserPm::instance->userBalanceModel(), 500);
    EXPECT_EQ(UserPm::instance->userBalanceVisual(), 500);

    popup = make<CustomizedPopup>(nullptr, "com.orvanta.widgets.Gift");
    popup->winAmount(500)->closeButton()->show();
    pass(0.5);
    tap(part("closeButton"));
    pass(1);
    EXPECT_EQ(UserPm::instance->userBalanceModel(), 500) << "this popup only announces the prize";
}

TEST_F(GiftPopups, CloseAsConfigured)
{
    popup->closeButton("closeButton", logs("first "))->closeButton("laterButton", logs("second "))->collectButton();
    popup->show();
    pass(0.5);
    tap(part("laterButton"));
    // The popup is already closing after the first tap, so this one has no effect. The completion
    // is reported before the callback of the button that was tapped.
    tap(part("closeButton"));
    pass(0.5);
    EXPECT_EQ(take(), "complete second ");

    popup = make<CustomizedPopup>(nullptr, "com.orvanta.widgets.Gift");
    popup->onComplete(logs("complete "))->collectButton()->show();
    pass(0.5);
    tap(part("collectButton"));
    pass(0.5);
    EXPECT_EQ(take(), "complete ") << "there was nothing to collect";
}

TEST_F(GiftPopups, CanEndWithoutNotifyingTheCaller)
{
    Ref<Signal<>> heard;
    // The callback receives a signal in place of the completion. Whoever holds it decides when the
    // popup counts as complete, by dispatching it.
    popup->closeButtonWithoutPopupComplete("closeButton", {clock, [&](Ref<Signal<>> signal) { heard = signal; }});
    popup->show();
    pass(0.5);
    tap(part("closeButton"));
    pass(0.5);
    EXPECT_EQ(take(), "");
    ASSERT_TRUE(heard);
    heard->dispatch();
    EXPECT_EQ(take(), "complete ");
}

TEST_F(GiftPopups, LetTheCallerDoTheRest)
{
    // The load task holds everything back for a second, so nothing has run after 0.5 seconds. Then
    // the clip callbacks run in their order, postInit next and the callback before showing last,
    // although that one was configured before postInit. The callback that takes three values is
    // not called.
    popup->addLoadTask(make<NoOpTask>(1000))
        ->raraClipGoto("this", "#Golden")
        ->processRaraClip("title", {clock, [this](Value) { told += "one "; }})
        ->processRaraClip("title", {clock, [this](Value, Value data) { told += data.toText().str(); }}, "two ")
        ->processRaraClip("title", {clock, [this](Value, Value, Value) { told += "three "; }})
        ->beforeShowPopupCallback(logs("before "))
        ->postInit({clock, [this](Ref<CustomizedPopup> built) { told += built == popup ? "post " : "?"; }})
        ->show();
    pass(0.5);
    EXPECT_EQ(take(), "");
    pass(1);
    EXPECT_EQ(take(), "one two post before ");
    EXPECT_EQ(popup->getPopupRaraClip()->currentLabel(), "#Golden");
}
