/*
 * Operates the date sheets as a user would, through the labels and buttons in Chinese. Each test
 * renders the overlay host first, opens a sheet without awaiting it, and awaits the result only
 * after pressing a button that closes the sheet.
 */
import { beforeEach, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { formatDate } from '@/lib/dates';
import { resetKvStore } from '@/platform/storage';
import { OverlayHost } from '../overlays/OverlayHost';
import '../styles.css';
import { chooseDate, chooseDateRange } from './chooseDate';

const limits = { earliest: new Date(2024, 0, 10), latest: new Date(2025, 5, 20) };

beforeEach(() => resetKvStore());

test('lets the user choose a day on the wheels, and reset them to the initial date', async () => {
  const screen = await render(<OverlayHost />);
  // Not awaited here, because the promise stays pending until the sheet is closed.
  const result = chooseDate({ ...limits, initial: new Date(2024, 2, 31) });
  const day = screen.getByLabelText('日', { exact: true });

  // February 2024 has no 31st, so the day moves to the 29th. Reset must bring back the 31st along
  // with March, which is why the final date is in March.
  await screen.getByLabelText('月', { exact: true }).selectOptions('二月');
  await expect.element(day).toHaveDisplayValue('29');
  await screen.getByRole('button', { name: '重置' }).click();
  await expect.element(day).toHaveDisplayValue('31');
  await day.selectOptions('07');
  await screen.getByRole('button', { name: '确定' }).click();
  expect(formatDate(await result)).toBe('2024-03-07 00:00:00');
});

test('lets the user change each end of a range, and returns nothing if they close the sheet', async () => {
  const screen = await render(<OverlayHost />);
  const initial = { start: new Date(2025, 3, 1), end: new Date(2025, 3, 30, 23, 59, 59) };
  const result = chooseDateRange({ ...limits, initial });
  await screen.getByRole('button', { name: '结束日期 2025-04-30' }).click();
  // Moves the end from 30 April to 30 March, which is before the start on 1 April. The start
  // follows to the same day, so the range becomes that one whole day.
  await screen.getByLabelText('月', { exact: true }).selectOptions('三月');
  await screen.getByRole('button', { name: '确定' }).click();
  expect(formatDate((await result)?.start)).toBe('2025-03-30 00:00:00');
  expect(formatDate((await result)?.end)).toBe('2025-03-30 23:59:59');

  // The close button must give undefined rather than the initial range, so that callers can tell a
  // dismissal from a choice.
  const dismissed = chooseDateRange({ ...limits, initial });
  await screen.getByRole('button', { name: '关闭' }).click();
  expect(await dismissed).toBeUndefined();
});
