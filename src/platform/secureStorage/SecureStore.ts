import { withTimeout } from '@/lib/withTimeout';
import { describeError, log } from '../log';

/** Encrypted storage: the key chain in the native shell, an encrypted database in a browser. */
export interface SecureBackend {
  load(): Promise<Iterable<readonly [string, string]>>;
  write(key: string, value: string | null): Promise<void>;
}

/** Maximum time to wait for a device that doesn't respond. */
const TIMEOUT_MS = 3_000;

/**
 * Stores tokens, user records and the device's identity. Values are read from memory, and changes
 * are written to the device in order.
 */
export class SecureStore {
  private lastWrite: Promise<unknown> = Promise.resolve();

  private constructor(
    private entries: Map<string, string>,
    private readonly backend: SecureBackend,
  ) {}

  static async open(backend: SecureBackend): Promise<SecureStore> {
    return new SecureStore(new Map(await backend.load()), backend);
  }

  /** Loads what other tabs have written, for the keys for which `matches` returns true. */
  reload(matches: (key: string) => boolean = () => true): Promise<void> {
    return withTimeout(this.readAgain(matches), TIMEOUT_MS);
  }

  private async readAgain(matches: (key: string) => boolean) {
    let lastWrite: Promise<unknown>;
    let stored: Map<string, string>;
    // Read again if something was written in the meantime.
    do {
      lastWrite = this.lastWrite;
      await lastWrite;
      stored = new Map(await this.backend.load());
    } while (lastWrite !== this.lastWrite);
    const unchanged = [...this.entries].filter(([key]) => !matches(key));
    this.entries = new Map([...unchanged, ...[...stored].filter(([key]) => matches(key))]);
  }

  get(key: string): string | null {
    return this.entries.get(key) ?? null;
  }

  keys(): string[] {
    return [...this.entries.keys()];
  }

  /** Takes effect immediately. Returns whether the device has stored the value. */
  set(key: string, value: string | null): Promise<boolean> {
    if (value === null) this.entries.delete(key);
    else this.entries.set(key, value);
    const isWritten = this.lastWrite
      .then(() => this.backend.write(key, value))
      .then(
        () => true,
        (error) => {
          log.error(`Writing to the secure storage failed: ${key} ${describeError(error)}`);
          return false;
        },
      );
    this.lastWrite = isWritten;
    return withTimeout(isWritten, TIMEOUT_MS).catch(() => false);
  }

  remove(key: string): Promise<boolean> {
    return this.set(key, null);
  }
}
