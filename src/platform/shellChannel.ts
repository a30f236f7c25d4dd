import { errorText } from './log';
import { isNativeShell } from './shell';

/** The relay between this app and the shell's own native code (`native/`). */
interface ShellChannelsPlugin {
  invoke(call: { channel: string; method: string; args: unknown }): Promise<{ value?: unknown }>;
  answer(answer: { id: string; value?: unknown; error?: string }): Promise<void>;
  /** The event is named like the channel; the shell keeps a call until somebody listens. */
  addListener(channel: string, listener: (call: ShellCall) => void): Promise<unknown>;
}

interface ShellCall {
  readonly id: string;
  readonly method: string;
  readonly args?: unknown;
}

let loading: Promise<{ relay: ShellChannelsPlugin }> | null = null;

/** Wrapped, because a promise would take the plug-in itself for another promise. */
function loadRelay() {
  loading ??= import('./registerPlugin').then(({ registerPlugin }) => ({
    relay: registerPlugin<ShellChannelsPlugin>('ShellChannels'),
  }));
  return loading;
}

/** Calls the shell's native code; fails in a browser and on a channel that this shell lacks. */
export async function invokeShell(channel: string, method: string, args?: unknown) {
  if (!isNativeShell()) throw new Error(`${channel} needs the native shell`);
  const { relay } = await loadRelay();
  return (await relay.invoke({ channel, method, args: args ?? null })).value;
}

/** Answers what native code asks on a channel; what the handler throws goes back as the error. */
export async function answerShell(
  channel: string,
  handler: (method: string, args: unknown) => unknown,
): Promise<void> {
  if (!isNativeShell()) return;
  const { relay } = await loadRelay();
  await relay.addListener(channel, async ({ id, method, args }) => {
    try {
      await relay.answer({ id, value: (await handler(method, args)) ?? null });
    } catch (error) {
      await relay.answer({ id, error: errorText(error) });
    }
  });
}
