/*
 * Builds a dictionary of placeholder values from the player, the message and the caller's own
 * entries, then lets each text field fill in its text from it. The dictionary is made once per
 * call and shared by all the fields. The fields are either looked up in a view by their names or
 * passed in as a list, for example one found earlier by fishSmartTextFields().
 */
#include "common/gui/MessageLabelHelper.h"

#include "common/gui/ContainerUtils.h"
#include "common/utils/VelocityStringUtils.h"
#include "pm/UserPm.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"

static std::vector<Text> namesOfFields(const Text& prefix)
{
    std::vector<Text> names{prefix};
    for (int i = 0; i < 20; ++i)
        names.push_back(prefix + "_" + i);
    return names;
}

// Replaces "{coins_in_dollars=5}" by the placeholder "{coins_in_dollars_5}", and adds its value to the dictionary: the
// number of coins that 5 dollars buy.
static Text fillCoinsInDollars(const Text& message, MapBase& dictionary)
{
    // In "Get {coins_in_dollars=5}!" the match is at 4 and the amount at 4 + 18 = 22. The
    // character at 21, "=", becomes "_". The text keeps its length, so positions stay valid while
    // the loop goes on.
    constexpr std::string_view start = "{coins_in_dollars=";
    std::string text = message.str();
    for (size_t at = 0; (at = text.find(start, at)) != std::string::npos; ++at) {
        size_t amountAt = at + start.size();
        // The amount ends at "}" or at ":", whichever comes first.
        std::string amount = text.substr(amountAt, text.find_first_of("}:", amountAt) - amountAt);
        text[amountAt - 1] = '_';
        dictionary.setValueOf(
            "coins_in_dollars_" + Text(amount), UserPm::instance->getCoinsForDollars(wholeNumber(amount)));
    }
    return text;
}

static Ref<MapBase> dictionaryOf(Text message, Ref<MapBase> dictionary)
{
    if (!dictionary)
        dictionary = make<Record>();
    auto user = UserPm::instance->user;
    for (const char* key : {"firstName", "first_name"})
        dictionary->setValueOf(key, user->firstName);
    for (const char* key : {"lastName", "last_name"})
        dictionary->setValueOf(key, user->lastName);
    // A null message counts as an empty one. The placeholders are rewritten before the text is
    // split, so that the lines contain the names under which the values are stored.
    message = fillCoinsInDollars(message.isNull() ? "" : message, *dictionary);
    VelocityStringUtils::addLinesToDictionary(dictionary, "message", message);
    return dictionary;
}

Ref<Array> MessageLabelHelper::fishSmartTextFields(Ref<RaraClip> view, Text namePrefix)
{
    auto fields = make<Array>();
    // Names without a field are skipped, so the array can be empty. The field with the bare prefix
    // comes first, then the numbered ones in ascending order.
    for (auto& name : namesOfFields(namePrefix))
        if (auto field = view->fishSmartTextField(name))
            fields->push(field);
    return fields;
}

void MessageLabelHelper::updateMessageText(
    Ref<RaraClip> view, Text namePrefix, Text messageText, Ref<MapBase> dictionary)
{
    dictionary = dictionaryOf(messageText, dictionary);
    for (auto& name : namesOfFields(namePrefix))
        ContainerUtils::updateSmartTextFieldWithVelocityParams(view, name, dictionary);
}

void MessageLabelHelper::updateMessageTextOnTextFields(
    Ref<ListBase> textFields, Text messageText, Ref<MapBase> dictionary)
{
    dictionary = dictionaryOf(messageText, dictionary);
    for (int i = 0; i < textFields->size(); ++i)
        ContainerUtils::updateTextFieldWithVelocityParams(textFields->valueAt(i).to<Ref<ITextField>>(), dictionary);
}
