import { expect, it, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { onNetworkStatus, startNetworkMonitor, useIsOnline } from '.';

let online = true;
vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => online);

function setOnline(isOnline: boolean) {
  online = isOnline;
  dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
}

const Network = () => (useIsOnline() ? 'Online' : 'Offline');

it("follows the browser's network status, and notifies once of each change", async () => {
  const listener = vi.fn();
  onNetworkStatus(listener);
  await startNetworkMonitor();
  const { container } = await render(<Network />);
  await expect.element(container).toHaveTextContent('Online');
  expect(listener).not.toHaveBeenCalled();

  setOnline(false);
  await expect.element(container).toHaveTextContent('Offline');
  setOnline(true);
  await expect.element(container).toHaveTextContent('Online');
  setOnline(true);
  expect(listener.mock.calls).toEqual([['none'], ['other']]);
});
