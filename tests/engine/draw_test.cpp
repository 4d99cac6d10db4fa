/*
 * Checks what the drawing classes make of pictures, texts and shapes, in two stages. Tests on Draw
 * do without a window: they ask nodes for their sizes, or visit them with a NullRenderer that
 * notes the quads it is given. Tests on Painted open a window, save what a tree of nodes looks
 * like as a PNG, read that back and compare single pixels or count draw calls. Both work on small
 * pictures written to a temporary folder before each test and deleted after it.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <limits>

#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/device/Application.h"
#include "engine/draw/BarTimer.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/GlRenderer.h"
#include "engine/draw/Label.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/service/Files.h"
#include "tests/support/Stage.h"

namespace {

using Pixel = std::array<int, 4>;
// kNothing has no alpha either, so it tells a spot where nothing was drawn from one painted black.
constexpr Pixel kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255}, kNothing{0, 0, 0, 0};

// Pictures of one colour each, and one whose nine parts differ, in an asset folder of the test's own.
class Draw : public testing::Test {
protected:
    // The order counts: the pictures exist before the asset folder is set, shared objects of an
    // earlier test are dropped after that, and the log is emptied last so that a test counts its
    // own messages alone.
    void SetUp() override {
        folder_ = std::filesystem::temp_directory_path() / "farwater-draw-test-XXXXXX";
        // mkdtemp writes the real name over the six X in place, so from here on folder_ is the
        // folder that was made.
        ASSERT_TRUE(mkdtemp(folder_.data()));
        std::filesystem::create_directories(folder_ + "/pictures");
        save("red.png", 40, 20, [](int, int) { return kRed; });
        save("green.png", 40, 20, [](int, int) { return kGreen; });
        save("blue.png", 40, 20, [](int, int) { return kBlue; });
        // Red corners, a green middle and blue edges show which of the nine parts has landed
        // where.
        save("thirds.png", 30, 30, [](int x, int y) {
            bool corner = (x < 10 || x >= 20) && (y < 10 || y >= 20);
            return corner ? kRed : x >= 10 && x < 20 && y >= 10 && y < 20 ? kGreen : kBlue;
        });
        save("halves.png", 40, 20, [](int x, int) { return x < 20 ? kRed : kGreen; });
        // The two differ in width and in height, so a text's size shows whether widths are added
        // and the greatest height is taken.
        save("digit_1.png", 10, 24, [](int, int) { return kRed; });
        save("digit_minus.png", 14, 20, [](int, int) { return kRed; });
        // Has the name of a picture but cannot be read as one.
        ASSERT_TRUE(files::replace(folder_ + "/pictures/text.png", "no picture at all"));
        files::setAssetFolder(folder_);
        resetShared();
        log::take();
    }
    void TearDown() override {
        resetShared();
        std::filesystem::remove_all(folder_);
    }

    // Asks colourOf for the colour at each column and row. A failed ASSERT leaves this helper
    // only, not the test that called it.
    template <class ColourOf>
    void save(const std::string& name, int width, int height, ColourOf colourOf) {
        Picture picture(width, height);
        // With a width of 40, i = 85 is column 5 of row 2, and its four channels begin at byte
        // 340.
        for (int i = 0; i < width * height; ++i)
            for (int channel = 0; channel < 4; ++channel)
                picture.pixels[i * 4 + channel] =
                    static_cast<std::uint8_t>(colourOf(i % width, i / width)[channel]);
        ASSERT_TRUE(writePng(folder_ + "/pictures/" + name, picture));
    }

    std::string folder_;
};

TEST_F(Draw, FramesTellTheirSizesAndMissingOnesAreLoggedOnce) {
    ASSERT_TRUE(findFrame("red.png"));
    EXPECT_EQ(findFrame("red.png")->size, (Size{40, 20}));
    EXPECT_EQ(findFrame("pictures/red.png")->untrimmed, (Size{40, 20}));
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(findFrame("ERR"));
        EXPECT_FALSE(findFrame("text.png"));
    }
    // Two names that failed three times each leave two messages, not six.
    EXPECT_EQ(log::take().size(), 2u);
}

TEST_F(Draw, AMissingFrameChangesNothing) {
    auto sprite = Sprite::create("red.png");
    sprite->setSize(100, 100);
    // A name that is not found leaves both the old picture and the size that was set.
    sprite->setFrame("ERR");
    EXPECT_EQ(sprite->frame()->name, "red.png");
    EXPECT_EQ(sprite->size(), (Size{100, 100}));
    // A picture that is found gives the sprite its own size and so undoes the 100 by 100.
    sprite->setFrame("thirds.png");
    EXPECT_EQ(sprite->size(), (Size{30, 30}));
    EXPECT_FALSE(Sprite::create("ERR"));

    auto slice = NineSlice::create("thirds.png");
    EXPECT_EQ(slice->size(), (Size{30, 30}));
    slice->setSize(200, 50);
    // Unlike a sprite, a nine-slice keeps the size it was given when its picture changes, as it is
    // made to be stretched.
    slice->setFrame("red.png");
    EXPECT_EQ(slice->size(), (Size{200, 50}));
}

TEST_F(Draw, DigitsTakeTheirWidthFromTheirPictures) {
    auto digits = Digits::create();
    digits->setText("-1 1");
    // 14 for the minus and 10 for each 1 make 34; the blank has no picture and takes no room. The
    // height is that of the tallest, 24.
    EXPECT_EQ(digits->size(), (Size{34, 24}));
    digits->setText("");
    EXPECT_EQ(digits->size(), (Size{0, 0}));
}

TEST_F(Draw, ABarStaysBetweenNothingAndAll) {
    auto bar = BarTimer::create("red.png");
    // Not a number compares false with everything, so it can slip through a plain check of both
    // limits; it has to end as 0.
    const std::pair<float, float> cases[] = {
        {-5, 0}, {30, 30}, {250, 100}, {std::numeric_limits<float>::quiet_NaN(), 0}};
    for (auto [given, held] : cases) {
        bar->setPercentage(given);
        EXPECT_EQ(bar->percentage(), held) << given;
    }
}

float widthOf(std::string_view text) { return Label::create(text, "Helvetica", 24)->size().width; }

TEST_F(Draw, LabelsKnowTheirSizeAtOnce) {
    const float line = Label::create("A", "Helvetica", 24)->size().height;
    EXPECT_GE(line, 24);
    EXPECT_EQ(widthOf(""), 0);
    // Widths simply add up. Moving A and V closer together, as many fonts do, would make the whole
    // narrower than its parts.
    EXPECT_EQ(widthOf("AVAV"), widthOf("A") + widthOf("V") + widthOf("AV"));
    EXPECT_EQ(widthOf("舰队"), 48);
    EXPECT_EQ(widthOf("A\nAA"), widthOf("AA"));
    EXPECT_GT(Label::create("A", "Helvetica-Bold", 24)->size().width, 0);
    EXPECT_GT(Label::create("A", "", 24)->size().width, 0);
    NullRenderer nowhere;
    Label::create("A", "Helvetica", 0)->visit(nowhere);  // as small as can be

    struct Case {
        const char* text;
        Size box, size;  // heights in lines
    };
    // At size 24 a Chinese character is 24 wide, so a box of 100 takes four of them, 96. A line
    // break at the end opens one more, empty line. The last text stops after two bytes of a
    // three-byte character and still has to be measured as one line.
    const Case cases[] = {
        {"one\ntwo\n", {0, 0}, {0, 3}},
        {"舰队在黎明时起航", {100, 0}, {100, 2}},          // four to a line
        {"舰队在黎，明时", {100, 0}, {100, 2}},            // the comma does not begin a line
        {"舰、舰队舰队舰", {100, 0}, {100, 3}},            // in a list a name is not taken apart
        {"aa aa aa", {0, 2}, {0, 2}},                      // a height alone: one line in a higher box
        {"舰队在黎明时起航舰队在黎", {100, 2}, {100, 2}},  // cut
        {"wwwwwwwwwwww", {100, 0}, {100, 3}},              // longer than a line
        {"舰队\xE8\x88", {0, 0}, {0, 1}},
    };
    for (const Case& c : cases) {
        auto label = Label::create();
        label->setFontSize(24);
        // Heights are given in lines and multiplied by the measured one, as it depends on the
        // font.
        label->setDimensions({c.box.width, c.box.height * line});
        label->setText(c.text);
        // A width of 0 in the table means that it is not checked.
        if (c.size.width > 0) {
            EXPECT_EQ(label->size().width, c.size.width) << c.text;
        }
        EXPECT_EQ(label->size().height, c.size.height * line) << c.text;
    }
}

TEST_F(Draw, ATextMayHaveSeveralColoursAndIsCutWhereItsBoxEnds) {
    // Notes for each letter drawn the red of its colour, which tells the runs apart, and how far
    // right the text reaches in the world.
    struct Letters : NullRenderer {
        void quad(const Affine& toWorld, const std::array<Vertex, 4>& corners, Texture*) override {
            reds.push_back(corners[0].color[0]);
            right = std::max(right, toWorld.apply(corners[3].position).x);
        }
        std::vector<int> reds;
        float right = 0;
    };
    auto label = Label::create("", "Helvetica", 24);
    // The label's left edge is then at 0, so right can be held against the width of the box
    // directly.
    label->setAnchor(0, 0);
    label->setDimensions({100, 0});  // wraps, and loses the blank at the break
    label->setRuns({{"舰队 ", {10, 0, 0}}, {"在黎明", {20, 0, 0}}, {"!", {30, 0, 0}}});
    Letters seen;
    label->visit(seen);
    // Seven characters give six quads, because the blank at the break is not drawn.
    EXPECT_EQ(seen.reds, (std::vector<int>{10, 10, 20, 20, 20, 30}));
    label->setText("A");
    seen = {};
    label->visit(seen);
    // A plain text replaces the runs together with their colours, so the letter is white again.
    EXPECT_EQ(seen.reds, std::vector<int>{255});

    // A word that does not fit gives what there is room for.
    label->setDimensions({300, 24});
    label->setText("see averyveryverylongwordthatneverends");
    seen = {};
    label->visit(seen);
    EXPECT_GT(seen.right, 270);
    EXPECT_LE(seen.right, 300);
    // A last Chinese character does not stand alone: three and two, not four and one.
    label->setDimensions({100, 0});
    label->setText("舰队在黎明。");
    seen = {};
    label->visit(seen);
    // Three characters end at 72 and four at 96, so 80 lies between the good break and the bad
    // one.
    EXPECT_LT(seen.right, 80);
    // Nor does a number part from what it counts, whichever of them comes first.
    for (const char* text : {"舰队舰 ×5", "舰队第5名", "舰队8小时。"}) {
        label->setText(text);
        seen = {};
        label->visit(seen);
        // Three characters side by side would reach 72. Staying under 70 means that the third went
        // to the next line together with its number.
        EXPECT_LT(seen.right, 70) << text;
    }
    // Joined emoji and their skin tones take the room of the pictures alone.
    EXPECT_EQ(widthOf("👍🏽"), widthOf("👍"));
    EXPECT_EQ(widthOf("👨‍👩‍👧"), widthOf("👨👩👧"));
}

TEST_F(Draw, APolygonCutsTouchesAwayWhicheverWayItRuns) {
    auto node = ClippingNode::create();
    // Without a shape nothing is cut away, however far off.
    EXPECT_FALSE(node->clipsAway({500, 500}));
    const std::vector<Point> corners{{0, 0}, {100, 0}, {50, 100}};
    // The same triangle with its corners in both directions, since a test of sides that expects
    // one of them would find everything outside in the other.
    for (auto way : {corners, std::vector<Point>(corners.rbegin(), corners.rend())}) {
        node->setPolygon(way);
        // Points are moved into the node's own space first: (60, 50) becomes (50, 50), inside.
        // (15, 80) becomes (5, 80), within the triangle's bounding box but left of its slanted
        // side, which is at 40 there.
        node->setPosition(10, 0);
        EXPECT_FALSE(node->clipsAway({60, 50}));
        EXPECT_TRUE(node->clipsAway({15, 80}));
        EXPECT_TRUE(node->clipsAway({200, 50}));
    }
}

TEST_F(Draw, ParticlesBurnOutAfterTheStop) {
    Stage stage;
    auto sparks = stage.add(Particles::create());
    sparks->setFrame("red.png");
    sparks->setRate(30);
    sparks->setLife(1);
    stage.step(3);
    // 30 a second that live for one second keep about 30 in the air, however long it runs.
    EXPECT_NEAR(sparks->count(), 30, 10);
    sparks->stop();
    // Longer than a life, so those born just before the stop are gone too.
    stage.step(1.5f);
    EXPECT_EQ(sparks->count(), 0u);
    sparks->start();
    stage.step(0.5f);
    EXPECT_GT(sparks->count(), 0u);
}

TEST_F(Draw, ABurstComesAtOnceAndATrailStaysWhereItWasBorn) {
    Stage stage;
    auto sparks = stage.add(Particles::create());
    sparks->setBurst(26);
    sparks->setLife(1);
    stage.step();
    EXPECT_EQ(sparks->count(), 26u);
    stage.step(1.5f);
    // A burst comes once for each start and is not made up for when its particles die.
    EXPECT_EQ(sparks->count(), 0u);
    sparks->start();
    stage.step(0.2f);
    sparks->start();  // those that live go on
    stage.step();
    // The second start adds its 26 to the 26 still alive.
    EXPECT_EQ(sparks->count(), 52u);

    // One puff every 10 points, however far the missile comes in a frame.
    struct Places : NullRenderer {
        void quad(const Affine& toWorld, const std::array<Vertex, 4>& corners, Texture*) override {
            // The middle between two opposite corners is the particle's place, whatever its size.
            places.push_back(toWorld.apply((corners[0].position + corners[3].position) * 0.5f).x);
        }
        std::vector<float> places;
    } seen;
    files::setAssetFolder(folder_);
    auto missile = stage.add(Node::create());
    auto smoke = Particles::create();
    smoke->setFrame("red.png");
    smoke->setTrail(true);
    // 60 puffs a second at 600 points a second make one every 10 points. The long life and the
    // missing velocity below leave each where it was born.
    smoke->setRate(60);
    smoke->setLife(10);
    smoke->setVelocity({});
    missile->addChild(smoke);
    missile->runAction(moveBy(1, {600, 0}));
    // Frames of 0.1 s carry the missile 60 points at once, so six puffs have to be spread along
    // the way and not heaped where the frame ends.
    for (int i = 0; i < 10; ++i) Director::sharedDirector()->frame(0.1f);
    stage.scene()->visit(seen);
    std::sort(seen.places.begin(), seen.places.end());
    // Keeps the loop below from passing because there is nothing to compare.
    ASSERT_GE(seen.places.size(), 50u);
    for (std::size_t i = 1; i < seen.places.size(); ++i)
        if (seen.places[i - 1] > 0) {
            EXPECT_NEAR(seen.places[i] - seen.places[i - 1], 10, 0.5f) << i;
        }
}

TEST_F(Draw, ASpriteFitsEveryPictureIntoItsBox) {
    auto icon = Sprite::create("red.png");
    icon->setFit({84, 84});
    // The smaller of 84 / 40 and 84 / 20 is 2.1, which makes 84 by 42 and keeps the proportions.
    EXPECT_EQ(icon->size(), (Size{84, 42}));
    // The box goes on holding for later pictures: 30 by 30 grows by 2.8.
    icon->setFrame("thirds.png");
    EXPECT_EQ(icon->size(), (Size{84, 84}));
}

// The same with a graphics context, looked at pixel by pixel.
class Painted : public Draw {
protected:
    void SetUp() override {
        Draw::SetUp();
        window_ = Window::open({{320, 480}, true, "test"});
        ASSERT_TRUE(window_);
        // As large as the window, so a point is a pixel and the tests can use the same numbers for
        // both.
        Director::sharedDirector()->setDesignResolution({320, 480});
        root_ = Node::create();
        window_->frame(0);
    }
    // In reverse order of SetUp: first the nodes, then the window with its graphics context, then
    // the shared objects and the folder.
    void TearDown() override {
        root_ = nullptr;
        window_.reset();
        Draw::TearDown();
    }

    // Puts the node's lower left corner at position. The pointer it returns owns nothing and is
    // good as long as root_ keeps the node.
    template <class T>
    T* add(const Ref<T>& node, Point position) {
        node->setAnchor(0, 0);
        node->setPosition(position);
        root_->addChild(node);
        return node;
    }
    // The picture of the root, then its pixels from the lower left.
    void look() {
        ASSERT_TRUE(savePicture(*root_, folder_ + "/look.png"));
        picture_ = readPng(folder_ + "/look.png");
        ASSERT_EQ(picture_.width, 320);
    }
    Pixel at(int x, int y) const {
        // Rows are stored from the top while y counts from the bottom: in a picture 480 high, y =
        // 11 is row 468. Nothing checks the range, so x and y have to lie within the picture.
        const std::uint8_t* pixel = &picture_.pixels[((picture_.height - 1 - y) * picture_.width + x) * 4];
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }

    std::unique_ptr<Window> window_;
    Ref<Node> root_;
    Picture picture_;
};

TEST_F(Painted, PicturesStandWhereTheyShould) {
    add(Sprite::create("red.png"), {10, 10});
    auto mirrored = add(Sprite::create("halves.png"), {100, 10});
    mirrored->setFlippedX(true);
    auto slice = NineSlice::create("thirds.png");
    slice->setSize(90, 60);
    add(slice, {10, 100});
    auto bar = BarTimer::create("halves.png");
    // 75 of 100 show 30 of the 40 points, so the bar ends at x = 130: green at 125, nothing at
    // 135.
    bar->setPercentage(75);
    add(bar, {100, 50});
    auto tinted = add(ColorLayer::create({255, 255, 255}, 255, {20, 20}), {200, 10});
    tinted->setColor({0, 0, 255});
    look();
    // The sprite covers 10 up to 50 across and 10 up to 30 upwards, so (50, 30) is the first pixel
    // beyond its upper right corner.
    EXPECT_EQ(at(11, 11), kRed);
    EXPECT_EQ(at(48, 28), kRed);
    EXPECT_EQ(at(9, 9), kNothing);
    EXPECT_EQ(at(50, 30), kNothing);
    // The picture is red on the left, so green here means that it was mirrored.
    EXPECT_EQ(at(105, 15), kGreen);
    EXPECT_EQ(at(135, 15), kRed);
    EXPECT_EQ(at(15, 105), kRed);  // a corner keeps its 10 by 10 points
    EXPECT_EQ(at(25, 105), kBlue);
    EXPECT_EQ(at(50, 130), kGreen);
    EXPECT_EQ(at(95, 155), kRed);
    EXPECT_EQ(at(105, 55), kRed);
    EXPECT_EQ(at(125, 55), kGreen);
    EXPECT_EQ(at(135, 55), kNothing);
    EXPECT_EQ(at(210, 20), kBlue);
}

TEST_F(Painted, LightAddsToWhatItFallsOn) {
    add(Sprite::create("red.png"), {10, 10});
    auto lamp = add(Sprite::create("green.png"), {10, 10});
    lamp->setGlows(true);
    lamp->setOpacity(100);
    // A quarter of 40 by 20 is 10 by 5, enough to cover (11, 11) and leave (30, 20) to the light.
    add(Sprite::create("blue.png"), {10, 10})->setScale(0.25f);
    look();
    // The light adds its green, weakened to 100 by its opacity, and takes nothing from the red
    // below.
    EXPECT_EQ(at(30, 20), (Pixel{255, 100, 0, 255}));
    EXPECT_EQ(at(11, 11), kBlue);  // what follows covers again
}

TEST_F(Painted, ATextMayHaveAShadow) {
    auto label = add(Label::create("■", "Helvetica", 40), {100, 10});
    label->setColor({0, 255, 0});
    look();
    // A copy, because the next look overwrites picture_.
    const Picture plain = picture_;
    label->setShadow(true);
    look();
    int darker = 0;
    for (std::size_t i = 0; i < plain.pixels.size(); i += 4) {
        // Counts the pixels that were empty before and are now black at four fifths of full alpha,
        // which only the shadow can have added.
        darker += plain.pixels[i + 3] == 0 && picture_.pixels[i + 3] == 204 && picture_.pixels[i + 1] == 0;
        EXPECT_GE(picture_.pixels[i + 1] + 1, plain.pixels[i + 1]);  // the letter itself stays as it is
    }
    EXPECT_GT(darker, 10);
}

TEST_F(Painted, ClippingNestsAndTakesAnyConvexShape) {
    auto outer = ClippingNode::create();
    // The slanted side runs where x + y = 100 in the node's own space, that is 200 in the window.
    outer->setPolygon({{0, 0}, {100, 0}, {0, 100}});
    add(outer, {50, 50});
    auto inner = ClippingNode::create();
    inner->setRectangle({{0, 0}, {40, 200}});
    outer->addChild(inner);
    auto sprite = Sprite::create("red.png");
    sprite->setScale(20);
    inner->addChild(sprite);
    auto apart = ClippingNode::create();
    // Lies wholly beyond the outer triangle, so the two shapes have no point in common and the
    // blue sprite has nowhere to show.
    apart->setRectangle({{150, 150}, {40, 40}});
    outer->addChild(apart);
    auto wide = Sprite::create("blue.png");  // around the window's corner, too
    wide->setScale(20);
    apart->addChild(wide);
    add(Sprite::create("green.png"), {200, 200});
    look();
    EXPECT_EQ(at(55, 55), kRed);
    EXPECT_EQ(at(55, 140), kRed);
    // (35, 70) in the node's space: still within the inner rectangle, but the sum of 105 is past
    // the slanted side.
    EXPECT_EQ(at(85, 120), kNothing);  // beyond the slanted side
    EXPECT_EQ(at(95, 55), kNothing);   // beyond the inner rectangle
    EXPECT_EQ(at(45, 55), kNothing);
    EXPECT_EQ(at(210, 210), kGreen);  // what follows is whole again
}

TEST_F(Painted, AGreySpriteTakesTintAndOpacityAndNoCallOfItsOwn) {
    add(Sprite::create("green.png"), {10, 10})->setGrey(true);
    auto tinted = add(Sprite::create("green.png"), {100, 10});
    tinted->setGrey(true);
    tinted->setColor({0, 255, 0});
    tinted->setOpacity(102);
    add(Sprite::create("green.png"), {200, 10});
    look();
    EXPECT_EQ(at(20, 20), (Pixel{150, 150, 150, 255}));
    // The grey of 150 times an opacity of 102 / 255 is 60: the saved picture holds colours already
    // multiplied by their alpha.
    EXPECT_NEAR(at(110, 20)[1], 60, 1);
    EXPECT_EQ(at(110, 20)[0], 0);
    EXPECT_EQ(at(110, 20)[3], 102);
    EXPECT_EQ(at(210, 20), kGreen);
}

TEST_F(Painted, PicturesOfAllSizesStandApartOnOneTexture) {
    // 15 columns of 20 points are 300 wide and 10 rows are 200 high, so all cells fit into the
    // window.
    constexpr int kCount = 150, kColumns = 15, kCell = 20;
    const auto name = [](int i) { return "size" + std::to_string(i) + ".png"; };
    // 37 is odd and so shares no factor with 256, which gives each of the 150 pictures a red of
    // its own.
    const auto colour = [](int i) { return Pixel{i * 37 % 256, i * 91 % 256, i * 53 % 256, 255}; };
    for (int i = 0; i < kCount; ++i)
        save(name(i), 1 + i * 29 % 97, 1 + i * i % 211, [&](int, int) { return colour(i); });
    files::setAssetFolder(folder_);
    auto scene = Scene::create();
    for (int i = 0; i < kCount; ++i) {
        auto sprite = Sprite::create(name(i));
        // Sizes run from 1 to 97 across and 1 to 211 upwards, yet each picture is drawn as 20 by
        // 20, the one of a single pixel included.
        sprite->setSize(kCell, kCell);
        sprite->setAnchor(0, 0);
        sprite->setPosition(static_cast<float>(i % kColumns * kCell),
                            static_cast<float>(i / kColumns * kCell));
        scene->addChild(sprite);
    }
    Director::sharedDirector()->runScene(scene);
    window_->frame(0.02f);
    EXPECT_EQ(window_->drawCalls(), 1);
    // look paints root_, so the scene has to take its place first.
    root_ = scene;
    look();
    // The first and last pixels of a cell would show a neighbour on the texture bleeding in, the
    // middle one a picture mistaken for another.
    for (int i = 0; i < kCount; ++i)
        for (int place : {0, kCell / 2, kCell - 1})
            EXPECT_EQ(at(i % kColumns * kCell + place, i / kColumns * kCell + place), colour(i)) << i;
}

// Each large picture that covers much is a call of its own.
TEST_F(Painted, WhatAnOpaquePictureHidesIsNotDrawn) {
    save("behind.png", 600, 600, [](int, int) { return kRed; });
    save("whole.png", 600, 600, [](int, int) { return kGreen; });
    // One clear pixel in 360,000 is enough to make the picture unfit to hide anything.
    save("hole.png", 600, 600, [](int x, int y) { return x == 5 && y == 5 ? kNothing : kGreen; });
    files::setAssetFolder(folder_);
    // Centred in the window, 600 by 600 reaches past all its edges. Scaled by 320 / 600 it just
    // touches left and right and still hides; at half its width, 300, it leaves a gap.
    const struct {
        const char* what;
        const char* picture;
        std::function<void(Node&)> change;
        bool hides;
    } cases[] = {
        {"over the window", "whole.png", [](Node&) {}, true},
        {"at its edges", "whole.png", [](Node& node) { node.setScaleX(320 / 600.0f); }, true},
        {"with a hole", "hole.png", [](Node&) {}, false},
        {"not quite opaque", "whole.png", [](Node& node) { node.setOpacity(254); }, false},
        {"a light", "whole.png", [](Node& node) { node.setGlows(true); }, false},
        {"too narrow", "whole.png", [](Node& node) { node.setScaleX(0.5f); }, false},
        {"turned", "whole.png", [](Node& node) { node.setRotation(45); }, false},
    };
    for (const auto& [what, picture, change, hides] : cases) {
        auto scene = Scene::create();
        scene->addChild(Sprite::create("behind.png"));
        auto front = Sprite::create(picture);
        front->setPosition(160, 240);
        change(*front);
        scene->addChild(front);
        Director::sharedDirector()->runScene(scene);
        window_->frame(0.02f);
        // One call means that the picture behind was left out, two that both were drawn.
        EXPECT_EQ(window_->drawCalls(), hides ? 1 : 2) << what;
        root_ = scene;
        look();
        if (hides) {
            EXPECT_EQ(at(0, 0), kGreen) << what;
        }
    }
}

TEST_F(Painted, AScreenOfPicturesTextsAndColoursIsOneCall) {
    auto scene = Scene::create();
    for (int i = 0; i < 60; ++i) {
        auto sprite = Sprite::create(i % 2 ? "red.png" : "thirds.png");
        auto label = Label::create("Fleet 舰队 " + std::to_string(i), "Helvetica", 20);
        sprite->setPosition(160, static_cast<float>(i) * 8);
        sprite->addChild(ColorLayer::create({0, 0, 0}, 100, {10, 10}));
        sprite->addChild(label);
        scene->addChild(sprite);
    }
    Director::sharedDirector()->runScene(scene);
    window_->frame(0.02f);
    window_->frame(0.02f);
    // Read after the second frame, when all 60 sprites, layers and labels have been drawn once
    // before. Changing between pictures, letters and plain colours must not split the call.
    EXPECT_EQ(window_->drawCalls(), 1);
}

TEST_F(Painted, EverythingComesBackAfterTheContextWasLost) {
    add(Sprite::create("red.png"), {10, 10});
    add(Label::create("■", "Helvetica", 40), {100, 10});
    look();
    Picture before = picture_;
    // The graphics context goes with the window, while the nodes live on in root_ with all they
    // were given.
    window_.reset();
    // Without a context this has to report failure and not try to draw.
    EXPECT_FALSE(savePicture(*root_, folder_ + "/lost.png"));
    window_ = Window::open({{320, 480}, true, "test"});
    ASSERT_TRUE(window_);
    window_->frame(0);
    look();
    // Every byte has to match, so pictures and letters alike were loaded anew for nodes made
    // before the loss.
    EXPECT_EQ(before.pixels, picture_.pixels);
}

}  // namespace
