/*
 * Tests the HTTP client against servers that run within the test: forms, progress, closing,
 * failures, redirects, certificates and broken connections. A test registers its handlers, starts
 * the server and then sends requests. An HttpListener writes the signals of a request into a log,
 * and outcome() waits for the end and returns that log, so a check compares one line such as "200
 * completed". The handlers run on other threads, so what they share with the test is atomic or
 * isn't changed. Lookups of host names go through a replaced getaddrinfo(), which can hang or
 * return two addresses.
 */
#include "platform/http/curl/CurlHttp.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/files/File.h"
#include "tests/Test.h"
#include "tests/platform/Await.h"
#include "tests/platform/http/LocalServer.h"

#include <dlfcn.h>
#include <filesystem>
#include <netdb.h>

// Names that end in ".test" are reserved and belong to no real host, so only the function below
// gives them a meaning.
constexpr auto kSlowName = "slow-lookup.test", kNameOfTwo = "two-addresses.test";

// Counted by the thread that looks up the name while the test reads it, hence atomic.
static std::atomic<int> slowLookups = 0;

// Replaces the function that looks up host names. For one name, the lookup never ends. Another name has two addresses.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** result)
{
    // RTLD_NEXT finds the definition that comes after this one, which is the system's. A plain
    // call by name would end up here again.
    static const auto lookUp = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    std::string_view wanted = name ? name : "";
    // The count goes up before the endless sleep, so a test can tell that the lookup has begun.
    if (wanted == kSlowName)
        for (++slowLookups;; sleep(1)) {}
    if (wanted != kNameOfTwo)
        return lookUp(name, service, hints, result);
    int failure = lookUp("127.0.0.2", service, hints, result);
    return failure ? failure : lookUp("127.0.0.1", service, hints, &(*result)->ai_next);
}

// Records the signals of a request in one line.
class HttpListener : public Object {
public:
    // The request is already under way when the listeners are added. That is early enough, because
    // no signal is sent within the call that starts it.
    explicit HttpListener(Ref<HttpLoad> load) : load(load)
    {
        // Progress must not go back or exceed the total. If it does, the note in the log spoils
        // the line that the test expects; correct progress is only counted.
        load->progressed->add(this, [this](double loaded, double total) {
            if (loaded < last || loaded > total)
                log += "wrong progress ";
            last = loaded;
            ++steps;
        });
        load->statusReceived->add(this, [this](int status) { log += std::to_string(status) + " "; });
        load->completed->add(this, [this] { end("completed"); });
        load->failed->add(this, [this](Text text) { end(text.str()); });
    }
    // Both kinds of end are appended to the same log, so a request that ended twice would show it
    // there.
    void end(const std::string& text)
    {
        log += text;
        ++ends;
    }
    // Returns the log as it is when the waiting is over. For a request that was closed this would
    // wait in vain, so the tests read `log` directly then.
    const std::string& outcome()
    {
        waitUntil([this] { return ends > 0; });
        return log;
    }

    Ref<HttpLoad> load;
    std::string log;
    int ends = 0, steps = 0;
    double last = 0;
};

// Holds one local server and one client. The server isn't started here, since each test has to
// register its handlers first.
struct HttpExchanges : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    LocalServer<httplib::Server> local;
    httplib::Server& server = local.server;
    Ref<CurlHttp> http = make<CurlHttp>();

    Ref<HttpListener> get(const char* path) { return make<HttpListener>(http->get(local.url(path))); }
};

// A test with a certificate for "localhost".
struct SecureHttpExchanges : HttpExchanges {
    std::string folder = (std::filesystem::temp_directory_path() / "http-test-XXXXXX").string();
    Ref<File> files = make<File>(mkdtemp(folder.data()));
    std::string key = folder + "/key.pem", certificate = folder + "/certificate.pem";

    void SetUp() override
    {
        // Makes a key without a password and a certificate that is signed with this same key, so
        // no authority vouches for it. If the openssl command fails, the test stops here.
        ASSERT_EQ(std::system(("openssl req -x509 -nodes -days 2 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 "
                               "-subj /CN=localhost -addext subjectAltName=DNS:localhost -keyout "
                      + key + " -out " + certificate + " 2>/dev/null")
                          .c_str()),
            0);
        // This client accepts the new certificate. One made without it doesn't know it.
        http = make<CurlHttp>(certificate);
    }
    void TearDown() override { files->remove(); }
};

