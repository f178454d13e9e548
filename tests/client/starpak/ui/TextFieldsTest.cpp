/*
 * Checks text fields created from a package that is written in memory, from filling in templates
 * to scrolling and typing on a native stage. SetUp writes the definitions first, then loads them
 * with definition() and hands out textures with upload(), because letters can only be measured
 * once their atlas is loaded. Tests create their fields through field() and compare texts, bounds
 * and widths that follow from the 10 by 40 letters and the box in the font definition. Errors and
 * change signals are appended to the shared log, which written() returns and empties, so calling
 * it also discards earlier entries.
 */
#include "tests/client/starpak/ui/ClipFixture.h"

#include "OrvixEnvironment.h"
#include "common/CommonSignals.h"
#include "common/gui/StageUtils.h"
#include "common/gui/VirtualStage.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/NumberFormatUtils.h"
#include "gpu/GpuAccessState.h"
#include "platform/display/Window.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/ui/DynamicTextField.h"
#include "starpak/ui/InputTextField.h"
#include "starpak/ui/MarqueeElementHelper.h"
#include "starpak/ui/OrvixTextField.h"
#include "starpak/ui/StaticTextField.h"

// A test with text fields of a package that has one bitmap font. The font has the letters "A", "b", "," and ".", which
// are 10 pixels wide and 40 pixels high.
struct TextFields : ClipTest {
    void SetUp() override
    {
        OrvixEnvironment::current = OrvixEnvironment::Dev;
        CommonSignals::init();
        CommonSignals::notifyError->add(self, [this](Text error) { log += error.str() + "\n"; });
        // "Title" is registered as another name of "Title Bold". The font record below only says
        // "Title", so the outline field finds its font through this alias.
        GpuFonts::putFont("Title Bold", make<List<Text>>(std::vector<Text>{"Title"}), 0);

        auto sheet = make<BitmapDataDefinition>();
        writer.add(sheet);
        auto atlas = atlasOf("main", {}, writer.addBytes(make<Bytes>("png")));
        atlas->textureAtlasDatas->first()->xml =
            "<TextureAtlas><SubTexture name=\"image-1\" x=\"0\" y=\"0\" width=\"40\" height=\"40\"/></TextureAtlas>";
        writer.add(atlas);
        auto font = make<OrvixTextFieldDefinition>();
        // The id 1 has to agree with the SubTexture name "image-1" above and with the Image that a
        // later test creates from id 1.
        font->bitmapId = 1;
        // The box starts at x = 5 and ends at x = 105. The expected letter bounds are therefore
        // offset by 5 even when aligned left.
        font->bounds = {5, 0, 100, 50};
        // The four letters are strips of the 40 pixel wide picture: "A" at x = 0, "b" at 10, ","
        // at 20 and "." at 30.
        for (int i = 0; i < 4; ++i) {
            auto letter = make<Cropper>();
            letter->code = "Ab,."[i];
            letter->bounds = {i * 10., 0, 10, 40};
            font->croppers->push(letter);
        }
        fontId = writer.add(font);
        auto name = make<FontDefinition>();
        name->name = "Title";
        auto text = make<DynamicTextDefinition>();
        text->fontId = writer.add(name);
        text->bounds = {0, 0, 200, 40};
        text->initialText = "WIN {!}";
        textId = writer.add(text);
        marquee = make<MarqueeElementDefinition>();
        marquee->scrolledObjectDefinitionId = fontId;
        marquee->pixelsPerSecond = 10;
        marquee->stopDurationMillis = 1000;
        writer.add(marquee);

        definition("");
        upload();
    }
    // Stands in for the loading of the atlas. The bytes in the package are no real picture, so a
    // blank 64 by 64 bitmap is used, large enough for the 40 by 40 SubTexture. The signal must
    // follow the assignment, since its listeners read the new texture. It can be called again
    // after the textures were disposed.
    void upload()
    {
        for (auto part : pak->texturesAtlasDefinitions()->first()->textureAtlasDatas) {
            part->textureAtlas = make<TextureAtlas>(Texture::fromBitmap(make<Bitmap>(64, 64)), part->xml);
            part->uploadedToGpu()->dispatch(part);
        }
    }
    template <class T> Ref<T> field(int id, Text key = nullptr)
    {
        return as<T>(RaraClip::createChild(pak, pak->getDefinition(id), -1, key));
    }

