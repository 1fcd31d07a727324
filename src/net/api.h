#pragma once
#include "net/api_client.h"
#include "net/api_reply.h"

// Requests to a course's servers, inside a task:
//
//   ApiReply reply = co_await Api(course).Get("v1/announcement/get", {{"user_id", id}});
//   if (auto news = reply.List<NewsInfo>(); news.Code == 0) Show(news.Data); else ShowMsgBox(news.ErrMsg);
//
// A path is relative to the course's own host; full addresses work too. Values in the query are encoded here.
class Api {
public:
    explicit Api(const Course& course) : Api(ApiProfileOf(course), course.ApiHost()) {}
    static Api Centre();  // shared by all courses; its paths begin with "/"
    Api Within(float seconds) const;  // gives up after this many seconds; 0: the usual timeout

    Task<ApiReply> Get(const std::string& path, const HttpFields& query = {}) const;
    Task<ApiReply> Post(const std::string& path, const HttpForm& form, const HttpFields& query = {}) const;

private:
    Api(const ApiProfile& profile, std::string host) : client(Make<ApiClient>(profile)), host(std::move(host)) {}
    std::string Address(const std::string& path, const HttpFields& query) const;

    Shared<ApiClient> client;
    std::string host;
};

// Adds "?a=1&b=2" with encoded values, or "&a=1&b=2" if the address already has a query.
std::string WithQuery(std::string url, const HttpFields& query);
