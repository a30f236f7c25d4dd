import { Check } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { scrollToMiddle } from '../OptionSheet/scrollToMiddle';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { SearchField } from '../SearchField/SearchField';
import { containsText } from './containsText';

export interface SearchItem {
  readonly code: string;
  readonly label: string;
}

interface SearchListProps<Item> {
  items: readonly Item[];
  selected: string | undefined;
  onSelect: (item: Item) => void;
}

export function SearchList<Item extends SearchItem>({
  items,
  selected,
  onSelect,
}: SearchListProps<Item>) {
  const t = useText();
  const [query, setQuery] = useState('');
  const found = items.filter(
    ({ code, label }) => containsText(code, query) || containsText(label, query),
  );
  return (
    <>
      <div className="sticky top-0 z-1 bg-surface pb-2">
        <SearchField value={query} onChange={setQuery} />
      </div>
      {found.length === 0 && (
        <p role="status" className="py-16 text-center text-14 text-tertiary">
          {t('trade_noData')}
        </p>
      )}
      <ul>
        {found.map((item) => {
          const isSelected = item.code === selected;
          return (
            <li
              key={item.code}
              ref={isSelected ? scrollToMiddle : null}
              // Rows out of view cost next to nothing.
              className="[contain-intrinsic-height:44px] [content-visibility:auto]"
            >
              <PressableSurface
                aria-pressed={isSelected}
                onClick={() => onSelect(item)}
                className={`flex min-h-11 w-full items-center gap-2 rounded-[10px] px-3 py-2 text-start text-14 ${isSelected ? 'bg-highlight font-medium' : ''}`}
              >
                <span className="wrap-anywhere min-w-0 flex-1">{item.label}</span>
                {isSelected && <Icon icon={Check} size={18} />}
              </PressableSurface>
            </li>
          );
        })}
      </ul>
    </>
  );
}
