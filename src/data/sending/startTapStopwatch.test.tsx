import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { DOUBLE_TAP_MS } from '@/ui-kit/overlays/blockDoubleTap';
import { reserveActionKey } from './pendingActions';
import { startTapStopwatch } from './startTapStopwatch';

const BLOCKED_MS = 300;

function blockThread(time: number) {
  const end = performance.now() + time;
  while (performance.now() < end);
}

test.each(['button', 'submit'] as const)(
  'counts from the tap if the %s handler runs late',
  async (type) => {
    let elapsed = 0;
    const send = () => {
      elapsed = startTapStopwatch()();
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
    addEventListener('pointerup', () => blockThread(BLOCKED_MS), { once: true });
    await userEvent.click(screen.getByRole('button'));
    expect(elapsed).toBeGreaterThanOrEqual(BLOCKED_MS);
  },
);

test('starts one request for a double tap, even if the second half is handled late', async () => {
  let startedCount = 0;
  const send = () => {
    const reservation = reserveActionKey('double', { isTap: true });
    if (typeof reservation === 'string') return;
    startedCount++;
    // Simulates an immediate response.
    reservation.release();
  };
  const screen = await render(
    <button type="button" onClick={send}>
      Send
    </button>,
  );
  const blockAtSecondTap = ({ detail }: MouseEvent) =>
    detail === 2 && blockThread(DOUBLE_TAP_MS + BLOCKED_MS);
  addEventListener('mouseup', blockAtSecondTap);
  await userEvent.dblClick(screen.getByRole('button'));
  removeEventListener('mouseup', blockAtSecondTap);
  expect(startedCount).toBe(1);
});
