/*
 * Tests the tabs in a real browser, because scrolling, swiping and layout decide most results.
 * `Screen` is a scrolling page with sticky tabs and `Markets` a bar that is too long for its
 * width; both keep the selected tab in state. `open` renders `Screen` and returns what the tests
 * measure. Many checks poll, since pages slide and highlights glide before they come to rest.
 */
import { useEffect, useState } from 'react';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { centrePointOf, drag } from '../testing/drag';
import { TabBar } from './TabBar';
import { TabPages } from './TabPages';
import { TabRow } from './TabRow';
import { Tabs } from './Tabs';
import '../styles.css';

const tabs = ['Open', 'History', 'Fills', 'Assets'].map((label) => ({ value: label, label }));

const markets = Array.from({ length: 12 }, (_, index) => `Market ${index}`);
/**
 * Shared by all pages, so it is cleared before each test. Otherwise the calls of an earlier test
 * would count too.
 */
const onVisibility = vi.fn();
beforeEach(() => onVisibility.mockClear());

function Page({ name }: { name: string }) {
  // The cleanup runs when the effects of a hidden page are paused as well as on unmount, so "left"
  // alone doesn't mean that the page lost its state.
  useEffect(() => {
    onVisibility(`${name} shown`);
    return () => onVisibility(`${name} left`);
  }, [name]);
  // Taller than the 400 pixels of the screen, so that each page has something to scroll.
  return (
    <div style={{ height: 1500 }}>
      <input aria-label={name} />
    </div>
  );
}

/** Page of 400 pixels. Above the sticky tabs, it has a header of 200 pixels that scrolls away. */
function Screen() {
  const [tab, setTab] = useState('Open');
  return (
    <main style={{ height: 400, overflowY: 'auto' }}>
      <header style={{ height: 200 }} />
      <Tabs tabs={tabs} value={tab} onChange={setTab}>
        <div style={{ position: 'sticky', top: 0, zIndex: 1 }}>
          <TabBar />
        </div>
        <TabPages>{(name) => <Page name={name} />}</TabPages>
      </Tabs>
    </main>
  );
}

function Markets() {
  const [tab, setTab] = useState('Market 3');
  return (
    <TabRow
      tabs={markets.map((label) => ({ value: label, label }))}
      value={tab}
      onChange={setTab}
    />
  );
}

/**
 * `near` reads the `--near` property that `showPosition` writes on each tab. It reads the element
 * anew on every call, so it can be polled.
 */
async function open() {
  const { getByRole } = await render(<Screen />);
  /** Returns how near the highlight is to a tab: 1 on the tab, 0 on another one. */
  const near = (name: string) =>
    Number((getByRole('tab', { name }).element() as HTMLElement).style.getPropertyValue('--near'));
  return { getByRole, near, screen: getByRole('main').element() };
}

test('renders a page when it is first visible, then keeps its state and pauses its effects while it is hidden', async () => {
  const { getByRole } = await open();
  const changes = () => onVisibility.mock.calls.flat();
  await getByRole('textbox', { name: 'Open' }).fill('0.5');
  await getByRole('tab', { name: 'Assets' }).click();
  await expect.element(getByRole('tabpanel', { name: 'Assets' })).toBeInViewport();
  // The order matters: the old page stays active until after the new one is shown. 'History' and
  // 'Fills' don't appear, although they lie between the two tabs.
  await expect.poll(changes).toEqual(['Open shown', 'Assets shown', 'Open left']);
  await getByRole('tab', { name: 'Open' }).click();
  await expect.element(getByRole('textbox', { name: 'Open' })).toHaveValue('0.5');
});

test('ignores taps on a page that is sliding away', async () => {
  const { getByRole } = await open();
  const slidingAway = getByRole('textbox', { name: 'Open' }).element() as HTMLElement;
  const onTap = vi.fn();
  slidingAway.addEventListener('click', onTap);
  // This click has to count. It proves that the listener works, so that a total of one at the end
  // means the second click was ignored.
  slidingAway.click();
  await getByRole('tab', { name: 'History' }).click();
  // The new page is rendered by now, but the old one is still sliding, which is the moment to
  // test.
  await expect.poll(() => getByRole('textbox', { name: 'History' }).elements().length).toBe(1);
  slidingAway.click();
  expect(onTap).toHaveBeenCalledTimes(1);
});

