import type { KeyValueBackend } from './KeyValueStore';

const PREFIX = 'tembix:';

export const browserBackend: KeyValueBackend = {
  async load() {
    const found: [string, string][] = [];
    for (let i = 0; i < localStorage.length; i++) {
      const key = localStorage.key(i);
      if (key?.startsWith(PREFIX))
        found.push([key.slice(PREFIX.length), localStorage.getItem(key) ?? '']);
    }
    return found;
  },
  write(key, value) {
    if (value === null) localStorage.removeItem(PREFIX + key);
    else localStorage.setItem(PREFIX + key, value);
  },
};

/** Forgets everything with the process: private windows that refuse storage, and tests. */
export function memoryBackend(initial: Record<string, string> = {}): KeyValueBackend {
  return { load: async () => Object.entries(initial), write() {} };
}
