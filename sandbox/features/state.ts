import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';

/**
 * Defines the state that a feature keeps for each account, created on first use: `const ordersOf =
 * defineAccountState('orders', () => new Orders())`, then `ordersOf(exchange, account)`.
 */
export const defineAccountState =
  <State>(name: string, create: (exchange: Exchange, account: Account) => State) =>
  (exchange: Exchange, account: Account): State =>
    getOrCreate(account.features, name, () => create(exchange, account));

/** Defines the state that a feature keeps for the whole exchange: `poolsOf(exchange)`. */
export const defineExchangeState =
  <State>(name: string, create: (exchange: Exchange) => State) =>
  (exchange: Exchange): State =>
    getOrCreate(exchange.features, name, () => create(exchange));

function getOrCreate<State>(
  features: Map<string, unknown>,
  name: string,
  create: () => State,
): State {
  if (!features.has(name)) features.set(name, create());
  return features.get(name) as State;
}
