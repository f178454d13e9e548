#pragma once

#include "data/minigame/MiniGameData.h"

class TriviaQuestion : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text question;
    // The possible answers. The first one is the correct one.
    RECEIVED Ref<List<Text>> answers;
    RECEIVED Text category;
};

class TriviaQuestionLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<TriviaQuestion>>> triviaQuestions;
    RECEIVED double prize = 0;
    // A mini-game that the player can win. It is only used to load the package in advance, because the server sends the
    // game itself with the response to the answer.
    RECEIVED Ref<MiniGameSessionData> miniGame;
};

// A single use of a power-up, which helps the player with a question, and the points for this use. The tiers of the
// same power-up are used in their order.
class TriviaPowerUpTier : public BaseOrvixRPCObject {
    CLASS()
public:
    // The name of the power-up: "replace" or "discard".
    RECEIVED Text powerUp;
    RECEIVED double points = 0;
};

class TriviaMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Ref<List<Ref<TriviaQuestionLevel>>> triviaQuestionLevels;
    RECEIVED Ref<List<Ref<TriviaPowerUpTier>>> triviaPowerUpTiers;
    // The time for each answer, in seconds.
    RECEIVED int timePerQuestion = 0;
    RECEIVED int lifeCount = 0;
    RECEIVED double miniGameId = 0;
    RECEIVED Text pakUrl;
    RECEIVED Ref<List<Text>> categories;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};

class TriviaQuestionAnsweredRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    SENT double miniGameId = 0;
    SENT int levelIndex = 0;
    // The result of the answer: "Correct", "Wrong" or "TimeUp".
    SENT Text answerType;
    // The power-up that the player has used: "Replace", "Discard" or null.
    SENT Text powerUp;
    SENT double powerUpPoints = NaN;
    SENT double answerTimeMillis = NaN;
    SENT bool gameFinished = false;
    SENT Text sessionId;
    SENT Text question;
    SENT Text answer;
};

class TriviaQuestionAnsweredResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The mini-game that the player has won with this answer.
    RECEIVED Ref<MiniGameData> miniGameData;
};
