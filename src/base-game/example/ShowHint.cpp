#include "engine/canvas/Text.h"
#include "engine/objects/GameObject.h"
#include "world/graphs/Step.h"

namespace Quendel
{
namespace
{
/// Shows a panel with these words until the state is left.
class ShowHint : public Step
{
    void Describe(Fields& fields) override { fields("panel", _panel)("text", _text); }

    void OnEnter() override
    {
        GameObject& panel = *Read(_panel);
        panel.FindBelow<Text>(Which::All)->SetText(_text);
        panel.SetActive(true);
        Finish();
    }

    void OnExit() override
    {
        if (GameObject* panel = Read(_panel))
            panel->SetActive(false);
    }

    GraphValue<Ref<GameObject>> _panel;
    std::string _text;
};

const RegisteredStep<ShowHint> showHint;
} // namespace
} // namespace Quendel
