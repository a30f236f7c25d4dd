/*
 * Fakes the clock, the UTC offset and `Intl` to show when `deviceTimeZone` trusts the stored name.
 */
import { expect, test, vi } from 'vitest';
import { resetKvStore } from '../storage';
import { deviceTimeZone } from './timeZone';

/**
 * The sign is that of `getTimezoneOffset`: UTC+9 gives -9 × 60.
 */
const TOKYO = -540;

test('uses the stored time zone at start-up, unless the UTC offset has changed', async () => {
  await resetKvStore({ time_zone: 'Asia/Tokyo', time_zone_offset: String(TOKYO) });
  vi.spyOn(performance, 'now').mockReturnValue(100);
  const offset = vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(TOKYO);
  const resolvedOptions = vi.fn(() => ({ timeZone: 'Asia/Singapore' }));
  vi.stubGlobal('Intl', { DateTimeFormat: () => ({ resolvedOptions }) });
  expect(deviceTimeZone()).toBe('Asia/Tokyo');
  expect(resolvedOptions).not.toHaveBeenCalled();

  offset.mockReturnValue(TOKYO + 60);
  // The first call stores the offset -480 with the new name, so the second finds both in storage
  // and doesn't need `Intl`.
  for (const _request of [1, 2]) expect(deviceTimeZone()).toBe('Asia/Singapore');
  expect(resolvedOptions).toHaveBeenCalledOnce();
});
