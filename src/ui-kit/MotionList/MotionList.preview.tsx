/*
 * Previews `MotionList` as rows dragged by a handle and as a grid dragged from anywhere. Both keep
 * their coins in the state of `useCoins`, whose functions set a new array; the list then animates
 * the difference. A coin's name is also its id, which ties a row to its earlier place.
 */
import { X } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../Button/Button';
import { IconButton } from '../IconButton/IconButton';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { DragHandle } from './DragHandle';
import { MotionList } from './MotionList';

const coins = ['BTC', 'ETH', 'SOL', 'XRP', 'DOGE', 'ADA', 'DOT'];
const idOf = (item: string) => item;

function useCoins() {
  const [items, setItems] = useState(coins);
  const without = (coin: string) => items.filter((other) => other !== coin);
  return {
    items,
    remove: (coin: string) => setItems(without(coin)),
    // With 7 coins and a clock ending in 42, the new one is N742. The changing digits make it
    // unlikely that a name, and so an id, repeats.
    add: () => setItems([`N${items.length}${Date.now() % 100}`, ...items]),
    shuffle: () => setItems(items.toSorted(() => Math.random() - 0.5)),
    // `to` counts without the moved coin, so it is taken out first. Moving BTC from 0 to 2 leaves
    // ETH, SOL, XRP and so on, and inserting at 2 gives ETH, SOL, BTC, XRP.
    move: (from: number, to: number) => {
      const coin = items[from];
      if (coin) setItems(without(coin).toSpliced(to, 0, coin));
    },
  };
}

function Rows() {
  const { items, remove, add, shuffle, move } = useCoins();
  return (
    <>
      <div className="mb-2 flex gap-2">
        <Button size="small" label="Add" onClick={add} />
        <Button size="small" label="Shuffle" onClick={shuffle} />
      </div>
      <MotionList
        items={items}
        idOf={idOf}
        onMove={move}
        grip="handle"
        className="-mx-4"
        renderItem={(coin) => (
          <ListRow
            title={coin}
            action={
              <>
                <IconButton icon={X} label="Remove" onClick={() => remove(coin)} />
                <DragHandle name={coin} />
              </>
            }
          />
        )}
      />
    </>
  );
}

/**
 * The locked item is added only for display and comes last, so the indexes passed to `move` also
 * fit the state. A tap still removes a coin, as a drag starts only after 4 pixels of movement.
 */
function Grid() {
  const { items, remove, move } = useCoins();
  return (
    <MotionList
      items={[...items, '固定']}
      idOf={idOf}
      onMove={move}
      grip="press"
      isLocked={(coin) => coin === '固定'}
      className="grid grid-cols-4 gap-3"
      renderItem={(coin) => (
        <button
          type="button"
          className="h-12 w-full rounded-lg border"
          onClick={() => remove(coin)}
        >
          {coin}
        </button>
      )}
    />
  );
}

const preview: Preview = { 'dragged by a handle': Rows, 'a grid, dragged anywhere': Grid };

export default preview;
