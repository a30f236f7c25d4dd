import { describeError } from './log';
import { isNativeShell } from './shell';

/** Plugin that passes calls between this app and the shell's own native code (`native/`). */
interface ShellChannelsPlugin {
  invoke(call: { channel: string; method: string; args: unknown }): Promise<{ value?: unknown }>;
  answer(answer: { id: string; value?: unknown; error?: string }): Promise<void>;
  /** The event has the name of the channel. The shell keeps calls until a listener is added. */
  addListener(channel: string, listener: (call: ShellCall) => void): Promise<unknown>;
}

interface ShellCall {
  readonly id: string;
  readonly method: string;
  readonly args?: unknown;
}

let pluginLoad: Promise<{ plugin: ShellChannelsPlugin }> | null = null;

/** Wrapped in an object, because a promise would mistake the plugin itself for a promise. */
function loadPlugin() {
  pluginLoad ??= import('./registerPlugin').then(({ registerPlugin }) => ({
    plugin: registerPlugin<ShellChannelsPlugin>('ShellChannels'),
  }));
  return pluginLoad;
}

/**
 * Calls the shell's native code. Throws in a browser, and if this shell doesn't have the channel.
 */
export async function invokeShell(channel: string, method: string, args?: unknown) {
  if (!isNativeShell()) throw new Error(`${channel} is only available in the native shell`);
  const { plugin } = await loadPlugin();
  return (await plugin.invoke({ channel, method, args: args ?? null })).value;
}

/**
 * Handles calls from native code on a channel. Errors of the handler are returned to the native
 * code.
 */
export async function handleShellCalls(
  channel: string,
  handler: (method: string, args: unknown) => unknown,
): Promise<void> {
  if (!isNativeShell()) return;
  const { plugin } = await loadPlugin();
  await plugin.addListener(channel, async ({ id, method, args }) => {
    try {
      await plugin.answer({ id, value: (await handler(method, args)) ?? null });
    } catch (error) {
      await plugin.answer({ id, error: describeError(error) });
    }
  });
}
