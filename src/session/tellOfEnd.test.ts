import { expect, test } from 'vitest';
import { resetKvStore } from '@/platform/storage';
import { showToast, toastStore } from '@/ui-kit/Toast/showToast';
import { tellOfEnd } from './tellOfEnd';

test('whose new password has ended the session reads first that it counts', async () => {
  await resetKvStore();
  const shown = () => toastStore.getState().toast?.text;
  showToast('Changed', 'success', { onRead: () => {} });
  const told = tellOfEnd();
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(shown()).toBe('Changed');
  toastStore.setState({ toast: null });
  await told;
  expect(shown()).toBe('登录已过期，请重新登录');
});
