#pragma once

#include "starpak/ui/RaraClip.h"

// Finds the object to which a path in the artwork leads from a clip, for example "this", "coin.icon",
// "@Root.fishDown(rewards)" or "PakMap().bigWin". All members but the last are resolved at once. The last one is read
// with fetchLastMember(), or the caller assigns it with `reached()` and `lastPathMember()`. If a path leads nowhere,
// the error names the member and the clip.
class ObjectPaths : public Object {
    CLASS()
public:
    static Ref<ObjectPaths> fetchObjectByPath(Ref<RaraClip> clip, Text path);
    static Ref<ObjectPaths> fetchObjectByPathArray(Ref<RaraClip> clip, Ref<List<Text>> members);
    // Resolves a text such as "${path}" to the value at that path. Returns any other value unchanged.
    static Value computeVelocityIfPossible(Ref<RaraClip> clip, Value value);

    // Returns the value of the object's member with this name, or null if there is none.
    static Value getMember(Value object, Text memberName, Value source);
    // Returns whether the member calls the function, as "child(coin)" calls "child".
    static bool isFunction(Text member, Text functionName);
    static Text extractValueBetweenBrackets(Text member);
    static bool isComputeString(Text text);

    ObjectPaths(Value object, Ref<List<Text>> callerPath, Value source);

    // The object that all members but the last one lead to.
    PROPERTY_AS(object) Value reached() const { return _object; }
    PROPERTY Ref<RaraClip> raraClip() const { return _object.to<Ref<RaraClip>>(); }
    PROPERTY Ref<List<Text>> callerPath() const { return _callerPath; }
    PROPERTY Text lastPathMember() const { return _callerPath->last(); }
    // Returns the value of the last member, or the object itself if the path is empty.
    Value fetchLastMember();

private:
    Value _object;
    Ref<List<Text>> _callerPath;
    Value _source;
};
