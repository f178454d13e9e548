/*
 * Drives an input field with synthetic key, text and touch events and compares what it then holds
 * with short expected strings. The fixture puts one field of 300 by 100 on the window's native
 * stage, gives it the focus and installs an application whose clipboard the tests can read and
 * set. play() turns a script into events for whatever has the focus, and seen() turns the text,
 * caret and selection back into a string, so that a case is little more than two strings. Touches
 * go to the native stage instead and need a frame to arrive.
 */
#include "platform/display/InputField.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/display/TextLayout.h"
#include "tests/platform/display/WindowTest.h"

class Heard : public Object {
public:
    // The space after each type keeps the log readable as a sequence, so expected logs end with a
    // space too.
    void take(Ref<Event> event) { log += event->type().str() + " "; }
    std::string log;
};

struct Writing : WindowTest {
    void SetUp() override
    {
        WindowTest::SetUp();
        application = make<ManualApplication>();
        Application::install(application);
        field->setWidth(300);
        field->setHeight(100);
        field->setFormat({nullptr, 20});
        window->nativeStage()->addChild(field);
        // play() sends its events to the focused object, so without this the keys would not reach
        // the field.
        window->setFocus(field);
    }
    void TearDown() override
    {
        Application::install(nullptr);
        WindowTest::TearDown();
    }

    // Presses these keys: "ab<Left>" types two letters and presses the left arrow. "<S-Left>" is an arrow with Shift,
    // and "<C-A>" a letter with Ctrl.
    void play(std::string_view script)
    {
        // An unknown key name makes at() throw, so a typing error in a script fails the test
        // instead of being skipped.
        static const std::map<std::string_view, int> codes{{"Left", KeyEvent::Left}, {"Right", KeyEvent::Right},
            {"Up", KeyEvent::Up}, {"Down", KeyEvent::Down}, {"Home", KeyEvent::Home}, {"End", KeyEvent::End},
            {"Back", KeyEvent::Backspace}, {"Del", KeyEvent::Delete}, {"Enter", KeyEvent::Enter}, {"A", 'A'},
            {"C", 'C'}, {"V", 'V'}, {"X", 'X'}};
        while (!script.empty()) {
            // Cuts off the next key or the next run of plain text. "Ana<Left>n" gives "Ana", then
            // "<Left" without its closing bracket, which the ++end below skips, and then "n". If
            // no further "<" follows, min() turns npos into the length. Each "<" in a script needs
            // its ">".
            size_t end = script[0] == '<' ? script.find('>') : std::min(script.find('<'), script.size());
            std::string_view part = script.substr(0, end);
            if (script[0] == '<') {
                bool shift = part.starts_with("<S-"), ctrl = part.starts_with("<C-");
                // Skips "<S-" or "<C-", or else just "<". A key can have one modifier, not both.
                int code = codes.at(part.substr(shift || ctrl ? 3 : 1));
                window->focus()->dispatchEvent(make<KeyEvent>("keyDown", code, ctrl, false, shift));
                ++end;
            } else {
                // A run of letters arrives as one input event, so typing "Anna" is a single change
                // for the field.
                window->focus()->dispatchEvent(make<TextInputEvent>(part));
            }
            script.remove_prefix(end);
        }
    }
    void touch(Ref<TouchPhase> phase, Point position)
    {
        window->nativeStage()->reportTouch(Stage::MOUSE, phase, position);
        // Lets a frame pass after each report, so that the phases are delivered one by one.
        clock->advanceFrames(1);
    }
    // Returns the text with a | at the caret, or with [ and ] around the selection.
    std::string seen() const
    {
        // Equal indices mean that nothing is selected, and both are then the caret. With "Anna", 2
        // and 4 give "An[na]".
        int begin = field->selectionBeginIndex(), end = field->selectionEndIndex();
        Text text = field->text();
        if (begin == end)
            return text.substring(0, begin).str() + "|" + text.substring(end).str();
        return text.substring(0, begin).str() + "[" + text.substring(begin, end).str() + "]"
            + text.substring(end).str();
    }

    Ref<InputField> field = make<InputField>();
    Ref<ManualApplication> application;
};

TEST_F(Writing, KeysEditTheTextAsUsual)
{
    struct {
        const char *keys, *seen;
        bool multiline = false;
    } cases[] = {
        {"Anna", "Anna|"},
        {"Ana<Left>n", "Ann|a"},
        {"Anna<Home><Del><Right><Back>", "|na"},
        {"<Back><Del>", "|"},
        {"Anna<S-Left><S-Left>", "An[na]"},
        {"Anna<S-Left><S-Left><Left>", "An|na"},
        {"Anna<S-Home>Otto", "Otto|"},
        {"Anna<C-A><Back>", "|"},
        {"Anna<Left><S-Home><C-C><End> <C-V>", "Anna Ann|"},
        {"Anna<S-Left><C-X><Home><C-V>", "a|Ann"},
        {"one<Enter>two", "onetwo|"},
        {"one<Enter>two<Up>!<Down>?", "one!\ntwo?|", true},
        {"one<Enter>two<Home><Back>", "one|two", true},
        {"one<Enter>two<S-Up>", "one[\ntwo]", true},
        // Each of these characters consists of several code units.
        {"a👑<Left>b", "ab|👑"},
        {"👑e\xCC\x81<Back><Back>", "|"},
    };
    // All cases share one field, so text and mode are set anew for each. Enter adds a line only in
    // the multiline cases.
    for (auto& [keys, expected, multiline] : cases) {
        field->setText("");
        field->setMultiline(multiline);
        play(keys);
        EXPECT_EQ(seen(), expected) << keys;
    }
}

