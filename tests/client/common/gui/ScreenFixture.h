/*
 * Gives tests a screen on the stage that they fill with named clips and text fields, and a short
 * notation for finding these again. SetUp() writes an empty clip and one text definition to the
 * package; clip() and field() create instances of them, and show() builds whole trees through
 * clip(). part() turns a place into an object and placeOf() does the reverse, both counting from
 * the screen.
 */
#pragma once

#include "tests/client/starpak/ui/ClipFixture.h"

#include "GameProperties.h"
#include "Platform.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/ui/DynamicTextField.h"

// A test that creates clips from a description. show("panel{icon title} icon") creates two clips, and two more inside
// of the first. Tests refer to a clip by its indexes: "0/1" is the title.
struct ScreenTest : ClipTest {
    void SetUp() override
    {
        // An error that nobody catches would otherwise go unnoticed, so it fails the test.
        uncaughtErrors()->add(self, [](Error error) { ADD_FAILURE() << "uncaught: " << error.message().str(); });
        play(Platform::ANDROID);
        GpuFonts::putFont("Title Bold", make<List<Text>>(std::vector<Text>{"Title"}), 0);
        add("Clip", emptyFrames(2));
        auto font = make<FontDefinition>();
        font->name = "Title";
        auto text = make<DynamicTextDefinition>();
        // The font is added first because the text refers to it by the id that add() returns.
        text->fontId = writer.add(font);
        text->bounds = {0, 0, 200, 40};
        textId = writer.add(text);
        stage->addChild(screen);
    }
    void play(Ref<Platform> platform)
    {
        GameProperties::init();
        GameProperties::putProperty(GameProperties::PLATFORM, platform);
    }

    Ref<RaraClip> clip(Text name, Ref<Container> parent, Text linkage = "Clip")
    {
        definition(linkage);
        auto clip = pak->createRaraClipInstance(linkage);
        clip->setName(name);
        parent->addChild(clip);
        return clip;
    }
    // Adds a text field. `initialText` is the text from its package.
    Ref<DynamicTextField> field(Text name, Ref<Container> parent, Text initialText = "")
    {
        definition("Clip");
        auto text = as<DynamicTextDefinition>(pak->getDefinition(textId));
        // The text is set on the definition before the field is built from it, so each call can
        // choose its own.
        text->initialText = initialText;
        auto field = make<DynamicTextField>(text, pak);
        field->setName(name);
        parent->addChild(field);
        return field;
    }

    void show(std::string tree)
    {
        screen->removeChildren();
        Ref<Container> parent = screen, last;
        std::string name;
        // A name ends at a space or a bracket. The added space ends the last name, which would be
        // lost without it.
        for (char c : tree + " ") {
            if (c != ' ' && c != '{' && c != '}') {
                name += c;
                continue;
            }
            if (!name.empty())
                last = clip(std::exchange(name, {}), parent);
            // The clip is created before the parent changes: in "panel{icon title}" the closing
            // bracket first adds title to the panel and then returns to the screen.
            if (c != ' ')
                parent = c == '{' ? last : parent->parent();
        }
    }
    Ref<DisplayObject> part(std::string_view place)
    {
        Ref<DisplayObject> object = screen;
        for (Text step : Text(place).split("/"))
            object = as<Container>(object)->getChildAt(toInt32(wholeNumber(step.view())));
        return object;
    }
    Ref<RaraClip> clipAt(std::string_view place) { return as<RaraClip>(part(place)); }
    // Climbs to the screen and joins the indexes on the way back. The object must be null, the
    // screen or something below it.
    std::string placeOf(Ref<DisplayObject> object)
    {
        if (!object || object == screen)
            return object ? "screen" : "none";
        std::string above = placeOf(object->parent());
        std::string place = std::to_string(object->parent()->getChildIndex(object));
        return above == "screen" ? place : above + "/" + place;
    }
    template <class T> std::string placesOf(const Ref<List<Ref<T>>>& objects)
    {
        std::string places;
        for (auto object : objects)
            places += (places.empty() ? "" : " ") + placeOf(object);
        return places;
    }

    Ref<Container> screen = make<Container>();
    int textId = 0;
};
