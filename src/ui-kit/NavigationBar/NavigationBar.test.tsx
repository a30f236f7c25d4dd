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

const show = (props: BarProps, back: (() => void) | null) =>
  render(
    <PageBackContext value={back}>
      <NavigationBar title="提现" {...props} />
    </PageBackContext>,
  );

test.each<[string, BarProps, (() => void) | null, typeof goBack | null]>([
  ['goes back', {}, goBack, goBack],
  ['has no button on the first page', {}, null, null],
  ['does what the page asks, on the first page too', { onBack }, null, onBack],
  ['does what the page asks instead of going back', { onBack }, goBack, onBack],
  ['has no button where the page wants none', { onBack, leading: null }, goBack, null],
])('%s', async (_, props, back, called) => {
  const { getByRole } = await show(props, back);
  const button = getByRole('button', { name: '返回' });
  if (!called) {
    expect(button.query()).toBeNull();
    return;
  }
  await button.click();
  expect([goBack, onBack].filter((action) => action.mock.calls.length)).toEqual([called]);
});

test('a new title takes the place of the old one, which fades away', async () => {
  const { getByRole, rerender, getByText } = await render(<NavigationBar title="BTC" />);
  await rerender(<NavigationBar title="ETH" />);
  expect(getByText('BTC').query()).not.toBeNull();
  await expect.element(getByRole('heading', { name: 'ETH', exact: true })).toBeVisible();
  await expect.poll(() => getByText('BTC').query()).toBeNull();
});

test('the title stays in the middle, and gives way to a wide action', async () => {
  const { getByRole } = await show({ trailing: <b style={{ width: 60 }}>Records</b> }, goBack);
  const box = getByRole('heading').element().getBoundingClientRect();
  expect(box.x + box.width / 2).toBeCloseTo(195, 0);
});
