#pragma once

#include "Engine/Platform/Exception.h"

#include <utility>

namespace QARVO::Components::Utilities {

/// What an element of a DoubleLinkedList keeps for it. So an element is in one list at a time.
template <class T>
struct ILink {
    virtual ~ILink() = default;
    virtual T* Next() const = 0;
    virtual void SetNext(T* next) = 0;
    virtual T* Previous() const = 0;
    virtual void SetPrevious(T* previous) = 0;
};

template <class T>
class DoubleLinkedList;

/// Stands before the first element until the first `MoveNext`.
template <class T>
class DoubleLinkedListEnumerator {
public:
    explicit DoubleLinkedListEnumerator(const DoubleLinkedList<T>& list) : _list(list) {}

    void Reset() {
        _currentElement = _list.PeekFirst();
        _isReset = true;
    }
    bool MoveNext() {
        if (!std::exchange(_isReset, false) && _currentElement)
            _currentElement = _currentElement->Next();
        return _currentElement;
    }
    T* Current() const { return _currentElement; }

private:
    bool _isReset = true;
    T* _currentElement = nullptr;
    const DoubleLinkedList<T>& _list;
};

/// A list through its elements, which belong to others: adding, removing and walking allocate nothing.
/// Nothing uses it yet.
///
/// It knows an element only by its links: take out of a list only what is in it.
template <class T>
class DoubleLinkedList {
public:
    DoubleLinkedList() = default;
    DoubleLinkedList(const DoubleLinkedList&) = delete;

    int Count() const { return _count; }
    T* PeekFirst() const { return _firstLink; }
    T* PeekLast() const { return _lastLink; }

    void AddFirst(T* link) {
        CheckFree(link);
        link->SetNext(_firstLink);
        if (_firstLink)
            _firstLink->SetPrevious(link);
        else
            _lastLink = link;
        _firstLink = link;
        ++_count;
    }
    void AddLast(T* link) {
        CheckFree(link);
        link->SetPrevious(_lastLink);
        if (_lastLink)
            _lastLink->SetNext(link);
        else
            _firstLink = link;
        _lastLink = link;
        ++_count;
    }

    /// Moves all elements of the other list in front of this one's first.
    void Append(DoubleLinkedList* listToAppend) {
        if (!listToAppend || listToAppend == this)
            throw Engine::InvalidOperationException("Cannot Append() with this list.");
        while (listToAppend->_lastLink)
            AddFirst(listToAppend->RemoveLast());
    }

    bool Contains(const T* link) const {
        if (!link || IsFree(*link))
            return false;
        const T* each = _firstLink;
        while (each && each != link)
            each = each->Next();
        return each;
    }

    void Remove(T* link) {
        if (!link || IsFree(*link))
            throw Engine::InvalidOperationException("Cannot Remove() with this link.");
        T* const next = link->Next();
        T* const previous = link->Previous();
        if (link == _firstLink)
            _firstLink = next;
        if (link == _lastLink)
            _lastLink = previous;
        if (next)
            next->SetPrevious(previous);
        if (previous)
            previous->SetNext(next);
        link->SetNext(nullptr);
        link->SetPrevious(nullptr);
        --_count;
    }
    T* RemoveFirst() { return Taken(_firstLink); }
    T* RemoveLast() { return Taken(_lastLink); }

    /// The list has one enumerator: a second walk ends the first.
    DoubleLinkedListEnumerator<T>& GetEnumerator() {
        _doubleLinkedListEnumerator.Reset();
        return _doubleLinkedListEnumerator;
    }

private:
    void CheckFree(const T* link) const {
        if (!link || !IsFree(*link))
            throw Engine::InvalidOperationException("Cannot Add() with this link.");
    }
    bool IsFree(const T& link) const { return !link.Next() && !link.Previous() && &link != _firstLink; }
    T* Taken(T* link) {
        Remove(link);
        return link;
    }

    DoubleLinkedListEnumerator<T> _doubleLinkedListEnumerator{*this};
    T* _firstLink = nullptr;
    T* _lastLink = nullptr;
    int _count = 0;
};

}  // namespace QARVO::Components::Utilities
