import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';

/**
 * What a feature knows of an account, made when it is first asked for:
 * `const ordersOf = accountState('orders', () => new Orders())`, then `ordersOf(exchange, account)`.
 */
export const accountState =
  <State>(name: string, create: (exchange: Exchange, account: Account) => State) =>
  (exchange: Exchange, account: Account): State =>
    kept(account.features, name, () => create(exchange, account));

/** The same for the whole exchange: `poolsOf(exchange)`. */
export const exchangeState =
  <State>(name: string, create: (exchange: Exchange) => State) =>
  (exchange: Exchange): State =>
    kept(exchange.features, name, () => create(exchange));

function kept<State>(features: Map<string, unknown>, name: string, create: () => State): State {
  if (!features.has(name)) features.set(name, create());
  return features.get(name) as State;
}
