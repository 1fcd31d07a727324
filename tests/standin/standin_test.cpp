#include "standin/standin.h"

#include <gtest/gtest.h>

#include "../engine/play.h"
#include "base/deployment.h"
#include "engine/io/hashes.h"
#include "engine/io/json.h"
#include "engine/net/http.h"

namespace {

// The program and its servers, as in a family's living room.
class Servers : public testing::Test {
protected:
    void SetUp() override { Standin::Start(); }
    void TearDown() override { Standin::Stop(); }

    std::string Ask(const std::string& url, const HttpForm* form = nullptr) {
        auto request = form ? HttpRequest::Post(url, form->Encode()) : Make<HttpRequest>(url);
        request->SetHeader("encrypt", "1");
        request->Send();
        PlayFor(0.1);
        return request->Text();
    }
    static std::string Decipher(const std::string& reply) {
        auto data = Json::Parse(reply).ValueOr({})["data"].To<std::string>();
        return DecipherCbc(*FromBase64(*FromBase64(data)), Deployment("cipher.key"), Deployment("cipher.vector")).value_or("");
    }
};

TEST_F(Servers, AParentLogsInWithTheCodeThatWasSent) {
    auto chinese = Deployment("host.chinese");
    EXPECT_EQ(Json::Parse(Ask(chinese + "v1/user/send-captcha?mobile=13800000000&scene=user_signup")).ValueOr({})["data"].To<bool>(), true);
    HttpForm form;
    form.Add("mobile", "13800000000");
    form.Add("captcha", Standin::LastCode());
    auto reply = Decipher(Ask(chinese + "v1/user/login-by-mobile", &form));
    EXPECT_NE(reply.find("\"mobile\":\"13800000000\""), reply.npos) << reply;
    EXPECT_NE(reply.find("\"response_time\":"), reply.npos) << reply;
}

}  // namespace
