/*
 * Operates the record filter sheet in a browser through its buttons and checks that the chosen
 * range follows the server's clock, not the device's.
 */
import { beforeEach, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { DAY, endOfDay, lastMonths } from '@/lib/dates';
import { serverDate, setServerTime } from '@/net/http';
import { resetKvStore } from '@/platform/storage';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { chooseRecordFilter } from '.';

// Keeps values stored by one test from reaching the next.
beforeEach(() => resetKvStore());

test("ends the 7-day filter on the exchange's current date, even if the phone's clock is a day behind", async () => {
  // An end date taken from the device's clock would now be a day too early.
  setServerTime(Date.now() + DAY);
  const screen = await render(<OverlayHost />);
  const currentFilter = { ...lastMonths(1, serverDate()), coin: '', kind: 'all' };
  // Not awaited yet, as it resolves only once the sheet is confirmed or closed.
  const selectedFilter = chooseRecordFilter({ currentFilter });
  await screen.getByRole('button', { name: '7天' }).click();
  await screen.getByRole('button', { name: '确认' }).click();
  expect((await selectedFilter)?.end).toEqual(endOfDay(serverDate()));
});
