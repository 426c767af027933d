/*
 * Checks the snapshot camera and the clipboard button in small scenes on a test engine. The camera
 * tests open it, play a few frames so that it draws and closes, and then compare pixels of its
 * picture or of the screen. Removing the house between two snapshots tells an old picture from a
 * new one.
 */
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
    engine.frames.Play(0.05);
    EXPECT_EQ(camera.Picture()->size, glm::ivec2(62, 76));
    EXPECT_TRUE(camera.Picture()->pixels.empty());

    camera.TakeSnapshot();
    // Taken while the camera is open: the middle of the screen stays black, as its view goes into
    // the picture.
    EXPECT_EQ(engine.services.Get<Display>().TakeSnapshot()->At({125, 150}).Rgba(), vec4(0, 0, 0, 1));
    engine.frames.Play(0.05);
    const vec4 house = camera.Picture()->At({31, 38}).Rgba();

    // The camera is closed by now, so the picture must keep the house until the next snapshot.
    scene.FindNamed("House")->Destroy();
    engine.frames.Play(0.05);
    EXPECT_EQ(camera.Picture()->At({31, 38}).Rgba(), house);
    camera.TakeSnapshot();
    engine.frames.Play(0.05);
    EXPECT_NE(camera.Picture()->At({31, 38}).Rgba(), house);
}

TEST(SnapshotCameraTest, AScreenShowsItsLatestPictureUprightUnsqueezedAndUnderWhatFollows)
{
    TestEngine engine;
    // 1080 units across 270 pixels. The image is thus 270 x 240 pixels and fills the lower half of
    // the screen.
    engine.screen.size = {270, 480}; // a pixel is four units
    Scene& scene = engine.Load(R"(
        <Camera id="lens" with="SnapshotCamera" position="0 30 40" rotation="35 180 0"/>
        <ModelRenderer name="House" shape="Library" level="3"/>
        <Canvas fill="#FF0000">
          <CameraImage camera="lens" left="0" bottom="0" width="1080" height="960"/>
          <Stack left="0" bottom="0" width="40" height="40" fill="#00FF00"/>
        </Canvas>)");
    SnapshotCamera& camera = *scene.FindBelow<SnapshotCamera>();
    Display& display = engine.services.Get<Display>();
    const auto expectTheLatestPicture = [&] {
        camera.TakeSnapshot();
        engine.frames.Play(0.05);
        const Snapshot screen = display.TakeSnapshot().value();
        // Begins at 15, above the green square, which is 40 units or 10 pixels high. The picture
        // has 480 rows and the image shows 240 without squeezing, so 120 are cut off at either
        // end; row 15 of the screen is row 135 of the picture.
        for (glm::ivec2 at(0, 15); at.y < 240; at.y += 7)
            for (at.x = 0; at.x < 270; at.x += 7)
                ASSERT_LT(glm::distance(screen.At(at).Rgb(), camera.Picture()->At({at.x, at.y + 120}).Rgb()), 0.02f);
        EXPECT_EQ(screen.At({5, 5}).Rgb(), vec3(0, 1, 0));
        // Row 245 lies just above the image, where the red canvas shows again.
        EXPECT_EQ(screen.At({135, 245}).Rgb(), vec3(1, 0, 0));
    };

    engine.frames.Play(0.05);
    // Before the first snapshot the picture has no pixels, so the canvas shows through the image.
    EXPECT_EQ(display.TakeSnapshot()->At({135, 120}).Rgb(), vec3(1, 0, 0));
    expectTheLatestPicture();
    scene.FindNamed("House")->Destroy();
    expectTheLatestPicture();
}

TEST(CopyToClipboardTest, AClickCopiesWhatThePlayerReads)
{
    TestEngine engine;
    // The escaped signs reach the label as bold markup, which the player does not see and the
    // clipboard must not contain.
    engine.Load(
        R"(<Canvas><Button name="Copy" with="CopyToClipboard"><Text id="textLabel" text="id &lt;b>42&lt;/b>"/></Button></Canvas>)");
    TestPlayer(engine).Tap("Copy");
    EXPECT_EQ(engine.services.Get<Clipboard>().GetText(), "id 42");
}
} // namespace
} // namespace Quendel
