import type { Exchange } from '../Exchange';

/** State of the exchange that can be started by name, for development, tests and screenshots. */
export interface Scenario {
  readonly name: string;
  /** Describes the scenario and its options. Shown by `GET /sandbox/scenarios`. */
  readonly about: string;
  /**
   * Changes the exchange's state. Empty if features compare `exchange.scenario` with the name
   * instead. `options` are the other fields of the request. They aren't validated yet.
   */
  begin(exchange: Exchange, options: Record<string, unknown>): void;
}
