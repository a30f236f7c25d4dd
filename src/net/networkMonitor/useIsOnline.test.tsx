import { expect, it, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { onNetworkStatus, startNetworkMonitor, useIsOnline } from '.';

let online = true;
vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => online);

function network(up: boolean) {
  online = up;
  dispatchEvent(new Event(up ? 'online' : 'offline'));
}

const Network = () => (useIsOnline() ? 'There' : 'Away');

it("follows the browser's network status, and notifies once of each change", async () => {
  const told = vi.fn();
  onNetworkStatus(told);
  await startNetworkMonitor();
  const { container } = await render(<Network />);
  await expect.element(container).toHaveTextContent('There');
  expect(told).not.toHaveBeenCalled();

  network(false);
  await expect.element(container).toHaveTextContent('Away');
  network(true);
  await expect.element(container).toHaveTextContent('There');
  network(true);
  expect(told.mock.calls).toEqual([['none'], ['other']]);
});
