/*
 * Builds a sample page out of the engine's nodes and runs it as the only scene. The launch sets
 * the design size first, then makes Page, whose init places everything from the top edge down. The
 * add steps share top_, the upper edge of the space that is still free: each lays its nodes below
 * it and lowers it by what it used, and the list at the end takes the rest. The order of the calls
 * is therefore the order on the screen. A picture that comes back null is left out, and the page
 * still stands.
 */
#include "app/Demo.h"

#include "engine/base/Text.h"
#include "engine/draw/BarTimer.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Label.h"
#include "engine/draw/Particles.h"
#include "engine/draw/ShaderProgram.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/ControlSlider.h"
#include "engine/widget/ControlSwitch.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ScrollView.h"

namespace {

constexpr Color kText{0xEA, 0xF6, 0xFF}, kQuiet{0x94, 0xDA, 0xFF}, kLight{0x00, 0xCF, 0xF4},
    kGold{0xFF, 0xD4, 0x5A}, kBad{0xFF, 0x3B, 0x30};

struct Texts {
    const char *language, *title, *lead, *port, *upgrade, *details, *speedUp, *dismiss, *on, *off, *name,
        *row;
};
// The first row is also the fallback for a language that is not listed. A new row needs its words
// in the order of the fields of Texts, and the last of them needs exactly one %d, which addFleet
// fills with the number of the list row.
constexpr Texts kTexts[] = {
    {"en", "Night Watch",
     "The harbour sleeps, the instruments don't. Keep the lamps lit and the engines warm: the "
     "fleet sails at first light.",
     "Home port", "Upgrade", "Details", "Speed up", "Dismiss", "ON", "OFF", "Name of the flagship",
     "Destroyer squadron %d"},
    {"hans", "夜间值班", "港口已经入睡，仪表仍在闪烁。点亮航灯，预热引擎：舰队将在黎明时分起航。", "母港",
     "升级", "详情", "加速", "解散", "开", "关", "旗舰的名字", "第%d驱逐舰分队"},
    {"hant", "夜間值班", "港口已經入睡，儀表仍在閃爍。點亮航燈，預熱引擎：艦隊將在黎明時分起航。", "母港",
     "升級", "詳情", "加速", "解散", "開", "關", "旗艦的名字", "第%d驅逐艦分隊"},
};

class Page : public Layer {
public:
    // Without an exact match texts_ keeps its initial value, the first row. The table lives as
    // long as the program, so the pointer stays good.
    Page(const std::string& language) {
        for (const Texts& texts : kTexts)
            if (language == texts.language) texts_ = &texts;
    }

    bool init() override {
        if (!Layer::init()) return false;
        add(Sprite::create("ccbResources/subMenuBG.png"), {320, size().height / 2});
        top_ = size().height;
        addHead();
        addHarbour();
        addButtons();
        addGauges();
        addFleet();
        return true;
    }

private:
    // Hands a null node back instead of placing it, so one missing picture does not stop the page.
    // Callers may go on with the result.
    template <class T>
    Ref<T> add(const Ref<T>& node, Point position, int z = 0) {
        if (!node) return node;
        node->setPosition(position);
        addChild(node, z);
        return node;
    }
    // Goes in at depth 1, above the panels that slice adds at 0. The default anchor is the middle
    // of the left edge, so the position is where the line begins; the title passes its own anchor
    // to be centred.
    Ref<Label> text(const char* words, float size, Color color, Point position, Point anchor = {0, 0.5f}) {
        auto label = Label::create(words, "Helvetica", size);
        label->setColor(color);
        label->setAnchor(anchor);
        return add(label, position, 1);
    }
    // The size is set only on a picture that was made; a null one goes on to add, which leaves it
    // out.
    Ref<NineSlice> slice(const char* frame, Size size, Point position) {
        auto picture = NineSlice::create(frame);
        if (picture) picture->setSize(size);
        return add(picture, position);
    }

    void addHead() {
        slice("title_bar.png", {640, 66}, {320, top_ - 33});
        auto title = text(texts_->title, 30, kText, {320, top_ - 32}, {0.5f, 0.5f});
        title->setFontName("Helvetica-Bold");
        // The bar is 66 high, so the next part starts 2 units above its lower edge.
        top_ -= 64;
    }

