import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { showNews, showToast, sight } from '@/ui-kit/Toast/showToast';
import { PagePlace } from './PagePlace';

test('a web page that lies over the app says its messages, and the news that came behind the lock', async () => {
  const page = { show: () => {}, say: vi.fn() };
  await render(<PagePlace page={page} isOnTop />);
  showToast('Copied');
  sight.setState({ isFree: false });
  void showNews('Sold 2 BTC');
  showToast('No network');
  expect(page.say.mock.calls).toEqual([['Copied']]);
  sight.setState({ isFree: true });
  expect(page.say.mock.calls).toEqual([['Copied'], ['Sold 2 BTC']]);
});
