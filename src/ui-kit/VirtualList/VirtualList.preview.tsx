import { useState } from 'react';
import { Button } from '../Button/Button';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { VirtualList } from './VirtualList';

const symbols = Array.from({ length: 600 }, (_, index) => `SYMBOL${index + 1}/USDT`);

function Market() {
  const [items, setItems] = useState(symbols);
  const sort = () => setItems(items.toSorted(() => Math.random() - 0.5));
  const moveTwoDown = () =>
    setItems([...items.slice(2, 7), ...items.slice(0, 2), ...items.slice(7)]);
  return (
    <>
      <div className="mb-2 flex gap-2">
        <Button size="small" label="Sort" onClick={sort} />
        <Button size="small" label="Move two rows down" onClick={moveTwoDown} />
      </div>
      <div className="-mx-4 h-130 overflow-y-auto border-y">
        <p className="px-4 py-6">Something above the list</p>
        <VirtualList
          items={items}
          idOf={String}
          rowHeight={52}
          animatesMoves
          renderItem={(symbol) => <ListRow title={symbol} value="64,250.18" onClick={() => {}} />}
        />
      </div>
    </>
  );
}

const preview: Preview = { '600 rows that change places': Market };

export default preview;