test('changes the page on a swipe, while the tabs follow the finger', async () => {
  const { getByRole, near, screen } = await open();
  // Not awaited yet, so that the highlight can be read during the swipe. The finger moves 185
  // pixels on a page of 390, about 0.47 of the way, which is too little to change the page.
  const swipe = drag([centrePointOf(screen, 150, 120), centrePointOf(screen, -35, 120)], {
    pause: 300,
  });
  // Browsers ignore the first few pixels of a drag, except on a busy machine.
  await expect.poll(() => near('History')).toBeGreaterThan(0.4);
  // Between two tabs, the highlight is shared: at position 0.47, 'Open' gets 0.53 and 'History'
  // 0.47.
  expect(near('History') + near('Open')).toBeCloseTo(1, 1);
  await swipe;
  // Waits until the page has slid back. A touch before that would only stop it.
  await expect.poll(() => near('Open')).toBe(1);
  // 300 pixels are about 0.77 of the page, enough to change it.
  await drag([centrePointOf(screen, 150, 120), centrePointOf(screen, -150, 120)]);
  await expect
    .element(getByRole('tab', { name: 'History' }))
    .toHaveAttribute('aria-selected', 'true');
  expect(near('History')).toBe(1);
});

test('does not change the page when the browser scrolls to an element on another page', async () => {
  const { getByRole } = await open();
  const next = getByRole('tabpanel', { name: 'History' }).element();
  next.scrollIntoView();
  // Makes sure that the browser really scrolled to the other page. Without this, the next check
  // could pass although nothing had moved.
  expect(next.getBoundingClientRect().left).toBe(0);
  // One page width of 390 pixels to the right, which is where the page after the selected one
  // belongs.
  await expect.poll(() => next.getBoundingClientRect().left).toBe(390);
  await expect.element(getByRole('tab', { name: 'Open' })).toHaveAttribute('aria-selected', 'true');
});

test('keeps the scroll position of each page once the header is scrolled away', async () => {
  const { getByRole, screen } = await open();
  screen.scrollTop = 900;
  await getByRole('tab', { name: 'History' }).click();
  // 'History' has no position of its own yet. It starts at 200, where the header is just scrolled
  // away and the tabs are at the top.
  await expect.poll(() => screen.scrollTop).toBe(200);
  // Before the page is rendered, there is nothing to scroll.
  await expect.poll(() => getByRole('textbox', { name: 'History' }).elements().length).toBe(1);
  // Scrolling while the page slides in would move both pages.
  await expect.poll(() => document.getAnimations().length).toBe(0);
  screen.scrollTop = 450;
  await getByRole('tab', { name: 'Open' }).click();
  await expect.poll(() => screen.scrollTop).toBe(900);
  // Returns to 'History' by swipe instead of by tap, so both ways have to restore the position.
  await drag([centrePointOf(screen, 150), centrePointOf(screen, -150)]);
  await expect.poll(() => screen.scrollTop).toBe(450);
});

test('scrolls the selected tab and a part of its neighbour into view, also when it is selected by keyboard', async () => {
  const { getByRole } = await render(<Markets />);
  const bar = getByRole('tablist').element();
  // Needs an exact match, because 'Market 1' is also a part of 'Market 10' and 'Market 11'.
  const tab = (name: string) => getByRole('tab', { name, exact: true }).element() as HTMLElement;
  tab('Market 3').focus();
  // The arrow key only moves the focus to the next tab, and Enter selects it.
  await userEvent.keyboard('{ArrowRight}{Enter}');
  // The bar ends at 390 pixels, and `keepInView` leaves a margin of 20 beside the tab: 390 - 20 =
  // 370.
  await expect.poll(() => Math.round(tab('Market 4').getBoundingClientRect().right)).toBe(370);
  expect(bar.scrollLeft).toBeGreaterThan(0);
});

test('keeps the highlight on the selected tab when the bar gets wider in a right-to-left language', async () => {
  document.dir = 'rtl';
  // Also runs if the test fails, so that the direction doesn't leak into the tests after it.
  onTestFinished(() => {
    document.dir = '';
  });
  const bar = (width: number) => (
    <div style={{ width }}>
      <Tabs tabs={tabs} value="History" onChange={() => {}}>
        <TabBar />
      </Tabs>
    </div>
  );
  // From right to left, tabs are laid out from the right edge. A wider bar can therefore change
  // their `offsetLeft` although neither their size nor the selected tab changes.
  const { container, getByRole, rerender } = await render(bar(300));
  // Compares middles because the underline is narrower than its tab. A missing element gives 0.
  const middleOf = (element: Element | null) => {
    const { left = 0, width = 0 } = element?.getBoundingClientRect() ?? {};
    return left + width / 2;
  };
  // The tab is measured once per call and only the highlight is polled, so call this again after
  // each change of the layout.
  const expectHighlightOnTab = () =>
    expect
      .poll(() => middleOf(container.querySelector('.tab-highlight')))
      .toBeCloseTo(middleOf(getByRole('tab', { name: 'History' }).element()), 0);
  await expectHighlightOnTab();
  await rerender(bar(360));
  await expectHighlightOnTab();
});
