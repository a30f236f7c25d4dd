import { vi } from 'vitest';

/** The default timeout is one second. A busy machine can take longer to load a file. */
const TIMEOUT_MS = 20_000;

const { waitFor } = vi;
vi.waitFor = (callback, options = TIMEOUT_MS) => waitFor(callback, options);
