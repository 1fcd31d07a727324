/*
 * Judges the connection by the routing tables and device files that Linux shows as text under
 * /proc and /sys. The best IPv4 default route names the interface, the IPv6 table is asked only if
 * there is none, and that interface is then checked for being a modem. A file that can't be opened
 * counts as an empty one.
 */
#include "engine/net/system_reach.h"

#include <fstream>
#include <limits>
#include <sstream>

namespace engine {
namespace {

struct Routes {
    bool any = false;
    std::string defaultInterface;  // the interface of the best default route
};

Routes ReadIpv4Routes(const std::string& root) {
    Routes routes;
    long least = std::numeric_limits<long>::max(), metric = 0;
    std::ifstream table(root + "/proc/net/route");
    std::string line, interface, to, skipped;
    std::getline(table, line);  // the names of the columns
    while (std::getline(table, line)) {
        std::istringstream row(line);
        if (!(row >> interface >> to >> skipped >> skipped >> skipped >> skipped >> metric)) continue;
        routes.any = true;
        // Zeros stand for the default destination. Of the metrics 600 and 100 the 100 wins, and of
        // equal ones the first listed.
        if (to == "00000000" && metric < least) {
            least = metric;
            routes.defaultInterface = interface;
        }
    }
    return routes;
}

std::string Ipv6DefaultInterface(const std::string& root) {
    std::ifstream table(root + "/proc/net/ipv6_route");
    for (std::string line; std::getline(table, line);) {
        auto interface = line.substr(line.find_last_of(' ') + 1);
        // A default route has 32 zeros for its address and the prefix length 00. The first one off
        // the loopback device wins, whatever its metric.
        if (line.starts_with(std::string(32, '0') + " 00 ") && interface != "lo") return interface;
    }
    return {};
}

bool IsModem(const std::string& interface, const std::string& root) {
    std::ifstream device(root + "/sys/class/net/" + interface + "/uevent");
    for (std::string line; std::getline(device, line);)
        if (line == "DEVTYPE=wwan") return true;
    return interface.starts_with("ppp");
}

}  // namespace

Reach SystemReach(const std::string& root) {
    auto routes = ReadIpv4Routes(root);
    if (routes.defaultInterface.empty()) routes.defaultInterface = Ipv6DefaultInterface(root);
    if (routes.defaultInterface.empty()) return routes.any ? Reach::Local : Reach::None;  // there may be a server in the local network
    return IsModem(routes.defaultInterface, root) ? Reach::Mobile : Reach::Local;
}

}  // namespace engine
