#pragma once

#include "runtime/Runtime.h"

class ITextField;
class RaraClip;

// Writes messages from the server into the text fields of a view. With the prefix "label", these are the fields "label"
// and "label_0" to "label_19". Some placeholders are replaced, both in the message and in the fields: the player's
// names, "{message3}" for a line of the message, and "{coins_in_dollars=5}" for the coins that the player gets for that
// price.
class MessageLabelHelper : public Object {
    CLASS()
public:
    // Returns the text fields for this prefix that exist in the view.
    static Ref<Array> fishSmartTextFields(Ref<RaraClip> view, Text namePrefix);
    // These write the message into the text fields. The values that replace the placeholders are also added to the
    // dictionary.
    static void updateMessageText(
        Ref<RaraClip> view, Text namePrefix, Text messageText, Ref<MapBase> dictionary = nullptr);
    static void updateMessageTextOnTextFields(
        Ref<ListBase> textFields, Text messageText, Ref<MapBase> dictionary = nullptr);
};
