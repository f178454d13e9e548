/*
 * Finds parts of a display tree by name and reads or changes them. There are two searches:
 * fishSingleComponent() stops at the first match and gives null if there is none, while
 * fishComponent() collects the matches in a list and also takes paths with dots. Both pass a match
 * through replaceWithFishTunnelIfFound(), so a clip can stand for a part elsewhere in the tree.
 * The functions for clips, buttons, bounds and texts build on these searches and convert what they
 * find.
 */
#include "common/gui/ContainerUtils.h"

#include "com/kelvark/CoreUtils.h"
#include "common/geom/Dimension.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/ErrorUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/VelocityStringUtils.h"
#include "starpak/ui/RaraClip.h"

// Checks the type's number, which is faster than a cast. Searches do this for thousands of objects.
static Container* containerOf(const Ref<DisplayObject>& object)
{
    // Relies on every type with a number above 0 being a Container, since static_cast doesn't
    // check it. The pointer doesn't own the object, so the tree or the caller must keep it alive.
    return object->typeInt() > 0 ? static_cast<Container*>(object.get()) : nullptr;
}
static RaraClip* clipOf(const Ref<DisplayObject>& object)
{
    // Compares for equality, so an object with another type number isn't treated as a clip here,
    // even if its class derives from RaraClip.
    return object->typeInt() == RaraClip::TYPE_INT ? static_cast<RaraClip*>(object.get()) : nullptr;
}

// Casts the object. Throws an error if it has another type.
template <class T, class U> static Ref<T> expect(const Ref<U>& object) { return Value(object).to<Ref<T>>(); }

static void count(const char* operation, int times = 1) { ContainerUtils::methodCalls()->increment(operation, times); }

Ref<HashMap> ContainerUtils::methodCalls()
{
    // Static, so the counts add up over the life of the process, across restarts of the
    // application.
    static constinit Ref<HashMap> calls;
    if (!calls)
        calls = make<HashMap>();
    return calls;
}

// ---- Finding one part ----

static Ref<DisplayObject> firstMatch(const Container& container, const Text& name, int& steps)
{
    // Counts the containers that are visited, not the children that are compared.
    ++steps;
    // Checks all direct children before going deeper, so a direct child named "icon" wins over an
    // "icon" inside an earlier sibling. Below this level, the branches are searched one after the
    // other: a deep match in the first branch wins over a shallow one in the second.
    for (auto& child : container.children()) {
        if (child->name() != name)
            continue;
        // A reference that leads nowhere gives null. Then the search goes on inside the children,
        // including this one.
        if (auto found = ContainerUtils::replaceWithFishTunnelIfFound(child))
            return found;
        // Don't look at further children with the same name.
        break;
    }
    for (auto& child : container.children())
        if (auto* inner = containerOf(child))
            if (auto found = firstMatch(*inner, name, steps))
                return found;
    return nullptr;
}

Ref<DisplayObject> ContainerUtils::fishSingleComponent(Ref<Container> container, Text name)
{
    if (!container)
        throw Error("Null Container Provided");
    int steps = 0;
    auto found = firstMatch(*container, name, steps);
    // A search that visits 12 containers adds 1 to the first counter and 12 to the second.
    count("_fishSingleComponent");
    count("_fishSingleComponentRecursive", steps);
    return found;
}

// The flag has no effect.
Ref<DisplayObject> ContainerUtils::fish(Ref<Container> container, Text name, bool)
{
    count("_fish");
    return fishSingleComponent(container, name);
}

Ref<RaraClip> ContainerUtils::fishClip(Ref<Container> container, Text name)
{
    // A part of another type is an error, but a missing part gives null. fishSmartButton() and
    // fishClipsByIndex() rely on this difference.
    return expect<RaraClip>(fishSingleComponent(container, name));
}

static Ref<SmartButton> buttonOf(const Ref<RaraClip>& clip, const Text& name)
{
    try {
        return SmartButton::fromClip(clip);
    } catch (const std::exception& error) {
        // Adds the name of the part, which SmartButton::fromClip() isn't given, and passes the
        // first error along.
        throw Error("Failed to fish SmartButton of instance \"" + name + "\"", Error::from(error));
    }
}

Ref<SmartButton> ContainerUtils::fishSmartButton(Ref<Container> container, Text name, Function<void()> onClickedOnce)
{
    auto clip = fishClip(container, name);
    if (!clip)
        return nullptr;
    auto button = buttonOf(clip, name);
    if (onClickedOnce)
        button->clicked()->addOnce(onClickedOnce);
    return button;
}

