/*
 * Builds packages from written descriptions and checks either what they contain or which error
 * they cause. The fixture fills a temporary folder with three pictures and a sound; packageOf then
 * adds the description as package.txt, builds the package and reads it back. The tests therefore
 * look at definitions that have gone through both the writer and the reader. A wrong description
 * makes packageOf throw an Error.
 */
#include "tests/Test.h"
#include "tests/client/starpak/SamplePackage.h"

#include "starpak/definition/RaraPak.h"
#include "tools/starpak/PackageDescription.h"

#include <fstream>

class PackageFolder : public testing::Test {
protected:
    void SetUp() override
    {
        // The process id keeps test processes that run at the same time out of each other's
        // folders.
        folder = std::filesystem::temp_directory_path() / ("starpak" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        for (auto [name, width] : {std::pair{"coin.png", 30}, {"fin.png", 20}, {"digits.png", 100}}) {
            auto picture = make<Bitmap>(width, 10);
            // Each byte of a picture equals its width, so a test can tell from a single pixel
            // which picture it sees.
            std::fill(picture->pixels.begin(), picture->pixels.end(), uint8_t(width));
            write(name, picture->toPng()->view());
        }
        // The content of a sound isn't decoded, so any bytes will do.
        write("click.mp3", "mp3");
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    // The temporary stream is closed at the end of the statement, so the file is complete before
    // anything reads it. The folder of the file must already exist.
    void write(const std::string& name, std::string_view content) const { std::ofstream(folder / name) << content; }

    // Replaces the description of an earlier call, so one test can try many of them.
    Ref<RaraPak> packageOf(std::string_view description) const
    {
        write("package.txt", description);
        return readWhole(describePackage(folder), "fish.starpak");
    }

    std::filesystem::path folder;
};

TEST_F(PackageFolder, BecomesAPackage)
{
    auto pak = packageOf(R"(
package name=fish           // a comment
picture coin coin.png as=fish.Coin
picture fin fin.png atlas=big
atlas big lazy=true
film spin bitmaps=coin,fin as=fish.Spin
sound click bytes=click.mp3 start=250 as=fish.Click
font title name="Title Bold"
text score text="0 \"//\"" font=title size=24 color=#ffcc00 box=0,0,200,40 align=center
letters digits digits.png characters=0123456789 as=fish.Digits
strings words
    title English=Fish German="Der Fisch"

clip SpinButton as=fish.SpinButton initial=1
    property name=sound value=click
    property name=volume value=0.5
    function name=shake
        If
            condition path=x is=Less value=3
            then
                Sleep milliseconds=100
            else
                Stop
    frame #Up "@play > this > #Down"
        place coin name=icon x=10 y=20 scale=0.5
        place score name=text key=title alpha=0.5 blend=add
            glow color=#ff0000 blur=8
        DispatchEvent event=complete
    frame #Down
        change icon x=30
        remove text
    frames 3

button ok
    up
        place coin
    down
        place SpinButton x=2
)");
    EXPECT_EQ(pak->pakInformation()->name, "fish");
    EXPECT_EQ(pak->texturesAtlasDefinitions()->size(), 2);
    // The last atlas is the one for pictures that name no atlas. The fin has asked for the atlas
    // "big", which comes first.
    auto parts = pak->texturesAtlasDefinitions()->last()->textureAtlasDatas;
    EXPECT_EQ(parts->first()->textureNames->size(), 2) << "the coin and the digits are in one picture";
    auto sheet = Bitmap::decode(parts->first()->byteArray());
    // The coin is 30 wide and the digits 100, with one pixel between them: 30 + 1 + 100 = 131. The
    // coin is on the left, so the first byte is 30.
    EXPECT_EQ(sheet->width(), 131);
    EXPECT_EQ(sheet->pixels[0], 30);
    EXPECT_TRUE(pak->texturesAtlasDefinitions()->first()->lazy);

    // The text has no linkage name, so it is found by its id. The id depends on the entries above
    // it, so adding one there changes this number.
    auto text = as<DynamicTextDefinition>(pak->getDefinition(7));
    // Inside quotes, a backslash keeps the quote after it, and two slashes don't begin a comment.
    EXPECT_EQ(text->initialText, "0 \"//\"");
    EXPECT_EQ(text->textColor, 0xffcc00);
    EXPECT_EQ(text->align, "center");
    EXPECT_EQ(text->fontDefinition->name, "Title Bold");
    EXPECT_EQ(pak->localizedStrings()->getString("German", "title"), "Der Fisch");
    // Ten characters share a picture that is 100 wide, so each gets 10 and the fourth begins at
    // 30. This counts from the edge of the digits, not of the atlas, where the coin comes first.
    EXPECT_EQ(as<OrvixTextFieldDefinition>(pak->getLinkageItem("fish.Digits"))->croppers[3]->bounds.x, 30);
    EXPECT_EQ(pak->getSoundByLinkage("fish.Click")->getStartTime(), 250);

    auto clip = as<RaraClipDefinition>(pak->getLinkageItem("fish.SpinButton"));
    EXPECT_EQ(clip->properties->get("sound"), Value("click"));
    EXPECT_EQ(clip->properties->get("volume"), Value(0.5));
    EXPECT_EQ(clip->initialFrame, 1);
    // Two frames with labels, and three more from the line "frames 3".
    EXPECT_EQ(clip->frames->size(), 5);
    auto condition = as<IfCommand>(as<CodeBlockFunction>(clip->orvixFunctions->first())->commands->first());
    EXPECT_EQ(condition->conditions->first()->comparison, ConditionOperator::Less);
    EXPECT_EQ(as<TimelineSleepCommand>(condition->commands->first())->milliseconds, 100);
    // The commands below "else" are kept apart from those below "then".
    EXPECT_EQ(condition->otherwise->size(), 1);
    auto up = clip->frames->first();
    EXPECT_EQ(up->labels->last(), "@play > this > #Down");
    EXPECT_EQ(up->layers->last()->localizationKey, "title");
    EXPECT_EQ(up->layers->last()->filters->first()->color, 0xff0000);
    auto down = (*clip->frames)[1];
    // A frame begins with the objects of the frame before it. Of the two placed there, the text is
    // removed, which leaves the icon.
    EXPECT_EQ(down->layers->size(), 1);
    EXPECT_EQ(down->layers->first()->matrix, (Matrix{0.5, 0, 0, 0.5, 30, 20}))
        << "a part that isn't changed keeps its values";
}

TEST_F(PackageFolder, ErrorsNameTheirLine)
{
    // Each description is paired with the text that must follow "package.txt" in the message.
    // Lines count from 1, and the number must be that of the mistake itself, even deep inside a
    // clip.
    for (auto [description, error] : {
             std::pair{"picture coin coin.png\nfilm spin bitmaps=coim",
                 ":2: there is no \"coim\" above this line (did you mean coin?)"},
             {"picture coin cion.png", ":1: there is no file"},
             {"picture coin ../coin.png", ":1: \"../coin.png\" is not in the folder of the package"},
             {"picture coin click.mp3", ":1: the picture click.mp3 can't be read"},
             {"font a name=x\nfont a name=y", ":2: the name a is already used"},
             {"rectangle a widht=3",
                 ":1: rectangle has no option widht (did you mean width?); its options are: color, height, id, width, "
                 "x, y"},
             {"rectangle a width=wide", ":1: width must be a number, not \"wide\""},
             {"rectangel a", ":1: unknown word rectangel (did you mean rectangle?)"},
             {"text a align=middle", ":1: \"middle\" must be one of: center, left, right"},
             {"clip a\n  frame\n    Plya", ":3: a frame can't have a Plya (did you mean Play?)"},
             {"clip a\n  frame\n    remove b", ":3: the clip has no object with this name at this point"},
             {"clip a\n  glow color=1", ":2: glow isn't allowed below clip"},
             {"font a name=\"x", ":1: the text has no closing quote"},
         }) {
        try {
            packageOf(description);
            // Only reached if the wrong description was accepted.
            ADD_FAILURE() << description;
        } catch (const Error& wrong) {
            // Looks for a part of the message, so that the path of the folder may come before it.
            EXPECT_NE(std::string(wrong.what()).find("package.txt" + std::string(error)), std::string::npos)
                << wrong.what();
        }
    }
}

TEST_F(PackageFolder, AFolderInsideBecomesAnEmbeddedPackage)
{
    std::filesystem::create_directories(folder / "chips");
    write("chips/package.txt", "rectangle chip width=10 height=10\n");
    auto pak = packageOf("embeddedPackage chips name=embedded_pak://chips bytes=chips\n");
    auto embedded = as<EmbeddedRaraPakDefinition>(pak->getDefinition(2));
    // The embedded package is stored as a definition of its own, which this one names by its id.
    // Its bytes can be read like any other package and contain just the rectangle.
    auto bytes = as<BinaryDataDefinition>(pak->getDefinition(embedded->binaryDataDefinitionId))->bytes();
    EXPECT_EQ(RaraPak::readPak(bytes, PakReadLevel::Full)->definitions()->size(), 1);
}