TEST_F(Writing, FieldsOnlyAcceptTheirKindOfCharacters)
{
    // A single line turns the line break and the tab into spaces and drops the control character.
    // With several lines the break stays, but as a plain "\n".
    application->setClipboard("two\r\nlines\x07\tof text");
    play("<C-V>");
    EXPECT_EQ(field->text(), "two lines of text");
    field->setMultiline(true);
    play("<C-A><C-V>");
    EXPECT_EQ(field->text(), "two\nlines of text");

    // Nothing can be selected now, so copying has nothing to copy and must leave the clipboard as
    // it was.
    field->setSelectable(false);
    play("<C-A><S-Left><C-C>");
    EXPECT_EQ(field->selectionBeginIndex(), field->selectionEndIndex());
    EXPECT_EQ(application->clipboard(), "two\r\nlines\x07\tof text");
}

TEST_F(Writing, OnlyThePlayersChangesNotifyListeners)
{
    // The field has the focus from SetUp and must lose it first, or no "focusIn" would follow.
    window->setFocus(nullptr);
    auto heard = make<Heard>();
    for (const char* type : {"change", "focusIn", "focusOut", "keyDown"})
        field->addEventListener(type, {heard, &Heard::take});
    field->setText("set by the program");
    window->setFocus(field);
    play("x<Back>");
    EXPECT_EQ(heard->log, "focusIn change keyDown change ");
    // "keyDown" comes before the change, so that its listener can prevent the change.
    field->addEventListener("keyDown", [](Ref<Event> event) { event->preventDefault(); });
    // Typed text is not a "keyDown", so the "x" still arrives, while the prevented Backspace
    // deletes nothing.
    play("x<Back>");
    EXPECT_EQ(field->text(), "set by the programx");
    heard->log = "";
    field->removeFromParent();
    EXPECT_EQ(heard->log, "focusOut ");
    EXPECT_EQ(window->focus(), window->nativeStage());
}

TEST_F(Writing, ATouchPlacesTheCaret)
{
    window->setFocus(nullptr);
    field->setText("Anna Otto");
    auto placeOf = [&](int position) {
        // The layout must match that of the field, so its box is 4 smaller each way. The extra 2.5
        // then moves the point just past the start of the character.
        TextLayout layout(field->text(), {nullptr, 20}, {}, 296, 96);
        return Point{layout.xOf(position) + 2.5, 15};
    };
    touch(TouchPhase::Began, placeOf(4));
    EXPECT_EQ(window->focus(), field);
    EXPECT_EQ(seen(), "Anna| Otto");
    touch(TouchPhase::Moved, placeOf(7));
    touch(TouchPhase::Ended, placeOf(7));
    EXPECT_EQ(seen(), "Anna[ Ot]to");
    touch(TouchPhase::Began, {290, 90});
    EXPECT_EQ(seen(), "Anna Otto|");
    // A cancelled touch is moved far away before it ends. The field must not take that for
    // dragging and select text.
    window->nativeStage()->cancelTouches();
    clock->advanceFrames(1);
    EXPECT_EQ(seen(), "Anna Otto|");
}

TEST_F(Writing, TheCaretStaysVisible)
{
    stage->setColor(0xffffff);
    field->setWidth(60);
    field->setHeight(30);
    // Counts the columns of pixels that are dark from top to bottom. Only the caret is so high.
    auto carets = [&] {
        clock->advanceFrames(2);
        auto shown = picture();
        int count = 0;
        for (int x = 0; x < 400; ++x)
            count += pixelAt(shown, x, 4) < 0x404040 && pixelAt(shown, x, 27) < 0x404040;
        return count;
    };
    // The text is far wider than 60, and the keys build on each other, so the field has to scroll
    // to follow the caret.
    for (const char* keys : {"ooooooooooooooo", "<Left><Left>", "<Home>", "<Right>", "<End>"}) {
        play(keys);
        EXPECT_EQ(carets(), 1) << keys;
    }
    clock->advance(600);
    EXPECT_EQ(carets(), 0) << "the caret is blinking, and invisible now";
    // Taken while the caret is hidden, so that a difference to the later picture comes from
    // scrolling and not from the caret.
    auto atEnd = picture();
    window->setFocus(nullptr);
    clock->advanceFrames(2);
    EXPECT_NE(picture()->pixels, atEnd->pixels) << "a field without the focus shows the beginning of its text";
}
