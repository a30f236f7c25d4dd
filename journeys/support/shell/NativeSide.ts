import { describeError } from '@/platform/log';
import type { Notify, Plugins } from './phonePlugins';

export interface NativeCall {
  readonly callbackId: string;
  readonly pluginId: string;
  readonly methodName: string;
  /** Arguments of the method. Only calls for listeners have these fields. */
  readonly options: { readonly eventName: string; readonly callbackId: string };
}

/**
 * Native side of the shell's bridge. Receives calls from the page, and returns results and events.
 */
export class NativeSide {
  readonly plugins: Plugins;
  /** Callback IDs of the page's listeners, by event, such as "App.pause". */
  private readonly listeners = new Map<string, Set<string>>();
  /** Events that occurred before the page listened to them. */
  private readonly earlyEvents = new Map<string, object[]>();
  private readonly outbox: string[] = [];
  private isSending = false;

  constructor(
    private readonly post: (messages: readonly string[]) => Promise<unknown>,
    createPlugins: (notify: Notify) => Plugins,
  ) {
    this.plugins = createPlugins((plugin, event, data) => this.notify(`${plugin}.${event}`, data));
  }

  /** Removes the listeners of the previous page. Called when another page has loaded. */
  beginPage() {
    this.listeners.clear();
  }

  async call({ callbackId, pluginId, methodName, options }: NativeCall) {
    const name = `${pluginId}.${options.eventName}`;
    if (methodName === 'addListener') return this.listen(name, callbackId);
    if (methodName === 'removeListener')
      return void this.listeners.get(name)?.delete(options.callbackId);
    try {
      const data = await this.plugins[pluginId]?.[methodName]?.(options as never);
      this.send({ save: false, callbackId, success: true, data });
    } catch (error) {
      const message = describeError(error);
      this.send({ save: false, callbackId, success: false, error: { message } });
    }
  }

  private listen(name: string, callbackId: string) {
    this.listeners.set(name, (this.listeners.get(name) ?? new Set()).add(callbackId));
    const events = this.earlyEvents.get(name) ?? [];
    this.earlyEvents.delete(name);
    for (const data of events) this.notify(name, data);
  }

  private notify(name: string, data: object) {
    const callbackIds = this.listeners.get(name);
    if (!callbackIds?.size)
      return void this.earlyEvents.set(name, [...(this.earlyEvents.get(name) ?? []), data]);
    // `save` keeps the callback for further events.
    for (const callbackId of callbackIds)
      this.send({ save: true, callbackId, success: true, data });
  }

  private send(message: object) {
    this.outbox.push(JSON.stringify(message));
    if (!this.isSending) void this.sendOutbox();
  }

  /** Sends one batch after another, so that messages arrive in order. */
  private async sendOutbox() {
    this.isSending = true;
    while (this.outbox.length > 0) await this.post(this.outbox.splice(0));
    this.isSending = false;
  }
}
