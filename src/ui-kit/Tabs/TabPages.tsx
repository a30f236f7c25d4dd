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
  const { tabId, tabs, index: selectedIndex, onChange, position } = useTabs();
  const [pager] = useState(() => new TabPager());
  const [{ from, index }, setTransition] = useState({ from: selectedIndex, index: selectedIndex });
  /** Index of the first of two pages, while the user holds the row between them. Otherwise null. */
  const [firstSwipedPage, setFirstSwipedPage] = useState<number | null>(null);

  useEffect(() => {
    if (selectedIndex === index) return;
    // Lets the tab bar respond to the tap before the page is rendered.
    return renderInOwnTask(() => setTransition({ from: index, index: selectedIndex }));
  }, [selectedIndex, index]);

  useLayoutEffect(() => {
    if (from === index) return pager.jumpTo(index);
    const slides = pager.slideTo(from, index);
    let stopWaiting = () => {};
    const finish = () => {
      stopWaiting = renderInOwnTask(() => setTransition({ from: index, index }));
    };
    if (slides[0]) slides[0].onfinish = finish;
    else finish();
    return () => {
      stopWaiting();
      for (const slide of slides) slide.cancel();
    };
  }, [pager, from, index]);

  const onScroll = () => {
    if (!pager.acceptUserScroll(index)) return;
    const pagerPosition = pager.position;
    position.setState(pagerPosition, true);
    const firstVisiblePage = Number.isInteger(pagerPosition) ? null : Math.floor(pagerPosition);
    if (firstVisiblePage !== firstSwipedPage) setFirstSwipedPage(firstVisiblePage);
    if (firstVisiblePage === null) {
      const tab = tabs[pagerPosition];
      if (!tab || pagerPosition === index) return;
      setTransition({ from: index, index: pagerPosition });
      onChange(tab.value);
    } else if (firstVisiblePage !== firstSwipedPage) {
      for (const pageIndex of [firstVisiblePage, firstVisiblePage + 1])
        if (pageIndex !== index) pager.alignPage(pageIndex);
    }
  };

  const isVisible = (pageIndex: number) =>
    pageIndex === index ||
    pageIndex === from ||
    (firstSwipedPage !== null &&
      (pageIndex === firstSwipedPage || pageIndex === firstSwipedPage + 1));
  return (
    <div
      ref={pager.attach}
      onTouchMove={pager.onUserScroll}
      onTouchEnd={() => Number.isInteger(pager.position) || pager.onUserScroll()}
      onWheel={pager.onUserScroll}
      onScroll={onScroll}
      className="tab-pages"
    >
      {tabs.map(({ value }, pageIndex) => (
        <div
          key={value}
          role="tabpanel"
          aria-labelledby={tabId(pageIndex)}
          // Ignores taps on a page that is sliding away. With `inert` instead, the browser would
          // recalculate the styles of the whole page.
          onClickCapture={(event) => pageIndex !== index && event.stopPropagation()}
          className="tab-page"
        >
          <div className="size-full">
            <TabPage isVisible={isVisible(pageIndex)} page={page} tab={value as Value} />
          </div>
        </div>
      ))}
    </div>
  );
}

interface TabPageProps<Value> {
  isVisible: boolean;
  page: (tab: Value) => ReactNode;
  tab: Value;
}

/** Separate component, so that switching tabs doesn't re-render the pages. */
function TabPage<Value>({ isVisible, page, tab }: TabPageProps<Value>) {
  const [hasRendered, setRendered] = useState(isVisible);
  useEffect(() => {
    if (isVisible && !hasRendered) return renderInOwnTask(() => setRendered(true));
  }, [isVisible, hasRendered]);
  return hasRendered && <Activity mode={isVisible ? 'visible' : 'hidden'}>{page(tab)}</Activity>;
}
