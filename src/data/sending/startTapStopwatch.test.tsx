import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { DOUBLE_TAP_MS } from '@/ui-kit/overlays/blockDoubleTap';
import { reserveActionLane } from './pendingActions';
import { startTapStopwatch } from './startTapStopwatch';

const HANGS_MS = 300;

function hang(time: number) {
  const end = performance.now() + time;
  while (performance.now() < end);
}

test.each(['button', 'submit'] as const)(
  'counts from the tap if the %s handler runs late',
  async (type) => {
    let waited = 0;
    const send = () => {
      waited = startTapStopwatch()();
    };
    const screen = await render(
      <form
        onSubmit={(event) => {
          event.preventDefault();
          send();
        }}
      >
        <button type={type} onClick={type === 'button' ? send : undefined}>
          Send
        </button>
      </form>,
    );
    addEventListener('pointerup', () => hang(HANGS_MS), { once: true });
    await userEvent.click(screen.getByRole('button'));
    expect(waited).toBeGreaterThanOrEqual(HANGS_MS);
  },
);

test('starts one request for a double tap, even if the second half is handled late', async () => {
  let begun = 0;
  const send = () => {
    const lane = reserveActionLane('double', true);
    if (typeof lane === 'string') return;
    begun++;
    // Simulates an immediate response.
    lane.end();
  };
  const screen = await render(
    <button type="button" onClick={send}>
      Send
    </button>,
  );
  const hangAtSecond = ({ detail }: MouseEvent) => detail === 2 && hang(DOUBLE_TAP_MS + HANGS_MS);
  addEventListener('mouseup', hangAtSecond);
  await userEvent.dblClick(screen.getByRole('button'));
  removeEventListener('mouseup', hangAtSecond);
  expect(begun).toBe(1);
});