    // A piece of the port behind a window with two corners cut, with sparks over the water.
    void addHarbour() {
        constexpr float height = 300;
        // Counted from the origin of the clipping node: 20 to 620 across and 12 to 300 up, which
        // is 600 by 288.
        const Rect pane{{20, 12}, {600, height - 12}};
        constexpr float corner = 25;
        auto window = ClippingNode::create();
        // Goes round from the lower left. The lower right corner is cut from (595, 12) to (620,
        // 37), the upper left one from (45, 300) to (20, 275).
        window->setPolygon({pane.origin,
                            {pane.right() - corner, pane.bottom()},
                            {pane.right(), pane.bottom() + corner},
                            {pane.right(), pane.top()},
                            {pane.left() + corner, pane.top()},
                            {pane.left(), pane.top() - corner}});
        auto port = harbour();
        port->setScale(0.55f);
        port->setPosition(-110, -110);
        // The two moves cancel each other, so the port is back at its start after 40 seconds and
        // repeats without drifting. Only the port moves; the clipping node and its cut corners
        // stand still.
        port->runAction(repeatForever(sequence({moveBy(20, {-120, -40}), moveBy(20, {120, 40})})));
        window->addChild(port);
        auto shade = ColorLayer::createGradient({0, 0, 0}, 0, {5, 15, 26}, 230, {640, 80});
        window->addChild(shade, 1);
        add(window, {0, top_ - height - 10});
        // Has to lie exactly on the pane. The clipping node stands at top_ - 310, so the pane
        // reaches from top_ - 298 to top_ - 10, and its middle is 10 + 144 below top_.
        slice("frame.png", pane.size, {320, top_ - 10 - pane.size.height / 2});
        text(texts_->port, 26, kText, {44, top_ - height + 28});
        auto damage = Digits::create();
        damage->setText("-1280");
        damage->setColor(kBad);
        add(damage, {524, top_ - 60}, 1);
        top_ -= height + 20;
    }

    static Ref<Node> harbour() {
        struct Building {
            const char* frame;
            Point place;
        };
        static constexpr Building buildings[] = {{"zhi_hui_zhong_xin.png", {505, 1155}},
                                                 {"jing_ji_chang.png", {885, 1175}},
                                                 {"zhu_bi_chang.png", {853, 879}},
                                                 {"zhi_zao_zhong_xin.png", {657, 823}},
                                                 {"qiang_hua_che_jian.png", {1060, 780}},
                                                 {"yan_jiu_yuan.png", {413, 709}},
                                                 {"sheng_ji_chang.png", {1234, 530}},
                                                 {"chuan_wu.png", {695, 490}},
                                                 {"chuan_wu.png", {480, 400}},
                                                 {"zhan_lie_jian_0_7.png", {960, 330}},
                                                 {"hang_mu_0_5.png", {720, 210}}};
        auto port = Node::create();
        if (auto ground = Sprite::create("Ui_resources/port_scene_bg.png")) {
            // Puts the ground's lower left corner on the origin of the port, from which the places
            // of the buildings are counted.
            ground->setAnchor(0, 0);
            port->addChild(ground);
        }
        for (const Building& building : buildings) {
            auto sprite = Sprite::create(building.frame);
            if (!sprite) continue;
            sprite->setPosition(building.place);
            port->addChild(sprite);
        }
        auto sparks = Particles::create();
        sparks->setFrame("star.png");
        sparks->setArea({700, 120});
        sparks->setRate(5);
        sparks->setLife(3);
        sparks->setPosition(900, 280);
        port->addChild(sparks);
        return port;
    }

    void addButtons() {
        struct Row {
            const char *colour, *title;
        };
        const Row rows[] = {{"green", texts_->upgrade},
                            {"blue", texts_->details},
                            {"yellow", texts_->speedUp},
                            {"red", texts_->dismiss}};
        // The middles come to 92, 244, 396 and 548: buttons 140 wide with gaps of 12, from 22 to
        // 618.
        float x = 92;
        for (const Row& row : rows) {
            auto button = ControlButton::create(row.title, "Helvetica", 24);
            button->setBackground("button" + std::string(row.colour) + "_normal.png");
            button->setBackground("button" + std::string(row.colour) + "_down.png",
                                  ControlButton::Highlighted);
            button->setPreferredSize({140, 54});
            // Holds for the first button alone, as the second stands at 244. If the row is moved,
            // the first x must stay below 100, or no button carries the tag.
            if (x < 100) button->setTag(Demo::kGreenButton);
            add(button, {x, top_ - 32});
            x += 152;
        }
        top_ -= 72;
    }

