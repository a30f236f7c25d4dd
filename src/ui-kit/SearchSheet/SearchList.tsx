import { Check } from 'lucide-react';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ChoiceButton } from '../ChoiceButton/ChoiceButton';
import { EmptyState } from '../EmptyState/EmptyState';
import { Icon } from '../Icon';
import { SearchField } from '../SearchField/SearchField';
import { findVerticalScroller } from '../scrolling/findVerticalScroller';
import type { ListHandle } from '../VirtualList/useListHandle';
import { VirtualList } from '../VirtualList/VirtualList';

const ROW_HEIGHT = 44;

export interface SearchItem {
  readonly code: string;
  /**
   * Unique key. Needed if several items have the same `code`, such as countries with the same dial
   * code.
   */
  readonly key?: string;
  readonly label: string;
  /** Displayed before the label, such as a flag or a coin's icon. */
  readonly leading?: ReactNode;
  /** Displayed at the end of the row, such as a dial code. The search also covers it. */
  readonly detail?: string;
  /** Not displayed, but covered by the search. */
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
  const matchingItems = items.filter(({ code, label, detail = '', keywords = '' }) =>
    [code, label, detail, keywords].some(matches),
  );

  const showSelected = useEffectEvent(() => {
    const index = items.findIndex(({ code }) => code === selected);
    const height = findVerticalScroller(top.current)?.clientHeight ?? 0;
    const rowsAbove = Math.floor(height / ROW_HEIGHT / 2);
    if (index > rowsAbove) list.current?.scrollToItem(index - rowsAbove);
  });
  useEffect(() => showSelected(), []);

  return (
    <>
      <div ref={top} className="sticky top-0 z-1 bg-surface pb-2">
        <SearchField value={query} onChange={setQuery} />
      </div>
      {matchingItems.length === 0 && <EmptyState compact />}
      <VirtualList
        ref={list}
        items={matchingItems}
        idOf={({ code, key }) => key ?? code}
        rowHeight={ROW_HEIGHT}
        renderItem={(item) => {
          const isSelected = item.code === selected;
          return (
            <ChoiceButton
              selected={isSelected}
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
            </ChoiceButton>
          );
        }}
      />
    </>
  );
}

/** Ignores case and accents, because users don't type them to search. */
const toPlainText = (text: string) =>
  text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();

/**
 * Returns a function that checks whether a text contains the query. An empty query matches every
 * text.
 */
function textMatcher(query: string): (text: string) => boolean {
  const plainQuery = toPlainText(query);
  return (text) => !plainQuery || toPlainText(text).includes(plainQuery);
}
