/*
 * Turns share strings into the text to be shared and builds invitation links. processShareString()
 * asks buildOnelinkInviteUrl() for a link, which adds the player's id and leaves the assembly to
 * buildOnelinkInviteUrlWithParams(). At each of these steps an aspect can supply the result
 * instead.
 */
#include "services/share/ShareHelper.h"

#include "Brand.h"
#include "common/utils/AspectHooks.h"
#include "platform/data/Uri.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "services/OutsideAddresses.h"

static constinit Log logger(ShareHelper::record);

constexpr std::string_view kSharePrefix = "share:";
constexpr auto kInviteUrl = "{inviteUrl}";

bool ShareHelper::isShareString(Text text)
{
    if (auto replaced = notifyAspect<"ShareHelper.isShareString", bool>(text))
        return *replaced;
    return text.startsWith(kSharePrefix);
}

Text ShareHelper::processShareString(Text text)
{
    if (auto replaced = notifyAspect<"ShareHelper.processShareString", Text>(text))
        return *replaced;
    // The prefix is optional: "share:Join {inviteUrl}" and "Join {inviteUrl}" give the same
    // result.
    if (text.startsWith(kSharePrefix))
        text = text.view().substr(kSharePrefix.size());
    // The link is built only if the placeholder occurs, because building it reads the current
    // user, who must be set by then.
    return text.contains(kInviteUrl) ? text.replace(kInviteUrl, buildOnelinkInviteUrl()) : text;
}

Text ShareHelper::buildOnelinkInviteUrl()
{
    if (auto replaced = notifyAspect<"ShareHelper.buildOnelinkInviteUrl", Text>())
        return *replaced;
    auto inviter = make<Record>();
    // For player 42 the pair reads "#inviterid=42#". The last # belongs to the value.
    inviter->set("#inviterid", Text::of(UserPm::instance->user->id) + "#");
    return buildOnelinkInviteUrlWithParams(nullptr, inviter);
}

Text ShareHelper::buildOnelinkInviteUrlWithParams(Ref<Record> params, Ref<Record> afSubParams)
{
    if (auto replaced = notifyAspect<"ShareHelper.buildOnelinkUrlWithParams", Text>(params, afSubParams))
        return *replaced;
    auto textOf = [](const Value& value) { return value.isNull() ? "" : value.toText(); };
    Text brand = Brand::current->lowerCasedProgramName();
    Text url = Text("https://") + OutsideAddresses::kInviteHost + "/bremogaming/brand-" + brand
        + "/onelink.jsp?brandName=" + brand;
    // Only values are encoded, so keys must already be valid in an address. A null value leaves
    // "key=".
    for (auto [key, value] : params ? params : make<Record>())
        url += "&" + key + "=" + encodeUriComponent(textOf(value));

    // The pairs are joined first and then encoded as a whole, which keeps their & and = inside the
    // single afSub parameter. With a=1 and b=null, "a=1&b=" becomes "a%3D1%26b%3D".
    Text passedOn = "";
    for (auto [key, value] : afSubParams ? afSubParams : make<Record>())
        passedOn += (passedOn ? "&" : "") + key + "=" + textOf(value);
    if (passedOn)
        url += "&afSub=" + encodeUriComponent(passedOn);
    logger.debug("onelink url = {0}", url);
    return url;
}
