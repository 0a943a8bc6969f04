// Asks a time server for the time and logs the answer.
#include "Script/DevTools/Console/DevTool.h"
#include "Script/Platform/PlatformSettings.h"
#include "engine/app/Machine.h"
#include "engine/net/TimeQuery.h"

class SNTPClientTest : public DevTool {
public:
    std::string server = Platform::PlatformSettings::Current().timeServer;  // "host" or "host:port"
    std::string answer;
    FIELDS_AFTER(DevTool, server)
    MORE_FIELDS(answer)
    METHODS(Test)

    void OnStart() override { Test(); }
    void Test() { Start(Ask(server)); }

private:
    Routine<> Ask(std::string from) {
        const NetAddress address = NetAddress::Parse(from).value_or(NetAddress{from, TimePort});
        try {
            if (from.empty()) throw std::runtime_error("no server is set");
            const TimeAnswer times = co_await Work([address] { return AskTime(address); });
            answer = times.Text();
            Log(answer);
            const DateTime arrived = times.arrived + TheMachine().UtcOffset(times.arrived);
            Log("DestinationTimestamp : " + DateText(arrived));
        } catch (const std::exception& e) {
            answer = std::string("ERROR: ") + e.what();
            Log(answer);
        }
    }
};

DEV_TOOL(SNTPClientTest, Test)