Ref<Object> ContainerUtils::fishSmartTextField(Ref<Container> container, Text name)
{
    return TextFieldWrapper::wrap(fishSingleComponent(container, name));
}

// ---- Finding all parts ----

// Matches one name, such as "icon", or all names with the same beginning, such as "icon*".
class NamePattern {
public:
    explicit NamePattern(const Text& pattern) : _text(pattern.trim()), _isBeginning(_text.endsWith("*"))
    {
        // Drops the star: "icon*" becomes "icon" and then matches "icon", "icon2" and "iconLeft".
        if (_isBeginning)
            _text = _text.substring(0, _text.length() - 1);
    }
    bool matches(const Text& name) const
    {
        if (name.isNull() || !(_isBeginning ? name.startsWith(_text.view()) : name == _text))
            return false;
        // The text is empty if the pattern was "*", which matches every name that isn't blank, or
        // if it was blank itself, which matches nothing.
        return _text || isNotBlank(name);
    }

private:
    // Must be declared before _isBeginning, whose initializer reads it: members are initialized in
    // the order of their declaration.
    Text _text;
    bool _isBeginning;
};

// Gathers the matches of one search, a parent before the parts inside it. The list, the step count
// and the flag build up during the search, so each search needs a new object.
struct AllMatches {
    const NamePattern pattern;
    Ref<List<Ref<DisplayObject>>> found = make<List<Ref<DisplayObject>>>();
    int steps = 0;
    // An object can only be found twice if some clip refers to a part inside it.
    bool hasTunnels = false;

    void collect(const Container& container)
    {
        ++steps;
        for (auto& child : container.children()) {
            if (!pattern.matches(child->name())) {
                collectIn(child);
                continue;
            }
            auto match = ContainerUtils::replaceWithFishTunnelIfFound(child);
            // From the first child that was replaced, every match is compared with the whole list,
            // which gets slower as the list grows. Trees without such references avoid that cost.
            hasTunnels |= match != child;
            // Skip what has been found before: its children were searched too, and a clip that refers to its own parent
            // would never end.
            if (!match || (hasTunnels && found->contains(match)))
                continue;
            // Must be added before its children are searched. Otherwise a reference back to this
            // object would not be recognized further down, and the recursion would not end. If the
            // child was replaced, the search goes on inside its target and not inside the child.
            found->push(match);
            collectIn(match);
        }
    }
    void collectIn(const Ref<DisplayObject>& object)
    {
        if (auto* container = containerOf(object))
            collect(*container);
    }
};

// The container must not be null.
static Ref<List<Ref<DisplayObject>>> allMatches(const Ref<Container>& container, const Text& name)
{
    AllMatches search{NamePattern(name)};
    search.collect(*container);
    count("_fishComponentImpl", search.steps);
    return search.found;
}

// Returns the container in which to look for the last name of the path.
static Ref<Container> walk(Ref<Container> container, const Text& path, const List<Text>& names)
{
    count("_fishContainer");
    // Every name but the last must match exactly one container, at any depth below the previous
    // one. For "panel.list.icon", the loop finds "panel", then "list" inside it, and returns the
    // list; the caller looks there for "icon". Error messages count from 1, so "panel" is index
    // #1.
    for (int i = 0; i < names.size() - 1; ++i) {
        auto found = allMatches(container, names[i]);
        Text item = Text("Item at index #") + (i + 1) + " of path [" + path + "] ";
        if (found->isEmpty())
            throw Error(item + "is missing in child hierarchy");
        if (found->size() > 1)
            throw Error(item + "was found in " + found->size() + ">1 components under parent's recursive hierarchy");
        container = as<Container>(found->first());
        if (!container)
            throw Error(item + "is not a " + Container::record().simpleName());
    }
    return container;
}

Ref<List<Ref<DisplayObject>>> ContainerUtils::fishComponent(Ref<Container> container, Text name)
{
    count("_fishComponent");
    name = name.trim();
    // A dot always separates two names, so a part with a dot in its own name can't be found here.
    if (!name.contains("."))
        return allMatches(container, name);
    auto names = CollectionUtils::tokenize(name, ".");
    return allMatches(walk(container, name, *names), names->last());
}

