import { Activity, type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { drawSoon } from '../frames/drawSoon';
import { Pager } from './Pager';
import { useTabs } from './Tabs';

interface TabPagesProps<Value extends string> {
  children: (tab: Value) => ReactNode;
}

/**
 * One page for each tab of the `Tabs` around it, changed by a swipe too. A page is made when it is
 * first seen, and stays as it was left while its effects rest.
 *
 * In a column of fixed height the pages fill what is left and scroll by themselves; in a screen that
 * scrolls they are as high as the chosen one.
 */
export function TabPages<Value extends string>({ children: page }: TabPagesProps<Value>) {
  const { tabId, tabs, index: chosen, onChange, position } = useTabs();
  const [pager] = useState(() => new Pager());
  const [{ from, index }, setTurn] = useState({ from: chosen, index: chosen });
  /** The first of the two pages between which a finger holds the row. */
  const [held, setHeld] = useState<number | null>(null);

  useEffect(() => {
    if (chosen === index) return;
    // The tap is answered first.
    return drawSoon(() => setTurn({ from: index, index: chosen }));
  }, [chosen, index]);

  useLayoutEffect(() => {
    if (from === index) return pager.stand(index);
    const slides = pager.turn(from, index);
    let stopWaiting = () => {};
    const finish = () => {
      stopWaiting = drawSoon(() => setTurn({ from: index, index }));
    };
    if (slides[0]) slides[0].onfinish = finish;
    else finish();
    return () => {
      stopWaiting();
      for (const slide of slides) slide.cancel();
    };
  }, [pager, from, index]);

  const follow = () => {
    if (!pager.isTurnedByHand(index)) return;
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
          // A page that slides away takes no more taps. Closing it off would style all of it anew.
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

/** Makes its page here, so that a turn draws none of them again. */
function TabPage<Value>({ isSeen, page, tab }: TabPageProps<Value>) {
  const [isMade, setMade] = useState(isSeen);
  useEffect(() => {
    if (isSeen && !isMade) return drawSoon(() => setMade(true));
  }, [isSeen, isMade]);
  return isMade && <Activity mode={isSeen ? 'visible' : 'hidden'}>{page(tab)}</Activity>;
}