TEST_F(HttpExchanges, AFormIsPostedAndItsAnswerRead)
{
    server.Post("/rpc", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(
            request.get_header_value("Content-Type") + "|" + request.body + "|" + request.get_param_value("param"),
            "text/plain");
    });
    local.start();
    auto fields = make<Map<Text, Text>>();
    // The value contains the characters that have a meaning in a form, a space and a letter of two
    // bytes. In the body they must appear as "%2B", "%26", "%3D", "%25", "%20" and "%C3%BC".
    fields->set("param", "{\"a\": 1+1, \"b\": \"ü&=%\"}");
    fields->set("id", "7");
    auto heard = make<HttpListener>(http->post(local.url("/rpc"), fields));
    EXPECT_EQ(heard->log, "") << "listeners aren't called within the call";
    EXPECT_EQ(heard->outcome(), "200 completed");
    // The server sends back the type, the raw body and the value it decoded, so both the encoding
    // and its reversal are checked. The fields keep the order in which they were set.
    EXPECT_EQ(heard->load->answer->text(),
        "application/x-www-form-urlencoded|"
        "param=%7B%22a%22%3A%201%2B1%2C%20%22b%22%3A%20%22%C3%BC%26%3D%25%22%7D&id=7|{\"a\": 1+1, \"b\": \"ü&=%\"}");
}

TEST_F(HttpExchanges, ADownloadTellsHowFarItIs)
{
    std::string content(3'000'000, '\0');
    // The pattern changes along the content, so a piece that is missing or in the wrong place is
    // noticed.
    for (size_t i = 0; i < content.size(); ++i)
        content[i] = char(i * i >> 7);
    server.Get("/a.starpak", [&](const httplib::Request&, httplib::Response& response) {
        response.set_content_provider(
            content.size(), "application/octet-stream", [&](size_t offset, size_t length, httplib::DataSink& sink) {
                // At most 1,000,000 bytes are sent at a time, each after a pause. The 3,000,000
                // bytes thus take at least three pieces, and progress can be reported in between.
                std::this_thread::sleep_for(std::chrono::milliseconds(60));
                return sink.write(content.data() + offset, std::min<size_t>(length, 1'000'000));
            });
    });
    local.start();
    // Both downloads run at the same time, so their pieces must not get mixed up.
    auto first = get("/a.starpak"), second = get("/a.starpak");
    EXPECT_EQ(first->outcome() + second->outcome(), "200 completed200 completed");
    EXPECT_GE(first->steps, 2);
    EXPECT_EQ(first->last, content.size());
    // Compared as a truth value, since a failed EXPECT_EQ would print megabytes.
    EXPECT_TRUE(first->load->answer->view() == content && second->load->answer->view() == content);
}

TEST_F(HttpExchanges, AClosedRequestNotifiesNobody)
{
    std::atomic<bool> asked = false;
    server.Get("/slow", [&](const httplib::Request&, httplib::Response&) {
        asked = true;
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    });
    server.Get("/", [](const httplib::Request&, httplib::Response&) {});
    local.start();
    auto aborted = get("/slow");
    // Closing is only a test of a running request once the server has received it.
    EXPECT_TRUE(waitUntil([&] { return asked.load(); }));
    aborted->load->close();
    aborted->load->close();
    auto closedOnStatus = get("/");
    // The listener captures a plain pointer; a counted reference, stored in the load's own signal,
    // would let the load keep itself alive.
    closedOnStatus->load->statusReceived->add(closedOnStatus, [load = closedOnStatus->load.get()] { load->close(); });
    // Waits longer than the slow handler takes. The complete request after it gives a wrongly
    // delivered signal further time to arrive.
    std::this_thread::sleep_for(std::chrono::milliseconds(60));
    EXPECT_EQ(get("/")->outcome(), "200 completed");
    EXPECT_EQ(aborted->log, "");
    // Closed from within its own status signal, the request must not report its completion any
    // more.
    EXPECT_EQ(closedOnStatus->log, "200 ");
}

