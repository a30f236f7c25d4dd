/*
 * Runs a private StreamManager as if inside the native shell. A fake shell hands the calls of the
 * app to sockets in Node.js, which connect to a local test exchange and report their events back
 * through the shell's channel.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import WebSocket from 'ws';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { nativeSockets } from '@/platform/testing/nativeSockets';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { provideSession, sessionPort } from '../http/ports';
import { StreamManager } from './StreamManager';

const CHANNEL = 'com.raduvaza.stream_socket';

let exchange: TestExchange;
/**
 * The callback uses `shell`, which is declared below, so it must not run before that declaration
 * has been evaluated.
 */
const { sockets, call } = nativeSockets((method, args) =>
  shell.emit('ShellChannels', CHANNEL, { id: '', method, args }),
);

const shell = installFakeShell({
  ShellChannels: {
    invoke: ({ method, args }: { method: string; args: { id: string } }) => ({
      value: call(method, args),
    }),
    answer: () => {},
  },
});

beforeAll(async () => {
  exchange = await startTestExchange();
});
afterAll(() => exchange.close());

test('sends the token of a private stream as a header in the native shell', async () => {
  const originalPort = sessionPort();
  const token = exchange.signIn();
  // Must come before `subscribe`, because `open` does nothing for a private stream without a
  // token.
  provideSession({ ...originalPort, current: () => ({ ...originalPort.current(), token }) });
  // With `compress=2`, the decoder accepts only gzipped JSON in an ArrayBuffer.
  const url = `${exchange.streamUrl}/futures/ws?compress=2`;
  const stream = new StreamManager({ name: 'Test', getUrl: () => url, isPrivate: true });
  const onFrame = vi.fn();
  stream.subscribe('position', onFrame);
  await vi.waitFor(() => expect(onFrame).toHaveBeenCalled());

  const [socket] = sockets.values();
  stream.close();
  await vi.waitFor(() => expect(socket?.readyState).toBe(WebSocket.CLOSED));
  expect(stream.connected.getState()).toBe(false);
});