    int fontId = 0, textId = 0;
    Ref<MarqueeElementDefinition> marquee;
};

// Runs the same steps on either kind of field. The rows depend on each other: each one starts with
// the text and template that the row before has left, so they can't be reordered. The field must
// have no template at the start. With "7" set, the template "{!} FREE {!}" gives "7 FREE {!}", as
// only the first place is filled.
template <class Field> static void expectTemplates(Ref<Field> field)
{
    struct {
        const char *what, *call, *text, *shown;
    } cases[] = {
        {"a template takes what is there", "template", "WIN {!} COINS", "WIN 5 COINS"},
        {"texts go into it", "text", "500", "WIN 500 COINS"},
        {"null is empty", "text", nullptr, "WIN  COINS"},
        {"a number again", "text", "7", "WIN 7 COINS"},
        {"another one keeps what is in it", "template", "{!} FREE {!}", "7 FREE {!}"},
        {"one without a place is the text", "template", "OVER", "OVER"},
        {"and then there is none", "text", "8", "8"},
    };
    field->setText("5");
    for (auto& [what, call, text, shown] : cases) {
        // The comparison needs a string_view, as two `const char*` would be compared by address.
        if (std::string_view(call) == "text")
            field->setText(text);
        else
            field->setTemplateText(text);
        EXPECT_EQ(field->text(), shown) << what;
    }
}

TEST_F(TextFields, FillTemplates)
{
    auto bitmapText = field<OrvixTextField>(fontId);
    expectTemplates(bitmapText);
    auto outlineText = field<DynamicTextField>(textId);
    EXPECT_EQ(outlineText->text(), "WIN {!}") << "the template is shown until a text is set";
    outlineText->setText("500");
    EXPECT_EQ(outlineText->text(), "WIN 500");
    // A template without a place removes the one from the definition. Otherwise the first
    // setText() in expectTemplates() would still be put into "WIN {!}".
    outlineText->setTemplateText("none");
    expectTemplates(outlineText);

    bitmapText->setInitialText("A {!}");
    EXPECT_EQ(bitmapText->text(), "A {!}");
    // The listener is added after the initial text, so the log holds only what setText() reports.
    // The second "b" changes nothing and is not reported.
    bitmapText->changed()->add(self, [this] { log += "changed "; });
    bitmapText->setText("b");
    bitmapText->setText("b");
    EXPECT_EQ(bitmapText->text(), "A b");
    EXPECT_EQ(written(), "changed ");
}

TEST_F(TextFields, SetBitmapLettersInTheirBox)
{
    struct {
        const char *what, *text;
        Constant<Align>*across, *upright;
        bool scales;
        Rectangle letters;
    } cases[] = {
        {"left and top", "AbA", &Align::Left, &Align::Top, true, {5, 0, 30, 40}},
        {"the other case of a letter, and none for one that is missing", "aB?@", &Align::Left, &Align::Top, true,
            {5, 0, 20, 40}},
        {"right and bottom", "Ab", &Align::Right, &Align::Bottom, true, {85, 10, 20, 40}},
        {"centred", "Ab", &Align::Center, &Align::Center, true, {45, 0, 20, 40}},
        {"too wide, so half as large", "AAAAAAAAAAAAAAAAAAAA", &Align::Center, &Align::Center, true, {5, 10, 100, 20}},
        {"too wide, standing out", "AAAAAAAAAAAAAAAAAAAA", &Align::Center, &Align::Center, false, {-45, 0, 200, 40}},
        {"a hard blank takes room", "A\u00a0A", &Align::Left, &Align::Top, true, {5, 0, 30, 40}},
    };
    // `this->` is needed because the new variable already hides the method of the same name in its
    // own initializer.
    auto field = this->field<OrvixTextField>(fontId);
    // One field serves all rows, so every row sets all four properties and inherits nothing from
    // the one before.
    for (auto& [what, text, across, upright, scales, letters] : cases) {
        field->setText(text);
        field->setHAlign(*across);
        field->setVAlign(*upright);
        field->setAutoScale(scales);
        EXPECT_EQ(field->getBounds(), letters) << what;
    }
    field->setText("AbA");
    field->setHAlign(Align::Left);
    field->setCharSpacing(3);
    // Spacing counts between letters and not after the last: 3 * 10 + 2 * 3 = 36.
    EXPECT_EQ(field->computeTextWidth(), 36);

    // A field that never got a colour reports 0xffffffff, which differs from the 0xffffff after
    // resetColor().
    EXPECT_EQ(field->color(), 0xffffffff);
    field->setColor("red");
    EXPECT_EQ(field->color(), 0xff0000);
    field->resetColor();
    EXPECT_EQ(field->color(), 0xffffff);
}