TEST_F(HttpExchanges, FailuresSayWhatWentWrong)
{
    server.Get("/gone", [](const httplib::Request&, httplib::Response& response) {
        response.status = 503;
        response.set_content("<html>busy</html>", "text/html");
    });
    server.Get("/round", [](const httplib::Request&, httplib::Response& response) { response.set_redirect("/round"); });
    // A server must not be able to direct the client to a local file.
    server.Get("/out",
        [](const httplib::Request&, httplib::Response& response) { response.set_redirect("file:///etc/passwd"); });
    auto sendMuch = [](const httplib::Request&, httplib::Response& response) {
        // 33 << 20 bytes are 33 MB, one more than the limit of 32 MB for the answer to a posted
        // form. The same content is accepted for a get.
        response.set_content(std::string(33 << 20, ' '), "text/plain");
    };
    server.Get("/large", sendMuch);
    server.Post("/large", sendMuch);
    local.start();
    std::string address = local.url("").str();
    auto busy = get("/gone?token=secret");
    // The message gives the address without its query, so the token doesn't get into logs.
    EXPECT_EQ(busy->outcome(), "503 status 503 (" + address + "/gone)");
    // The page that came with the error isn't passed on as an answer.
    EXPECT_FALSE(busy->load->answer);
    EXPECT_EQ(get("/round")->outcome(), "302 too many redirects (" + address + "/round)");
    EXPECT_TRUE(get("/out")->outcome().find("file") != std::string::npos);

    EXPECT_EQ(get("/large")->outcome(), "200 completed");
    auto large = make<HttpListener>(http->post(local.url("/large"), make<Map<Text, Text>>()));
    EXPECT_EQ(large->outcome(), "200 the answer has more than 32 MB (" + address + "/large)");

    // These fail in different ways: nobody listens at the port, the host doesn't exist, the scheme
    // isn't allowed or the address isn't one. Each must end with a message and not hang or
    // complete.
    for (auto url : {"http://localhost:1/", "http://no-such-host.invalid/", "file:///etc/passwd", "rubbish:", ""}) {
        auto heard = make<HttpListener>(http->get(url));
        EXPECT_GT(heard->outcome().size(), 10u) << url;
        EXPECT_EQ(heard->log.find("completed"), std::string::npos) << url;
    }
}

TEST_F(HttpExchanges, RedirectsAreFollowedAndCompressedAnswersUnpacked)
{
    // The plain redirect has status 302, after which the client asks with GET and without the
    // body. Status 307 demands the same method and body again.
    server.Post("/old", [](const httplib::Request&, httplib::Response& response) { response.set_redirect("/new"); });
    server.Post(
        "/same", [](const httplib::Request&, httplib::Response& response) { response.set_redirect("/new", 307); });
    auto tell = [](const httplib::Request& request, httplib::Response& response) {
        // Tells whether the client offers to take gzip. The answer has to arrive as readable text
        // in any case.
        bool packs = request.get_header_value("Accept-Encoding").find("gzip") != std::string::npos;
        response.set_content(request.method + request.body + (packs ? " packed" : ""), "text/plain");
    };
    server.Get("/new", tell);
    server.Post("/new", tell);
    local.start();
    auto fields = make<Map<Text, Text>>();
    fields->set("a", "1");
    for (auto [path, answer] : {std::pair{"/old", "GET packed"}, {"/same", "POSTa=1 packed"}}) {
        auto heard = make<HttpListener>(http->post(local.url(path), fields));
        EXPECT_EQ(heard->outcome(), "200 completed");
        EXPECT_EQ(heard->load->answer->text(), answer);
    }
}

