#include "base-game/example/SceneUtilities.h"

#include "engine/TestEngine.h"
#include "engine/canvas/TestPlayer.h"
#include "engine/graphics/Display.h"
#include "engine/look/Camera.h"
#include "engine/platform/Clipboard.h"

namespace Quendel
{
namespace
{
TEST(SnapshotCameraTest, ItDrawsItsOwnViewOnlyWhileItIsOpenAndNeverOnTheScreen)
{
    TestEngine engine;
    engine.screen.size = {250, 302};
    Scene& scene = engine.Load(R"(
        <Camera with="SnapshotCamera" position="0 30 40" rotation="35 180 0" resolutionDownsampling="4"/>
        <ModelRenderer name="House" shape="Library" level="3"/>)");
    SnapshotCamera& camera = *scene.FindBelow<SnapshotCamera>();
    const Snapshot& picture = camera.Picture();
    engine.frames.Play(0.05);
    EXPECT_EQ(picture.size, glm::ivec2(62, 76));
    EXPECT_TRUE(picture.pixels.empty());

    camera.TakeSnapshot();
    EXPECT_EQ(engine.services.Get<Display>().TakeSnapshot()->At({125, 150}).Rgba(), vec4(0, 0, 0, 1));
    engine.frames.Play(0.05);
    const vec4 house = picture.At({31, 38}).Rgba();

    scene.FindNamed("House")->Destroy();
    engine.frames.Play(0.05);
    EXPECT_EQ(picture.At({31, 38}).Rgba(), house);
    camera.TakeSnapshot();
    engine.frames.Play(0.05);
    EXPECT_NE(picture.At({31, 38}).Rgba(), house);
}

TEST(CopyToClipboardTest, AClickCopiesWhatThePlayerReads)
{
    TestEngine engine;
    engine.Load(
        R"(<Canvas><Button name="Copy" with="CopyToClipboard"><Text id="textLabel" text="id &lt;b>42&lt;/b>"/></Button></Canvas>)");
    TestPlayer(engine).Tap("Copy");
    EXPECT_EQ(engine.services.Get<Clipboard>().GetText(), "id 42");
}
} // namespace
} // namespace Quendel