Ref<List<Ref<RaraClip>>> ContainerUtils::fishRaraClips(Ref<Container> container, Text name)
{
    count("_fishRaraClips");
    auto clips = make<List<Ref<RaraClip>>>();
    // A single match of another type makes the whole call fail, so a pattern such as "icon*" may
    // only match clips.
    for (auto found : fishComponent(container, name))
        clips->push(expect<RaraClip>(found));
    return clips;
}

Ref<List<Ref<SmartButton>>> ContainerUtils::fishSmartButtons(Ref<Container> container, Text name)
{
    // Checked here because fishComponent() doesn't check it.
    if (!container)
        throw Error("Null Container Provided");
    auto buttons = make<List<Ref<SmartButton>>>();
    for (auto clip : fishRaraClips(container, name))
        buttons->push(buttonOf(clip, name));
    return buttons;
}

Ref<Array> ContainerUtils::fishSmartTextFields(Ref<Container> container, Text name)
{
    auto fields = make<Array>();
    for (auto found : fishComponent(container, name))
        fields->push(TextFieldWrapper::wrap(found));
    return fields;
}

Ref<List<Ref<RaraClip>>> ContainerUtils::fishClipsByIndex(Ref<Container> container, Text prefix, int firstIndex)
{
    auto clips = make<List<Ref<RaraClip>>>();
    // The number of clips found so far gives the next index. With the prefix "slot" and the first
    // index 1, this looks for "slot1", "slot2" and so on, and stops at the first gap: without a
    // "slot3", a "slot4" isn't returned.
    while (auto clip = fishClip(container, prefix + (firstIndex + clips->size())))
        clips->push(clip);
    return clips;
}

// ---- Placeholders ----

std::optional<Rectangle> ContainerUtils::fishRectangle(
    Ref<Container> container, Text name, bool hideComponent, std::optional<Rectangle> defaultRectangle)
{
    count("_fishRectangle");
    auto holder = fishSingleComponent(container, name);
    if (!holder)
        return defaultRectangle;
    if (hideComponent)
        holder->setVisible(false);
    return GuiUtils::bounds(holder);
}

std::optional<Point> ContainerUtils::fishLocation(
    Ref<Container> container, Text name, bool hideComponent, std::optional<Point> defaultPoint)
{
    // One call raises several counters, because fishRectangle() and the search below it count
    // themselves too. The counters therefore overlap and can't be summed up.
    count("_fishLocation");
    auto place = fishRectangle(container, name, hideComponent);
    return place ? Point{place->x, place->y} : defaultPoint;
}

// Accepts clips only and throws an error for a part of another type, whereas fishRectangle() takes
// any display object.
static Ref<RaraClip> fishAndHide(const Ref<Container>& container, const Text& name)
{
    auto clip = ContainerUtils::fishClip(container, name);
    if (clip)
        clip->setVisible(false);
    return clip;
}

std::optional<Rectangle> ContainerUtils::fishAndHideBounds(Ref<Container> container, Text boundsName)
{
    count("_fishAndHideBounds");
    auto clip = fishAndHide(container, boundsName);
    return clip ? std::optional(GuiUtils::bounds(clip)) : std::nullopt;
}

Ref<Dimension> ContainerUtils::fishAndHideDimension(Ref<Container> container, Text boundsName)
{
    count("_fishAndHideDimension");
    auto clip = fishAndHide(container, boundsName);
    return clip ? GuiUtils::size(clip) : nullptr;
}

void ContainerUtils::hideObject(Ref<Container> container, Text name) { setVisible(container, name, false); }

void ContainerUtils::setVisible(Ref<Container> container, Text name, bool visible)
{
    // A missing part is ignored, but a null container still throws an error.
    if (auto found = fishSingleComponent(container, name))
        found->setVisible(visible);
}

Value ContainerUtils::fishProperty(Ref<RaraClip> clip, Text key, Value defaultValue)
{
    // The clip's own property wins, even if its value is null. In the clips below, null counts as
    // missing and the search goes on.
    if (clip->containsClientProperty(key))
        return clip->getClientProperty(key);
    for (auto& child : clip->children()) {
        auto* inner = clipOf(child);
        // Children that aren't clips are passed over with everything in them. The inner call
        // leaves out the default value, which could otherwise end the search before the remaining
        // children are reached.
        Value value = inner ? fishProperty(inner, key) : nullptr;
        if (!value.isNull())
            return value;
    }
    return defaultValue;
}

