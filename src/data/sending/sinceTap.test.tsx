import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { sinceTap } from './sinceTap';

const HANGS_MS = 300;

test.each(['button', 'submit'] as const)(
  'a %s that hears of the tap late counts from the tap',
  async (type) => {
    let waited = 0;
    const send = () => {
      waited = sinceTap()();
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
    const hang = () => {
      const end = performance.now() + HANGS_MS;
      while (performance.now() < end);
    };
    addEventListener('pointerup', hang, { once: true });
    await userEvent.click(screen.getByRole('button'));
    expect(waited).toBeGreaterThanOrEqual(HANGS_MS);
  },
);
