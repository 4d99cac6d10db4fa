#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/widget/Control.h"

namespace engine {

// Layout files are XML: an element is a node of that class, its attributes are its properties.
//
//     <CharacterInfo size="640 600" anchor="0.5 0.5">
//       <Button member="_back" tap="onBack" normal="dark.png" pos="50% 50%" size="672 1192"/>
//       <Label member="_title" pos="50% top-44" font="Helvetica-Bold" fontSize="30"/>
//       <Sprite name="wave" frame="wave.png" opacity="0"/>
//       <Use layout="RankBar" tag="101" pos="20 300"/>
//       <Timeline name="menuAni" auto="yes" loop="no">
//         <Track node="_title" property="pos" keys="0: 50% top+60; 0.3: 50% top-44"/>
//         <Call at="0.3" handler="onInAniComplete"/>
//       </Timeline>
//     </CharacterInfo>
//
// Classes and their own attributes (LayoutProperties.cpp is the list in full):
//     every node   pos size anchor scale rotation visible opacity passOpacity color tag z, member, name;
//                  priority: with which the buttons inside take touches, those that files taken in bring too;
//                  glow="yes": its own picture adds light to what lies behind it, such as fire
//     Node Layer ColorLayer, and every class of the game
//     Clip         shows its children only inside its size: <Clip size="300 200">
//     Sprite       frame flip; fit="84 84": as large as fits there, whatever picture it comes to show
//     NineSlice    frame
//     Label        text or key, font fontSize width height align verticalAlign;
//                  shadow="yes": a dark one behind it
//     Digits       text
//     Button       pictures: normal down disabled selected; title: text or key, font fontSize textColor;
//                  zoom enabled; caption="36": so far below it is touched too;
//                  handlers: tap (lifted inside), press (touch down), leave (drag exit)
//     Particles    frame rate life area velocity emitting burst spread pull grow trail, see Particles.h:
//                  <Particles frame="spark.png" burst="26" spread="220" pull="0 -420" grow="0.9 0.3"
//                  glow="yes"/>
// A coordinate is points from the lower left, a share of the parent ("50%", "50%-20"), or "top-N", "right-N".
// `name` marks a node that only timelines address, `key` is a text that the game looks up.
//
// `Use` is that file's root with the attributes given here on top. `like="ShipUnit"` takes the attributes and
// the content of another file into an element of this class. In both, "${hull}" in the content stands for the
// element's attribute `hull`, which then is no property of the element itself.
//
// A Timeline moves pos, scale, rotation, opacity and visible of the nodes of its file (Track without a node:
// of the node that it stands in), from key to key in seconds. One runs at a time; running another, or
// stopAllActions on its node, ends it. It shows its beginning at once and waits while its node is off stage.
// What one of them moves, the others leave as it is unless they have a key at 0 for it.
//
//     <Timeline name="hit">
//       <Track node="body" property="pos" keys="0: 0 0; 0.1: 6 0; 0.3: 0 0" ease="out"/>   (in, out or both)
//       <Show at="0.1" layout="FxBlast" pos="0 14"/>
//     </Timeline>
//     <Timeline auto="yes" loop="yes" phase="any"> … </Timeline>   begins anywhere: twelve hulls rock apart
//
// What a timeline shows joins the node that it stands in, and leaves when its own auto timeline is over.

// A class answers the layout reader with this: which of its fields and member functions go by which names in
// its layout file. Names that a class does not list are ignored.
//
//     void ContactLayer::bind(LayoutBinder& layout) {
//         layout.member("onErrNotice1", _contacts);
//         layout.handler("ErrButton1", &ContactLayer::ErrButton1);
//     }
//
// It lists what its code changes. What stays as it is, such as captions by key, is the layout's own matter.
class LayoutBinder {
public:
    // Every name that a class lists, in its order.
    static std::vector<std::string> namesOf(Node* host);

