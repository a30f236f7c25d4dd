/*
 * Checks that the keys of user 10 go, wherever the ID stands between `:` or `_`, while all other
 * keys stay.
 */
import { expect, test } from 'vitest';
import { kvStore, resetKvStore } from '@/platform/storage';
import { deleteLocalDataOf } from './deleteLocalDataOf';

test('deletes all data of a deleted user on the phone, and keeps that of other users', async () => {
  // `100` contains `10`, so a substring match would also delete the first two keys.
  const others = [
    'searched_symbols__u_100',
    'tradingview_layout_100_BTCUSDT_1',
    'tradingview_auto_save_enabled',
    'language',
  ];
  const own = [
    'searched_symbols__u_10',
    'tradingview_layout_10_BTCUSDT_1',
    'tradingview_drawings_10_BTC_USDT_1',
    'AI_LAST_SESSION_ID:10',
    'key_PopUpNoticeID_language_10',
  ];
  await resetKvStore(Object.fromEntries([...others, ...own].map((key) => [key, 'kept'])));
  deleteLocalDataOf('10');
  expect(kvStore().keys()).toEqual(others);
});
