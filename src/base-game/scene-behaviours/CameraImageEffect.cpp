/*
 * Redraws the finished world picture through a pixel shader of the scene's choice. On Awake the
 * component adds a drawer to the display's world pass, behind the stage. For each picture, the
 * drawer copies what has been drawn so far into a texture and draws it back through the shader.
 */
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/look/Stage.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Files.h"

namespace Quendel
{
namespace
{
class ImageEffectDrawer : public Drawer
{
public:
    ImageEffectDrawer(const Component& owner, const Files& files, const std::string& shader)
        : _owner(owner), _program(files, "image-effect", shader)
    {}

    void Draw(const RenderTarget& picture, Care) override
    {
        // While the component is inactive, the picture stays as it was drawn.
        if (!_owner.IsActive())
            return;
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, _image);
        // A shader cannot safely sample the picture that it is drawing to, hence the copy. It
        // takes the picture's present size each time, so it follows a resize.
        glCopyTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 0, 0, picture.Size().x, picture.Size().y, 0);
        // The default filter expects mipmaps, and without them the texture would be incomplete.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        _program.Use();
        // No buffer supplies the three corners, so the vertex shader must make them itself.
        glBindVertexArray(_noCorners);
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }

private:
    const Component& _owner;
    Program _program;
    Texture _image;
    CornerLayout _noCorners;
};

/// Sends the world's picture through a pixel shader: `<CameraImageEffect EffectMaterial="sepia"/>` uses
/// shaders/sepia.frag, which gets `in vec2 uv` and the picture as its one sampler2D.
class CameraImageEffect : public Component
{
    void Describe(Fields& fields) override { fields("EffectMaterial", _effectMaterial); }

    void Awake() override
    {
        Container& services = object.Services();
        services.Get<Stage>(); // so that it draws first
        services.Get<Display>().Add(Display::Pass::World, this, [this] {
            return std::make_unique<ImageEffectDrawer>(*this, object.Services().Get<Files>(), _effectMaterial);
        });
    }

    std::string _effectMaterial;
};
const Registered<CameraImageEffect> cameraImageEffect;
} // namespace
} // namespace Quendel
