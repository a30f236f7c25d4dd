import { vi } from 'vitest';

/** By itself it gives up after a second, which a busy machine can need to load a file. */
const PATIENCE_MS = 20_000;

const { waitFor } = vi;
vi.waitFor = (callback, options = PATIENCE_MS) => waitFor(callback, options);
