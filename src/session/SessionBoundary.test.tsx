import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { resetKvStore } from '@/platform/storage';
import { readUserInfo } from './readUserInfo';
import { SessionBoundary } from './SessionBoundary';
import { beginSession, currentSession, endSession } from './session';

const signIn = (uid: string) =>
  beginSession(
    { uid, token: `token of ${uid}`, credentialGeneration: 1 },
    readUserInfo({ id: uid }),
    { isRestored: false },
  );

let requests: (string | null)[];

function Screen() {
  const [taps, setTaps] = useState(0);
  const { data } = useQuery({
    queryKey: ['balance'],
    queryFn: async () => {
      const { uid } = currentSession();
      requests.push(uid);
      return `balance of ${uid ?? 'nobody'}`;
    },
  });
  return (
    <button type="button" onClick={() => setTaps(taps + 1)}>
      {data}, {taps} taps
    </button>
  );
}

beforeEach(async () => {
  requests = [];
  await resetKvStore();
  endSession();
});

let failures: number;
let states: Set<string>;

function Balance() {
  const { data = '--', status } = useQuery({
    queryKey: ['balance'],
    retry: false,
    queryFn: async () => {
      failures += 1;
      if (failures < 3) throw new Error('busy');
      return '12 USDT';
    },
  });
  states.add(status);
  return data;
}

it('retries failed queries automatically, without showing a loading state', async () => {
  failures = 0;
  states = new Set();
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  const screen = await render(
    <SessionBoundary>
      <Balance />
    </SessionBoundary>,
  );
  await vi.waitFor(() => expect(states).toContain('error'));
  states.clear();
  await vi.advanceTimersByTimeAsync(30_000);
  vi.useRealTimers();
  await expect.element(screen.getByText('12 USDT')).toBeVisible();
  expect(states).not.toContain('pending');
});

it('keeps the view when the user signs in, and remounts it for a sign-out or another account', async () => {
  const screen = await render(
    <SessionBoundary>
      <Screen />
    </SessionBoundary>,
  );
  const button = screen.getByRole('button');
  await expect.element(button).toHaveTextContent('balance of nobody, 0 taps');
  await button.click();
  signIn('ann');
  await expect.element(button).toHaveTextContent('balance of ann, 1 taps');
  signIn('bob');
  await expect.element(button).toHaveTextContent('balance of bob, 0 taps');
  endSession();
  await expect.element(button).toHaveTextContent('balance of nobody, 0 taps');
  expect(requests).toEqual([null, 'ann', 'bob', null]);
});
