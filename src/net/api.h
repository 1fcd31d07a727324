#pragma once
#include "net/api_client.h"
#include "net/api_reply.h"

// A course's servers, inside a task:
//
//   ApiReply reply = co_await Api(course).Get("v1/announcement/get", {{"user_id", id}});
//   if (auto news = reply.List<NewsInfo>(); news.Code == 0) Show(news.Data); else ShowMsgBox(news.ErrMsg);
//
// The path is one of the course's own host, or a whole address. Texts in the query are encoded here.
class Api {
public:
    explicit Api(const Course& course) : Api(ApiProfileOf(course), course.ApiHost()) {}
    static Api Centre();  // what all courses share; its paths begin with "/"
    Api Within(float seconds) const;  // an answer that comes later is none; 0: as long as usual

    Task<ApiReply> Get(const std::string& path, const HttpFields& query = {}) const;
    Task<ApiReply> Post(const std::string& path, const HttpForm& form, const HttpFields& query = {}) const;

private:
    Api(const ApiProfile& profile, std::string host) : client(Make<ApiClient>(profile)), host(std::move(host)) {}
    std::string Address(const std::string& path, const HttpFields& query) const;

    Shared<ApiClient> client;
    std::string host;
};

// Adds "?a=1&b=2", or "&a=1&b=2" when the address has a query already, with the values encoded.
std::string WithQuery(std::string url, const HttpFields& query);
