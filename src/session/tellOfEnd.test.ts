import { expect, test } from 'vitest';
import { resetKvStore } from '@/platform/storage';
import { showNews, toastStore } from '@/ui-kit/Toast/showToast';
import { tellOfEnd } from './tellOfEnd';

test('whose new password has ended the session reads first that it counts', async () => {
  await resetKvStore();
  void showNews('Changed', 'success');
  await tellOfEnd();
  const { unread, toast } = toastStore.getState();
  expect([...unread, toast].map((one) => one?.text)).toEqual(['Changed', '登录已过期，请重新登录']);
});
