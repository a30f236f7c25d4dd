import { Activity, type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { renderInOwnTask } from '../frames/renderInOwnTask';
import { TabPager } from './TabPager';
import { useTabs } from './Tabs';

interface TabPagesProps<Value extends string> {
  children: (tab: Value) => ReactNode;
}

/**
 * One page for each tab of the surrounding `Tabs`. The user can also swipe between them. A page is
 * rendered when it first becomes visible. While it is hidden, it keeps its state, but its effects
 * are paused.
 *
 * In a column of fixed height, the pages fill the remaining space and scroll themselves. On a page
 * that scrolls as a whole, they are as high as the selected one.
 */
export function TabPages<Value extends string>({ children: page }: TabPagesProps<Value>) {
  const { tabId, tabs, index: chosen, onChange, position } = useTabs();
  const [pager] = useState(() => new TabPager());
  const [{ from, index }, setTurn] = useState({ from: chosen, index: chosen });
  /** Index of the first of two pages, while the user holds the row between them. Otherwise null. */
  const [held, setHeld] = useState<number | null>(null);

  useEffect(() => {
    if (chosen === index) return;
    // Lets the tab bar respond to the tap before the page is rendered.
    return renderInOwnTask(() => setTurn({ from: index, index: chosen }));
  }, [chosen, index]);

  useLayoutEffect(() => {
    if (from === index) return pager.stand(index);
    const slides = pager.turn(from, index);
    let stopWaiting = () => {};
    const finish = () => {
      stopWaiting = renderInOwnTask(() => setTurn({ from: index, index }));
    };
    if (slides[0]) slides[0].onfinish = finish;
    else finish();
    return () => {
      stopWaiting();
      for (const slide of slides) slide.cancel();
    };
  }, [pager, from, index]);

  const follow = () => {
    if (!pager.keepUserScroll(index)) return;
    const at = pager.position;
    position.setState(at, true);
    const before = Number.isInteger(at) ? null : Math.floor(at);
    if (before !== held) setHeld(before);
    if (before === null) {
      const tab = tabs[at];
      if (!tab || at === index) return;
      setTurn({ from: index, index: at });
      onChange(tab.value);
    } else if (before !== held) {
      for (const place of [before, before + 1]) if (place !== index) pager.lineUp(place);
    }
  };

  const isSeen = (place: number) =>
    place === index || place === from || (held !== null && (place === held || place === held + 1));
  return (
    <div
      ref={pager.attach}
      onTouchMove={pager.feelHand}
      onTouchEnd={() => Number.isInteger(pager.position) || pager.feelHand()}
      onWheel={pager.feelHand}
      onScroll={follow}
      className="tab-pages"
    >
      {tabs.map(({ value }, place) => (
        <div
          key={value}
          role="tabpanel"
          aria-labelledby={tabId(place)}
          // Ignores taps on a page that is sliding away. With `inert` instead, the browser would
          // recalculate the styles of the whole page.
          onClickCapture={(event) => place !== index && event.stopPropagation()}
          className="tab-page"
        >
          <div className="size-full">
            <TabPage isSeen={isSeen(place)} page={page} tab={value as Value} />
          </div>
        </div>
      ))}
    </div>
  );
}

interface TabPageProps<Value> {
  isSeen: boolean;
  page: (tab: Value) => ReactNode;
  tab: Value;
}

/** Separate component, so that switching tabs doesn't re-render the pages. */
function TabPage<Value>({ isSeen, page, tab }: TabPageProps<Value>) {
  const [isMade, setMade] = useState(isSeen);
  useEffect(() => {
    if (isSeen && !isMade) return renderInOwnTask(() => setMade(true));
  }, [isSeen, isMade]);
  return isMade && <Activity mode={isSeen ? 'visible' : 'hidden'}>{page(tab)}</Activity>;
}
