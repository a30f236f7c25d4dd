type Call = (options: never) => unknown;
type Listener = (data: unknown) => void;

export interface FakeShell {
  /** All calls that reached the native side, in order: `Plugin.method` and its options. */
  readonly calls: readonly (readonly [string, unknown])[];
  /**
   * Sends an event from the native side. As in a real shell, events wait for the first listener.
   */
  emit(plugin: string, event: string, data: unknown): void;
}

interface ChannelCall {
  readonly channel: string;
  readonly method: string;
  readonly args: Readonly<Record<string, string>>;
}

const REQUESTS = 'com.raduvaza.request';

/**
 * Sends a request with `fetch`, as native code would. This works because the tests' exchange also
 * allows requests from web pages.
 */
async function fetchFor(
  { id, url = '', method, headers, body }: Record<string, unknown> & { url?: string },
  emitEvent: (event: string, args: object) => void,
) {
  try {
    const content = body ? await (await fetch(`data:;base64,${body}`)).blob() : null;
    const response = await fetch(url, { method, headers, body: content } as RequestInit);
    emitEvent('begin', {
      id,
      status: response.status,
      type: response.headers.get('content-type') ?? '',
    });
    const bytes = new Uint8Array(await response.arrayBuffer());
    const text = Array.from(bytes, (byte) => String.fromCharCode(byte)).join('');
    emitEvent('data', { id, content: btoa(text) });
    emitEvent('end', { id });
  } catch (error) {
    emitEvent('fail', { id, content: String(error) });
  }
}

/**
 * Simulates the native side of the shell, so that tests run the plugins' own code. Call it before
 * anything loads a plugin; calling it again removes all listeners. Plugins that aren't listed are
 * missing in this shell. With `sendsRequests` the app's requests are really sent, to the test's
 * exchange.
 */
export function installFakeShell(
  plugins: Record<string, Record<string, Call>>,
  { sendsRequests = false } = {},
): FakeShell {
  const calls: [string, unknown][] = [];
  const listeners = new Map<string, Listener[]>();
  const undelivered = new Map<string, unknown[]>();

  const listen = (name: string, listener: Listener) => {
    listeners.set(name, [...(listeners.get(name) ?? []), listener]);
    for (const data of undelivered.get(name) ?? []) listener(data);
    undelivered.delete(name);
    return name;
  };

  function emit(plugin: string, event: string, data: unknown) {
    const name = `${plugin}.${event}`;
    const eventListeners = listeners.get(name);
    if (eventListeners) for (const listener of eventListeners) listener(data);
    else undelivered.set(name, [...(undelivered.get(name) ?? []), data]);
  }

  const shell = globalThis as { androidBridge?: object; Capacitor?: object };
  shell.androidBridge = {};
  shell.Capacitor = Object.assign(shell.Capacitor ?? {}, {
    getPlatform: () => 'android',
    PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
      name,
      methods: [
        ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
        { name: 'addListener' },
        { name: 'removeListener' },
      ],
    })),
    nativePromise: async (plugin: string, method: string, options: unknown) => {
      const { channel, method: channelMethod, args } = (options ?? {}) as ChannelCall;
      if (sendsRequests && channel === REQUESTS) {
        const emitEvent = (event: string, eventArgs: object) =>
          emit('ShellChannels', REQUESTS, { id: '', method: event, args: eventArgs });
        if (channelMethod === 'open') void fetchFor(args, emitEvent);
        return { value: null };
      }
      calls.push([`${plugin}.${method}`, options]);
      return plugins[plugin]?.[method]?.(options as never);
    },
    nativeCallback: (plugin: string, method: string, options: unknown, listener: Listener) => {
      const { eventName } = options as { eventName: string };
      if (method === 'addListener') return listen(`${plugin}.${eventName}`, listener);
      listeners.delete(`${plugin}.${eventName}`);
    },
  });

  return { calls, emit };
}
