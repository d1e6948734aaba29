/*
 * Checks small tools that other code leans on: a linked list, two dictionaries, questions to
 * lists, work on another thread and an attribute for designers. Much of it is about misuse, where
 * the tool has to refuse with a certain exception and keep its contents intact. The tests share
 * nothing and can run in any order.
 */
#include "Engine/DataObject.h"
#include "Foundation/Authoring/DesignerMarkers.h"
#include "Foundation/Collections/ClassWrapper.h"
#include "Foundation/Collections/Dictionaries.h"
#include "Foundation/Collections/DoubleLinkedList.h"
#include "Foundation/Collections/IListExtensions.h"
#include "Foundation/Threads/AsyncWrapper.h"

#include <gtest/gtest.h>

namespace QARVO::Components::Utilities {
namespace {

// The links live in the element itself, so a wagon can be in one list at a time and must outlive
// the list that points to it.
struct Wagon final : ILink<Wagon> {
    explicit Wagon(char letter) : name(letter) {}
    Wagon* Next() const override { return next; }
    void SetNext(Wagon* link) override { next = link; }
    Wagon* Previous() const override { return previous; }
    void SetPrevious(Wagon* link) override { previous = link; }

    char name;
    Wagon *next = nullptr, *previous = nullptr;
};
std::string Names(DoubleLinkedList<Wagon>& train) {
    std::string names;
    // GetEnumerator hands out a reference, and each call has to start again from the front, since
    // the tests walk the same train more than once.
    for (auto& each = train.GetEnumerator(); each.MoveNext();)
        names += each.Current()->name;
    return names;
}

TEST(ALinkedList, LinksItsElementsInOrder) {
    Wagon a('a'), b('b'), x('x'), y('y');
    DoubleLinkedList<Wagon> train, other;
    EXPECT_EQ(Names(train), "");
    EXPECT_THROW(train.RemoveFirst(), Engine::InvalidOperationException);
    train.AddLast(&b);
    EXPECT_THROW(train.AddLast(&b), Engine::InvalidOperationException) << "it would follow itself for ever";
    // The wagon x is in no list yet, so there is nothing to unlink.
    EXPECT_THROW(train.Remove(&x), Engine::InvalidOperationException);
    train.AddFirst(&a);
    other.AddLast(&x);
    other.AddLast(&y);
    // The wagon a already rides in train. Linking it here too would overwrite the links that train
    // depends on.
    EXPECT_THROW(other.AddLast(&a), Engine::InvalidOperationException);
    EXPECT_THROW(train.Append(&train), Engine::InvalidOperationException);

    // Puts the other list's elements in front of its own, in their order, and leaves the other one
    // empty: "xy" and "ab" become "xyab".
    train.Append(&other);

    EXPECT_EQ(Names(train), "xyab");
    EXPECT_EQ(other.Count(), 0);
    train.Remove(&y);
    EXPECT_FALSE(train.Contains(&y));
    EXPECT_EQ(train.RemoveLast(), &b);
    EXPECT_EQ(Names(train), "xa");
    EXPECT_EQ(train.Count(), 2);
}

// The view shares the map and doesn't copy it, so a value set afterwards is seen through it.
TEST(AReadOnlyDictionary, ShowsLaterChangesAndAllowsNone) {
    const auto scores = std::make_shared<Engine::OrderedMap<std::string, int>>();
    ReadOnlyDictionary<std::string, int> view(scores);
    scores->Set("Torvin", 3);
    EXPECT_EQ(view["Torvin"], 3);
    EXPECT_THROW(view.Set("Torvin", 4), Engine::NotSupportedException);
}

TEST(ASerializableDictionary, RefusesKeysWithoutValues) {
    struct Stored : SerializableDictionary<int, int> {
        using SerializableDictionary::_keys, SerializableDictionary::_values;
    } stored;
    stored.Set(7, 1);
    stored.Set(5, 2);
    stored.OnBeforeSerialize();
    stored.Clear();
    stored.OnAfterDeserialize();
    // The order of insertion is kept: 7 comes first, though 5 is smaller.
    EXPECT_EQ(stored.begin()->first, 7);
    // The lists still hold both pairs after being read, so one more key makes 3 keys against 2
    // values.
    stored._keys.push_back(9);
    try {
        stored.OnAfterDeserialize();
        // FAIL records the failure and returns from the test. It throws nothing, so the catch
        // below cannot swallow it.
        FAIL();
    } catch (const Engine::Exception& failure) {
        EXPECT_TRUE(failure.Message().starts_with("There are 3 keys and 2 values after deserialization."));
    }
}

TEST(QuestionsToLists, NameTheMissingArgument) {
    const std::vector<int> numbers{3, 4, 5}, none;
    const std::vector<int>* const missing = nullptr;
    const auto isOdd = [](int n) { return n % 2 == 1; };
    EXPECT_TRUE(IListExtensions::All(&none, isOdd));
    EXPECT_EQ(IListExtensions::CountElements(&numbers, isOdd), 2);
    // Looks for the element whose selected value is 8, and 4 * 2 is 8. The element itself is
    // returned, not the value.
    EXPECT_EQ(IListExtensions::FindOrDefault(&numbers, 8, [](int n) { return n * 2; }), 4);
    // A missing list is answered with the default, while a missing selector, as below, is an error
    // that names its argument.
    EXPECT_EQ(IListExtensions::FirstOrDefault(missing), 0);
    EXPECT_EQ(IListExtensions::Sum(&numbers, [](int n) { return static_cast<float>(n) * 0.5f; }), 6.0f);
    try {
        IListExtensions::Sum(&numbers, std::function<int(int)>());
        FAIL();
    } catch (const Engine::ArgumentException& failure) {
        EXPECT_EQ(failure.Argument(), "selector");
        EXPECT_EQ(failure.Message(), "supplied selector is null");
    }
}

TEST(AnAsyncWrapper, HandsTheFailureOfItsWorkerBack) {
    std::thread::id worker;
    int result = 0;
    AsyncWrapper<int, int> divide([&](int a, int b) {
        // Both variables are written on the worker's thread without a lock. The test reads them
        // only after EndInvoke, which has to wait for the worker.
        worker = std::this_thread::get_id();
        result = b != 0 ? a / b : throw std::domain_error("by nothing");
    });
    divide.BeginInvoke(1, 0, {});
    EXPECT_THROW(divide.EndInvoke(), std::domain_error);
    EXPECT_TRUE(worker != std::this_thread::get_id());
    divide.BeginInvoke(6, 3, {});
    EXPECT_NO_THROW(divide.EndInvoke()) << "the old error is forgotten";
    EXPECT_EQ(result, 2);
}

TEST(ACollectionsPopup, TakesAFolderOrWhetherNoneIsOffered) {
    using Popup = EngineCollections::EngineCollectionPopupAttribute;
    const auto& type = Engine::Types::Of<Engine::DataObject>();
    // The literal "Menu" is a const char*, which C++ would rather turn into a bool than into a
    // std::string. The folder must win here all the same.
    const Popup ofFolder(type, "Sounds", "Menu"), withNone(type, "Sounds", true);
    EXPECT_EQ(ofFolder.Parentfolder(), "Menu");
    EXPECT_FALSE(ofFolder.IncludeNullAsset());
    EXPECT_EQ(withNone.Parentfolder(), "");
    EXPECT_TRUE(withNone.IncludeNullAsset());
}

}  // namespace
}  // namespace QARVO::Components::Utilities
