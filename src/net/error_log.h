#pragma once
#include "engine/core/worker_line.h"
#include "engine/net/http.h"

// A failed call, as stored in the table.
struct BmobLoggerBean {
    std::string userId;
    std::string urlApi;
    std::string responseEror;
    std::string requestTime;
    std::string requestBody;
    std::string requestHeater;  // a summary of the headers
    bool operator==(const BmobLoggerBean&) const = default;
};

// Reports failed calls to a hosted table, where the makers look at them. Off until the settings contain the product's own
// domain. Records that can't be sent are kept in a file, one for each user, and sent again when a hub opens.
class BmobLoggerManager : public Object {
public:
    static BmobLoggerManager& Instance();
    static BmobLoggerManager& GetInstance() { return Instance(); }
    BmobLoggerManager();

    static bool IsOn();
    // `responseBody` is the posted form, if any; `responseError` is the reply of a server that refused.
    void BmobLoggerReport(const std::string& urlApi, const HttpRequest& request,
                          const std::optional<std::string>& responseBody, const std::string& responseError,
                          const std::string& serviceName);
    Task<> SupplementReportAsync();

    // The file of records that couldn't be sent yet.
    std::vector<BmobLoggerBean> GetList() const;
    void AddList(const BmobLoggerBean& record);
    Task<> RemoveList(BmobLoggerBean record);

    Task<> BmobLogger(std::string json, BmobLoggerBean record);

private:
    void ChangeList(std::function<bool(std::vector<BmobLoggerBean>&)> change);  // `change` returns true if the list has to be saved

    std::string configPath;
    WorkerLine file;
};
