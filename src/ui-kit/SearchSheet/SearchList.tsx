import { Check } from 'lucide-react';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Choice } from '../Choice/Choice';
import { EmptyState } from '../EmptyState/EmptyState';
import { Icon } from '../Icon';
import { SearchField } from '../SearchField/SearchField';
import { verticalScroller } from '../scrolling/verticalScroller';
import type { ListHandle } from '../VirtualList/useListHandle';
import { VirtualList } from '../VirtualList/VirtualList';

const ROW_HEIGHT = 44;

export interface SearchItem {
  readonly code: string;
  /** Tells those apart that share a code, such as countries with one dial code. */
  readonly key?: string;
  readonly label: string;
  /** Before the label: a flag, a coin. */
  readonly leading?: ReactNode;
  /** At the end, and found too: a dial code. */
  readonly detail?: string;
  /** Not shown, and found all the same. */
  readonly keywords?: string;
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
  const [query, setQuery] = useState('');
  const top = useRef<HTMLDivElement>(null);
  const list = useRef<ListHandle>(null);
  const matches = textMatcher(query);
  const found = items.filter(({ code, label, detail = '', keywords = '' }) =>
    [code, label, detail, keywords].some(matches),
  );

  const showSelected = useEffectEvent(() => {
    const index = items.findIndex(({ code }) => code === selected);
    const height = verticalScroller(top.current)?.clientHeight ?? 0;
    const rowsAbove = Math.floor(height / ROW_HEIGHT / 2);
    if (index > rowsAbove) list.current?.scrollToItem(index - rowsAbove);
  });
  useEffect(() => showSelected(), []);

  return (
    <>
      <div ref={top} className="sticky top-0 z-1 bg-surface pb-2">
        <SearchField value={query} onChange={setQuery} />
      </div>
      {found.length === 0 && <EmptyState compact />}
      <VirtualList
        ref={list}
        items={found}
        idOf={({ code, key }) => key ?? code}
        rowHeight={ROW_HEIGHT}
        renderItem={(item) => {
          const isSelected = item.code === selected;
          return (
            <Choice
              chosen={isSelected}
              onClick={() => onSelect(item)}
              className="flex min-h-11 w-full items-center gap-2 rounded-[10px] px-3 py-2 text-start text-14 text-primary"
            >
              {item.leading}
              <span className="wrap-anywhere min-w-0 flex-1">{item.label}</span>
              {item.detail && (
                <span dir="ltr" className="text-secondary tabular-nums">
                  {item.detail}
                </span>
              )}
              {isSelected && <Icon icon={Check} size={18} />}
            </Choice>
          );
        }}
      />
    </>
  );
}

/** Case and accents don't count: nobody types them to find something. */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();

/** Tells which texts contain the query. */
function textMatcher(query: string): (text: string) => boolean {
  const wanted = plain(query);
  return (text) => !wanted || plain(text).includes(wanted);
}
