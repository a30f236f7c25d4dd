import { vi } from 'vitest';

/** The default timeout is one second. A busy machine can take longer to load a file. */
const PATIENCE_MS = 20_000;

const { waitFor } = vi;
vi.waitFor = (callback, options = PATIENCE_MS) => waitFor(callback, options);
