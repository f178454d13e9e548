/*
 * Checks how packages find their texts and fonts: translations, letters cut out of a sheet, shared
 * fonts for each language, aliases, and package names for texture flavours. Where links between
 * definitions matter, they are written with a PackageWriter and read back, so that ids are
 * resolved as in a loaded package. Languages, the master table and the font registries are static
 * and outlive a test, so tests that change the current language set it back to null.
 */
#include "tests/Test.h"
#include "tests/client/starpak/SamplePackage.h"

#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/definition/text/SharedOrvixTextFields.h"

// Each test starts with German as the current language, English as the default and an empty master
// table, so that no entry of an earlier test is found.
struct Languages : testing::Test {
    void SetUp() override
    {
        RaraPakLanguage::CURRENT_LANGUAGE = "German";
        RaraPakLanguage::DEFAULT_LANGUAGE = "English";
        LocalizedStrings::setMaster(make<LocalizedStrings>());
    }
    void TearDown() override { RaraPakLanguage::CURRENT_LANGUAGE = RaraPakLanguage::DEFAULT_LANGUAGE = nullptr; }
};

TEST_F(Languages, TheCurrentLanguageBeatsThePackage)
{
    auto table = make<LocalizedStrings>();
    auto master = LocalizedStrings::Master();
    table->addEntry("English", "title", "Fish");
    EXPECT_EQ(RaraPakLanguage::getText(table, "title"), "Fish");
    // The language goes before the table: the master's German text beats the package's English
    // one. Within one language the package goes first, as its empty German entry shows below.
    master->addEntry("German", "title", "Fisch");
    EXPECT_EQ(RaraPakLanguage::getText(table, "title"), "Fisch");
    EXPECT_EQ(RaraPakLanguage::getText(nullptr, "title"), "Fisch");
    table->addEntry("German", "title", "");
    EXPECT_EQ(RaraPakLanguage::getText(table, "title"), "") << "an empty text counts as a translation";
    EXPECT_EQ(RaraPakLanguage::getText(table, nullptr), nullptr);

    // The domain is put before the key, so "title" is now looked up as "lobby.title" in both
    // tables, and the entries made so far no longer match.
    table->addEntry("General", "domain", "lobby");
    EXPECT_EQ(RaraPakLanguage::getText(table, "title"), nullptr) << "now it is lobby.title, everywhere";
    master->addEntry("English", "lobby.title", "Lobby");
    EXPECT_EQ(RaraPakLanguage::getText(table, "title"), "Lobby");
    auto data = make<Record>();
    data->set("amount", 1500);
    // The placeholder finds the field "amount" despite the capitals, and the number gets a
    // thousands separator.
    EXPECT_EQ(table->formatByServerKey("Win {AMOUNT}", data), "Win 1,500");
    EXPECT_EQ(table->formatByServerKey(nullptr), "");
}

TEST_F(Languages, TextFieldsBeginWithTheTranslation)
{
    PackageWriter writer;
    auto font = make<FontDefinition>();
    font->name = "Title Bold";
    auto text = make<DynamicTextDefinition>();
    // The text knows its font only by id. The link to the definition, checked below, exists once
    // the package is read.
    text->fontId = writer.add(font);
    text->initialText = "-";
    text->fontSize = 12;
    int id = writer.add(text);
    auto strings = make<LocalizedStrings>();
    strings->addEntry("German", "title", "Fisch");
    writer.add(strings);
    text = as<DynamicTextDefinition>(readWhole(writer)->getDefinition(id));
    EXPECT_EQ(text->fontDefinition->name, "Title Bold");
    EXPECT_EQ(text->fontSize, 12);
    EXPECT_EQ(text->getInitialText("title"), "Fisch");
    // No table has an entry for "other", so the field falls back to its own text.
    EXPECT_EQ(text->getInitialText("other"), "-");
}

// Creates a font whose letters are in a picture of 100 by 64 pixels.
static Ref<OrvixTextFieldDefinition> fontWith(std::vector<std::pair<char, Rectangle>> letters, Ref<RaraPak>& pak)
{
    PackageWriter writer;
    auto font = exported<OrvixTextFieldDefinition>("Font");
    font->bitmapId = writer.add(make<BitmapDataDefinition>());
    for (auto& [code, bounds] : letters) {
        auto letter = make<Cropper>();
        letter->code = code;
        letter->bounds = bounds;
        letter->name = Text::ofUnit(char16_t(code));
        font->croppers->push(letter);
    }
    writer.add(font);
    writer.add(atlasOf("main", {}, writer.addBytes(make<Bytes>("png"))));
    pak = readWhole(writer);
    pak->setMediaState(RaraPakMediaState::InRAM);
    // The bytes "png" are no picture that could be decoded, so a plain texture takes the place of
    // the sheet. It has to be set before ensureInitialized() cuts the letters.
    pak->textures()->set("image-1", Texture::fromColor(0, 1, 100, 64));
    return as<OrvixTextFieldDefinition>(pak->getLinkageItem("Font"));
}

