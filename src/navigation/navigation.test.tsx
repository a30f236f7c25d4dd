/*
 * Runs the page stack in a real browser with the smallest set of screens. One page is pushed over
 * the main page, closed with a value, and opened again with the browser's forward move. The
 * address is polled apart from the visible heading, as the two need not change at the same moment.
 */
import { useState } from 'react';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import '@/ui-kit/styles.css';
import {
  go,
  installScreens,
  PageStack,
  pop,
  provideToNavigation,
  push,
  startNavigation,
  usePage,
} from '.';

function Counter() {
  const [count, setCount] = useState(0);
  return (
    <button type="button" onClick={() => setCount(count + 1)}>
      count {count}
    </button>
  );
}

beforeEach(() => {
  installScreens({
    '/main/:pageIndex/:timestamp':
      async () =>
      ({ pageIndex }) => (
        <>
          <h1>main {pageIndex}</h1>
          <Counter />
        </>
      ),
    '/settings': async () => () => {
      const page = usePage();
      return (
        <>
          <h1>settings</h1>
          <button type="button" onClick={() => page.close('chosen')}>
            choose
          </button>
        </>
      );
    },
  });
});

test('pushes and pops', async () => {
  history.replaceState(null, '', '/');
  const stop = startNavigation();
  const screen = await render(
    <div style={{ height: 600 }}>
      <PageStack />
    </div>,
  );
  await expect.element(screen.getByText('main 0')).toBeVisible();
  await screen.getByText('count 0').click();
  // Not awaited here: the promise settles when the page is closed, and the click on `choose` that
  // closes it comes further down.
  const result = push('/settings');
  await expect.element(screen.getByText('settings')).toBeVisible();
  await expect.poll(() => location.pathname).toBe('/settings');
  await expect.element(screen.getByText('main 0')).not.toBeVisible();
  await screen.getByText('choose').click();
  expect(await result).toBe('chosen');
  // Still 1 after the earlier click, so the covered page has kept its component state.
  await expect.element(screen.getByText('count 1')).toBeVisible();
  await expect.poll(() => location.pathname).toBe('/');
  history.forward();
  await expect.element(screen.getByText('settings')).toBeVisible();
  stop();
});
