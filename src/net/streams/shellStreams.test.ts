import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import WebSocket, { type ClientOptions } from 'ws';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { provideSession, sessionPort } from '../http/ports';
import { StreamManager } from './StreamManager';

const CHANNEL = 'com.raduvaza.stream_socket';

interface Call {
  readonly method: string;
  readonly args: { id: string; address: string; headers: ClientOptions['headers']; text: string };
}

let exchange: TestExchange;
const sockets = new Map<string, WebSocket>();

/** What the shell's own code does: sockets that send headers, each event a call to the app. */
function answer({ method, args: { id, address, headers, text } }: Call) {
  if (method !== 'open')
    return method === 'send' ? sockets.get(id)?.send(text) : sockets.get(id)?.close();
  const socket = new WebSocket(address, { ...(headers && { headers }) });
  const tell = (event: string, more = {}) =>
    shell.emit('ShellChannels', CHANNEL, { id: '', method: event, args: { id, ...more } });
  socket.on('open', () => tell('open'));
  socket.on('message', (data: Buffer) => tell('data', { content: data.toString('base64') }));
  socket.on('close', (code) => tell('close', { code, content: '' }));
  sockets.set(id, socket);
}

const shell = installFakeShell({
  ShellChannels: { invoke: (call: Call) => ({ value: answer(call) }), answer: () => {} },
});

beforeAll(async () => {
  exchange = await startTestExchange();
});
afterAll(() => exchange.close());

test('in a shell the token of a private stream travels as a header', async () => {
  const guest = sessionPort();
  const token = exchange.signIn();
  provideSession({ ...guest, current: () => ({ ...guest.current(), token }) });
  const address = `${exchange.streamUrl}/futures/ws?compress=2`;
  const stream = new StreamManager({ name: 'Test', address: () => address, isPrivate: true });
  const heard = vi.fn();
  stream.subscribe('position', heard);
  await vi.waitFor(() => expect(heard).toHaveBeenCalled());

  const [socket] = sockets.values();
  stream.close();
  await vi.waitFor(() => expect(socket?.readyState).toBe(WebSocket.CLOSED));
  expect(stream.connected.getState()).toBe(false);
});
