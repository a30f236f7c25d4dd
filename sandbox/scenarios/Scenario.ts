import type { Exchange } from '../Exchange';

/** A state of the exchange that can be asked for by name, for development, tests and pictures. */
export interface Scenario {
  readonly name: string;
  /** What it does, and which options it takes: `GET /sandbox/scenarios` tells it. */
  readonly about: string;
  /** `options` is what the request says besides the name, unchecked. */
  begin(exchange: Exchange, options: Record<string, unknown>): void;
}