TEST_F(TextFields, LeaveRoomForTheSeparatorsOfAllLanguages)
{
    auto field = this->field<OrvixTextField>(fontId);
    for (auto* separator : {"\u00a0", "\u202f", "\u2019"}) {
        // The font has no picture for these signs. Set as the grouping sign of the number
        // formatter, each takes 10 pixels between two letters, but has no width when it stands
        // alone.
        NumberFormatUtils::defaultNumberFormatter()->signs.grouping = separator;
        field->setText(Text("A") + separator + "b");
        EXPECT_EQ(field->computeTextWidth(), 30) << separator;
        field->setText(separator);
        EXPECT_EQ(field->computeTextWidth(), 0) << "nothing is drawn";
    }
}

TEST_F(TextFields, AndPicturesComeBackWithTheirAtlas)
{
    auto field = this->field<OrvixTextField>(fontId);
    auto image = this->field<Image>(1);
    field->setText("Ab");
    EXPECT_EQ(field->computeTextWidth(), 20);
    pak->disposeAllTexturesFromGPU();
    EXPECT_TRUE(image->texture()->isDisposed());
    field->setText("AbA");
    EXPECT_EQ(field->computeTextWidth(), 20) << "the field keeps its size until its letters are loaded";
    upload();
    EXPECT_FALSE(image->texture()->isDisposed());
    // The text set while the atlas was gone is laid out now, without another setText(): three
    // letters instead of two.
    EXPECT_EQ(field->computeTextWidth(), 30);
}

TEST_F(TextFields, TakeTheirSizeAndFontFromThePackage)
{
    auto plain = field<DynamicTextField>(textId), translated = field<DynamicTextField>(textId, "title");
    EXPECT_EQ(plain->width(), 200);
    // The definition is only 40 high. The field is made larger than its bounds, and the static
    // field below also grows in width, from 200 to 250.
    EXPECT_EQ(plain->height(), 60);
    EXPECT_EQ(plain->fontName(), "Title Bold") << "known by its other name";
    EXPECT_FALSE(plain->autoScale());
    EXPECT_TRUE(translated->autoScale());
    EXPECT_EQ(written(), "");

    auto text = make<StaticTextDefinition>();
    text->bounds = {0, 0, 200, 40};
    // The error message reports this id as fontId, although it belongs to the text definition and
    // not to the font.
    text->setDefinitionId(7);
    text->fontDefinition = make<FontDefinition>();
    text->fontDefinition->name = "Lost";
    auto fixed = make<StaticTextField>(text, pak);
    EXPECT_EQ(fixed->width(), 250);
    EXPECT_EQ(fixed->height(), 60);
    EXPECT_EQ(written(), "Font not registered: 'Lost' gpu/core/fish.starpak/fontId=7\n");
    text->fontDefinition = nullptr;
    make<StaticTextField>(text, pak);
    EXPECT_NE(written(), "") << "a text without a font record is shown too";
}

