/*
 * Checks the date helpers on their own, then a whole calendar in the browser. The calendar only
 * reports a new month, so a small wrapper keeps it in state and passes it back.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import '../styles.css';
import { centrePointOf, drag } from '../testing/drag';
import { firstColumn, MonthCalendar, monthsBetween, weekdaysOf } from './MonthCalendar';

test.each([
  ['zh-Hans-CN', 0],
  ['de-DE', 6],
  ['fa-IR', 1],
] as const)('for %s, displays Sunday, 1 March 2026, in column %i', (locale, column) => {
  // A German week is [1, 2, 3, 4, 5, 6, 0], with Sunday's 0 at index 6; a Persian one starts [6,
  // 0], which gives 1.
  expect(firstColumn(new Date(2026, 2, 1), weekdaysOf(locale))).toBe(column);
});

test('lists all months between two dates, whatever their days', () => {
  // Stepping from the 30th itself would overshoot February, and a limit on the 1st must still
  // include its month.
  const months = monthsBetween(new Date(2025, 10, 30), new Date(2026, 1, 1));
  expect(months.map((month) => month.getMonth())).toEqual([10, 11, 0, 1]);
});

function StatefulCalendar() {
  const [month, setMonth] = useState(new Date(2026, 1, 14));
  return (
    <MonthCalendar
      month={month}
      onMonthChange={setMonth}
      earliest={new Date(2025, 11, 20)}
      latest={new Date(2026, 1, 14)}
      renderDay={(day) => `${day.getMonth() + 1}/${day.getDate()}`}
    />
  );
}

test('changes the month with arrows and swipes, up to the limits', async () => {
  const screen = await render(<StatefulCalendar />);
  const earlier = screen.getByRole('button', { name: '上个月' });
  await expect.element(screen.getByRole('button', { name: '下个月' })).toBeDisabled();
  await earlier.click();
  await expect.element(screen.getByText('2026-01')).toBeVisible();

  const days = screen.container.querySelector('.tab-pages') as HTMLElement;
  // Dragging to the right brings in the earlier month.
  await drag([centrePointOf(days, -120), centrePointOf(days, 120)]);
  await expect.element(screen.getByText('2025-12')).toBeVisible();
  await expect.element(screen.getByText('12/31')).toBeVisible();
  await expect.element(earlier).toBeDisabled();
});