    void addGauges() {
        constexpr float height = 236;
        slice("panel.png", {600, height}, {320, top_ - height / 2});
        auto lead = Label::create(texts_->lead, "Helvetica", 22);
        lead->setDimensions({420, 0});
        lead->setColor(kQuiet);
        // Hangs the text from its upper left corner, so a longer translation grows downwards and
        // the first line stays in place.
        lead->setAnchor({0, 1});
        add(lead, {44, top_ - 20}, 1);

        add(Sprite::create("icon_anchor.png"), {530, top_ - 64});
        if (auto grey = Sprite::create("icon_anchor.png")) {
            // The three weights add up to 1, so white stays white and black stays black. The alpha
            // is passed on, which keeps the outline of the icon.
            grey->setProgram(make<ShaderProgram>("demo grey", R"(
                void main() {
                    vec4 colour = texture2D(u_texture, v_texCoord);
                    gl_FragColor = vec4(vec3(dot(colour.rgb, vec3(0.299, 0.587, 0.114))), colour.a);
                })"));
            grey->setScale(0.5f);
            add(grey, {422, top_ - 150});
        }

        add(Sprite::create("bar_groove.png"), {164, top_ - 140});
        auto bar = BarTimer::create("bar_light.png");
        // The label below has its own 64 in its text; change both together.
        if (bar) bar->setPercentage(64);
        add(bar, {164, top_ - 140}, 1);
        text("64 %", 20, kGold, {300, top_ - 140});

        auto slider = ControlSlider::create("ty_28.png", "ty_29.png", "ty_hua_dong_tiao.png");
        if (slider) {
            slider->setMaximumValue(100);
            slider->setValue(35);
        }
        add(slider, {204, top_ - 194}, 1);
        auto flip = ControlSwitch::create("Ui_resources/switch-mask.png", "Ui_resources/switch-on.png",
                                          "Ui_resources/switch-off.png", "Ui_resources/switch-thumb.png",
                                          Label::create(texts_->on, "Helvetica", 24),
                                          Label::create(texts_->off, "Helvetica", 24));
        add(flip, {530, top_ - 188}, 1);
        top_ -= height + 12;
    }

    // A name to type, and a list to scroll, down to the lower edge.
    void addFleet() {
        auto name = EditBox::create({600, 52}, "edit_field.png");
        name->setPlaceholder(texts_->name);
        name->setFont("Helvetica", 22);
        name->setMaxLength(20);
        add(name, {320, top_ - 28});
        top_ -= 66;

        constexpr int rows = 12;
        constexpr float pitch = 74;
        auto list = Layer::create();
        list->setSize(640, rows * pitch);
        for (int i = 0; i < rows; ++i) {
            // Counts from the lower edge of the list, which is 12 * 74 = 888 high: the first row
            // has its middle at 11.5 * 74 = 851, the last at 37.
            float y = (static_cast<float>(rows - i) - 0.5f) * pitch;
            auto row = NineSlice::create(i == 1  ? "row_chosen.png"
                                         : i % 2 ? "row_raised.png"
                                                 : "row_plate.png");
            // Skips the label as well, so no words stand without a plate. The other rows keep
            // their places, since y depends on i alone.
            if (!row) continue;
            row->setSize(600, pitch - 8);
            row->setPosition(320, y);
            list->addChild(row);
            auto label = Label::create(formatText(texts_->row, i + 1), "Helvetica", 26);
            label->setAnchor({0, 0.5f});
            label->setPosition(48, y);
            label->setColor(i == 1 ? kLight : kText);
            list->addChild(label, 1);
        }
        auto scroll = ScrollView::create({640, top_ - 12}, list);
        scroll->setContentSize(list->size());
        // Brings the upper edge of the list to that of the view, so the first rows show first.
        // With top_ at 190 the view is 178 high and the offset is 178 - 888 = -710.
        scroll->setContentOffset({0, top_ - 12 - list->size().height});
        add(scroll, {0, 12});
    }

    const Texts* texts_ = &kTexts[0];
    // A page 960 high gives 64, 320, 72, 248 and 66 to the parts above the list and keeps 190; one
    // 1136 high keeps 366. Whatever makes a part higher shortens the list.
    float top_ = 0;
};

}  // namespace

bool Demo::applicationDidFinishLaunching() {
    Director* director = Director::sharedDirector();
    Size window = director->frameSize();
    // The width is 640 either way, which the fixed x positions rely on. A window of 640 by 1136
    // has the ratio 1.775 and gets 1136; one of 640 by 960 has 1.5 and gets 960.
    director->setDesignResolution({640, window.height / window.width >= 1.7f ? 1136.0f : 960.0f});
    auto scene = Scene::create();
    auto page = make<Page>(language_);
    // A page that fails here reaches no scene, and the launch reports the failure.
    if (!page->init()) return false;
    scene->addChild(page, 0, kPage);
    director->runScene(scene);
    return true;
}

void Demo::applicationDidEnterBackground() { Director::sharedDirector()->pause(); }
void Demo::applicationWillEnterForeground() { Director::sharedDirector()->resume(); }
