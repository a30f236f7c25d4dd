/*
 * Connects the balance answers to their routes, and changes balances by transfers between wallets
 * and by gifts of funds. Requests name wallets in their own words, which `WALLETS` translates to
 * the kinds that `walletsOf` uses. Both ways of changing a balance read and check their fields
 * before they touch a wallet, so a bad parameter leaves the balances alone.
 */
import type { Exchange } from '../../Exchange';
import { decimalField } from '../../http/decimalField';
import { onlyOnce } from '../../http/onlyOnce';
import { badParameter, optionalText, textField } from '../../http/readBody';
import { forSignedIn, type Route, type SignedInCall } from '../../http/route';
import {
  accountTotals,
  allHoldings,
  coinBalances,
  earnSummary,
  futuresAssets,
} from './accountAnswers';
import { type WalletKind, walletsOf } from './wallets';

/** As transfers name them. */
const WALLETS: Readonly<Record<string, WalletKind>> = {
  wallet: 'spot',
  contract: 'futures',
  earn: 'earn',
  follow: 'follow',
};

/**
 * Without this check a misspelt coin would get an entry of its own in a wallet, as `Holdings`
 * accepts any name.
 */
function coinNamed({ markets }: Exchange, name: string): string {
  if (!markets.coins().some((coin) => coin.name === name)) throw badParameter('coinSymbol');
  return name;
}

/** `{ "transferType": "contract_to_wallet", "coinSymbol": "USDT", "amount": 25 }` */
function transfer({ exchange, account, body }: SignedInCall) {
  // `contract_to_wallet` gives `contract` and `wallet`, so futures to spot. Text without `_to_`
  // leaves `to` empty, which matches no wallet and is refused below.
  const [from = '', to = ''] = textField(body, 'transferType').split('_to_');
  const source = WALLETS[from];
  const target = WALLETS[to];
  if (!source || !target || source === target) throw badParameter('transferType');
  const coin = coinNamed(exchange, textField(body, 'coinSymbol'));
  const amount = decimalField(body, 'amount');
  const wallets = walletsOf(account);
  // The average cost travels with the coins, so the target can work it into its own average.
  const { cost } = wallets[source].of(coin);
  // Taking comes first: when the source has too little free, this throws and the target gets
  // nothing.
  wallets[source].take(coin, amount);
  wallets[target].add(coin, amount, cost);
  return null;
}

export const balanceRoutes: readonly Route[] = [
  forSignedIn('POST', '/spot/api/finance/total_account_balance', ({ exchange, account }) =>
    accountTotals(exchange, account),
  ),
  forSignedIn('POST', '/spot/api/finance/v4/account_balance', ({ exchange, account }) =>
    coinBalances(exchange, walletsOf(account).spot),
  ),
  forSignedIn('POST', '/spot/api/finance/v4/account_balance/all', ({ exchange, account }) =>
    coinBalances(exchange, allHoldings(account)),
  ),
  forSignedIn('POST', '/futures/api/position/get_assets_list', ({ exchange, account }) =>
    futuresAssets(exchange, account),
  ),
  forSignedIn('GET', '/api/earn/account/summary', ({ exchange, account }) =>
    earnSummary(exchange, account),
  ),
  forSignedIn('POST', '/spot/api/contract/co_transfer', onlyOnce(transfer)),
  forSignedIn('GET', '/futures/api/api/bonus/get_active_bonus', () => null),
  forSignedIn('POST', '/spot/api/sumsub/get_equity', () => ({ depositStatus: 2 })),
];

/**
 * Gives an account something to trade with:
 * `POST /sandbox/funds {"email": "new@tembix.test", "coin": "USDT", "amount": "1000"}`. It lands in
 * the spot account, or in the one that "account" names: contract, follow or earn.
 */
export function giveFunds(exchange: Exchange, body: Record<string, unknown>) {
  const account = exchange.accounts.findByEmail(textField(body, 'email'));
  if (!account) throw badParameter('email');
  const wallet = WALLETS[optionalText(body, 'account') ?? 'wallet'];
  if (!wallet) throw badParameter('account');
  const coin = coinNamed(exchange, textField(body, 'coin'));
  const holdings = walletsOf(account)[wallet];
  // No cost is given, so an average that is already known stays, and a coin new to the wallet has
  // none.
  holdings.add(coin, decimalField(body, 'amount'));
  // Answers with all that is now free, not just the gift: 1000 added to 500 gives 1500.
  return { coin, available: holdings.of(coin).free.toString() };
}