TEST_F(SecureHttpExchanges, OnlyServersWithAValidCertificateAreAccepted)
{
    LocalServer<httplib::SSLServer> secure(certificate.c_str(), key.c_str());
    secure.server.Get("/", [](const httplib::Request&, httplib::Response&) {});
    secure.server.Get("/plain",
        [&](const httplib::Request&, httplib::Response& response) { response.set_redirect(local.url("/").str()); });
    server.Get("/", [](const httplib::Request&, httplib::Response&) {});
    secure.start();
    local.start();

    // A new client doesn't know the certificate. It must fail before any status arrives, so the
    // log has no "200".
    auto unknown = make<HttpListener>(make<CurlHttp>()->get(secure.url("/")));
    EXPECT_NE(unknown->outcome().find("certificate"), std::string::npos) << unknown->log;
    EXPECT_EQ(unknown->log.find("200"), std::string::npos);
    EXPECT_EQ(make<HttpListener>(http->get(secure.url("/")))->outcome(), "200 completed");
    // The same server under another name: the certificate is known but made out to "localhost", so
    // it isn't valid here.
    Text otherName = secure.url("/").replace("localhost", "127.0.0.1");
    EXPECT_EQ(make<HttpListener>(http->get(otherName))->outcome().find("200"), std::string::npos);
    // Going from https to http would give up the encryption and is refused, also if the scheme is
    // written in capitals.
    for (auto address : {secure.url("/plain"), secure.url("/plain").replace("https", "HTTPS")})
        EXPECT_NE(make<HttpListener>(http->get(address))->outcome().find("from https"), std::string::npos);
}

// After a phone has changed its network, its connections are dead, but it isn't notified of that.
TEST_F(SecureHttpExchanges, StopUsingDeadConnections)
{
    // Four runs: each protocol, once with the lost request closed by its owner and once with the
    // client told to renew its connections. Every run has a server of its own.
    for (std::string protocol : {"h2", "http/1.1"})
        for (bool isGivenUp : {false, true}) {
            SCOPED_TRACE(protocol + (isGivenUp ? ", given up" : ", repeated"));
            HttpsServer secure(protocol, certificate, key);
            auto ask = [&](const char* path) { return make<HttpListener>(http->get(secure.url(path))); };
            // Three requests are started before the first is awaited, so they are under way
            // together.
            std::vector<Ref<HttpListener>> first;
            for (auto path : {"/", "/", "/"})
                first.push_back(ask(path));
            for (auto& each : first)
                EXPECT_EQ(each->outcome(), "200 completed");
            EXPECT_EQ(ask("/last")->outcome(), "200 completed");

            auto lost = ask("/");
            isGivenUp ? lost->load->close() : http->renewConnections();
            // Requests made after that must succeed and not wait for the connection on which the
            // lost one hangs.
            EXPECT_EQ(ask("/")->outcome(), "200 completed");
            EXPECT_EQ(ask("/")->outcome(), "200 completed");
            EXPECT_EQ(lost->log, "");
        }
}

// A server can close an idle connection in the moment in which the client sends a request.
TEST_F(SecureHttpExchanges, AreRepeatedIfTheServerClosesAKeptConnection)
{
    for (std::string protocol : {"h2", "http/1.1"}) {
        HttpsServer secure(protocol, certificate, key);
        // Both requests use the same client, so the second can go over the connection kept from
        // the first. If that is closed, the client repeats the request itself, and the listener
        // hears only one status and one end.
        for (auto path : {"/last", "/close"})
            EXPECT_EQ(make<HttpListener>(http->get(secure.url(path)))->outcome(), "200 completed") << protocol;
    }
}

TEST_F(HttpExchanges, GoToTheNextAddressIfOneDoesNotAnswer)
{
    server.Get("/", [](const httplib::Request&, httplib::Response&) {});
    local.start();
    // Takes the port of the real server at the other address, so the server has to be started
    // first.
    SilentAddress silent("127.0.0.2", local.port);
    http = make<CurlHttp>(nullptr, 2000);
    // Under this name the silent address is listed first and the server's second. The request
    // succeeds only if the client moves on.
    auto heard = make<HttpListener>(http->get(local.url("/").replace("localhost", kNameOfTwo)));
    EXPECT_EQ(heard->outcome(), "200 completed");
}

TEST_F(HttpExchanges, ContinueWhileAnotherHostNameIsLookedUp)
{
    server.Get("/", [](const httplib::Request&, httplib::Response&) {});
    local.start();
    auto lost = make<HttpListener>(http->get(local.url("/").replace("localhost", kSlowName)));
    // The lookup must have begun before the request is closed. It never returns, so the next
    // request has to succeed beside it.
    EXPECT_TRUE(waitUntil([] { return slowLookups > 0; }));
    lost->load->close();
    EXPECT_EQ(get("/")->outcome(), "200 completed");
}
