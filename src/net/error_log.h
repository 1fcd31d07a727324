#pragma once
#include "engine/core/worker_line.h"
#include "engine/net/http.h"

// One failed call, as the table keeps it.
struct BmobLoggerBean {
    std::string userId;
    std::string urlApi;
    std::string responseEror;
    std::string requestTime;
    std::string requestBody;
    std::string requestHeater;  // a summary of the headers
    bool operator==(const BmobLoggerBean&) const = default;
};

// Writes failed calls to a table outside, where the makers look at them. Off until the settings name the product's own
// domain. What doesn't arrive waits in a file of the user and is sent again when a hub opens.
class BmobLoggerManager : public Object {
public:
    static BmobLoggerManager& Instance();
    static BmobLoggerManager& GetInstance() { return Instance(); }
    BmobLoggerManager();

    static bool IsOn();
    // `responseBody` is the form that was posted, if there was one; `responseError` the reply of a server that refused.
    void BmobLoggerReport(const std::string& urlApi, const HttpRequest& request,
                          const std::optional<std::string>& responseBody, const std::string& responseError,
                          const std::string& serviceName);
    Task<> SupplementReportAsync();

    // The file of those that wait.
    std::vector<BmobLoggerBean> GetList() const;
    void AddList(const BmobLoggerBean& record);
    Task<> RemoveList(BmobLoggerBean record);

    Task<> BmobLogger(std::string json, BmobLoggerBean record);

private:
    void ChangeList(std::function<bool(std::vector<BmobLoggerBean>&)> change);  // true when it is to be saved

    std::string configPath;
    WorkerLine file;
};