TEST(BitmapFonts, LettersAreCutOutOfTheSheet)
{
    Ref<RaraPak> pak;
    auto font = fontWith({{'1', {-3, 0, 20, 10}}, {'2', {90, 0, 20, 10}}, {'3', {-25, 0, 20, 10}}, {'@', {0, 0, 5, 5}},
                             {'1', {50, 0, 5, 5}}},
        pak);
    // The letters must be the same after dispose(), when they are cut out again.
    for (int round = 0; round < 2; ++round, font->dispose()) {
        font->ensureInitialized();
        auto chars = font->charsDictionary();
        // '1' spans -3 to 17, so it keeps 17 pixels and gets 3 as room before it. '2' spans 90 to
        // 110 and keeps 10, with 10 after it. '3' ends at -5, outside the sheet. Of the two
        // entries for '1' the first one counts.
        EXPECT_EQ(chars->size(), 2) << "none for the coin, and none for what lies beside the sheet";
        EXPECT_EQ(chars->get('1')->width, 17);
        EXPECT_EQ(chars->get('1')->offsetXBefore, 3);
        EXPECT_EQ(chars->get('2')->width, 10);
        EXPECT_EQ(chars->get('2')->offsetXAfter, 10);
        // Letters take the full height of the sheet, not the 10 of their bounds.
        EXPECT_EQ(chars->get('1')->height, 64);
        EXPECT_EQ(font->letterHeight, 64);
    }
}

TEST(BitmapFonts, AFontWithoutASpaceTakesTheRoomOfTheComma)
{
    Ref<RaraPak> pak;
    auto font = fontWith({{',', {0, 0, 6, 10}}, {'.', {10, 0, 4, 10}}}, pak);
    // The name records the chain: the space is made from the comma, and the non-breaking space,
    // code 160, from that space.
    EXPECT_EQ(font->croppers->last()->name, "generated_nbsp;source=generated_space;source=,");
    font->ensureInitialized();
    EXPECT_EQ(font->charsDictionary()->get(160)->width, 6);
    auto space = font->charsDictionary()->get(' ');
    EXPECT_EQ(space->offsetXBefore + space->width, 6);
    EXPECT_EQ(space->width, 0) << "nothing is drawn";
}

TEST(BitmapFonts, ASharedFontIsFoundForEachLanguage)
{
    // A font's key joins its id with a language or a group. German belongs to latin and leads to
    // title.latin, Greek has an entry of its own, and French has neither.
    auto groups = make<Record>();
    groups->set("latin", arrayOf("English", "German"));
    auto fonts = make<Record>();
    fonts->set("title.latin", "fonts/latin.starpak");
    fonts->set("title.Greek", "fonts/greek.starpak");
    auto configuration = make<Record>();
    configuration->set("fonts", fonts);
    configuration->set("languageGroups", groups);
    SharedOrvixTextFields::init(configuration);

    PackageWriter writer;
    auto shared = make<ExternalOrvixTextFieldDefinition>();
    shared->externalId = "title";
    int sharedId = writer.add(shared);
    auto own = make<ExternalOrvixTextFieldDefinition>();
    // A path with "./" starts from the folder of the package, here gpu/core/lobby/.
    own->recordedResourcePath = "./fonts/title.starpak";
    int ownId = writer.add(own);
    auto pak = readWhole(writer, "gpu/core/lobby/lobby.starpak");
    shared = as<ExternalOrvixTextFieldDefinition>(pak->getDefinition(sharedId));
    EXPECT_EQ(shared->createResourcePathString("German"), "fonts/latin.starpak");
    EXPECT_EQ(shared->createResourcePathString("Greek"), "fonts/greek.starpak");
    EXPECT_EQ(shared->createResourcePathString("French"), nullptr);
    EXPECT_EQ(as<ExternalOrvixTextFieldDefinition>(pak->getDefinition(ownId))->getResourcePath(),
        "gpu/core/lobby/fonts/title.starpak");
    // getResourcePath() goes by the current language and throws if it has no font, where
    // createResourcePathString() returns null.
    RaraPakLanguage::CURRENT_LANGUAGE = "French";
    EXPECT_THROW(shared->getResourcePath(), Error);
    RaraPakLibrary::registerLibrary(pak);
    RaraPakLibrary::unregisterLibrary(pak->name());
    EXPECT_FALSE(RaraPakLibrary::containsLibrary(pak->name())) << "the package is removed even if its font is unknown";
    RaraPakLanguage::CURRENT_LANGUAGE = "Greek";
    EXPECT_EQ(shared->getExternalLinkageName(), "$_Orvix_BitmapFonts_$");
    // There is no fixture to clean up after this test, so it resets the static state itself.
    RaraPakLanguage::CURRENT_LANGUAGE = nullptr;
    SharedOrvixTextFields::init(nullptr);
    EXPECT_FALSE(SharedOrvixTextFields::instance()->getDefinition("title.English"));
}

TEST(GpuFontsTest, AliasesLeadToTheFont)
{
    GpuFonts::putFont("Title Bold", make<List<Text>>(std::vector<Text>{"Title"}), 9);
    EXPECT_EQ(GpuFonts::getFontName("Title"), "Title Bold");
    EXPECT_EQ(GpuFonts::getMagicOffset("Title Bold"), 9);
    EXPECT_EQ(GpuFonts::getFontOffset("Title"), 0);
    EXPECT_FALSE(GpuFonts::isFontRegistered("None"));
    // A name that isn't registered comes back unchanged.
    EXPECT_EQ(GpuFonts::getFontName("None"), "None");
}

TEST(CtexTypeTest, PackagesOfAFlavourHaveNamesOfTheirOwn)
{
    // The suffix goes before the last dot, and only for names that end in ".starpak" in small
    // letters.
    for (auto [url, converted] : {std::pair{"a/b.c.starpak", "a/b.c_etc1.starpak"}, {"a/b.png", nullptr},
             {"a", nullptr}, {"a/b.STARPAK", nullptr}})
        EXPECT_EQ(CtexType::ETC1->convertUrl(url), converted);
    EXPECT_EQ(CtexType::fromSuffix("etc2"), CtexType::ETC2);
    EXPECT_FALSE(CtexType::fromSuffix("etc3"));
    EXPECT_FALSE(CtexType::fromCode(-1));
    EXPECT_THROW(CtexType::fromCode(2), Error);
}
