import type { Page } from 'playwright-core';
import type { Exchange } from '../sandbox/Exchange';

export interface BenchTools {
  /** Opens a page on a phone with a processor `slowdown` times slower than this machine's. */
  open(path: string, options?: { slowdown?: number; locale?: string }): Promise<Page>;
  /**
   * Opens a page in a window with a real device pixel ratio of 3. An emulated ratio keeps the
   * resolution of this machine, which makes painting canvases unrealistically fast.
   */
  openSharp(path: string): Promise<Page>;
  exchange(): Exchange;
}

/** Runs one benchmark. Returns the figures to print, by name. */
export type Bench = (tools: BenchTools) => Promise<Record<string, string | number>>;
