/*
 * Checks which toasts an uncovered web page receives while the app is visible, and which ones
 * reach it after the app was hidden.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { appVisibility, showToast, showToastUntilRead } from '@/ui-kit/Toast/showToast';
import { WebPageArea } from './WebPageArea';

test('passes messages on to a web page that covers the app, and delays outcomes of actions until the app is unlocked', async () => {
  const page = { show: () => {}, showMessage: vi.fn() };
  await render(<WebPageArea page={page} isOnTop />);
  showToast('Copied');
  appVisibility.setState({ isVisible: false });
  void showToastUntilRead('Sold 2 BTC');
  showToast('No network');
  // Nothing is passed on while the app is hidden. Afterwards only the outcome follows; 'No
  // network' is dropped.
  expect(page.showMessage.mock.calls).toEqual([['Copied']]);
  appVisibility.setState({ isVisible: true });
  expect(page.showMessage.mock.calls).toEqual([['Copied'], ['Sold 2 BTC']]);
});
