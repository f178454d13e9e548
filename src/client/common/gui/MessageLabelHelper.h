#pragma once

#include "runtime/Runtime.h"

class ITextField;
class RaraClip;

// Writes a message from the server into all text fields of a view that are named "label", or "label_0" to "label_19",
// if "label" is the given prefix. A field shows its own text with the placeholders filled in: "{message}" stands for
// the first line of the message, "{message3}" for the fourth, "{first_name}" for the player's name, and
// "{coins_in_dollars=5}" for the coins that the player gets for 5 dollars.
class MessageLabelHelper : public Object {
    CLASS()
public:
    // Returns the view's text fields that are named like the prefix, or like the prefix with "_0" to "_19" appended.
    static Ref<Array> fishSmartTextFields(Ref<RaraClip> view, Text namePrefix);
    // Writes the message into the text fields. `dictionary` can contain the values of more placeholders; those of the
    // message are added to it.
    static void updateMessageText(
        Ref<RaraClip> view, Text namePrefix, Text messageText, Ref<MapBase> dictionary = nullptr);
    static void updateMessageTextOnTextFields(
        Ref<ListBase> textFields, Text messageText, Ref<MapBase> dictionary = nullptr);
};
