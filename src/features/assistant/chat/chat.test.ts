/*
 * Runs the chat modules against a test exchange and checks what the user would see. A test usually
 * sets up a scenario or forced responses, adds a question, waits with `finalItems` until nothing
 * is in progress, and compares the displayed items. The conditions have to be set before the
 * question is added, because sending starts without further action by the test. Where the app
 * would wait for long, fake timers skip ahead.
 */
import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { networkStatus } from '@/net/networkMonitor';
import { installWebSocket } from '@/net/streams/testing/installWebSocket';
import { secureStore } from '@/platform/secureStorage';
import { currentSession, isSignedIn, signOutLocally } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { readForcedResponses } from '../../../../sandbox/http/readForcedResponses';
import { beginScenario } from '../../../../sandbox/scenarios';
import { startTestExchange } from '../../../../sandbox/testing';
import { scheduleFirstAnalysis, startFirstAnalysis } from '../guide/firstAnalysis';
import { type ChatState, isTurnInFlight } from './ChatState';
import { chatItems } from './chatItems';
import { chats, displayedChat } from './chats';
import { beganWithAnalysis, ensureEmptyChat } from './emptyChat';
import { resumeChats } from './resumeChats';
import { addTurn, askAgain } from './runChat';
import { showConversation } from './showConversation';

/**
 * One exchange serves the whole file, so `beforeEach` resets it.
 */
const server = await startTestExchange();
afterAll(() => server.close());

const signOut = async () => {
  const session = currentSession();
  if (isSignedIn(session)) await signOutLocally(session);
};

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  installWebSocket();
  server.reset();
  await connectTo(server);
  await signInTo(server);
  resumeChats();
  // Vitest calls the returned function after each test. It does nothing if the test has already
  // signed out.
  return signOut;
});

const begin = (name: string, options = {}) => beginScenario(server.exchange(), name, options);

/**
 * Reads the current state at each call, so that polling sees changes. A result kept across an
 * `await` may be outdated.
 */
const chat = (): ChatState => {
  const shown = displayedChat();
  if (!shown) throw new Error('No conversation is shown');
  return shown;
};

const ask = (question: string) => addTurn(chat().key, { question });

/**
 * Waits until no more text arrives. Returns the kind and the first line of everything that is
 * displayed.
 */
async function finalItems() {
  // Turns and stored messages track their progress separately, so both must have finished.
  const isIdle = () =>
    !chat().turns.some((turn) => isTurnInFlight(turn) || turn.state === 'waiting') &&
    !chat().messages.some(({ status }) => status === 'writing');
  await expect.poll(isIdle, { timeout: 15_000 }).toBe(true);
  return chatItems(chat()).map((item) => [
    item.kind,
    'text' in item ? item.text.split('\n')[0] : '',
  ]);
}

test('answers questions one after the other, and keeps their order after reloading', async () => {
  ask('How is BTC?');
  // Added without waiting for the first answer, so this question has to queue.
  ask('How are my positions?');
  const first = await finalItems();
  expect(first.map(([kind]) => kind)).toEqual(['question', 'answer', 'question', 'answer']);
  expect(first[1]).toEqual(['answer', '## Bitcoin (BTC)']);
  // Stands in for a reload. Once `turns` is empty, the items can no longer come from the turns, so
  // the comparison covers the stored messages.
  resumeChats();
  await expect.poll(() => chat().turns).toEqual([]);
  expect(await finalItems()).toEqual(first);
});

