#pragma once

#include "engine/data/Crypto.h"
#include "engine/data/Json.h"
#include "engine/network/TestWebServer.h"
#include "server-client/CoreServerSettings.h"

namespace Quendel
{
/// Speaks to a game server over a bare socket, on any thread, and can say what the game never would.
struct TestClient
{
    int port = 0;
    std::string secret;
    std::string device = "device";
    std::string session;
    std::string id;

    /// Null if no whole reply came.
    JsonValue Post(const std::string& command, const std::string& data, const std::string& key = "") const
    {
        std::string form = "data=";
        for (const char c : data)
            form += isalnum(static_cast<unsigned char>(c)) ? std::string(1, c) : "%" + Crypto::ToHex({&c, 1});
        form += "&data2=" + Sign(data, secret);
        const std::string answer = TestConnection::Exchange(port,
            "POST /index.php/" + command +
                " HTTP/1.1\r\nHost: localhost\r\nContent-Type: application/x-www-form-urlencoded\r\n" +
                (key.empty() ? "" : "Idempotency-Key: " + key + "\r\n") +
                "Content-Length: " + std::to_string(form.size()) + "\r\n\r\n" + form);
        return answer.empty() ? JsonValue() : JsonValue::Parse(TestConnection::BodyOf(answer));
    }

    /// Adds what every call carries, unless the parameters have it.
    JsonValue Call(const std::string& command, JsonValue::Members own = {}, const std::string& key = "") const
    {
        JsonValue data =
            JsonValue::Members{{"session", session}, {"IDFV", device}, {"version", 1}, {"time_zone_diff", 0}};
        for (const auto& [name, value] : own)
            data[name] = value;
        return Post(command, data.Dump(), key);
    }

    /// The error code of the reply: 99 for a success.
    int Code(const std::string& command, JsonValue::Members own = {}) const
    {
        return As<int>(Call(command, std::move(own))["errorCode"]);
    }

    /// Registers, or logs in if it has done so before.
    JsonValue Enter()
    {
        JsonValue reply = id.empty() ? Call("User/Register") : Call("User/Login", {{"id_user", id}});
        session = As<std::string>(reply["session"]);
        id = As<std::string>(reply["player"]["id_user"]);
        return reply;
    }

    int Balance(const std::string& resource) { return As<int>(Enter()["player"]["resources"][resource]); }

    /// None unless the status is 200.
    std::optional<std::string> Get(const std::string& path) const
    {
        const std::string answer =
            TestConnection::Exchange(port, "GET " + path + " HTTP/1.1\r\nHost: localhost\r\n\r\n");
        return answer.starts_with("HTTP/1.1 200") ? std::optional(TestConnection::BodyOf(answer)) : std::nullopt;
    }

    template <class T>
    static T As(const JsonValue& json)
    {
        T value{};
        FromJsonValue(json, value);
        return value;
    }
};
} // namespace Quendel
