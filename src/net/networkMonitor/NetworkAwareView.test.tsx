import { expect, it, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { NetworkAwareView, onNetworkStatus, startNetworkMonitor } from '.';

let online = true;
vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => online);

function network(up: boolean) {
  online = up;
  dispatchEvent(new Event(up ? 'online' : 'offline'));
}

it('stands in for the content while there is no network, and reloads it once afterwards', async () => {
  const told = vi.fn();
  const reload = vi.fn();
  onNetworkStatus(told);
  await startNetworkMonitor();
  const screen = await render(
    <NetworkAwareView offline="No network" onReconnected={reload}>
      Prices
    </NetworkAwareView>,
  );
  const { container } = screen;
  await expect.element(container).toHaveTextContent('Prices');
  expect(told).not.toHaveBeenCalled();

  network(false);
  await expect.element(container).toHaveTextContent('No network');
  expect(reload).not.toHaveBeenCalled();
  network(true);
  await expect.element(container).toHaveTextContent('Prices');
  network(true);
  expect(told.mock.calls).toEqual([['none'], ['other']]);
  expect(reload).toHaveBeenCalledOnce();
});
