/*
 * Opens the confirm and input dialogs over a plain green ground, operates them by taps, keys and
 * text events, and compares what their callbacks report. Callbacks made by answer() append to one
 * string, which take() reads and empties, so a check sees just the answers since the last one. The
 * dialogs animate on the test clock, so time has to pass after a dialog opens and before the next
 * one does.
 */
#include "tests/client/gameBase/popups/PopupFixture.h"

#include "gameBase/popups/WaitingPopup.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/InputTextField.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/common/InputDialog.h"

// Tests the dialogs with the game's own art.
struct DialogsTest : PopupTest {
    DialogsTest()
    {
        width = 480;
        height = 270;
    }
    void SetUp() override
    {
        PopupTest::SetUp();
        load(kCommons);
        auto ground = make<Canvas>();
        ground->drawRectangle(0, 0, width, height, 0x2a7a4a);
        StageHelper::addChild(ground, StageLayer::Default);
    }
    Ref<RaraClip> topmost() { return BaseMessagePopup::getOpenedModalWindows()->last()->getPopupRaraClip(); }
    // Finds a button of the topmost dialog by its visible label. The result is null if no label
    // matches, which AnswerOnce uses to tell button names from words such as "back".
    Ref<RaraClip> button(const char* label)
    {
        auto panel = topmost()->fishRaraClip("buttonPanel");
        for (int i = 0; i < panel->numChildren(); ++i) {
            auto button = panel->getRaraClipAt(i);
            if (as<ITextField>(button->fishSmartTextField("label"))->text() == label)
                return button;
        }
        return nullptr;
    }
    Function<void()> answer(const char* text)
    {
        return {stage, [this, text] { answered += text; }};
    }
    std::string take() { return std::exchange(answered, ""); }

    std::string answered;
};

TEST_F(DialogsTest, AnswerOnce)
{
    enum Kind { YesNo, YesNoCancel, Ok, OkCancel };
    auto yes = answer("yes "), no = answer("no "), cancel = answer("cancel ");
    auto ask = [&](Kind kind) {
        if (kind == YesNo)
            ConfirmDialog::showYesNoDialog("Leave?", yes, no);
        else if (kind == YesNoCancel)
            ConfirmDialog::showYesNoCancelDialog("Leave?", yes, no, cancel);
        else if (kind == Ok)
            ConfirmDialog::showOkDialog("Gone.", yes);
        else
            ConfirmDialog::showOkCancelDialog("Leave?", yes, cancel);
    };
    // A row names what is pressed, the answer expected, and the x of the button in its panel. Rows
    // that press no labelled button leave x at 0, and it isn't checked. Escape closes the dialog
    // without an answer, while the Back key and the close button answer as the mildest button
    // does.
    struct {
        Kind kind;
        const char *press, *answer;
        double x;
    } cases[] = {
        {YesNo, "Yes", "yes ", 430 - 262.5},
        {YesNo, "No", "no ", 430 + 2.5},
        {YesNo, "close", "no ", 0},
        {YesNo, "back", "no ", 0},
        {YesNo, "escape", "", 0},
        {YesNoCancel, "Yes", "yes ", 430 - 395},
        {YesNoCancel, "No", "no ", 430 - 130},
        {YesNoCancel, "Cancel", "cancel ", 430 + 135},
        {YesNoCancel, "close", "cancel ", 0},
        {Ok, "OK", "yes ", 430 - 130},
        {Ok, "close", "yes ", 0},
        {OkCancel, "OK", "yes ", 430 - 262.5},
        {OkCancel, "Cancel", "cancel ", 430 + 2.5},
        {OkCancel, "back", "cancel ", 0},
    };
    for (auto& [kind, press, expected, x] : cases) {
        SCOPED_TRACE(std::to_string(kind) + " " + press);
        ask(kind);
        pass(0.35);
        if (auto pressed = button(press)) {
            EXPECT_EQ(pressed->x(), x);
            // The second tap hits a dialog that is still on the screen but already closing. A
            // repeated callback would show as "yes yes " instead of "yes ".
            tap(pressed);
            tap(pressed);
        } else if (press == std::string("close")) {
            tap(topmost()->getRaraClip("closeButton"));
        } else if (press == std::string("back")) {
            goBack();
        } else {
            // The qualified name is needed because the loop variable hides the method of the same
            // name.
            PopupTest::press(KeyEvent::Escape);
        }
        EXPECT_EQ(take(), expected);
        EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
        // Hiding takes 0.4 s, so the dialog has disappeared before the next case opens its own.
        pass(0.45);
    }
    // Without a callback for "No", the button just closes the dialog.
    ConfirmDialog::showYesNoDialog("Leave?", yes);
    pass(0.35);
    tap(button("No"));
    EXPECT_EQ(take(), "");
    pass(0.45);

    ConfirmDialog::showYesNoDialog("Leave?", yes, no);
    pass(0.35);
    // Has to be fetched before the tap on "Yes": a closing dialog leaves the list of open windows
    // at once, and topmost() would no longer find it.
    auto closeButton = topmost()->getRaraClip("closeButton");
    tap(button("Yes"));
    tap(closeButton);
    EXPECT_EQ(take(), "yes ") << "the dialog is already closing";
}

