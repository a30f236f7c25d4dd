/*
 * Checks in a real browser when the bar has a back button, what that button calls, how a title
 * changes and where it stands. `renderBar` puts the bar inside a `PageBackContext` whose value
 * stands for the previous page, and null stands for the first page. The two mocks are shared by
 * the tests, so their calls are cleared before each one.
 */
import type { ComponentProps } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { NavigationBar } from './NavigationBar';
import { PageBackContext } from './PageBackContext';
import '../styles.css';

const goBack = vi.fn();
const onBack = vi.fn();
beforeEach(() => vi.clearAllMocks());

type BarProps = ComponentProps<typeof NavigationBar>;

const renderBar = (props: BarProps, back: (() => void) | null) =>
  render(
    <PageBackContext value={back}>
      <NavigationBar title="提现" {...props} />
    </PageBackContext>,
  );

// Each row holds a name, the props, the way back from the context, and the mock that a click must
// call. Null as the last value means that there must be no button.
test.each<[string, BarProps, (() => void) | null, typeof goBack | null]>([
  ['goes back to the previous page', {}, goBack, goBack],
  ['has no back button on the first page', {}, null, null],
  ['calls `onBack` even on the first page', { onBack }, null, onBack],
  ['calls `onBack` instead of going back', { onBack }, goBack, onBack],
  ['has no back button if `leading` is null', { onBack, leading: null }, goBack, null],
])('%s', async (_, props, back, expected) => {
  const { getByRole } = await renderBar(props, back);
  const button = getByRole('button', { name: '返回' });
  if (!expected) {
    expect(button.query()).toBeNull();
    return;
  }
  await button.click();
  // Lists the mocks that were called, so this also fails if both were: with `onBack` and `goBack`
  // present, the result must be `onBack` alone.
  expect([goBack, onBack].filter((action) => action.mock.calls.length)).toEqual([expected]);
});

test('fades from the old title to the new one', async () => {
  const { getByRole, rerender, getByText } = await render(<NavigationBar title="BTC" />);
  await rerender(<NavigationBar title="ETH" />);
  // The old text stays in the document until its animation ends. It is hidden from screen readers,
  // so the heading's name is already exactly ETH.
  expect(getByText('BTC').query()).not.toBeNull();
  await expect.element(getByRole('heading', { name: 'ETH', exact: true })).toBeVisible();
  await expect.poll(() => getByText('BTC').query()).toBeNull();
});

test('keeps the title in the middle beside a wide action', async () => {
  const { getByRole } = await renderBar({ trailing: <b style={{ width: 60 }}>Records</b> }, goBack);
  const box = getByRole('heading').element().getBoundingClientRect();
  // Precision 0 accepts a difference below half a pixel. The expected centre depends on the width
  // of the test viewport.
  expect(box.x + box.width / 2).toBeCloseTo(195, 0);
});
