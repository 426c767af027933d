/*
 * Small components that a scene adds to its objects: a frame rate, a camera that draws into a
 * picture on request, and a copy button. The camera is switched off in Awake; TakeSnapshot opens
 * it and Update closes it again, after which the picture keeps what was drawn last.
 */
#include "base-game/example/SceneUtilities.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "engine/graphics/Display.h"
#include "engine/look/Camera.h"
#include "engine/platform/Clipboard.h"
#include "engine/platform/Screen.h"
#include "engine/time/Clock.h"

namespace Quendel
{
namespace
{
class SetupTargetFrameRate : public Component
{
    void Describe(Fields& fields) override { fields("frameRate", _frameRate); }
    void Awake() override { object.Services().Get<Clock>().SetFrameRate(_frameRate); }

    int _frameRate = 60;
};

const Registered<SetupTargetFrameRate> setupTargetFrameRate;
const Registered<SnapshotCamera> snapshotCamera;
const Registered<CopyToClipboard> copyToClipboard;
} // namespace

void SnapshotCamera::Describe(Fields& fields)
{
    fields("resolutionDownsampling", _resolutionDownsampling)("exposureTime", _exposureTime);
}

void SnapshotCamera::Awake()
{
    const vec2 screen = object.Services().Get<Screen>().size;
    // A screen of 250 x 302 with a downsampling of 4 gives 62.5 x 75.5, which rounds to the even
    // 62 x 76. The inner limit prevents a division by zero, and the one below keeps at least one
    // pixel a side.
    const vec2 size = glm::roundEven(screen / static_cast<float>(std::max(_resolutionDownsampling, 1)));
    _camera = &object.Get<Camera>();
    _camera->enabled = false;
    _camera->targetTexture = std::make_shared<Snapshot>(glm::ivec2(glm::max(size, 1.0f)));
}

void SnapshotCamera::TakeSnapshot()
{
    _camera->enabled = true;
    _elapsedTime = 0;
    _hasDrawn = false;
}

std::shared_ptr<const Snapshot> SnapshotCamera::Picture() const
{
    return _camera->targetTexture;
}

/// A frame is drawn after its updates, so the shutter outlasts one of them however short the exposure is.
void SnapshotCamera::Update(float seconds)
{
    if (!_camera->enabled)
        return;
    // The time is compared before this update is added. With an exposure of 0.05 and updates of
    // 0.02 seconds it reads 0, 0.02, 0.04 and 0.06, so the fourth update closes the camera.
    if (std::exchange(_hasDrawn, true) && _elapsedTime >= _exposureTime)
        _camera->enabled = false;
    _elapsedTime += seconds;
}

void CopyToClipboard::Describe(Fields& fields)
{
    fields("textLabel", _textLabel);
}

void CopyToClipboard::Awake()
{
    if (auto* button = object.Find<Button>())
        button->onClick.Call(this, &CopyToClipboard::Copy);
}

void CopyToClipboard::Copy()
{
    object.Services().Get<Clipboard>().SetText(_textLabel->PlainText());
}
} // namespace Quendel
