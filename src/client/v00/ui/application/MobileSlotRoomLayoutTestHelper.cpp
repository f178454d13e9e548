/*
 * Builds test components for a room's layout in three steps: check the environment, read the
 * file's text, and turn each element of its JSON list into a component.
 */
#include "v00/ui/application/MobileSlotRoomLayoutTestHelper.h"

#include "OrvixEnvironment.h"
#include "Platform.h"
#include "platform/files/File.h"
#include "rpc/serialization/JSONDecoder.h"
#include "ui/application/layout2/TestLayoutComponent.h"

using Components = List<Ref<ILayoutComponent>>;

Ref<Components> MobileSlotRoomLayoutTestHelper::readTestComponents()
{
    // Both conditions must hold, otherwise the file isn't even looked for. The result is an empty
    // list instead of null because RoomLayoutManager::buildLayout dereferences it unchecked.
    if (OrvixEnvironment::current != OrvixEnvironment::LocalDev || !Platform::current->isEmulator())
        return make<Components>();
    // Without the file, the default "[]" is parsed like any other text and gives no components.
    return parseTestComponents(readString(make<File>("C:\\test-room-layout.json"), "[]"));
}

Text MobileSlotRoomLayoutTestHelper::readString(Ref<File> file, Text defaultValue)
{
    // The default replaces only a missing file, not an empty one.
    return file->exists() ? file->readText() : defaultValue;
}

Ref<Components> MobileSlotRoomLayoutTestHelper::parseTestComponents(Text json)
{
    auto components = make<Components>();
    auto decoder = make<JSONDecoder>();
    // Windows line ends reach the decoder as "\n" alone: "[\r\n]" becomes "[\n]".
    decoder->decode(json.replaceAll("\r", ""));
    for (auto element : valuesIn(JSONObjectToNativeConverter::toPlainNativeValue(decoder->getValue()))) {
        auto keys = element.to<Ref<MapBase>>();
        if (keys->valueOf("enabled") == Value(false))
            continue;
        auto text = [&](const char* key) { return keys->valueOf(key).to<Text>(); };
        auto number = [&](const char* key) { return keys->valueOf(key).toNumber(); };
        auto flag = [&](const char* key) { return keys->valueOf(key).to<bool>(); };
        // The arguments go by position, so swapping two of the same type, such as the last three
        // flags, would still compile.
        components->push(make<TestLayoutComponent>(text("name"), number("width"), number("height"), text("color"),
            text("registrationPoint"), toInt32(number("priority")), LayoutLocation::fromString(text("layoutLocation")),
            ScaleOrientation::fromString(text("scaleOrientation")), number("containerScaleFactor"),
            AnchorEdge::fromString(text("anchorEdge")), flag("affectsWidth"), flag("affectsHeight"),
            flag("fitIntoScreen")));
    }
    return components;
}
