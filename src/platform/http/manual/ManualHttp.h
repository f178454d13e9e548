#pragma once

#include "platform/http/Http.h"

// An Http for tests. It doesn't send requests but keeps them, and responds only when a test says so, with any content
// or with an error.
class ManualHttp final : public Http {
    CLASS()
public:
    class Request final : public HttpLoad {
    public:
        Request(Text url, Ref<Map<Text, Text>> fields) : url(std::move(url)), fields(std::move(fields)) {}

        void progress(double loaded, double total)
        {
            if (!closed)
                progressed->dispatch(loaded, total);
        }
        void reply(std::string_view text) { reply(make<Bytes>(text)); }
        void reply(Ref<Bytes> bytes)
        {
            if (std::exchange(closed, true))
                return;
            answer = std::move(bytes);
            completed->dispatch();
        }
        void fail(Text text = "no network")
        {
            if (!std::exchange(closed, true))
                failed->dispatch(std::move(text));
        }
        void close() override { closed = true; }

        const Text url;
        // The fields of the form; null for a GET request.
        const Ref<Map<Text, Text>> fields;
        // True when the program has closed the request, or when it has ended.
        bool closed = false;

        void visitReferences(ReferenceVisitor& visitor) override
        {
            HttpLoad::visitReferences(visitor);
            visitor.visit(fields);
        }
    };

    Ref<HttpLoad> get(Text url) override { return ask(std::move(url), nullptr); }
    Ref<HttpLoad> post(Text url, Ref<Map<Text, Text>> fields) override { return ask(std::move(url), fields->copy()); }

    Ref<Request> last() const { return requests->last(); }

    // All requests, in the order in which they were sent.
    const Ref<List<Ref<Request>>> requests = make<List<Ref<Request>>>();

private:
    Ref<HttpLoad> ask(Text url, Ref<Map<Text, Text>> fields)
    {
        requests->push(make<Request>(std::move(url), std::move(fields)));
        return requests->last();
    }
};
