/*
 * Stores a stack in an array, with the item count as the border: slots below it are filled, slots
 * from it upward hold the empty value. Push and Pop move that border, and the enumerator reads the
 * same array live, without a copy.
 */
using System.Collections;

namespace Beaconry.Core;

/// <summary>A stack that walks from the bottom up and keeps no reference to what has left it.</summary>
public sealed class FastStack<T>(int capacity = 4) : IEnumerable<T>
{
    /// <summary>
    /// At least one slot, since doubling a length of 0 would never make room.
    /// </summary>
    T[] _buffer = new T[Math.Max(1, capacity)];
    int _numberOfItems;

    public int Count => _numberOfItems;

    public bool Contains(T item) => Array.IndexOf(_buffer, item, 0, _numberOfItems) >= 0;

    public void Push(T item)
    {
        // A full array doubles: with 4 slots, the fifth push makes it 8.
        if (_numberOfItems == _buffer.Length)
            Array.Resize(ref _buffer, _buffer.Length * 2);
        _buffer[_numberOfItems++] = item;
    }

    /// <summary>The item on top, or the type's empty value.</summary>
    public T? Pop()
    {
        if (_numberOfItems == 0)
            return default;
        T item = _buffer[--_numberOfItems];
        _buffer[_numberOfItems] = default!;
        return item;
    }

    public FastStackEnumator GetEnumerator() => new(this);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct FastStackEnumator(FastStack<T> stack) : IEnumerator<T>
    {
        int index;

        public T Current { get; private set; } = default!;
        readonly object? IEnumerator.Current => Current;

        public bool MoveNext()
        {
            if (index < stack._numberOfItems)
            {
                Current = stack._buffer[index++];
                return true;
            }
            Reset();
            // One past the count, so that a further call still returns false: after 3 items the
            // index is 4.
            index = stack._numberOfItems + 1;
            return false;
        }

        public void Reset()
        {
            index = 0;
            Current = default!;
        }

        public readonly void Dispose() { }
    }
}
