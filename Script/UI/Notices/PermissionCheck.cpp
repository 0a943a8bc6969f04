#include "Script/UI/Notices/PermissionCheck.h"

#include <unistd.h>

#include "Script/UI/Framework/ScreenSample.h"

void PermissionCheck::SetResult(Answer<bool> result) {
    Ask({this, "Check", [result] { result.Set(access(Runtime::Current().PersistentFolder().c_str(), W_OK) == 0); }});
}

DESCRIBE(PermissionCheck)
SCREEN(PermissionCheck, [](PermissionCheck& popup) { popup.SetResult({}); })