    // A node of another kind is logged and leaves the field empty.
    template <class T>
    void member(std::string_view name, Ref<T>& field) {
        if (!isAsked(name) || !node_) return;
        field = dynamic_cast<T*>(node_);
        if (!field) refuseMember();
    }
    // Buttons: the member function gets the sender and the event.
    template <class Owner>
    void handler(std::string_view name, void (Owner::*method)(Node*, int)) {
        if (!isAsked(name) || !control_) return;
        if (auto* owner = dynamic_cast<Owner*>(host_)) control_->addTarget(owner, method, event_);
    }
    // Timelines: the member function gets the node whose timeline it is.
    template <class Owner>
    void callback(std::string_view name, void (Owner::*method)(Node*)) {
        if (!isAsked(name) || !asksCallback_) return;
        if (auto* owner = dynamic_cast<Owner*>(host_)) callback_ = weakCall(owner, method);
    }

private:
    friend class LayoutBuilder;
    friend class LoadedTimelines;
    LayoutBinder(Node* host, std::string_view name) : host_(host), name_(name) {}
    bool isAsked(std::string_view name) {
        if (names_) names_->emplace_back(name);
        return name == name_;
    }
    void refuseMember() const;
    void askHost();

    Node* host_;  // the object that is being asked
    std::string_view name_, place_;
    // One of the three is asked for.
    Node* node_ = nullptr;
    Control* control_ = nullptr;
    int event_ = 0;
    bool asksCallback_ = false;
    std::function<void(Node*)> callback_;
    std::vector<std::string>* names_ = nullptr;  // collects them
};

// A field for a node of the layout. It is empty while the layout lacks the node, and may be used all the
// same: what is done to it then happens to a node that nobody sees.
template <class T>
class Member : public Ref<T> {
public:
    using Ref<T>::Ref;
    using Ref<T>::operator=;

    T* operator->() const {
        if (this->get()) return this->get();
        if (!unseen_) unseen_ = create<T>();
        return unseen_.get();
    }
    T& operator*() const { return *operator->(); }

private:
    mutable Ref<T> unseen_;
};

// The timelines of one loaded layout, kept by its root.
class Timelines : public Object {
public:
    virtual bool has(std::string_view name) const = 0;
    // From its beginning, also when it runs already; one that runs on the same root ends. An unknown name is
    // ignored.
    virtual void run(std::string_view name) = 0;
    virtual void stop() = 0;
    virtual bool isRunning() const = 0;
};

// What a game class adds to its node so that layouts can build it. The order for every node: created (its
// init() runs, nothing is bound yet), properties, member and handlers offered to the nearest host around it,
// children, onNodeLoaded; then it joins its parent. The root gets its timelines after the whole load.
class LayoutHost {
public:
    virtual ~LayoutHost() = default;
    virtual void bind(LayoutBinder&) {}
    virtual void onNodeLoaded() {}
    virtual void setAniManager(Timelines*) {}
};

// Builds nodes from layout files, which are parsed once and cached. Re-entrant: init() and onNodeLoaded()
// load other layouts. What is wrong with a file is logged with its line, and the rest of it is built.
class LayoutReader {
public:
    // Answers a new node of a class of the game, nothing for a name that it does not know or an init() that
    // answered false.
    static void setClassMaker(std::function<Ref<Node>(std::string_view className)> maker);
    // Looks up the texts that layouts name by key.
    static void setTextSource(std::function<std::string(std::string_view key)> texts);

    // The file's root, nothing when it is missing, broken or its class cannot be made; one log line says
    // which file and place. Members outside any class of the game go to the owner, if it is a host.
    static Ref<Node> read(std::string_view file, Node* owner);
    // What a timeline's `Show` does: the file joins the node and leaves by itself. It may be moved meanwhile:
    //     if (Node* blast = LayoutReader::showOnce("FxBlast.ccbi", ship)) blast->setPosition(0, 14);
    static Node* showOnce(std::string_view file, Node* inside);
    static bool exists(std::string_view file);
};

}  // namespace engine
