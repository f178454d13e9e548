/*
 * Completes the player records: it builds display names and ids, fills gaps after reading JSON,
 * and copies basic data into the current player.
 */
#include "data/user/User.h"

#include "com/kelvark/CoreUtils.h"

Text BasicUser::userIdOrFbIdOrInvitableId() const
{
    // Truncated, so that the text of the id has no decimals. Without a user id, the Facebook id is
    // used, or else the invitable id.
    return hasUserId() ? Text::of(std::trunc(id)) : fbUserOrInvitableId();
}

Text BasicUser::fullName() const
{
    return isBlank(middleName) ? firstName + " " + lastName : firstName + " " + middleName + " " + lastName;
}

Ref<OrvixRPCObject> BasicUser::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // Replaces the initial NaN, so a record from the server without an id gets 0 and hasUserId()
    // is true for it.
    id = 0;
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    // Null names become empty, as fullName() joins them without checking.
    for (Text* name : {&firstName, &middleName, &lastName})
        if (name->isNull())
            *name = "";
    return this;
}

// The argument must not be null. Other fields, such as level and vipScore, keep their old values.
void User::updateFromBasicUser(Ref<BasicUser> basicUser)
{
    id = basicUser->id;
    fbUserId = basicUser->fbUserId;
    firstName = basicUser->firstName;
    middleName = basicUser->middleName;
    lastName = basicUser->lastName;
    score = basicUser->score;
    balance = basicUser->balance;
}
