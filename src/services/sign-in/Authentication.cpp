/*
 * Stands in for a platform's sign-in on a desktop, where the settings alone decide whether it
 * succeeds and under which id.
 */
#include "services/sign-in/Authentication.h"

#include "engine/objects/Container.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"

namespace Quendel
{
void AuthenticationSettings::Describe(Fields& fields)
{
    fields("forceEditorSocial", forceEditorSocial)("forcedEditorSocialUserId", forcedEditorSocialUserId);
}

void EditorAuthenticationSystem::Inject(Container& container)
{
    container.Fill(_preferences);
    _settings = &container.Get<Settings>().Get<AuthenticationSettings>();
}

void EditorAuthenticationSystem::Authenticate(OnSuccess onSuccess, OnError onError)
{
    // Set before the id is read, because GetUserId returns an empty one while nobody is signed in.
    _isSignedIn = _settings->forceEditorSocial;
    if (!_isSignedIn)
        return onError("Force user social is false, so authentication error");
    // A failure has returned by now and leaves an earlier success on record.
    _preferences->SetBool(hasBeenAuthenticatedKey, true);
    onSuccess(GetUserId());
}
} // namespace Quendel