// ---- Finding a part by its path ----

Ref<Container> ContainerUtils::fishLoose(Ref<Container> container, Ref<List<Text>> path)
{
    count("_fishLoose");
    // Each name is looked up inside the result of the previous step. "@root.menu" goes to the top
    // of the tree and then to the first "menu" below it. Unlike walk(), this takes the first of
    // several matches and returns null for a missing part. Every step, including the last, must
    // lead to a container; other objects cause an error.
    for (Text name : path) {
        if (name == "@root")
            container = findRoot(container);
        else if (name == "stage")
            container = virtualStage;
        else
            container = expect<Container>(fishSingleComponent(container, name));
        // Must be checked at each step, because the next search would throw an error for a null
        // container.
        if (!container)
            return nullptr;
    }
    return container;
}

Ref<Container> ContainerUtils::fishLoosePath(Ref<Container> container, Text path)
{
    return fishLoose(container, CollectionUtils::tokenize(path, "."));
}

// Marks a clip while the part that it refers to is looked up. Meeting a marked clip again means that the references
// form a circle.
class OpenTunnel {
public:
    // Puts this object at the head of a chain of local variables, and the destructor restores the
    // previous head. This needs the objects to end in reverse order, which holds for local
    // variables, even if the lookup throws an error.
    explicit OpenTunnel(const RaraClip* clip) : _clip(clip), _outer(std::exchange(_innermost, this)) {}
    ~OpenTunnel() { _innermost = _outer; }
    static bool isOpen(const RaraClip* clip)
    {
        for (auto* tunnel = _innermost; tunnel; tunnel = tunnel->_outer)
            if (tunnel->_clip == clip)
                return true;
        return false;
    }

private:
    // All lookups share this chain, so they must not run on several threads at once.
    static inline constinit OpenTunnel* _innermost = nullptr;
    const RaraClip* _clip;
    OpenTunnel* _outer;
};

Ref<DisplayObject> ContainerUtils::replaceWithFishTunnelIfFound(Ref<DisplayObject> child)
{
    auto* clip = child ? clipOf(child) : nullptr;
    Value path = clip ? clip->getClientProperty("$_Fish_Tunnel_$") : nullptr;
    if (path.isNull())
        return child;
    // Example: clip A refers to B, and B back to A. Looking up A marks A, then B; when A is met
    // again, the result is null and the recursion ends.
    if (OpenTunnel::isOpen(clip))
        return nullptr;
    OpenTunnel tunnel(clip);
    // The path starts at the clip itself, so a target outside the clip is reached through "@root"
    // or "stage". The clip stays marked until this lookup has returned.
    return fishLoosePath(clip, path.toText());
}

// ---- Searching the parents ----

Ref<Container> ContainerUtils::fishUp(Ref<DisplayObject> displayObject, Text name)
{
    // Starts at the parent, so the object itself isn't returned even if its name matches.
    auto above = displayObject ? displayObject->parent() : nullptr;
    while (above && above->name() != name)
        above = above->parent();
    return above;
}

Ref<Container> ContainerUtils::findRoot(Ref<DisplayObject> displayObject)
{
    count("_findRoot");
    // An object without a parent gives null, not itself.
    auto above = displayObject->parent();
    while (above && above->parent())
        above = above->parent();
    return above;
}

Ref<DisplayObject> ContainerUtils::findRootTaggedParent(Ref<DisplayObject> displayObject)
{
    // Starts at the object itself, unlike fishUp(), and returns the nearest match. The tag can be
    // a frame label or a property; the value of the property doesn't matter.
    for (auto object = displayObject; object; object = object->parent())
        if (auto* clip = clipOf(object); clip && (clip->hasLabel("@Root") || clip->containsClientProperty("@Root")))
            return object;
    return nullptr;
}

Ref<DisplayObject> ContainerUtils::findParentWithFrameLabel(Ref<DisplayObject> displayObject, Text label)
{
    return ClipUtils::findParentWithFrameLabel(displayObject, label);
}

void ContainerUtils::removeAll(Ref<Container> container) { GuiUtils::removeAll(container); }

// ---- Texts ----

static Ref<ITextField> fishField(const Ref<Container>& container, const Text& name)
{
    return expect<ITextField>(ContainerUtils::fishSmartTextField(container, name));
}

