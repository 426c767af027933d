#pragma once

#include "engine/objects/GameObject.h"

namespace Quendel
{
class Camera;
class Text;
struct Snapshot;

/// Lets the camera of its object draw into a picture for a moment: `<Camera with="SnapshotCamera"/>`.
class SnapshotCamera : public Component
{
public:
    void TakeSnapshot();
    /// As large as the screen at the start, divided by `resolutionDownsampling`. It has no pixels before the first one.
    std::shared_ptr<const Snapshot> Picture() const;

private:
    void Describe(Fields& fields) override;
    void Awake() override;
    void Update(float seconds) override;

    int _resolutionDownsampling = 1;
    float _exposureTime = 0; // seconds
    Camera* _camera = nullptr;
    float _elapsedTime = 0;
    bool _hasDrawn = false;
};

/// Puts the text that `textLabel` shows on the clipboard; by itself on a click, if its object is a button.
class CopyToClipboard : public Component
{
public:
    void Copy();

private:
    void Describe(Fields& fields) override;
    void Awake() override;

    Ref<Text> _textLabel;
};
} // namespace Quendel
