import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { networkStatus } from '@/net/networkMonitor';
import { stubSockets } from '@/net/streams/testing/stubSockets';
import { secureStore } from '@/platform/secureStorage';
import { currentSession, isSignedIn, signOutLocally } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { readForcedAnswers } from '../../../../sandbox/http/readForcedAnswers';
import { beginScenario } from '../../../../sandbox/scenarios';
import { startTestExchange } from '../../../../sandbox/testing';
import { analyseFirst, promiseAnalysis } from '../guide/firstAnalysis';
import { type ChatView, isUnderWay } from './ChatView';
import { chatItems } from './chatItems';
import { chats, shownChat } from './chats';
import { emptyPageFor, isOfAnalysis } from './emptyPage';
import { openChatOf } from './openChatOf';
import { resumeChats } from './resumeChats';
import { addTurn, askAgain } from './runChat';

const server = await startTestExchange();
afterAll(() => server.close());

const signOut = async () => {
  const session = currentSession();
  if (isSignedIn(session)) await signOutLocally(session);
};

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  stubSockets();
  server.reset();
  await connectTo(server);
  await signInTo(server);
  resumeChats();
  return signOut;
});

const begin = (name: string, options = {}) => beginScenario(server.exchange(), name, options);

const view = (): ChatView => {
  const shown = shownChat();
  if (!shown) throw new Error('No conversation is shown');
  return shown;
};

const ask = (question: string) => addTurn(view().key, { question });

/** Kind and text of all that is shown, once nothing more comes. */
async function outcome() {
  const isAtRest = () =>
    !view().turns.some((turn) => isUnderWay(turn) || turn.state === 'waiting') &&
    !view().messages.some(({ status }) => status === 'writing');
  await expect.poll(isAtRest, { timeout: 15_000 }).toBe(true);
  return chatItems(view()).map((item) => [
    item.kind,
    'text' in item ? item.text.split('\n')[0] : '',
  ]);
}

test('questions are answered one after the other, and stay in their places when they come again', async () => {
  ask('How is BTC?');
  ask('How are my positions?');
  const first = await outcome();
  expect(first.map(([kind]) => kind)).toEqual(['question', 'answer', 'question', 'answer']);
  expect(first[1]).toEqual(['answer', '## Bitcoin (BTC)']);
  resumeChats();
  await expect.poll(() => view().turns).toEqual([]);
  expect(await outcome()).toEqual(first);
});

describe('a stream that breaks', () => {
  test.each([0, 30])(
    'after %s characters: the answer is fetched to its end',
    async (characters) => {
      begin('broken answers', { characters });
      ask('How is BTC?');
      const said = await outcome();
      expect(said).toEqual([
        ['question', 'How is BTC?'],
        ['answer', '## Bitcoin (BTC)'],
      ]);
      const [, stored] = view().messages;
      expect(stored?.content).toMatch(/当前市场波动较小|设置止损/);
    },
  );

  test('before a new conversation has its name: it is found by what was asked', async () => {
    begin('lost answers', { path: '/spot/api/agent/api/v1/agent/chat/stream' });
    ask('How is BTC?');
    expect(await outcome()).toHaveLength(2);
    expect(view().sessionId).not.toBeNull();
  });

  test('and an analysis: an older one is none of it', async () => {
    const analyse = () =>
      addTurn(view().key, { question: 'Habits', analysis: 'BAD_HABIT_ANALYSIS', isByItself: true });
    analyse();
    await outcome();
    begin('broken answers', { characters: 0 });
    analyse();
    const said = await outcome();
    expect(said.map(([kind]) => kind)).toEqual(['card', 'card']);
    expect(view().messages).toHaveLength(2);
  });
});

test('an answer is whole when its stream ends, also without a word for that', async () => {
  const send = globalThis.fetch;
  const spoken = 'event: chunk\ndata: {"content":"It rises."}\n\n';
  const headers = { 'content-type': 'text/event-stream' };
  const fetched = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async (address, options) =>
      String(address).endsWith('/chat/stream')
        ? new Response(spoken, { headers })
        : send(address, options),
    );
  onTestFinished(() => fetched.mockRestore());
  ask('How is BTC?');
  await expect.poll(() => view().turns[0]?.state).toBe('answered');
  expect(view().turns[0]?.answer).toBe('It rises.');
});

test('a conversation of another kind than this version knows is of no known kind', async () => {
  const path = '/spot/api/agent/api/v1/agent/conversations';
  const data = [{ sessionId: 'a', conversationType: 9 }];
  server.exchange().conditions.forced = readForcedAnswers([{ path, code: '0', data }]);
  expect(await isOfAnalysis({ ...view(), sessionId: 'a' })).toBeNull();
});

