// Sweeps, mining and the salary.
#include "Classes/openers/stages.h"
#include "Classes/screens/modes/events/miningpage1.h"
#include "Classes/screens/salary/salaryhome.h"
#include "Classes/screens/salary/salarymsg.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

// What the numbers mean is the scripts' own affair.
void showSalaryMessage(int style, const char* title, const char* text, unsigned, unsigned, unsigned)
{
    OpenPage<CSalaryMsg>(SalaryMsgStyle{style}, title, text);
}

constexpr Row kGlobals[] = {
    {"OpenSweepPage", call<OpenSweepPage>},
    {"RequestMiningInfo", call<RequestMiningInfo>},
    {"ShowSalaryMsgPage", call<showSalaryMessage>, {0, 0, 0}},
    {"ShowSalaryHomePage", openPage<CSalaryHome>},
};

}  // namespace

void bindSalary(Package& package)
{
    package.addGlobals(kGlobals);
}