TEST_F(DialogsTest, WorkAfterTheirArtWasReleased)
{
    ConfirmDialog::showOkDialog("You have won 500 coins!");
    pass(0.4);
    auto whole = picture();
    RaraPakLibrary::disposeLibraryMedia(kCommons);
    pass(0.1);
    EXPECT_NE(picture()->pixels, whole->pixels) << "the pictures are gone";
    tap(Point{240, 160});
    // Does nothing if the tap has already closed the dialog. Either way out is enough here.
    goBack();
    pass(0.5);
    EXPECT_EQ(shown()->size(), 0);
}

TEST_F(DialogsTest, TakeALineOfText)
{
    std::string entered;
    Function<void(Text)> approve{stage, [&](Text text) { entered += text.str() + " "; }};
    auto closed = InputDialog::showDialog("Name?", "Ann", approve);
    EXPECT_EQ(shown()->size(), 0) << "players don't see it";
    closed->destroy();

    auto open = [&](AnyFunction onCancel = nullptr) {
        auto dialog = make<InputDialog>("Name?", "Ann", approve, onCancel, "0");
        // Without this the dialog would stay hidden, as the one above does.
        dialog->setDevUserLimited(false);
        dialog->show();
        pass(0.35);
        return dialog;
    };
    auto field = [&] { return as<InputTextField>(topmost()->getChildByName("txtInput")); };
    open();
    EXPECT_EQ(window->focus(), field()->nativeTextField());
    // The selection reaches to the end of "Ann", which has 3 characters, so the typed "Bea"
    // replaces the name instead of being added to it.
    EXPECT_EQ(field()->nativeTextField()->selectionEndIndex(), 3);
    field()->nativeTextField()->dispatchEvent(make<TextInputEvent>("Bea"));
    tap(topmost()->getRaraClip("okButton"));
    EXPECT_EQ(std::exchange(entered, ""), "Bea ");
    pass(0.5);

    open();
    tap(topmost()->getRaraClip("clearTextButton"));
    // Clearing falls back to the "0" given as the last argument of the dialog. A second tap must
    // leave it there.
    tap(topmost()->getRaraClip("clearTextButton"));
    EXPECT_EQ(field()->text(), "0");
    field()->nativeTextField()->dispatchEvent(make<KeyEvent>("keyUp", KeyEvent::Enter));
    EXPECT_EQ(std::exchange(entered, ""), "0 ");
    pass(0.5);

    // Starts with a value that isn't null, so that the check can tell a callback that received
    // null from one that didn't run.
    Value given = 1;
    open({stage, [&](Value value) { given = value; }});
    tap(topmost()->getRaraClip("closeButton"));
    EXPECT_TRUE(given.isNull());
    pass(0.5);
    open({stage, [&] { entered += "canceled "; }});
    tap(topmost()->getRaraClip("closeButton"));
    EXPECT_EQ(entered, "canceled ");
}

TEST_F(DialogsTest, FitTheScreen)
{
    // The function runs twice, after the fixture has been set up anew in landscape and in
    // portrait. The size from the constructor doesn't apply here.
    fitsTheScreen([this] {
        ConfirmDialog::showYesNoCancelDialog(
            "Your free spins are not over yet.\nDo you want to leave the machine?", nullptr, nullptr);
        pass(0.4);
    });
}

TEST_F(DialogsTest, CanCoverEachOther)
{
    fitsTheScreen([this] {
        ConfirmDialog::showOkDialog("You have won 500 coins!");
        make<WaitingPopup>(0)->show();
        pass(0.4);
    });
}

TEST_F(DialogsTest, HaveAFieldToWriteIn)
{
    fitsTheScreen([this] {
        auto dialog = make<InputDialog>("How shall your team be called?", "Lucky Seven", nullptr, nullptr);
        dialog->setDevUserLimited(false);
        dialog->show();
        pass(0.4);
    });
}