Ref<TextField> ContainerUtils::setText(Ref<Container> container, Text name, Text text)
{
    // The part must exist here; updateSmartTextField() is the function that accepts a missing one.
    auto field = expect<TextField>(fishSingleComponent(container, name));
    field->setText(text);
    return field;
}

Ref<ITextField> ContainerUtils::updateSmartTextField(Ref<Container> container, Text name, Text text)
{
    try {
        auto field = fishField(container, name);
        if (field)
            field->setText(text);
        return field;
    } catch (const std::exception& exception) {
        auto error = Error::from(exception);
        // Puts the name and the text into the message, so that an error from the search, the cast
        // or the field can be traced to this update.
        throw ErrorUtils::createNestedError(
            "Could not set TextField '" + name + "' with text '" + text + "'    -    " + error.message(), error);
    }
}

Ref<ITextField> ContainerUtils::updateSmartTextFieldNumber(Ref<Container> container, Text name, double number)
{
    try {
        auto field = fishField(container, name);
        NumberFormatUtils::updateFormattedNumber(field, number);
        return field;
    } catch (const std::exception& exception) {
        auto error = Error::from(exception);
        throw ErrorUtils::createNestedError(
            "Could not set TextField '" + name + "' with number " + number + "   -    " + error.message(), error);
    }
}

void ContainerUtils::updateSmartTextFieldWithPlaceHolders(Ref<Container> container, Text name, Rest values)
{
    // Takes the placeholders from the text that the field shows now. Once they are replaced, a
    // further call no longer finds them, unlike in the functions that start from the initial text.
    if (auto field = fishField(container, name))
        field->setText(replacePlaceHolders(values, field->text()));
}

Text ContainerUtils::replacePlaceHolders(Ref<Array> values, Text text)
{
    return VelocityStringUtils::replaceCurlyBrackets(text, values);
}

// Returns the text with its placeholders, as the art defines it. Fields for input have none.
static Text initialTextOf(const Ref<ITextField>& field)
{
    // Looks the property up by name, so it works for any class of field; one without the property
    // gives an empty text.
    auto* object = field.object();
    return object->hasReflectedProperty("initialText") ? object->getReflectedProperty("initialText").to<Text>() : "";
}

Ref<ITextField> ContainerUtils::updateSmartTextFieldWithSingleParam(Ref<Container> container, Text name, Value value)
{
    return updateTextFieldValue(fishField(container, name), value);
}

Ref<ITextField> ContainerUtils::updateTextFieldValue(Ref<ITextField> field, Value value)
{
    if (!field)
        return nullptr;
    // Starting from the initial text and not from the current one allows the field to be updated
    // again and again.
    Text initialText = initialTextOf(field);
    Text text =
        VelocityStringUtils::replace(initialText, make<Record>(std::initializer_list<Record::Entry>{{"x", value}}));
    // If nothing was replaced, the initial text has no placeholder for x, and the value becomes
    // the whole text. With a placeholder, the value 5 appears among the surrounding words; without
    // one, the field shows just the 5. Only in the second case is a number formatted for the
    // field.
    if (text == initialText)
        text =
            value.isNumber() ? NumberFormatUtils::formatNumberByTextField(field, value.toNumber()) : value.to<Text>();
    field->setText(text);
    return field;
}

void ContainerUtils::updateSmartTextFieldWithVelocityParams(
    Ref<Container> container, Text name, Ref<MapBase> dictionary)
{
    updateTextFieldWithVelocityParams(fishField(container, name), dictionary);
}

void ContainerUtils::updateTextFieldWithVelocityParams(Ref<ITextField> field, Ref<MapBase> dictionary)
{
    // The first pass sets the field back to its initial text and fills that in, so it must come
    // first: it would overwrite the result of the other. The second pass works on the result, so
    // that placeholders inside the inserted values are replaced as well.
    updateTextFieldWithVelocityParamsImpl(field, dictionary, true);
    updateTextFieldWithVelocityParamsImpl(field, dictionary, false);
}

void ContainerUtils::updateTextFieldWithVelocityParamsImpl(
    Ref<ITextField> field, Ref<MapBase> dictionary, bool useInitialText)
{
    // A null field is ignored, so the callers can pass on the result of a search that found
    // nothing.
    if (field)
        field->setText(VelocityStringUtils::replace(useInitialText ? initialTextOf(field) : field->text(), dictionary));
}
