import { Tabs } from '@base-ui/react/tabs';
import { Activity, type ReactNode, useLayoutEffect, useState } from 'react';
import { Pager } from './Pager';
import { useTabs } from './tabsContext';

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
  const { tabs, index, onChange, position } = useTabs();
  const [pager] = useState(() => new Pager());
  const [turn, setTurn] = useState({ from: index, to: index });
  if (turn.to !== index) setTurn({ from: turn.to, to: index });
  /** The first of the two pages between which a finger holds the row. */
  const [held, setHeld] = useState<number | null>(null);

  const { from } = turn;
  useLayoutEffect(() => {
    if (from === index) return pager.stand(index);
    const slides = pager.turn(from, index);
    const finish = () => setTurn({ from: index, to: index });
    if (slides[0]) slides[0].onfinish = finish;
    else finish();
    return () => {
      for (const slide of slides) slide.cancel();
    };
  }, [pager, from, index]);

  const follow = () => {
    const at = pager.position;
    position.setState(at, true);
    const before = Number.isInteger(at) ? null : Math.floor(at);
    if (before !== held) setHeld(before);
    if (before === null) {
      const tab = tabs[at];
      if (tab && at !== index) onChange(tab.value);
    } else if (before !== held) {
      for (const place of [before, before + 1]) if (place !== index) pager.lineUp(place);
    }
  };

  const isSeen = (place: number) =>
    place === index || place === from || (held !== null && (place === held || place === held + 1));
  return (
    <div ref={pager.attach} onScroll={follow} className="tab-pages">
      {tabs.map(({ value }, place) => (
        <Tabs.Panel key={value} value={value} keepMounted hidden={false} className="tab-page">
          <TabPage isSeen={isSeen(place)}>{() => page(value as Value)}</TabPage>
        </Tabs.Panel>
      ))}
    </div>
  );
}

function TabPage({ isSeen, children }: { isSeen: boolean; children: () => ReactNode }) {
  const [isMade, setMade] = useState(isSeen);
  if (isSeen && !isMade) setMade(true);
  return (
    isMade && (
      <Activity mode={isSeen ? 'visible' : 'hidden'}>
        <div className="size-full">{children()}</div>
      </Activity>
    )
  );
}
