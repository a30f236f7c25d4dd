import { vi } from 'vitest';

/**
 * Timeout of `vi.waitFor` in all tests. The default is one second, but a busy machine can take
 * longer to load a file.
 */
const TIMEOUT_MS = 20_000;

const { waitFor } = vi;
vi.waitFor = (callback, options = TIMEOUT_MS) => waitFor(callback, options);
