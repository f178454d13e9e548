/*
 * Builds a component's layout settings from what artists write. fromJson() reads the general
 * settings first, then the sections for platform, brand, orientation, window shape and room, so a
 * later section replaces values of an earlier one. Each pass goes through config(), which changes
 * only the fields it finds a value for. Names of enumeration constants are resolved through maps
 * that are filled on first use. Separately from this, keepWithin() derives a limit from the
 * current window, which componentMaxScaleFactor() combines with the configured one.
 */
#include "ui/application/layout2/ComponentLayoutConfiguration.h"

#include "Brand.h"
#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageOrientation.h"

// ---- The enumerations ----

template <class T> static Ref<Record> mapOf()
{
    // There is one map for each enumeration, and it is never deleted, so it can still be used
    // while other statics are destroyed at exit. Callers of map() get this shared object, so
    // changing it would change what fromString() finds.
    static auto& map = *new Ref<Record>;
    if (!map) {
        map = make<Record>();
        for (auto each : constantsOf<T>())
            map->set(each->name(), each);
    }
    return map;
}

template <class T> static Ref<T> named(const Text& name, const char* unknown)
{
    // The name has to match exactly. An unknown one throws, which also ends the fromJson() call
    // that was reading it.
    if (auto* value = mapOf<T>()->find(name))
        return value->template as<T>();
    throw Error(unknown + name);
}

Ref<Record> AnchorEdge::map() { return mapOf<AnchorEdge>(); }
Ref<Record> LayoutLocation::map() { return mapOf<LayoutLocation>(); }
Ref<Record> ScaleOrientation::map() { return mapOf<ScaleOrientation>(); }

Ref<AnchorEdge> AnchorEdge::fromString(Text name) { return named<AnchorEdge>(name, "Unknown AnchorEdge: "); }
Ref<LayoutLocation> LayoutLocation::fromString(Text name)
{
    return named<LayoutLocation>(name, "Unknown LayoutLocation ");
}
Ref<ScaleOrientation> ScaleOrientation::fromString(Text name)
{
    return named<ScaleOrientation>(name, "Unknown ScaleOrientation ");
}

// ---- What artists write ----

static void take(Text& field, const Value& value) { field = value.toText(); }
static void take(double& field, const Value& value) { field = value.toNumber(); }
static void take(int& field, const Value& value) { field = value.toInt(); }
// Called only for values that count as true, so a flag can be switched on but a later section
// can't switch it off.
static void take(bool& field, const Value&) { field = true; }
template <class T> static void take(Ref<T>& field, const Value& value) { field = T::fromString(value.toText()); }

void ComponentLayoutConfiguration::config(Ref<MapBase> configuration, bool withExtraLayouts)
{
    auto read = [&](const char* key, auto& field) {
        // Null and 0 count as false and leave the field as it is. A priority of 3 therefore stays
        // 3 if an override says 0.
        if (Value value = configuration->valueOf(key); value.toBoolean())
            take(field, value);
    };
    read("name", _name);
    read("layoutLocation", _layoutLocation);
    read("anchorEdge", _anchorEdge);
    read("priority", _priority);
    read("containerScaleFactor", _containerScaleFactor);
    read("scaleOrientation", _scaleOrientation);
    read("componentMaxScaleFactor", _componentMaxScaleFactor);
    read("scaleByComponent", _scaleByComponent);
    read("affectsWidth", _affectsWidth);
    read("affectsHeight", _affectsHeight);
    read("offsetX", _offsetX);
    read("offsetY", _offsetY);
    read("gapX", _gapX);
    read("gapY", _gapY);
    read("fitIntoScreen", _fitIntoScreen);

    auto extras = configuration->valueOf("extraLayouts").as<MapBase>();
    // Extra layouts are read with withExtraLayouts set to false, so they can't contain further
    // ones.
    if (!extras || !withExtraLayouts)
        return;
    for (Value key : extras->keyValues()) {
        // Each extra layout starts with the values read so far. Sections that are applied later
        // don't change it, unless they describe an extra layout with the same key, which replaces
        // it.
        auto extra = clone();
        // clone() shares the map of extra layouts. Without a map of its own, the copy would be
        // stored in a map that it also refers to.
        extra->_extraLayouts = make<ExtraLayouts>();
        if (auto own = extras->valueOf(key).as<MapBase>())
            extra->config(own, false);
        _extraLayouts->set(key.toText(), extra);
    }
}

