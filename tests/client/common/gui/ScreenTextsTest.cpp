/*
 * Checks how texts on a screen are filled in, coloured and counted up. Each test puts fields with
 * a certain initial text on the screen, calls a helper that finds them by name, and reads back the
 * text or colour of the real field. What happens depends on the placeholders in the initial text,
 * on labels in the art and on properties of the clip around the field.
 */
#include "tests/client/common/gui/ScreenFixture.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/MessageLabelHelper.h"
#include "common/gui/TextFieldWrapper.h"
#include "pm/UserPm.h"

struct ScreenTexts : ScreenTest {
    // Searches the whole screen by name, so a test that reuses a name removes the earlier field
    // first.
    Text shown(Text name) { return as<TextField>(ContainerUtils::fish(screen, name))->text(); }
};

TEST_F(ScreenTexts, OneValueFillsItsPlaceOrIsTheWholeText)
{
    // The name in the brackets doesn't matter when there is one value. A text without brackets is
    // replaced as a whole, but its "_KMB" still selects the short form, so 12000 becomes 12K.
    struct {
        const char* initial;
        Value value;
        const char* text;
    } cases[] = {
        {"{x} coins", 12000, "12,000 coins"},
        {"{X} coins", "no", "no coins"},
        {"{x:kmb}", 12000, "12K"},
        {"", 12000, "12,000"},
        {"_KMB", 12000, "12K"},
        {"Coins", "none", "none"},
    };
    for (auto& [initial, value, text] : cases) {
        screen->removeChildren();
        field("coins", screen, initial);
        ContainerUtils::updateSmartTextFieldWithSingleParam(screen, "coins", value);
        EXPECT_EQ(shown("coins"), text) << initial;
    }
    EXPECT_EQ(ContainerUtils::updateSmartTextFieldWithSingleParam(screen, "lost", 1), nullptr);
}

TEST_F(ScreenTexts, ValuesFillThePlacesInTheirOrder)
{
    // A place without a value stays as it is, and a value without a place is dropped.
    EXPECT_EQ(ContainerUtils::replacePlaceHolders(arrayOf(1, "b"), "{} {} {}"), "1 b {}");
    EXPECT_EQ(ContainerUtils::replacePlaceHolders(arrayOf(1, 2, 3), "only {}"), "only 1");
    field("score", screen, "{} : {}");
    ContainerUtils::updateSmartTextFieldWithPlaceHolders(screen, "score", {3, 1});
    // The text is "3 : 1" by now and has no brackets left, so this call finds nothing to fill.
    ContainerUtils::updateSmartTextFieldWithPlaceHolders(screen, "score", {5, 5});
    EXPECT_EQ(shown("score"), "3 : 1") << "the placeholders are replaced only once";
}

TEST_F(ScreenTexts, AFailureSaysWhichFieldItWas)
{
    // The update functions return null for a missing field, while setText() throws. A missing
    // container is an error for both kinds.
    EXPECT_EQ(ContainerUtils::updateSmartTextField(screen, "lost", "a"), nullptr);
    EXPECT_THROW(ContainerUtils::setText(screen, "lost", "a"), Error);
    try {
        ContainerUtils::updateSmartTextField(nullptr, "title", "a");
        FAIL();
    } catch (const Error& error) {
        EXPECT_TRUE(
            error.message().startsWith("Could not set TextField 'title' with text 'a'    -    Null Container Provided"))
            << error.message().view();
    }
}

TEST_F(ScreenTexts, AWrapperRemembersTheColour)
{
    auto inner = field("title", screen, "Hello {name}");
    inner->setColor(0x112233);
    auto wrapper = as<TextFieldWrapper>(ContainerUtils::fishSmartTextField(screen, "title"));
    EXPECT_TRUE(inner->autoScale());
    // Each call makes a new wrapper around the same field, so wrappers can't be compared to find
    // out whether they share one.
    EXPECT_NE(ContainerUtils::fishSmartTextField(screen, "title"), wrapper);
    // A text that is no colour gives white, and a number is used as it is.
    for (auto [color, is] : {std::pair<Value, int>{"#FF8000", 0xff8000}, {"red", 0xff0000}, {"?", 0xffffff}, {5, 5}}) {
        wrapper->setColor(color);
        EXPECT_EQ(inner->color(), is);
    }
    wrapper->resetColor();
    EXPECT_EQ(inner->color(), 0x112233);
    // The key matches {name} although its case differs.
    wrapper->updateByVelocityParams(make<Record>(std::initializer_list<Record::Entry>{{"NAME", "Ann"}}));
    EXPECT_EQ(inner->text(), "Hello Ann");
    wrapper->destroy();
    EXPECT_EQ(inner->parent(), screen);
}

