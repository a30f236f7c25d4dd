import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { beforeEach, expect, it } from 'vitest';
import { render } from 'vitest-browser-react';
import { resetKvStore } from '@/platform/storage';
import { AccountView } from './AccountView';
import { readUserInfo } from './readUserInfo';
import { beginSession, currentSession, endSession } from './session';

const signIn = (uid: string) =>
  beginSession(
    { uid, token: `token of ${uid}`, credentialGeneration: 1 },
    readUserInfo({ id: uid }),
    { isKept: false },
  );

let asked: (string | null)[];

function Screen() {
  const [taps, setTaps] = useState(0);
  const { data } = useQuery({
    queryKey: ['balance'],
    queryFn: async () => {
      const { uid } = currentSession();
      asked.push(uid);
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
  asked = [];
  await resetKvStore();
  endSession();
});

it('lets a guest who signs in go on, and starts anew with every other user', async () => {
  const screen = await render(
    <AccountView>
      <Screen />
    </AccountView>,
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
  expect(asked).toEqual([null, 'ann', 'bob', null]);
});
