import { withinTime } from '@/lib/withinTime';
import { errorText, log } from '../log';

/** Encrypted at rest: the key chain in the native shell, a sealed database in a browser. */
export interface SecureBackend {
  load(): Promise<Iterable<readonly [string, string]>>;
  write(key: string, value: string | null): Promise<void>;
}

/** A device that hangs keeps nobody waiting for longer. */
const PATIENCE_MS = 3_000;

/** Tokens, stored user records and the device identity. Read from memory, written through in order. */
export class SecureStore {
  private lastWrite: Promise<unknown> = Promise.resolve();

  private constructor(
    private entries: Map<string, string>,
    private readonly backend: SecureBackend,
  ) {}

  static async open(backend: SecureBackend): Promise<SecureStore> {
    return new SecureStore(new Map(await backend.load()), backend);
  }

  /** Takes over what another tab has written, as far as it is wanted. */
  reload(isWanted: (key: string) => boolean = () => true): Promise<void> {
    return withinTime(this.readAgain(isWanted), PATIENCE_MS);
  }

  private async readAgain(isWanted: (key: string) => boolean) {
    let lastWrite: Promise<unknown>;
    let stored: Map<string, string>;
    do {
      lastWrite = this.lastWrite;
      await lastWrite;
      stored = new Map(await this.backend.load());
    } while (lastWrite !== this.lastWrite);
    const kept = [...this.entries].filter(([key]) => !isWanted(key));
    this.entries = new Map([...kept, ...[...stored].filter(([key]) => isWanted(key))]);
  }

  get(key: string): string | null {
    return this.entries.get(key) ?? null;
  }

  keys(): string[] {
    return [...this.entries.keys()];
  }

  /** Holds at once; the answer tells whether the device has kept it. */
  set(key: string, value: string | null): Promise<boolean> {
    if (value === null) this.entries.delete(key);
    else this.entries.set(key, value);
    const written = this.lastWrite
      .then(() => this.backend.write(key, value))
      .then(
        () => true,
        (error) => {
          log.error(`secure storage write failed: ${key} ${errorText(error)}`);
          return false;
        },
      );
    this.lastWrite = written;
    return withinTime(written, PATIENCE_MS).catch(() => false);
  }

  remove(key: string): Promise<boolean> {
    return this.set(key, null);
  }
}