test('a question doesn’t wait for an answer before it that has stopped growing', async () => {
  server.exchange().conditions.assistant = { breaksAfter: 0, thinkingMs: 3_600_000 };
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  ask('How is BTC?');
  ask('How are my positions?');
  const isWaiting = () => {
    vi.advanceTimersByTime(2000);
    return view().turns.some(({ state }) => state === 'waiting');
  };
  await expect.poll(isWaiting, { timeout: 15_000 }).toBe(false);
  expect(view().messages.at(-1)?.status).toBe('writing');
});

test('an analysis begins on an empty page of its conversation, which is whole when it is opened again', async () => {
  ask('How is BTC?');
  await outcome();
  const page = await emptyPageFor(view());
  expect(chatItems(view())).toEqual([]);
  addTurn(page.key, { question: 'Habits', analysis: 'BAD_HABIT_ANALYSIS' });
  expect((await outcome()).map(([kind]) => kind)).toEqual(['question', 'card']);
  expect((await emptyPageFor(view())).key).toBe(page.key);

  openChatOf({ sessionId: page.sessionId ?? '', isOfAnalysis: false });
  await expect.poll(() => view().status).toBe('ready');
  const whole = await outcome();
  expect(whole.map(([kind]) => kind)).toEqual(['question', 'answer', 'question', 'card']);
});

test('by itself an analysis begins on a page of its own, and nowhere while the kind of the conversation isn’t known', async () => {
  ask('How is BTC?');
  const said = await outcome();
  const path = '/spot/api/agent/api/v1/agent/conversations';
  const data = [{ sessionId: view().sessionId, conversationType: 1 }];
  const answers = [{ path }, { path, code: '0', data }, { path }];
  server.exchange().conditions.forced = readForcedAnswers(answers);
  promiseAnalysis();
  await analyseFirst(new QueryClient());
  expect(await outcome()).toEqual(said);
  await analyseFirst(new QueryClient());
  expect((await outcome()).map(([kind]) => kind)).toEqual(['card']);
});

describe('a question that never arrives', () => {
  const STREAM = '/spot/api/agent/api/v1/agent/chat/stream';

  /** Asks while the gateway passes nothing on, until the user is told. */
  async function askInVain(question: string) {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
    server.exchange().conditions.forced = [
      { path: STREAM, times: 1, status: 502, code: '502' } as never,
    ];
    ask(question);
    const lastKind = async () => {
      vi.advanceTimersByTime(2000);
      return chatItems(view()).at(-1)?.kind;
    };
    await expect.poll(lastKind, { timeout: 15_000 }).toBe('failure');
    vi.useRealTimers();
  }
  const kinds = (items: readonly (readonly unknown[])[]) => items.map(([kind]) => kind);

  test('says so, and can be sent again', async () => {
    begin('default', {});
    await askInVain('How is BTC?');
    const [turn] = view().turns;
    // A double tap sends it once.
    await Promise.all([1, 2].map(() => askAgain(view().key, turn?.id ?? '')));
    expect(kinds(await outcome())).toEqual(['question', 'answer']);
  });

  test('for want of a network: it says so at once', async () => {
    networkStatus.setState('none');
    const fetched = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'));
    onTestFinished(() => {
      networkStatus.setState(null);
      fetched.mockRestore();
    });
    ask('How is BTC?');
    await expect.poll(() => chatItems(view()).at(-1)?.kind, { timeout: 1000 }).toBe('failure');
  });

  test('doesn’t take the answer that the same one had before', async () => {
    ask('How is BTC?');
    await outcome();
    await askInVain('How is BTC?');
    expect(kinds(await outcome())).toEqual(['question', 'answer', 'question', 'failure']);
    expect(view().messages).toHaveLength(2);
  });
});

test.each([
  ['maintenance', '交易所维护中，请稍后再试'],
  ['refusing assistant', 'AI 助手繁忙，请稍后再试'],
  ['silent assistant', 'AI 服务暂时不可用，请稍后重试'],
])('%s: the user is told', async (scenario, text) => {
  begin(scenario);
  ask('Hello');
  expect(await outcome()).toEqual([
    ['question', 'Hello'],
    ['failure', text],
  ]);
});

test('nothing reaches the next account, nor stays on the phone', async () => {
  const kept = () =>
    secureStore()
      .keys()
      .filter((key) => secureStore().get(key)?.includes('How is BTC?'));
  begin('slow assistant', { seconds: 1 });
  ask('How is BTC?');
  await expect.poll(() => view().sessionId).not.toBeNull();
  expect(kept()).toHaveLength(1);
  await signOut();
  expect(kept()).toEqual([]);
  await signInTo(server, '10000002');
  resumeChats();
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(chats.getState().views).toHaveLength(1);
  expect(await outcome()).toEqual([]);
});
