import { type ReactNode, useRef, useState } from 'react';
import { groupByCategory, type QuickEntry } from '@/data/quickEntries';
import { useText } from '@/texts';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { EntryGrid } from './EntryCell';

interface CategoryBrowserProps {
  readonly entries: readonly QuickEntry[];
  readonly children: (entry: QuickEntry) => ReactNode;
}

/** Returns the index of the last section that has reached the top of the list. */
function sectionAtTop(scroller: HTMLElement): number {
  const sections = [...scroller.querySelectorAll('section')];
  const top = scroller.scrollTop + 1;
  return Math.max(
    0,
    sections.findLastIndex(({ offsetTop }) => offsetTop <= top),
  );
}

/**
 * Lists all categories one below the other. A tap on a tab scrolls to its category, and scrolling
 * selects the tab of the visible one.
 */
export function CategoryBrowser({ entries, children }: CategoryBrowserProps) {
  const t = useText();
  const scroller = useRef<HTMLDivElement>(null);
  /**
   * True while the list scrolls to a tapped tab. The tabs in between must not be selected on the
   * way.
   */
  const isJumping = useRef(false);
  const [selectedIndex, setSelectedIndex] = useState(0);
  const categories = groupByCategory(entries);
  if (categories.length === 0) return null;

  const selectVisibleTab = () => {
    if (scroller.current && !isJumping.current) setSelectedIndex(sectionAtTop(scroller.current));
  };
  const endJump = () => {
    isJumping.current = false;
    selectVisibleTab();
  };
  const jumpTo = (index: string) => {
    const section = scroller.current?.querySelectorAll('section')[Number(index)];
    isJumping.current = true;
    setSelectedIndex(Number(index));
    scroller.current?.scrollTo({ top: section?.offsetTop ?? 0, behavior: 'smooth' });
  };
  const nameOf = (name: string) => name || t('home_categoryOther');
  return (
    <div className="mt-4 flex min-h-0 flex-1 flex-col">
      <TabRow
        size="small"
        tabs={categories.map(({ name }, index) => ({ value: String(index), label: nameOf(name) }))}
        value={String(selectedIndex)}
        onChange={jumpTo}
      />
      <div
        ref={scroller}
        onScroll={selectVisibleTab}
        onScrollEnd={endJump}
        onPointerDown={endJump}
        className="page-scroller relative min-h-0 flex-1 overflow-y-auto overscroll-contain px-4"
      >
        {categories.map(({ id, name, entries: categoryEntries }) => (
          <section key={id} className="pt-6 last:min-h-full">
            <h2 className="mb-3 font-semibold text-14">{nameOf(name)}</h2>
            <EntryGrid entries={categoryEntries}>{children}</EntryGrid>
          </section>
        ))}
      </div>
    </div>
  );
}
