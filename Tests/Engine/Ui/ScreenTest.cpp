/*
 * Checks how the UI is laid out and turned into the canvas's mesh: rectangles, window sizes,
 * filled images, fading groups and labels. A test puts components below the canvas, changes them,
 * and then asks them directly or reads the mesh's vertices. Changes are gathered rather than
 * meshed at once, so a frame has to pass before the mesh is read. A drawn letter takes four
 * vertices, which ties counts and colours to letters. Sizes are in canvas units, but screen points
 * are in pixels.
 */
#include "Engine/Rendering/Texture.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"
#include "Engine/Ui/TextLabel.h"
#include "Tests/OnScreen.h"

namespace Engine {
namespace {

struct ScreenTest : OnScreen {};

TEST_F(ScreenTest, RectanglesFollowTheirParentByAnchors) {
    const auto expect = [](const RectTransform& each, Vec2 size, Vec2 place) {
        EXPECT_EQ(each.Size(), size);
        const Vec3 local = each.GetTransform().LocalPosition();
        EXPECT_EQ((Vec2{local.x, local.y}), place);
    };
    RectTransform& parent = *Add<Image>({1080.0f, 1920.0f}).GetTransform().Rectangle();
    RectTransform& whole = *Add<Image>(parent.GetTransform(), {}).GetTransform().Rectangle();
    whole.SetAnchorMin({0.0f, 0.0f});
    whole.SetAnchorMax({1.0f, 1.0f});
    expect(whole, {1080.0f, 1920.0f}, {0.0f, 0.0f});

    // The anchors span the parent's width and lie on its top edge, so the width is 1080 - 80 =
    // 1000, while 200 is the height itself. With the pivot at the top, y is 960 - 40 = 920 from
    // the parent's middle.
    RectTransform& head = *Add<Image>(parent.GetTransform(), {-80.0f, 200.0f}).GetTransform().Rectangle();
    head.SetAnchorMin({0.0f, 1.0f});
    head.SetAnchorMax({1.0f, 1.0f});
    head.SetPivot({0.5f, 1.0f});
    head.SetAnchoredPosition({0.0f, -40.0f, 0.0f});
    expect(head, {1000.0f, 200.0f}, {0.0f, 920.0f});
    EXPECT_EQ(head.LowerOffset(), (Vec2{40.0f, -240.0f}));
    EXPECT_EQ(head.UpperOffset(), (Vec2{-40.0f, -40.0f}));
    const Vec3 before = head.GetTransform().Position();

    // The parent's top edge rises from 960 to 1170, and the head stays 40 below it.
    parent.SetSize(Axis::Vertical, 2340.0f);
    expect(head, {1000.0f, 200.0f}, {0.0f, 1130.0f});
    EXPECT_EQ(head.GetTransform().Position(), (before + Vec3{0.0f, 210.0f, 0.0f}));
    parent.SetSize(Axis::Vertical, 1920.0f);

    // Writing a place or a size changes the stored offsets, not the anchors: 0 - 960 = -960 here,
    // and 1400 - 1920 = -520 below.
    head.GetTransform().SetLocalPosition({});
    EXPECT_EQ(head.AnchoredPosition(), (Vec3{0.0f, -960.0f, 0.0f}));
    whole.SetSize(Axis::Vertical, 1400.0f);
    EXPECT_EQ(whole.SizeDelta(), (Vec2{0.0f, -520.0f}));
    head.SetLowerOffset({100.0f, -1200.0f});
    EXPECT_EQ(head.UpperOffset(), (Vec2{-40.0f, -960.0f}));

    // The new parent is as wide but only 1400 high. The anchors meet at its top, so the height
    // stays 1200 - 960 = 240.
    const Transform& copy = Copy(head.GetTransform().Object(), &whole.GetTransform()).GetTransform();
    EXPECT_EQ(copy.Rectangle()->AnchoredPosition(), head.AnchoredPosition());
    EXPECT_EQ(copy.Rectangle()->Size(), (Vec2{940.0f, 240.0f}));
}

TEST_F(ScreenTest, CanvasesAreAsLargeAsTheWindow) {
    struct Case {
        Vec2 window, canvas;
    };
    // One factor serves both axes: 1440 / 1080 = 3200 / 2400. A window of no size keeps the canvas
    // of the case before it, so the order of the last two matters.
    for (const Case& each : {Case{{720, 1280}, {1080, 1920}}, Case{{1440, 3200}, {1080, 2400}},
                             Case{{5120, 1440}, {4800, 1350}}, Case{{0, 0}, {4800, 1350}}}) {
        Screen::SetSize(each.window);
        world.Step(0.01f);
        const Vec2 size = canvas->GetTransform().Rectangle()->Size();
        EXPECT_NEAR(size.x, each.canvas.x, 0.01f);
        EXPECT_NEAR(size.y, each.canvas.y, 0.01f);
    }
    Screen::SetSize({540.0f, 960.0f});
    world.Step(0.01f);
    const RectTransform& corner = *Add<Image>({200.0f, 200.0f}).GetTransform().Rectangle();
    EXPECT_TRUE(corner.ContainsScreenPoint({315.0f, 525.0f}, *camera));  // 90 units from the middle
    // At half a pixel per unit, 55 pixels to the right of the middle are 110 units, beyond the
    // half width of 100.
    EXPECT_FALSE(corner.ContainsScreenPoint({325.0f, 480.0f}, *camera));
}

TEST_F(ScreenTest, ImagesShowHowFullTheyAre) {
    auto& sprite = world.CreateData<Sprite>("Bar");
    auto& texture = world.CreateData<Texture>("Bar");
    texture.SetDistances(4, std::vector<std::uint8_t>(16));
    sprite.SetTexture(texture);
    auto& image = Add<Image>({200.0f, 40.0f});
    image.SetSprite(sprite);
    image.SetType(Image::Type::Filled);
    image.SetFillAmount(0.25f);
    // A quarter of 200 is 50, so the right edge lies at -50, and the texture is cut at 0.25
    // instead of squeezed.
    EXPECT_EQ(Drawn(), (Rect{{-100.0f, -20.0f}, {-50.0f, 20.0f}}));
    EXPECT_EQ(canvas->GetMesh()->Data().vertices[2].uv, (Vec2{0.25f, 1.0f}));

    const int version = canvas->GetMesh()->Version();
    world.Run(0.1f);
    EXPECT_EQ(canvas->GetMesh()->Version(), version);  // nothing changed
    // Eleven changes must cost one rebuild. The last amount is 0.9, so the right edge is -100 +
    // 180 + 10 = 90.
    for (int i = 0; i < 10; ++i)
        image.SetFillAmount(0.1f * static_cast<float>(i));
    image.GetTransform().SetLocalPosition({10.0f, 0.0f, 0.0f});
    EXPECT_EQ(Drawn().max, (Vec2{90.0f, 20.0f}));
    EXPECT_EQ(canvas->GetMesh()->Version(), version + 1);
}

TEST_F(ScreenTest, GroupsFadeAllBelowThem) {
    auto& outer = Add<CanvasGroup>({100.0f, 100.0f});
    auto& inner = Add<CanvasGroup>(outer.GetTransform(), {100.0f, 100.0f});
    Add<Image>(inner.GetTransform(), {100.0f, 100.0f});
    outer.SetAlpha(0.5f);
    inner.SetAlpha(0.5f);
    world.Step(0.01f);
    // Alphas multiply down the tree: 0.5 * 0.5 * 255 = 63.75, rounded to 64.
    EXPECT_EQ(canvas->GetMesh()->Data().vertices[0].color[3], 64);
    outer.SetAlpha(0.0f);
    world.Step(0.01f);
    EXPECT_EQ(canvas->GetMesh()->VertexCount(), 0);
    // A disabled group counts as absent, even with alpha 0, so only the inner 0.5 is left.
    outer.SetEnabled(false);
    world.Step(0.01f);
    EXPECT_EQ(canvas->GetMesh()->Data().vertices[0].color[3], 128);
}

TEST_F(ScreenTest, LabelsReadTagsUnlessPlayersWroteThem) {
    auto& label = Add<TextLabel>({600.0f, 100.0f});
    label.SetText("<color=#FF0000><color=#00FF0080>ab</color>cd</color>e");
    world.Step(0.01f);
    const auto colorOf = [&](std::size_t letter) { return canvas->GetMesh()->Data().vertices[letter * 4].color; };
    using Bytes = std::array<std::uint8_t, 4>;
    // An end tag brings back the colour around it: b has the inner one, c the outer one, and e is
    // white again.
    EXPECT_EQ(colorOf(1), (Bytes{0, 255, 0, 128}));
    EXPECT_EQ(colorOf(2), (Bytes{255, 0, 0, 255}));
    EXPECT_EQ(colorOf(4), (Bytes{255, 255, 255, 255}));

    label.SetText("a<link=terms>bc</link>d<link=privacy>ef</link>");  // six letters, 36 wide, around the middle
    const auto linkAt = [&](int letter) {
        // A letter is 18 pixels wide here, and the middle lies between letters 2 and 3, hence 2.5.
        // No frame passes after SetText, so LinkAt must already know the new text.
        return label.LinkAt({270.0f + (static_cast<float>(letter) - 2.5f) * 18.0f, 480.0f}, *camera);
    };
    EXPECT_EQ(linkAt(0), -1);
    EXPECT_EQ(linkAt(1), 0);
    EXPECT_EQ(linkAt(5), 1);
    EXPECT_EQ(label.LinkId(1), "privacy");
    EXPECT_EQ(label.LinkAt({270.0f + 45.0f, 520.0f}, *camera), -1);

    label.SetText("<b>x");  // unknown
    world.Step(0.01f);
    EXPECT_EQ(canvas->GetMesh()->VertexCount(), 4 * 4);
    // The word joiner keeps this from being read as a tag and draws nothing itself: 17 characters,
    // 16 letters.
    label.SetText("<\u2060color=#FF0000>x");  // as names of players are written
    world.Step(0.01f);
    EXPECT_EQ(canvas->GetMesh()->VertexCount(), 16 * 4);
    label.SetHasTags(false);
    label.SetText("<color=#F00>x");
    world.Step(0.01f);
    EXPECT_EQ(canvas->GetMesh()->VertexCount(), 13 * 4);
}

TEST_F(ScreenTest, LabelsNeverLeaveTheirRectangle) {
    auto& label = Add<TextLabel>({400.0f, 120.0f});
    QARVO::Dunrail::TestWorld::Fill(label, {{"wraps", true}, {"smallest", 50.0f}, {"largest", 50.0f}});
    label.SetAutoSize(true);
    label.SetText(std::string(60, 'W'));  // two lines of eight letters fit
    const Rect drawn = Drawn();
    EXPECT_EQ(canvas->GetMesh()->VertexCount(), 16 * 4) << "the last one is \"…\"";
    EXPECT_GE(drawn.min.x, -200.0f);
    EXPECT_LE(drawn.max.x, 200.0f);
    PlaceOf(label).SetSizeDelta({400.0f, 600.0f});
    world.Step(0.01f);
    EXPECT_EQ(canvas->GetMesh()->VertexCount(), 60 * 4) << "there is room for all of it now";
}

TEST_F(ScreenTest, LabelsLeaveNoWordAloneInTheLastLine) {
    auto& label = Add<TextLabel>({600.0f, 300.0f});
    QARVO::Dunrail::TestWorld::Fill(label, {{"wraps", true}});
    label.SetFontSize(50.0f);
    // A full first line would leave k alone, so hij goes down with it. Blanks have no vertices,
    // which makes g letter 6, h letter 7 and k letter 10.
    label.SetText("abc defg hij k");  // twelve letters fill a line
    world.Step(0.01f);
    const auto heightOf = [&](std::size_t letter) { return canvas->GetMesh()->Data().vertices[letter * 4].position.y; };
    EXPECT_GT(heightOf(6), heightOf(7));
    EXPECT_EQ(heightOf(7), heightOf(10));
}

TEST_F(ScreenTest, LabelsFitTheirRectangleInTheSameCall) {
    auto& label = Add<TextLabel>({400.0f, 100.0f});
    QARVO::Dunrail::TestWorld::Fill(label, {{"smallest", 10.0f}, {"largest", 80.0f}});
    label.SetAutoSize(true);
    // Letters are as wide as the font size. Three at 80 take 240 of 400, so the largest size
    // holds; eight need 400 / 8 = 50.
    label.SetText("abc");
    EXPECT_EQ(label.FontSize(), 80.0f);
    label.SetText("abcdefgh");
    EXPECT_NEAR(label.FontSize(), 50.0f, 0.3f);
    QARVO::Dunrail::TestWorld::Fill(label, {{"wraps", true}});
    label.SetText("ab cdefg\nh");  // two lines, 1.2 and 1 high
    label.BuildNow();
    EXPECT_NEAR(label.FontSize(), 100.0f / 2.2f, 0.3f);
    label.SetText("abcdefghij");  // rather smaller than broken
    EXPECT_NEAR(label.FontSize(), 40.0f, 0.3f);
    EXPECT_FALSE(label.IsCutOff());
    // At size 10 a line holds 40 letters. The 41st breaks the word, which counts as cut off
    // although a second line has room.
    label.SetText(std::string(41, 'a'));  // broken at the smallest size, too
    EXPECT_TRUE(label.IsCutOff());
    label.SetAutoSize(false);
    label.SetFontSize(50.0f);
    // The long word starts on a line of its own: ab, cdefghij, klm. Three lines of 1.2 * 50 are
    // 180.
    label.SetText("ab cdefghijklm");
    EXPECT_EQ(label.PreferredSize(400.0f), (Vec2{400.0f, 180.0f}));  // a word too long for one line is broken
    label.SetText(" abcdefghij");
    EXPECT_NEAR(label.PreferredSize(400.0f).y, 120.0f, 1.0f);  // a blank before it makes no line of its own
    // Eight would fit, but then the stop would begin the next line, so the break comes after
    // seven: 7 * 50 = 350.
    label.SetText("日日日日日日日日。日");
    EXPECT_EQ(label.PreferredSize(400.0f).x, 350.0f);  // no line begins with a full stop
    // Breaking at the blank would take three lines of 2, 8 and 1; filling the first line takes
    // two.
    label.SetText("日日 日日日日日日日日日");
    EXPECT_NEAR(label.PreferredSize(400.0f).y, 120.0f, 1.0f);  // a blank is no better place than a later one
    label.SetText("日日日日日日アイウ");
    EXPECT_EQ(label.PreferredSize(400.0f).x, 300.0f);  // katakana make a word
    label.SetText("abc 한한한한한한한한");
    EXPECT_LT(label.PreferredSize(400.0f).x, 350.0f);  // Korean words have blanks between them
}

}  // namespace
}  // namespace Engine
