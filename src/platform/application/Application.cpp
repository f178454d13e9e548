#include "platform/application/Application.h"

#include "platform/loop/Loop.h"

void ApplicationEvents::addEventListener(Text type, Listener listener, bool capture, int priority)
{
    bool isNew = !isHeardBy(listener, type, capture);
    EventDispatcher::addEventListener(type, listener, capture, priority);
    if (!isNew || type != "invoke" || !_lastInvoke)
        return;
    if (_toldOfNone.empty())
        Loop::the().later({this, &ApplicationEvents::tellLastInvoke});
    _toldOfNone.push_back(std::move(listener));
}

void ApplicationEvents::tellLastInvoke()
{
    for (auto& listener : std::exchange(_toldOfNone, {}))
        if (isHeardBy(listener, "invoke"))
            turn([&] { listener(_lastInvoke); });
}

void ApplicationEvents::dispatchEvent(Ref<Event> event)
{
    if (event->type() == "activate" || event->type() == "deactivate") {
        bool isActive = event->type() == "activate";
        if (std::exchange(_isActive, isActive) == isActive)
            return;
    }
    if (event->type() == "invoke") {
        _lastInvoke = event;
        _toldOfNone.clear();
    }
    setTarget(*event, this);
    tellEach(event);
}

// Returns the scheme of an address, such as "https", or "" if it has none.
static Text schemeOf(const Text& url)
{
    std::string_view chars = url.orEmpty();
    size_t end = chars.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789+-.");
    bool hasScheme = end != chars.npos && chars[end] == ':' && std::isalpha(uint8_t(chars[0]));
    return hasScheme ? Text(chars.substr(0, end)).toLower() : "";
}

// Only these schemes are opened: web, mail, app stores and the social network's app. Addresses come from servers and
// packages, and any program on the device may have registered other schemes.
constexpr std::string_view kSchemes[] = {"http", "https", "mailto", "market", "itms-apps", "ms-windows-store", "fb"};

// Only these fields are allowed in mail links, because some mail programs attach files that are named in other fields.
constexpr std::string_view kMailFields[] = {"to", "cc", "bcc", "subject", "body"};

static bool isPlainMail(const Text& url)
{
    int query = url.indexOf("?");
    if (query < 0)
        return true;
    return std::ranges::all_of(url.substring(query + 1).split("&"), [](const Text& field) {
        // Some addresses end with "?" or "&".
        if (field.isEmpty())
            return true;
        Text name = field.substring(0, std::max(field.indexOf("="), 0)).toLower();
        return std::ranges::find(kMailFields, name.view()) != std::end(kMailFields);
    });
}

void Application::openUrl(Text url, Text window)
{
    Text scheme = schemeOf(url);
    if (std::ranges::find(kSchemes, scheme.view()) == std::end(kSchemes) || (scheme == "mailto" && !isPlainMail(url)))
        throw Error("\"" + url + "\" can't be opened in the browser");
    browse(url, window);
}
