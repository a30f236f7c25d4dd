import { Accounts } from './accounts';

/** Everything the exchange knows. It lives in memory; a reset makes a new one. */
export class Exchange {
  readonly accounts = new Accounts();
}
