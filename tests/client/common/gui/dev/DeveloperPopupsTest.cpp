/*
 * Checks the popups that show developers debug messages and failed downloads. Tests open a popup
 * through its static function, and textOn() waits until it is visible before it reads a field.
 * Popups are shown one at a time, so a second one has to wait until the first has closed by itself
 * or by a tap. Debug messages go through the usual popup classes, while download errors appear on
 * the glass pane and need an ApplicationPm, which KnownDeveloper provides.
 */
#include "tests/client/gameBase/popups/PopupFixture.h"

#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/dev/DownloadErrorPopup.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"
#include "starpak/externalCommands/ByOstrevo.h"
#include "starpak/ui/ITextField.h"
#include "ui/application/ApplicationPm.h"

// Answers as a player with developer rights would, with nothing else known: parameters fall back
// to the default of the caller, and there is no login response.
class KnownDeveloper : public Object, public virtual IApplicationPm {
    CLASS()
public:
    bool devModeOrTestPlayer() override { return true; }
    bool isTestPlayer() override { return true; }
    Text getSystemParameter(Text, Text defaultValue) override { return defaultValue; }
    Value clientInternalParams() override { return nullptr; }
    Ref<ApplicationLoginResponse> applicationLoginResponse() override { return nullptr; }
    void setAppUserProfileImage(Ref<RaraClip>) override {}
    bool isNewPlayer() override { return false; }
};

struct DeveloperPopupsTest : PopupTest {
    DeveloperPopupsTest()
    {
        // The size is set in the constructor because that runs before SetUp(), where the base
        // class prepares the screen.
        width = 640;
        height = 360;
    }
    void SetUp() override
    {
        PopupTest::SetUp();
        // Registers the commands in frame labels. Without them, popups with an animation of their own never close.
        RaraClipCommandInjectionManager::instance()->addRaraClipCommandInjector(make<ByOstrevo>());
        load(kCommons);
        OrvixEnvironment::current = OrvixEnvironment::Dev;
    }
    Text textOn(Ref<BaseMessagePopup> popup, Text field)
    {
        // A popup may be queued behind another, so this waits for it. The further 0.4 seconds give
        // the opening animation time to get on before the text is read.
        EXPECT_TRUE(waitUntil([&] { return popup->popupVisible(); }));
        pass(0.4);
        return as<ITextField>(popup->getPopupRaraClip()->fish(field))->text();
    }
};

TEST_F(DeveloperPopupsTest, ComeOneAfterTheOther)
{
    // The second argument is the time to live in milliseconds, so this popup is gone after the 1.5
    // seconds below and the waiting one takes its place.
    auto first = DebugMessagePopup::showSmallPopup("a child is missing", 1000);
    auto second = DebugMessagePopup::showBigPopup("a script failed");
    EXPECT_EQ(textOn(first, "textLabel"), "a child is missing");
    EXPECT_FALSE(second->popupVisible());
    pass(1.5);
    EXPECT_EQ(textOn(second, "textLabel"), "a script failed");
    // A debug popup is on the screen, yet it doesn't count as a modal window.
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
    tap(second->getPopupRaraClip()->getRaraClip("closeButton"));
    pass(0.5);
    EXPECT_EQ(shown()->size(), 0);

    // In production the message goes to the log and into an Error, and no popup opens.
    OrvixEnvironment::current = OrvixEnvironment::Production;
    EXPECT_THROW(DebugMessagePopup::showSmallPopup("not for players", 0, true), Error);
    EXPECT_TRUE(hasLogged("DebugMessagePopup:: not for players"));
    EXPECT_EQ(shown()->size(), 0);
}

TEST_F(DeveloperPopupsTest, FitTheScreen)
{
    fitsTheScreen([this] {
        auto popup = DebugMessagePopup::showBigPopup(currentStackText());
        // The text isn't needed here. The call is made because it waits until the popup is open.
        textOn(popup, "textLabel");
    });
}

TEST_F(DeveloperPopupsTest, ShowLongTextsToTheEnd)
{
    std::string text;
    // The lines are numbered, so a line that is lost, repeated or out of order makes the
    // comparison below fail.
    for (int line = 1; line <= 600; ++line)
        text += "line " + std::to_string(line) + "\n";
    auto popup = DebugMessagePopup::showBigPopup(text + "the end");
    textOn(popup, "textLabel");
    // The scroll pane isn't a child that could be looked up by name. It is kept as a client
    // property of the clip that it scrolls.
    auto pane =
        popup->getPopupRaraClip()->getRaraClip("textPane")->getClientProperty("__ScrollPane__").as<ScrollPane>();
    Point middle{width / 2., height / 2.};
    stage->reportTouch(1, TouchPhase::Began, middle);
    // Moving the finger up by 50 moves the content up too, which makes its position negative.
    stage->reportTouch(1, TouchPhase::Moved, {middle.x, middle.y - 50});
    stage->deliverInput();
    pass(0.1);
    EXPECT_LT(pane->contentPos(), 0) << "it follows the finger";
    stage->reportTouch(1, TouchPhase::Ended, {middle.x, middle.y - 50});
    stage->deliverInput();
    pass(1);
    // This is far beyond the end, so the pane has to stop at its limit. With a view port of 200
    // and content 9,000 high, for example, that would be -8,800.
    pane->changeContentPosition(-1e6);
    pass(0.1);
    picture();

    std::string shownText;
    auto content = pane->content();
    // The text is spread over several fields that are split at line ends. Putting a line end after
    // each field restores the text, plus one at the very end.
    for (int i = 0; i < content->numChildren(); ++i)
        shownText += as<TextField>(content->getChildAt(i))->text().str() + "\n";
    EXPECT_EQ(shownText, text + "the end\n");
    auto last = content->getChildAt(content->numChildren() - 1);
    EXPECT_NEAR(pane->contentPos() + last->y() + last->height(), pane->viewPortSize(), 1) << "its end is in sight";
    popup->cancel();
    pass(0.5);
}

TEST_F(DeveloperPopupsTest, NameTheFileThatCouldNotBeDownloaded)
{
    auto player = make<KnownDeveloper>();
    ApplicationPm::instance = player;
    // Just the file name is expected in the popup: the folders before the last slash and the query
    // after the question mark are dropped.
    DownloadErrorPopup::showMessage("https://game.example/gpu\\core/lobby.starpak?v=3", "no network");
    DownloadErrorPopup::showMessage("other", "no network");
    pass(0.4);
    // This is an ASSERT because the next line takes the first clip of the list. One clip also
    // shows that the second message is waiting.
    ASSERT_EQ(shown(StageLayer::GlassPane)->size(), 1);
    auto clip = as<RaraClip>(shown(StageLayer::GlassPane)->first());
    EXPECT_EQ(as<ITextField>(clip->getChildByName("txtAssetName"))->text(), "lobby.starpak");
    picture();
    tap(clip->getRaraClip("closeButton"));
    pass(0.5);
    // The closed clip has been replaced, so the new one must be fetched again.
    clip = as<RaraClip>(shown(StageLayer::GlassPane)->first());
    EXPECT_EQ(as<ITextField>(clip->getChildByName("txtURL"))->text(), "other");
    ApplicationPm::instance = nullptr;
}

#include "tests/client/common/gui/dev/DeveloperPopupsTest.classes.h"