describe('when the stream breaks', () => {
  // With 0, nothing of the answer arrives before the break; with 30, a part does.
  test.each([0, 30])('after %s characters, loads the complete answer', async (characters) => {
    begin('broken answers', { characters });
    ask('How is BTC?');
    const items = await finalItems();
    expect(items).toEqual([
      ['question', 'How is BTC?'],
      ['answer', '## Bitcoin (BTC)'],
    ]);
    const [, stored] = chat().messages;
    // The heading checked above has 16 characters, so an answer cut off after 30 could contain it
    // too. Other wording is therefore looked for in the stored message.
    expect(stored?.content).toMatch(/当前市场波动较小|设置止损/);
  });

  test("finds a new conversation by its question if its ID hasn't arrived yet", async () => {
    // `ask` takes the session ID from the stream. Without it, the ID has to be found in another
    // way, which the last check confirms.
    begin('lost answers', { path: '/spot/api/agent/api/v1/agent/chat/stream' });
    ask('How is BTC?');
    expect(await finalItems()).toHaveLength(2);
    expect(chat().sessionId).not.toBeNull();
  });

  test('does not mistake the result of an earlier analysis for the new one', async () => {
    const analyse = () =>
      addTurn(chat().key, { question: 'Habits', analysis: 'BAD_HABIT_ANALYSIS', isByItself: true });
    analyse();
    await finalItems();
    // Only the second run breaks, when a result of the same kind and title already exists.
    begin('broken answers', { characters: 0 });
    analyse();
    const items = await finalItems();
    expect(items.map(([kind]) => kind)).toEqual(['card', 'card']);
    expect(chat().messages).toHaveLength(2);
  });
});

test('treats an answer as complete when its stream ends without a `done` event', async () => {
  // Kept before the spy replaces it, as all other requests still go through it.
  const originalFetch = globalThis.fetch;
  // A single chunk and no `done`: the loop in `ask` runs out, and the non-empty text makes the
  // turn `answered` instead of `lost`.
  const streamText = 'event: chunk\ndata: {"content":"It rises."}\n\n';
  const headers = { 'content-type': 'text/event-stream' };
  const fetchSpy = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async (url, options) =>
      String(url).endsWith('/chat/stream')
        ? new Response(streamText, { headers })
        : originalFetch(url, options),
    );
  onTestFinished(() => fetchSpy.mockRestore());
  ask('How is BTC?');
  await expect.poll(() => chat().turns[0]?.state).toBe('answered');
  expect(chat().turns[0]?.answer).toBe('It rises.');
});

test('does not guess whether a conversation of an unknown type began with an analysis', async () => {
  const path = '/spot/api/agent/api/v1/agent/conversations';
  const data = [{ sessionId: 'a', conversationType: 9 }];
  server.exchange().conditions.forcedResponses = readForcedResponses([{ path, code: '0', data }]);
  expect(await beganWithAnalysis({ ...chat(), sessionId: 'a' })).toBeNull();
});

test('sends the next question if the previous answer has stopped growing', async () => {
  // An hour of thinking, so the answer can't finish during the test.
  server.exchange().conditions.assistant = { breaksAfter: 0, thinkingMs: 3_600_000 };
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  ask('How is BTC?');
  ask('How are my positions?');
  const isWaiting = () => {
    // Each poll skips two seconds, so the app's timeouts pass much sooner than in real time.
    vi.advanceTimersByTime(2000);
    return chat().turns.some(({ state }) => state === 'waiting');
  };
  await expect.poll(isWaiting, { timeout: 15_000 }).toBe(false);
  expect(chat().messages.at(-1)?.status).toBe('writing');
});

test('starts an analysis on an empty chat, and shows all messages when the conversation is opened again', async () => {
  ask('How is BTC?');
  await finalItems();
  // This chat belongs to the same conversation, with the earlier messages hidden. That is why
  // opening it by its session ID below brings back all four items.
  const emptyChat = await ensureEmptyChat(chat());
  expect(chatItems(chat())).toEqual([]);
  addTurn(emptyChat.key, { question: 'Habits', analysis: 'BAD_HABIT_ANALYSIS' });
  expect((await finalItems()).map(([kind]) => kind)).toEqual(['question', 'card']);
  expect((await ensureEmptyChat(chat())).key).toBe(emptyChat.key);

  showConversation({ sessionId: emptyChat.sessionId ?? '', isOfAnalysis: false });
  await expect.poll(() => chat().status).toBe('ready');
  const allItems = await finalItems();
  expect(allItems.map(([kind]) => kind)).toEqual(['question', 'answer', 'question', 'card']);
});

