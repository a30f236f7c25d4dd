import { Tabs } from '@base-ui/react/tabs';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { afterLayout } from '../frames/afterLayout';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';
import { TabHighlight } from './TabHighlight';
import { type Tab, useTabs } from './Tabs';

const SIZES = { medium: 'text-16', small: 'text-14', mini: 'text-12' };

interface TabBarProps {
  /**
   * Style of the bar:
   * - `underline`: for the parts of a page
   * - `text`: for a page's title row; the selected label is larger
   * - `pill`: to select one of several lists
   * - `segmented`: to select one of two or three views of the same data
   */
  kind?: 'underline' | 'text' | 'pill' | 'segmented';
  size?: keyof typeof SIZES;
  /**
   * Whether the tabs fill the width. Up to three tabs share it. If there are more, each takes a
   * third, and the bar scrolls.
   */
  fill?: boolean;
  /** Displayed at the end. Stays in place while the tabs scroll. */
  trailing?: ReactNode;
  /** Sets the space at the sides. Replaces the default of 16 pixels. */
  className?: string;
}

/**
 * Tab bar of the surrounding `Tabs`. While the user swipes between the pages, the highlight and the
 * labels follow the finger.
 */
export function TabBar({
  kind = 'underline',
  size = 'medium',
  fill = kind === 'segmented',
  trailing,
  className = kind === 'segmented' ? 'mx-4' : 'px-4',
}: TabBarProps) {
  const { tabId, tabs, index, position } = useTabs();
  const list = useRef<HTMLDivElement>(null);
  const highlight = useRef<TabHighlight>(null);

  useLayoutEffect(() => {
    if (list.current) highlight.current ??= new TabHighlight(list.current);
    highlight.current?.show(position.getState());
  });
  useLayoutEffect(
    () => position.subscribe((newPosition) => highlight.current?.show(newPosition)),
    [position],
  );
  const values = tabs.map(({ value }) => value).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: measures again when the tabs change
  useLayoutEffect(
    () =>
      highlight.current?.watch(() =>
        highlight.current?.show(position.getState(), { glides: false }),
      ),
    [position, values],
  );
  useLayoutEffect(() => {
    const bar = list.current;
    const tab = bar?.querySelectorAll('[role=tab]')[index];
    if (bar && tab) return afterLayout(tab, () => scrollTabIntoView(bar, tab));
  }, [index]);

  const tabStyle = fill
    ? { flexGrow: 1, minWidth: `${100 / Math.min(tabs.length, 3)}%` }
    : undefined;
  return (
    <div className="flex min-w-0 items-center">
      <Tabs.List
        ref={list}
        data-kind={kind}
        className={`tab-bar ${trailing ? 'fading-end' : ''} ${SIZES[size]} ${fill ? '[--tab-gap:0px] [&>.tab]:px-1.5' : ''} ${className}`}
      >
        {tabs.map((tab, tabIndex) => (
          <Tabs.Tab
            key={tab.value}
            value={tab.value}
            id={tabId(tabIndex)}
            style={tabStyle}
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

/** Visible width of the next tab in pixels, so that the user sees that there are more. */
const MARGIN = 20;

/**
 * Scrolls the tab bar until the tab and a part of its neighbour are visible. `scrollIntoView` would
 * also scroll the page.
 */
function scrollTabIntoView(bar: Element, tab: Element) {
  const box = bar.getBoundingClientRect();
  const { left, right } = tab.getBoundingClientRect();
  const before = left - MARGIN - box.left;
  const after = right + MARGIN - box.right;
  const distance = before < 0 ? before : Math.max(after, 0);
  if (distance === 0) return;
  bar.scrollBy({ left: distance, behavior: prefersReducedMotion() ? 'instant' : 'smooth' });
}
