import { describeError, log } from '../log';

/** Storage that survives a restart of the app. `write` throws if the device refuses to save. */
export interface KeyValueBackend {
  load(): Promise<Iterable<readonly [string, string]>>;
  write(key: string, value: string | null): void | Promise<void>;
  /** Calls `onChange` when another tab changes an entry. */
  watch?(onChange: (key: string, value: string | null) => void): void;
}

/**
 * Stores settings. They are read synchronously from memory, and changes are written to the device.
 * If the device refuses a change, it applies until the app is closed, and `set` returns false.
 */
export class KeyValueStore {
  /** Keys whose last change was not saved on the device. */
  private readonly unsavedKeys = new Set<string>();

  private constructor(
    private readonly entries: Map<string, string>,
    private readonly backend: KeyValueBackend,
  ) {}

  static async open(backend: KeyValueBackend): Promise<KeyValueStore> {
    return new KeyValueStore(new Map(await backend.load()), backend);
  }

  get(key: string): string | null {
    return this.entries.get(key) ?? null;
  }

  has(key: string): boolean {
    return this.entries.has(key);
  }

  keys(): string[] {
    return [...this.entries.keys()];
  }

  set(key: string, value: string): boolean {
    if (this.entries.get(key) === value && !this.unsavedKeys.has(key)) return true;
    this.entries.set(key, value);
    return this.persist(key, value);
  }

  remove(key: string): boolean {
    if (!this.entries.delete(key) && !this.unsavedKeys.has(key)) return true;
    return this.persist(key, null);
  }

  /** Applies changes from other tabs, for the keys for which `matches` returns true. */
  applyChangesOfOtherTabs(matches: (key: string) => boolean, onChange: () => void) {
    this.backend.watch?.((key, value) => {
      if (!matches(key)) return;
      if (value === null) this.entries.delete(key);
      else this.entries.set(key, value);
      onChange();
    });
  }

  private persist(key: string, value: string | null): boolean {
    const onWriteError = (error: unknown) => {
      this.unsavedKeys.add(key);
      log.error(`Writing to the storage failed: ${key} ${describeError(error)}`);
    };
    this.unsavedKeys.delete(key);
    try {
      this.backend.write(key, value)?.catch(onWriteError);
      return true;
    } catch (error) {
      onWriteError(error);
      return false;
    }
  }
}

const PREFIX = 'tembix:';

export const browserBackend: KeyValueBackend = {
  async load() {
    const entries: [string, string][] = [];
    for (let i = 0; i < localStorage.length; i++) {
      const key = localStorage.key(i);
      if (key?.startsWith(PREFIX))
        entries.push([key.slice(PREFIX.length), localStorage.getItem(key) ?? '']);
    }
    return entries;
  },
  write(key, value) {
    if (value === null) localStorage.removeItem(PREFIX + key);
    else localStorage.setItem(PREFIX + key, value);
  },
  watch(onChange) {
    addEventListener('storage', ({ key, newValue }) => {
      if (key?.startsWith(PREFIX)) onChange(key.slice(PREFIX.length), newValue);
    });
  },
};

/**
 * Keeps nothing after the app is closed. For private windows that refuse storage, and for tests.
 */
export function memoryBackend(initial: Record<string, string> = {}): KeyValueBackend {
  return { load: async () => Object.entries(initial), write() {} };
}
