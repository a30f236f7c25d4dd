/*
 * Checks that the message about an ended session queues behind one that is still unread instead of
 * replacing it.
 */
import { expect, test } from 'vitest';
import { resetKvStore } from '@/platform/storage';
import { showToastUntilRead, toastStore } from '@/ui-kit/Toast/showToast';
import { showSessionEnded } from './showSessionEnded';

test('shows that the password was changed before the message that the session has ended', async () => {
  await resetKvStore();
  void showToastUntilRead('Changed', 'success');
  await showSessionEnded();
  // Together, the unread messages and the current toast give the order.
  const { unread, toast } = toastStore.getState();
  expect([...unread, toast].map((message) => message?.text)).toEqual([
    'Changed',
    '登录已过期，请重新登录',
  ]);
});