Ref<ComponentLayoutConfiguration> ComponentLayoutConfiguration::fromJson(
    Ref<MapBase> configuration, Text roomUniqueName)
{
    if (!configuration)
        return nullptr;
    auto result = make<ComponentLayoutConfiguration>();
    result->config(configuration);

    auto sections = configuration->valueOf("override").as<MapBase>();
    if (!sections)
        return result;
    // Returns whether there is such a section.
    auto apply = [&](Text key) {
        auto section = sections->valueOf(key).as<MapBase>();
        if (section)
            result->config(section);
        return bool(section);
    };
    // The order of these calls decides which section wins: the later one does.
    apply(Platform::current->isCanvasOrWindows() ? "web" : "mobile");
    apply("brand_" + Brand::current->lowerCasedProgramName());
    apply(StageHelper::deviceOrientation()->name().toLower());
    // A window can have another shape than the device.
    if (StageHelper::virtualStageHeight() > StageHelper::virtualStageWidth())
        apply("upright");
    // The lower-case key is tried only if there is no section with the exact name.
    if (roomUniqueName && !apply("room_" + roomUniqueName))
        apply("room_" + roomUniqueName.toLower());
    return result;
}

double ComponentLayoutConfiguration::componentMaxScaleFactor() const
{
    // Infinity means that the window sets no limit, and the configured factor is then returned as
    // it is. Otherwise the smaller one wins: 1.5 configured and 1.2 fitting give 1.2. A configured
    // factor of 0 isn't treated as a limit, so it gives 1.2 too.
    double own = _componentMaxScaleFactor, fitting = std::min(_scaleInNarrowWindow, _fittingScale);
    return std::isinf(fitting) || (own > 0 && own < fitting) ? own : fitting;
}

void ComponentLayoutConfiguration::keepWithin(double shareOfStage, double width)
{
    double stage = StageHelper::virtualStageWidth();
    bool isNarrow = StageHelper::deviceOrientation() == StageOrientation::Landscape
        && stage < 1.5 * StageHelper::virtualStageHeight();
    // On a landscape device with a stage of 1200 by 1000, a share of 0.5 and a width of 400 give
    // 600 / 400 = 1.5. At 1600 by 1000 the window isn't narrow, and infinity lifts an earlier
    // limit. Call this again when the stage or the width changes.
    _scaleInNarrowWindow = isNarrow && width > 0 ? shareOfStage * stage / width : INFINITY;
}

// A new setting has to be added here by hand, or extra layouts lose it. The limit from
// keepWithin() isn't copied.
Ref<ComponentLayoutConfiguration> ComponentLayoutConfiguration::clone() const
{
    auto copy = make<ComponentLayoutConfiguration>();
    copy->_name = _name;
    copy->_layoutLocation = _layoutLocation;
    copy->_priority = _priority;
    copy->_anchorEdge = _anchorEdge;
    copy->_containerScaleFactor = _containerScaleFactor;
    copy->_scaleOrientation = _scaleOrientation;
    copy->_componentMaxScaleFactor = _componentMaxScaleFactor;
    copy->_scaleByComponent = _scaleByComponent;
    copy->_affectsWidth = _affectsWidth;
    copy->_affectsHeight = _affectsHeight;
    copy->_offsetX = _offsetX;
    copy->_offsetY = _offsetY;
    copy->_gapX = _gapX;
    copy->_gapY = _gapY;
    copy->_extraLayouts = _extraLayouts;
    copy->_fitIntoScreen = _fitIntoScreen;
    return copy;
}
