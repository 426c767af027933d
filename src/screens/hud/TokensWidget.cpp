/*
 * Keeps a label equal to the player's number of teacher tokens. InitializeInternal fills the
 * services and writes the first value, and from then on the changed event hands each new number to
 * RefreshTokens. Tokens reads _user, so it must not be called before the services are filled.
 */
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Text.h"
#include "server-client/UserModel.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// The player's teacher tokens.
class TokensWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("tokensLabel", _tokensLabel); }

    void InitializeInternal() override
    {
        object.Services().Fill(_format, _user);
        RefreshTokens(Tokens().Get());
    }

    void SubscribeToEventsInternal() override { Listen(Tokens().changed, this, &TokensWidget::RefreshTokens); }

    Observable<int>& Tokens() { return _user->resources["teachertoken"]; }
    void RefreshTokens(int tokens) { _tokensLabel->SetText(_format->ToDotSeparated(tokens)); }

    NumberFormat* _format = nullptr;
    UserModel* _user = nullptr;
    Ref<Text> _tokensLabel;
};

const Registered<TokensWidget> tokensWidget;
} // namespace
} // namespace Quendel
