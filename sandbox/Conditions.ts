/** How the exchange behaves at the moment; scenarios change it. */
export class Conditions {
  /** Milliseconds between two ticks of a symbol. */
  tickInterval = 1000;
}
