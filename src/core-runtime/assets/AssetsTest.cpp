/*
 * Tests the bundles from download to finished object, with a real tar archive and a local web
 * server. The fixture is itself the catalog and knows one row, whose fields a test may change
 * before it asks for an asset. A test first hosts bytes or a script, which also sets the row's
 * address, then goes through the asset manager or a repository. Results are judged by the assets,
 * the log and the number of requests, which tells the cache from the network.
 */
#include "core-runtime/CoreRuntime.h"
#include "core-runtime/assets/AssetManager.h"
#include "core-runtime/assets/BundleRepositories.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/tasks/Task.h"
#include "engine/TestEngine.h"
#include "engine/canvas/drawing/Sprites.h"
#include "engine/network/TestWebServer.h"
#include "engine/platform/Preferences.h"

#include <zlib.h>

#include <future>

namespace Quendel
{
namespace
{
struct AssetsTest : testing::Test, IBundleCatalog
{
    AssetsTest()
    {
        // Capitals and a folder in the paths check that assets are named without either.
        engine.files.WriteSaved("art/Icon_Gem.svg",
            R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"><rect width="1" height="1" fill="#f00"/></svg>)");
        engine.files.WriteSaved("art/Statue.xml", R"(<Object with="Task" tag="bundled"> <ToyPlinth/> </Object>)");
        engine.files.WriteSaved("art/Bench.xml", "<Object/>");
        EXPECT_EQ(std::system(("cd " + engine.folder.path + " && tar -cf autumn art").c_str()), 0);
        archive = engine.files.ReadSaved("autumn").value();
        // The row holds the checksum as decimal text, so it is computed from the archive just
        // made.
        row.crc = std::to_string(crc32_z(0, reinterpret_cast<const Bytef*>(archive.data()), archive.size()));

        // The bench gets no entry, so the asset manager doesn't look for it in the bundle; a
        // repository still finds it.
        for (const char* asset : {"icon_gem", "statue"})
            engine.services.Get<Preferences>().SetString(asset, "autumn");
        // The catalog has to be bound before the asset manager is made, which looks for it once,
        // on injection.
        engine.services.BindInstance<IBundleCatalog>(*this);
        InstallCoreRuntime(engine.services);
        engine.services.Fill(assets);
    }

    const BundleModel* GetBundleModel(const std::string& id) const override { return id == row.name ? &row : nullptr; }

    // Replaces the previous server. The row's address follows it, and the bundle's name is added
    // to that by URL().
    void Host(TestWebServer::Script script)
    {
        host.emplace(std::move(script));
        row.url = host->url + "bundles";
    }
    void HostBytes(const std::string& bytes, int status = 200)
    {
        Host(TestWebServer::InTurn({TestWebServer::Answer(bytes, status)}));
    }
    // A sprite of the bundle has a checksum in its name, while the fallback returns the name
    // unchanged.
    bool GemComesFromTheBundle() { return assets->ProvideSprite("icon_gem") != "icon_gem"; }

    RepositoryConfig Config()
    {
        const auto note = [](std::exception_ptr thrown) { LogException("repository", thrown); };
        return {&engine.scenes, row.name, row.URL(), row.hash, 1, row.CRC(), note};
    }

    // The plinth is a built-in template that the bundled statue uses as an element, so making the
    // statue joins both sources.
    TestEngine engine{{.templates = "<Template id='ToyPlinth'><Object/></Template>"}};
    std::string archive;
    BundleModel row{.name = "autumn", .hash = "0123456789abcdef0123456789ABCDEF"};
    std::optional<TestWebServer> host;
    AssetManager* assets = nullptr;
};
} // namespace

// The bundle stays open between the first requests, so one download serves the gem and the statue.
TEST_F(AssetsTest, ABundleComesBeforeWhatTheGameShipsWith)
{
    HostBytes(archive);
    const std::string gem = assets->ProvideSprite("ICON_GEM");
    EXPECT_EQ(engine.services.Get<Sprites>().Draw(gem, 4).pixels.at(0), 0xFF0000FF) << "opaque red";
    EXPECT_EQ(assets->ProvideSpriteFromAtlasByName("icon_gem")->name, "icon_gem");
    EXPECT_EQ(assets->ProvideSprite("icon_money"), "icon_money");
    EXPECT_EQ(assets->ProvideSprite("ICON_MONEY"), "ICON_MONEY");
    // The statue is in the bundle, but as a template, so as a sprite it isn't found.
    EXPECT_EQ(assets->ProvideSprite("statue"), "statue");

    const auto statue = assets->ProvideResourceByName<TemplateAsset>("Statue");
    // The exit closes the bundle before the statue is made, which shows that a template outlives
    // it.
    engine.services.Get<MessageBus>().Notify(ExitSceneEvent());
    GameObject& made = statue->Make(engine.scenes.Root());
    EXPECT_EQ(made.tag, "bundled");
    EXPECT_EQ(assets->ProvideResourceByName<TemplateAsset>("ToyPlinth")->Make(made).name, "ToyPlinth");
    ASSERT_EQ(host->Requests().size(), 1u);
    EXPECT_TRUE(host->Requests()[0].starts_with("GET /bundles/autumn "));
}

// The count goes to 1 with the gem and to 2 with the statue; icon_money belongs to no bundle. The
// exit releases the gem, and the statue, being MANUAL, waits for its own release, which closes the
// bundle. A second release then finds nothing open.
TEST_F(AssetsTest, ABundleClosesWithItsLastAssetAndOpensAgainFromTheCache)
{
    HostBytes(archive);
    assets->ProvideSprite("icon_gem");
    assets->ProvideSprite("icon_money");
    assets->ProvideResourceByName<TemplateAsset>("statue", false, CleanType::MANUAL);
    engine.services.Get<MessageBus>().Notify(ExitSceneEvent());
    EXPECT_TRUE(assets->UnloadResource("Statue(Clone)"));
    EXPECT_FALSE(assets->UnloadResource("statue"));

    // With closeBundle the bundle is opened from the cache and not kept, so there is nothing to
    // release, and the requests stay at one.
    EXPECT_TRUE(assets->ProvideResourceByName<TemplateAsset>("statue", true));
    EXPECT_FALSE(assets->UnloadResource("statue"));
    EXPECT_EQ(host->Requests().size(), 1u);

    // The damaged file fails its checksum, so the bundle is downloaded again. HASH() gives the
    // file name in small letters, though the row has capitals.
    engine.files.WriteSaved("Bundles/" + row.HASH() + ".tar", "damaged");
    EXPECT_TRUE(GemComesFromTheBundle());
    EXPECT_EQ(host->Requests().size(), 2u);
}

// Each case breaks one step and expects its complaint in the log, with the game's own sprite as
// the answer.
TEST_F(AssetsTest, ABundleThatCannotBeHadLeavesTheGamesOwnAssets)
{
    // The folder's header and the first file's header take 1024 bytes, which leaves 6 bytes of
    // content, fewer than that header promises.
    const std::string cut = archive.substr(0, 1030);
    // With a checksum of its own, the cut archive passes that test and gets as far as the tar
    // reader.
    const std::string cutCrc = std::to_string(crc32_z(0, reinterpret_cast<const Bytef*>(cut.data()), cut.size()));
    const BundleModel good = row;
    const struct
    {
        std::string bytes;
        int status;
        std::string hash, crc, complaint;
    } cases[] = {{"", 404, row.hash, row.crc, "404"}, {cut, 200, row.hash, row.crc, "checksum"},
        {cut, 200, row.hash, cutCrc, "no whole tar archive"}, {archive, 200, "../../x", row.crc, "hexadecimal"},
        {archive, 200, row.hash, "0x12", "decimal number"}};
    for (const auto& test : cases)
    {
        HostBytes(test.bytes, test.status);
        row.hash = test.hash;
        row.crc = test.crc;
        EXPECT_FALSE(GemComesFromTheBundle()) << test.complaint;
        EXPECT_TRUE(engine.log.Has(test.complaint)) << engine.log.text;
        // Passes the 60 seconds before a retry; otherwise the next case would be turned away
        // without an attempt.
        engine.frames.Play(61);
    }
    row = good;
    HostBytes(archive);
    EXPECT_TRUE(GemComesFromTheBundle());
}

// The first request waits out its limit of one second. The second falls into the time before a
// retry and returns without asking the host, so the log has one line.
TEST_F(AssetsTest, ASilentHostHoldsTheGameOnceAndNotForLong)
{
    std::promise<void> end;
    Host([ended = end.get_future().share()](const std::string&) { return ended.wait(), ""; });
    assets->downloadSeconds = 1;
    EXPECT_FALSE(GemComesFromTheBundle());
    EXPECT_FALSE(GemComesFromTheBundle());
    EXPECT_EQ(std::ranges::count(engine.log.text, '\n'), 1) << engine.log.text;
    // Lets the server's handler return, which has been waiting since the request.
    end.set_value();
}

// The first download fails with 503 and the second succeeds, on the same repository, so a failed
// task can be started again.
TEST_F(AssetsTest, ARepositoryHoldsNothingUntilItsDownloadHasSucceeded)
{
    engine.log.expectsErrors = true;
    Host(TestWebServer::InTurn({TestWebServer::Answer("", 503), TestWebServer::Answer(archive)}));
    BundleRepositories& repositories = engine.services.Get<BundleRepositories>();
    BundleRepository& autumn = *repositories.CreateNewBundleRepositoryWithConfig(Config());
    // The name is taken, so a second repository isn't created.
    EXPECT_FALSE(repositories.CreateNewBundleRepositoryWithConfig(Config()));
    int successes = 0;
    // Run starts the task, and the frames played afterwards give it time to end.
    const auto download = [&] {
        autumn.InitializeRepositoryTask().Then([&] { ++successes; }).Run();
        engine.frames.Play(0.1);
    };

    download();
    EXPECT_TRUE(engine.log.Has("WWW download had an error:HTTP status 503 (url:" + row.URL() + ")"));
    EXPECT_FALSE(repositories.IsRepositoryInitializated("autumn") || autumn.GetResourceByName("bench"));

    download();
    EXPECT_EQ(successes, 1);
    EXPECT_TRUE(repositories.IsRepositoryInitializated("autumn"));
    // Statue and bench; the gem is a drawing and doesn't count as a template.
    EXPECT_EQ(autumn.GetResourcesByType<TemplateAsset>().size(), 2u);
    const std::vector<TemplateAsset> pools = autumn.GetResourcesWithComponent<Task>();
    // Freeing empties the repository, but the templates taken from it before can still be made.
    repositories.FreeBundlesResources();
    EXPECT_TRUE(autumn.GetAssetNames().empty());
    ASSERT_EQ(pools.size(), 1u);
    EXPECT_EQ(pools[0].Make(engine.scenes.Root()).name, "statue");
}
} // namespace Quendel
