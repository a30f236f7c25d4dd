import type { Page } from 'playwright-core';
import type { Exchange } from '../sandbox/Exchange';

export interface BenchTools {
  /** Opens a page on a phone whose processor is `slowdown` times slower than this machine's. */
  open(path: string, options?: { slowdown?: number; locale?: string }): Promise<Page>;
  /**
   * Opens a page on a screen that really has three pixels to a logical one. An emulated one has as
   * few as this machine's: canvases are handed over in no time.
   */
  openSharp(path: string): Promise<Page>;
  exchange(): Exchange;
}

/** Measures one thing and answers its figures, which are printed as they stand. */
export type Bench = (tools: BenchTools) => Promise<Record<string, string | number>>;