TEST_F(ScreenTexts, MessagesFillTheirLabels)
{
    // A fixed rate of 1000 coins per dollar makes the expected prices easy to work out: 4.5
    // dollars are 4,500 coins.
    struct Prices : UserPm {
        double getCoinsForDollars(double dollars, Ref<PaymentType>, bool) override { return dollars * 1000; }
    };
    UserPm::instance = make<Prices>();
    UserPm::instance->user = make<User>();
    UserPm::instance->user->firstName = "Ann";

    definition("Clip");
    auto view = clip("view", screen);
    field("label", view, "{message}");
    field("label_0", view, "{message1} / {message2}|");
    field("label_19", view, "{coins_in_dollars_5} {bonus}");
    field("label_20", view, "untouched {message}");
    // The user's own name replaces Bob, also in this dictionary. The value of bonus contains a
    // placeholder itself, which is filled in too and gives "xAnn".
    auto values = make<Record>(std::initializer_list<Record::Entry>{{"firstName", "Bob"}, {"bonus", "x{first_name}"}});
    // The message is split at the line break. {message} takes the first line and {message1} the
    // second; there is no third, so {message2} becomes empty. Fields are filled up to the suffix
    // _19, which leaves label_20 alone.
    MessageLabelHelper::updateMessageText(
        view, "label", "{firstName} gets {coins_in_dollars=4.5:kmb}\nfor {coins_in_dollars=5}", values);
    EXPECT_EQ(shown("label"), "Ann gets 4,500");
    EXPECT_EQ(shown("label_0"), "for 5,000 /  |");
    EXPECT_EQ(shown("label_19"), "5,000 xAnn");
    EXPECT_EQ(shown("label_20"), "untouched {message}");
    EXPECT_EQ(values->get("firstName"), Value("Ann")) << "the dictionary is the caller's own";
    EXPECT_EQ(MessageLabelHelper::fishSmartTextFields(view, "label")->size(), 3);

    MessageLabelHelper::updateMessageTextOnTextFields(
        ContainerUtils::fishSmartTextFields(view, "label"), "{coins_in_dollars=7", nullptr);
    EXPECT_EQ(shown("label"), "{coins_in_dollars_7") << "the placeholder has no closing bracket";
    // The instance is static and would otherwise outlive this test.
    UserPm::instance = nullptr;
}

TEST_F(ScreenTexts, TheArtColoursNames)
{
    add("Named", {frameLabel("@AppUserTextColor=#00FF00"), showFrame()});
    add("Own", {frameLabel("@name_AppUserTextColor=#0000FF"), frameLabel("@AppUserTextColor=#00FF00"), showFrame()});
    // The order of precedence shows in the rows: a label that names the field wins over the
    // property with the underscore, which wins over the general label, which wins over the
    // property without it. With none of them the field keeps its colour 0x010203.
    struct {
        const char *clip, *property;
        int own, other;
    } cases[] = {
        {"Clip", "", 0x010203, 0x010203},
        {"Named", "", 0x00ff00, 0x010203},
        {"Named", "name_appUserTextColor", 7, 0x010203},
        {"Named", "nameappUserTextColor", 0x00ff00, 0x010203},
        {"Own", "name_appUserTextColor", 0x0000ff, 0x010203},
        {"Clip", "nameotherUserTextColor", 0x010203, 7},
    };
    for (auto& [linkage, property, own, other] : cases) {
        auto row = clip("row", screen, linkage);
        auto inner = field("name", row);
        inner->setColor(0x010203);
        row->putClientProperty(property, "0x7");
        auto wrapper = as<ITextField>(row->fishSmartTextField("name"));
        GuiUtils::setAppUserTextFieldColor(wrapper, true);
        EXPECT_EQ(inner->color(), own) << linkage << property;
        // The same wrapper was coloured as the user's own just before, so this also checks that
        // the field gets its first colour back.
        GuiUtils::setAppUserTextFieldColor(wrapper, false);
        EXPECT_EQ(inner->color(), other) << linkage << property;
        EXPECT_EQ(GuiUtils::findTextFieldColorByName(inner, "none", "None"), 0xffffffffu);
    }
}

TEST_F(ScreenTexts, NumbersTickUp)
{
    auto coins = field("coins", screen, "1,500");
    // NaN as the start makes the count begin at the number in the field. Reading "1,500" stops at
    // the comma and gives 1, so the count runs from 1 to 3.
    GuiUtils::tickUpNumber(coins, 1, NaN, 3, {self, [this] { log += "done"; }}, 1, "<", ">");
    clock->advance(1000);
    clock->advance(500);
    EXPECT_EQ(coins->text(), "<2>") << "from the 1 that the text begins with";
    clock->advance(600);
    EXPECT_EQ(coins->text(), "<3>");
    EXPECT_EQ(written(), "done");
}