test('starts the automatic analysis on an empty chat, and not while the type of the conversation is unknown', async () => {
  ask('How is BTC?');
  const items = await finalItems();
  const path = '/spot/api/agent/api/v1/agent/conversations';
  const data = [{ sessionId: chat().sessionId, conversationType: 1 }];
  // Loading the type fails at first, then succeeds. It must not be loaded a third time.
  const responses = [{ path }, { path, code: '0', data }, { path }];
  server.exchange().conditions.forcedResponses = readForcedResponses(responses);
  // Scheduled only once: the failed first attempt must leave the analysis due for the second.
  scheduleFirstAnalysis();
  await startFirstAnalysis(new QueryClient());
  expect(await finalItems()).toEqual(items);
  // The new client has an empty cache, so it can't reuse anything from the first attempt. The card
  // appears without a question because the app started the analysis itself.
  await startFirstAnalysis(new QueryClient());
  expect((await finalItems()).map(([kind]) => kind)).toEqual(['card']);
});

describe('a question that does not reach the exchange', () => {
  const STREAM = '/spot/api/agent/api/v1/agent/chat/stream';

  /** Sends a question that the gateway rejects, and waits until the failure is displayed. */
  async function askAndFail(question: string) {
    // Faked before the question is sent, so that timers started by the request can be advanced.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
    server.exchange().conditions.forcedResponses = [
      { path: STREAM, times: 1, status: 502, code: '502' } as never,
    ];
    ask(question);
    const lastKind = async () => {
      vi.advanceTimersByTime(2000);
      return chatItems(chat()).at(-1)?.kind;
    };
    await expect.poll(lastKind, { timeout: 15_000 }).toBe('failure');
    vi.useRealTimers();
  }
  const kinds = (items: readonly (readonly unknown[])[]) => items.map(([kind]) => kind);

  test('fails, and can be sent again', async () => {
    begin('default', {});
    await askAndFail('How is BTC?');
    const [turn] = chat().turns;
    // A double tap sends the question only once.
    await Promise.all([1, 2].map(() => askAgain(chat().key, turn?.id ?? '')));
    expect(kinds(await finalItems())).toEqual(['question', 'answer']);
  });

  test('fails immediately without a network', async () => {
    networkStatus.setState('none');
    const fetchSpy = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'));
    onTestFinished(() => {
      networkStatus.setState(null);
      fetchSpy.mockRestore();
    });
    ask('How is BTC?');
    // Timers are real here, so the limit of one second rules out a long search for the answer.
    await expect.poll(() => chatItems(chat()).at(-1)?.kind, { timeout: 1000 }).toBe('failure');
  });

  test('is not matched with the answer to an earlier, identical question', async () => {
    ask('How is BTC?');
    await finalItems();
    // Searching by text alone would find the answer to the first question.
    await askAndFail('How is BTC?');
    expect(kinds(await finalItems())).toEqual(['question', 'answer', 'question', 'failure']);
    // The first question and its answer; the rejected one has left nothing on the exchange.
    expect(chat().messages).toHaveLength(2);
  });
});

test.each([
  ['maintenance', '交易所维护中，请稍后再试'],
  ['refusing assistant', 'AI 助手繁忙，请稍后再试'],
  ['silent assistant', 'AI 服务暂时不可用，请稍后重试'],
])('shows why there is no answer: %s', async (scenario, text) => {
  begin(scenario);
  ask('Hello');
  expect(await finalItems()).toEqual([
    ['question', 'Hello'],
    ['failure', text],
  ]);
});

test('removes questions from the phone when the user signs out, and hides them from the next user', async () => {
  // Searches the stored values, so the test doesn't depend on the names of the keys.
  const storedKeys = () =>
    secureStore()
      .keys()
      .filter((key) => secureStore().get(key)?.includes('How is BTC?'));
  begin('slow assistant', { seconds: 1 });
  ask('How is BTC?');
  // Signing out must happen while the answer is outstanding, but after the question was sent.
  await expect.poll(() => chat().sessionId).not.toBeNull();
  expect(storedKeys()).toHaveLength(1);
  await signOut();
  expect(storedKeys()).toEqual([]);
  await signInTo(server, '10000002');
  resumeChats();
  // Longer than the assistant's delay of one second, so a late answer to the first user would have
  // arrived by now.
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(chats.getState().openChats).toHaveLength(1);
  expect(await finalItems()).toEqual([]);
});
