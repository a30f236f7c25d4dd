import { Activity } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { useIntervalTask } from './useIntervalTask';

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
});
afterEach(() => {
  vi.useRealTimers();
});

function Reloading({ action }: { action: () => void }) {
  useIntervalTask(5, action);
  return null;
}

test('pauses while the page is covered, then resumes the interval with the latest action', async () => {
  const first = vi.fn();
  const latest = vi.fn();
  const page = (mode: 'visible' | 'hidden', action: () => void) => (
    <Activity mode={mode}>
      <Reloading action={action} />
    </Activity>
  );
  const screen = await render(page('visible', first));
  vi.advanceTimersByTime(2000);
  expect(first).toHaveBeenCalledTimes(1);

  await screen.rerender(page('hidden', latest));
  vi.advanceTimersByTime(60_000);
  expect(latest).not.toHaveBeenCalled();

  await screen.rerender(page('visible', latest));
  vi.advanceTimersByTime(3000);
  expect(latest).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1000);
  expect(latest).toHaveBeenCalledTimes(1);
  expect(first).toHaveBeenCalledTimes(1);
});
