/*
 * Puts a made-up test launch in place of the current one before it loads the "Testlab" scene, so
 * that whatever reads the launch there finds this scenario.
 */
#include "DevTools/Testlab/Launch.h"

#include "DevTools/Testlab/Testlab.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/LaunchIntent.h"

namespace QARVO::Dunrail::DevTools {

void Test(int scenario, const std::string& resultsFile) {
    const auto intent = std::make_shared<Engine::LaunchIntent>();
    intent->action = Build::Testlab::TestlabContextAndroid::TestAction;
    intent->scenario = scenario;
    // Otherwise the data stays unset.
    if (!resultsFile.empty())
        intent->data = resultsFile;
    Engine::LaunchIntent::SetCurrent(intent);
    Engine::ContentStore::Current().LoadScene("Testlab");
}

}  // namespace QARVO::Dunrail::DevTools
