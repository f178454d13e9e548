/*
 * Reads the movement settings of the reels from JSON, looks up speed changers by name and copies
 * both kinds of object. The base class reads the plain fields first; easings, their parameters,
 * stop delays and speed changers are then filled in by hand. Aspect hooks can step in after the
 * delays are read and whenever a speed changer is looked up.
 */
#include "data/slot/spinproperties/SpinProperties.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"

static Ref<EasingMethod> requiredEasing(const Ref<JSONObject>& json, const Text& key)
{
    auto method = EasingMethod::from(json->getString(key));
    // An unknown easing stops the reading with an error that names the properties and the key,
    // instead of leaving a null method for a later tween.
    if (!method)
        throw Error("The spin properties '" + json->getString("name") + "' contain no known " + key);
    return method;
}

static Ref<List<double>> easingParameters(const Ref<JSONObject>& json, const Text& key)
{
    auto parameters = json->getNumberArray(key);
    // An empty list becomes null, so callers have one way to recognize that there are no
    // parameters.
    return parameters && parameters->isEmpty() ? nullptr : parameters;
}

Ref<OrvixRPCObject> SpinSpeedChanger::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    easeMethod = requiredEasing(jsonObject, "easeMethod");
    easeParams = easingParameters(jsonObject, "easeParams");
    return this;
}

Easing SpinSpeedChanger::easing() const
{
    // NaN marks a parameter that is not given: with the list [2], the first parameter is 2 and the
    // second NaN.
    auto parameter = [this](
                         int place) { return easeParams && place < easeParams->size() ? (*easeParams)[place] : NaN; };
    return {easeMethod ? easeMethod->tweenFunction() : Easing::sineIn, parameter(0), parameter(1)};
}

Ref<SpinSpeedChanger> SpinSpeedChanger::clone() const
{
    auto copy = make<SpinSpeedChanger>();
    copy->name = name;
    copy->targetSpeed = targetSpeed;
    copy->duration = duration;
    copy->postDelay = postDelay;
    // The copy shares the easing method and the parameter list with the original, so changing the
    // list's contents affects both.
    copy->easeMethod = easeMethod;
    copy->easeParams = easeParams;
    return copy;
}

Ref<OrvixRPCObject> SpinProperties::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    frameRateFactor = 1;
    spinStartEase = requiredEasing(jsonObject, "spinStartEase");
    // Unlike spinStartEase, this easing is optional: an unknown name leaves it null and throws no
    // error.
    spinStopEase = EasingMethod::from(jsonObject->getString("spinStopEase"));
    spinStopEaseParams = easingParameters(jsonObject, "spinStopEaseParams");
    stopDelays = make<SpinPropertiesStopDelays>();
    stopDelays->regular = jsonObject->getIntArray("regularStopDelays");
    stopDelays->quickStop = jsonObject->getIntArray("quickStopDelays");
    stopDelays->anticipation = jsonObject->getIntArray("anticipationStopDelays");
    // The hook runs before the speed changers of this JSON object are read, so it can adjust the
    // fields above but must not rely on spinSpeedChangers.
    notifyAspect<"SpinProperties.applySpinBlurOnMobile">(this);
    auto changers = make<List<Ref<SpinSpeedChanger>>>();
    // Missing entries are removed, because each stopping reel goes through this list.
    spinSpeedChangers = jsonObject->fromRPCArray("spinSpeedChangers", changers)
        ? make<List<Ref<SpinSpeedChanger>>>(presentIn(changers))
        : nullptr;
    return this;
}

Ref<SpinSpeedChanger> SpinProperties::getSpinSpeedChanger(Text name)
{
    // A result from the hook takes precedence over the list. Otherwise the first changer with the
    // name wins if there are duplicates.
    if (auto replaced = notifyAspect<"SpinProperties.getSpinSpeedChanger", Ref<SpinSpeedChanger>>(this, name))
        return *replaced;
    if (spinSpeedChangers)
        for (auto changer : spinSpeedChangers)
            if (changer->name == name)
                return changer;
    return nullptr;
}

Ref<SpinProperties> SpinProperties::clone() const
{
    auto copy = make<SpinProperties>();
    copy->name = name;
    copy->frameRateFactor = frameRateFactor;
    copy->spinStartDuration = spinStartDuration;
    copy->spinStartEase = spinStartEase;
    copy->spinMaxSpeed = spinMaxSpeed;
    copy->spinBlurAtSpeed = spinBlurAtSpeed;
    copy->spinBlurY = spinBlurY;
    copy->spinStopDuration = spinStopDuration;
    copy->spinStopEase = spinStopEase;
    copy->spinStopEaseParams = spinStopEaseParams;
    copy->minimalSpinTime = minimalSpinTime;
    copy->delaysAfterReelStart = delaysAfterReelStart;
    copy->stopDelays = stopDelays;
    // The copy gets a list even if the original has none. Each changer is cloned, so a new target
    // speed in the copy leaves the original as it was.
    copy->spinSpeedChangers = make<List<Ref<SpinSpeedChanger>>>();
    if (spinSpeedChangers)
        for (auto changer : spinSpeedChangers)
            copy->spinSpeedChangers->push(changer->clone());
    return copy;
}
