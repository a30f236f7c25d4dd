import { Tabs } from '@base-ui/react/tabs';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { afterLayout } from '../frames/afterLayout';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';
import { TabMarks } from './TabMarks';
import { type Tab, useTabs } from './Tabs';

const SIZES = { medium: 'text-16', small: 'text-14', mini: 'text-12' };

interface TabBarProps {
  /**
   * `underline` for the parts of a page, `text` for its title row: the chosen label is larger;
   * `pill` for one of several lists, `segmented` for two or three looks of one thing.
   */
  kind?: 'underline' | 'text' | 'pill' | 'segmented';
  size?: keyof typeof SIZES;
  /** Up to three tabs share the width; of more, each has a third and the bar scrolls. */
  fill?: boolean;
  /** Stays at the end while the tabs scroll under it. */
  trailing?: ReactNode;
  /** For the space at its sides, where 16 isn't right. */
  className?: string;
}

/** The tabs of the `Tabs` around it. Highlight and labels follow the finger that swipes the pages. */
export function TabBar({
  kind = 'underline',
  size = 'medium',
  fill = kind === 'segmented',
  trailing,
  className = kind === 'segmented' ? 'mx-4' : 'px-4',
}: TabBarProps) {
  const { tabId, tabs, index, position } = useTabs();
  const list = useRef<HTMLDivElement>(null);
  const marks = useRef<TabMarks>(null);

  useLayoutEffect(() => {
    if (list.current) marks.current ??= new TabMarks(list.current);
    marks.current?.show(position.getState());
  });
  useLayoutEffect(() => position.subscribe((at) => marks.current?.show(at)), [position]);
  const values = tabs.map(({ value }) => value).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: other tabs have other places
  useLayoutEffect(
    () => marks.current?.watch(() => marks.current?.show(position.getState(), false)),
    [position, values],
  );
  useLayoutEffect(() => {
    const bar = list.current;
    const tab = bar?.querySelectorAll('[role=tab]')[index];
    if (bar && tab) return afterLayout(tab, () => keepInView(bar, tab));
  }, [index]);

  const share = fill ? { flexGrow: 1, minWidth: `${100 / Math.min(tabs.length, 3)}%` } : undefined;
  return (
    <div className="flex min-w-0 items-center">
      <Tabs.List
        ref={list}
        data-kind={kind}
        className={`tab-bar ${trailing ? 'fading-end' : ''} ${SIZES[size]} ${fill ? '[--tab-gap:0px] [&>.tab]:px-1.5' : ''} ${className}`}
      >
        {tabs.map((tab, place) => (
          <Tabs.Tab
            key={tab.value}
            value={tab.value}
            id={tabId(place)}
            style={share}
            className="tab"
          >
            <span className="tab-label">{tab.label}</span>
            <Badge badge={tab.badge} />
          </Tabs.Tab>
        ))}
        {kind !== 'text' && <span aria-hidden className="tab-highlight" />}
      </Tabs.List>
      {trailing}
    </div>
  );
}

function Badge({ badge }: Pick<Tab, 'badge'>) {
  if (badge !== true) return badge;
  return <span className="mb-2 size-1.5 shrink-0 rounded-full bg-danger" />;
}

/** So much of the neighbour shows that one sees there are more. */
const MARGIN = 20;

/** Scrolls a tab bar, and nothing else, until the tab is in view with some room beside it. */
function keepInView(bar: Element, tab: Element) {
  const box = bar.getBoundingClientRect();
  const { left, right } = tab.getBoundingClientRect();
  const before = left - MARGIN - box.left;
  const after = right + MARGIN - box.right;
  const distance = before < 0 ? before : Math.max(after, 0);
  if (distance === 0) return;
  bar.scrollBy({ left: distance, behavior: prefersReducedMotion() ? 'instant' : 'smooth' });
}