TEST_F(TextFields, ScrollIfTheirBoxIsTooSmall)
{
    auto field = as<MarqueeDynamicTextField>(MarqueeElementHelper::create(pak, marquee));
    stage->addChild(field);
    // Moves the clock, draws a single frame and returns the place of the field's first child,
    // which is what scrolls. The field itself stays where it is.
    auto at = [&](double milliseconds) {
        clock->advance(milliseconds);
        stage->enterFrame();
        return std::round(field->getChildAt(0)->x());
    };
    field->setText("AAAA");
    EXPECT_EQ(at(5000), 0) << "it fits";
    // Twelve letters are 120 wide, 20 more than the box. The text waits 1000 ms, runs 20 pixels at
    // 10 per second until 3000 ms, and stops again. The steps below look at 900, 2000, 3500 and
    // 5100 ms.
    field->setText("AAAAAAAAAAAA");
    at(0);
    EXPECT_EQ(at(900), 0) << "it waits";
    EXPECT_EQ(at(1100), -10) << "a second after it began to run";
    EXPECT_EQ(at(1500), -20) << "its end";
    EXPECT_EQ(at(1600), 0) << "from the beginning";
}

TEST_F(TextFields, HoldTheirPictureOnlyOnTheStage)
{
    auto field = this->field<DynamicTextField>(textId);
    int moves = 0;
    field->addEventListener("removedFromStage", {self, [&] { ++moves; }});
    for (int i = 0; i < 2; ++i) {
        stage->addChild(field);
        // The field leaves the stage while the GPU can't be used, and the event must reach other
        // listeners nevertheless. Access is a global state, so it is allowed again before the
        // field is added once more.
        GpuAccessState::setGpuAccessAllowed(false);
        stage->removeChild(field);
        GpuAccessState::setGpuAccessAllowed(true);
    }
    EXPECT_EQ(moves, 2) << "it still tells others of it";
    field->dispose();
    EXPECT_TRUE(field->hasEventListener("addedToStage")) << "it can be shown again";
    field->setTexturePersistent(false);
    EXPECT_FALSE(field->hasEventListener("addedToStage"));
}

TEST_F(TextFields, AreWrittenInOnTheNativeLayer)
{
    auto native = make<Stage>();
    StageUtils::init(stage, make<NativeStageHolder>(native));
    // The definition must be changed before the field is created from it, so that an
    // InputTextField comes out.
    as<DynamicTextDefinition>(pak->getDefinition(textId))->input = true;
    auto field = this->field<InputTextField>(textId);
    field->changed()->add(self, [this] { log += "changed "; });
    field->setText("fish");
    auto holder = make<Container>();
    holder->setX(30);
    // The scales of holder and field multiply to 0.5 * 2 = 1, which the native field must show, as
    // it has no such parents on its own stage.
    holder->setScaleX(0.5);
    holder->setRotation(VirtualStage::TURNED);
    field->setScaleX(2);
    holder->addChild(field);
    stage->addChild(holder);
    EXPECT_EQ(native->numChildren(), 0) << "only the background";
    field->install();
    // An ASSERT, because the lines below use the native field and can't go on without it.
    ASSERT_EQ(native->numChildren(), 1);
    auto written = field->nativeTextField();
    EXPECT_EQ(written->text(), "fish");
    EXPECT_EQ(written->x(), 30);
    EXPECT_EQ(written->scaleX(), 1);
    EXPECT_EQ(written->rotation(), VirtualStage::TURNED);

    // Drops the "changed" entry of the first setText(). The local variable `written` hides the
    // method, hence `this->`.
    this->written();
    written->setText("fishes");
    written->dispatchEventWith("change");
    EXPECT_EQ(field->text(), "fishes");
    EXPECT_EQ(this->written(), "") << "writing is told by the native field";
    // A listener that throws during the removal must not keep the native field on its stage.
    aspects::signalOf("InputTextField.onRemovedFromStage", true)->add([] { throw Error("a script's"); });
    stage->removeChild(holder);
    EXPECT_EQ(native->numChildren(), 0);
    stage->addChild(holder);
    EXPECT_NE(field->nativeTextField(), written);
    EXPECT_EQ(field->nativeTextField()->text(), "fishes");
    field->setText("");
    this->written();
    // Two signals are expected although the text is already empty.
    field->clearText();
    EXPECT_EQ(this->written(), "changed changed ");
    field->destroy();
    EXPECT_EQ(native->numChildren(), 0);
    // The hook and the stages are global, so they are reset here and don't reach into the next
    // test.
    aspects::restart();
    StageUtils::init(nullptr, nullptr);
}
