import { type ReactNode, useRef, useState } from 'react';
import type { ListHandle } from '../VirtualList/useListHandle';
import { VirtualList } from '../VirtualList/VirtualList';
import { LetterIndexBar } from './LetterIndexBar';

/** Index entry for the header above the first letter. */
const TOP = '#';
const HEADING_HEIGHT = 22;

interface IndexedSectionListProps<Item> {
  items: readonly Item[];
  idOf: (item: Item) => string | number;
  /**
   * Returns the name whose first letter determines the section. Items with an empty name aren't
   * displayed.
   */
  nameOf: (item: Item) => string;
  renderItem: (item: Item) => ReactNode;
  rowHeight: number;
  /**
   * Shown above the first letter, and scrolls with the list. For popular or recently chosen items.
   */
  header?: ReactNode;
}

/**
 * List of coins, countries or similar items by their first letter, with an index of the letters
 * beside it.
 */
export function IndexedSectionList<Item>({
  items,
  idOf,
  nameOf,
  renderItem,
  rowHeight,
  header,
}: IndexedSectionListProps<Item>) {
  const scroller = useRef<HTMLDivElement>(null);
  const list = useRef<ListHandle>(null);
  const { letters, rows } = groupByLetter(items, nameOf);
  const [markedLetter, setMarkedLetter] = useState(TOP);
  /**
   * Whether the marked letter was chosen in the index. It then stays marked until the user scrolls,
   * as the last sections never reach the top.
   */
  const isChosenInIndex = useRef(false);
  const followScrolling = () => {
    isChosenInIndex.current = false;
  };

  const scrollToLetter = (letter: string, isDragging: boolean) => {
    const behavior = isDragging ? 'instant' : 'smooth';
    isChosenInIndex.current = true;
    setMarkedLetter(letter);
    if (letter === TOP) scroller.current?.scrollTo({ top: 0, behavior });
    else {
      const heading = rows.findIndex((row) => 'letter' in row && row.letter === letter);
      list.current?.scrollToItem(heading, behavior);
    }
  };
  const markVisibleLetter = (firstVisibleRow: number) => {
    if (isChosenInIndex.current) return;
    const heading = rows.slice(0, firstVisibleRow + 1).findLast((row) => 'letter' in row);
    setMarkedLetter(firstVisibleRow > 0 && heading && 'letter' in heading ? heading.letter : TOP);
  };

  return (
    <div className="relative h-full min-h-0 flex-1">
      {/* biome-ignore lint/a11y/noStaticElementInteractions: only detects that the user scrolls */}
      <div
        ref={scroller}
        onPointerDown={followScrolling}
        onWheel={followScrolling}
        onKeyDown={followScrolling}
        className="page-scroller h-full overflow-y-auto overscroll-contain pe-5 pb-[max(16px,var(--inset-bottom))]"
      >
        {header}
        <VirtualList
          ref={list}
          items={rows}
          idOf={(row) => ('letter' in row ? `letter ${row.letter}` : idOf(row.item))}
          rowHeight={(row) => ('letter' in row ? HEADING_HEIGHT : rowHeight)}
          onFirstVisibleChange={markVisibleLetter}
          renderItem={(row) =>
            'letter' in row ? (
              <h3 style={{ height: HEADING_HEIGHT }} className="px-4 text-14 text-tertiary">
                {row.letter}
              </h3>
            ) : (
              renderItem(row.item)
            )
          }
        />
      </div>
      <LetterIndexBar
        letters={[TOP, ...letters]}
        markedLetter={markedLetter}
        onChoose={scrollToLetter}
      />
    </div>
  );
}

type SectionRow<Item> = { readonly letter: string } | { readonly item: Item };

/**
 * Returns the rows of the list, with a heading for each letter. Items with the same letter keep
 * their order.
 */
function groupByLetter<Item>(items: readonly Item[], nameOf: (item: Item) => string) {
  const groups = new Map<string, Item[]>();
  for (const item of items) {
    const letter = [...nameOf(item).trim().toUpperCase()][0];
    if (letter === undefined) continue;
    const group = groups.get(letter);
    if (group) group.push(item);
    else groups.set(letter, [item]);
  }
  const letters = [...groups.keys()].sort();
  const rows = letters.flatMap((letter): SectionRow<Item>[] => [
    { letter },
    ...(groups.get(letter) ?? []).map((item) => ({ item })),
  ]);
  return { letters, rows };
}
