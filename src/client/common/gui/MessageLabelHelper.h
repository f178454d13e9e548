#pragma once

#include "runtime/Runtime.h"

class ITextField;
class RaraClip;

// Fills messages of the server into the text fields of a view: for the prefix "label" those named label, label_0 ...
// label_19. In the message, in the fields and in the values of the dictionary stand places to fill: the player's names,
// "{message3}" for a line of the message, and "{coins_in_dollars=4.99}" for what that buys the player.
class MessageLabelHelper : public Object {
    CLASS()
public:
    // The fields that there are.
    static Ref<Array> fishSmartTextFields(Ref<RaraClip> view, Text namePrefix);
    // What is filled in is also put into the dictionary.
    static void updateMessageText(
        Ref<RaraClip> view, Text namePrefix, Text messageText, Ref<MapBase> dictionary = nullptr);
    static void updateMessageTextOnTextFields(
        Ref<ListBase> textFields, Text messageText, Ref<MapBase> dictionary = nullptr);
};
