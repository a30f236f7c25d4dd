import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../../Exchange';
import { badParameter, decimalField, optionalText, textField } from '../../../http/readBody';
import { forSignedIn } from '../../../http/route';
import { WALLETS, type WalletKind } from '../../../ledger/Ledger';
import { flexibleProduct } from '../../earn/products';
import type { SandboxFeature } from '../../Feature';
import { accountTotals, coinBalances } from './accountResponses';

/** Wallets by the names that transfer requests use. */
export const WALLET_NAMES: ReadonlyMap<string, WalletKind> = new Map([
  ['wallet', 'spot'],
  ['contract', 'futures'],
  ['earn', 'earn'],
]);

/** Returns the name. Refuses the request if the exchange doesn't have this coin. */
export function checkedCoinName({ markets }: Exchange, name: string): string {
  if (!markets.coins().some((coin) => coin.name === name)) throw badParameter('coinSymbol');
  return name;
}

/**
 * Credits test funds to an account: `POST /sandbox/funds {"email": "new@tembix.test", "coin":
 * "USDT", "amount": "1000"}`. The optional field `account` selects the wallet: `wallet` (spot, the
 * default), `contract` or `earn`.
 */
export function giveFunds(exchange: Exchange, body: Record<string, unknown>) {
  const account = exchange.accounts.findByEmail(textField(body, 'email'));
  if (!account) throw badParameter('email');
  const wallet = WALLET_NAMES.get(optionalText(body, 'account') ?? 'wallet');
  if (!wallet) throw badParameter('account');
  const walletCoin = { account, wallet, coin: checkedCoinName(exchange, textField(body, 'coin')) };
  if (wallet === 'earn' && !flexibleProduct(exchange, walletCoin.coin)) throw badParameter('coin');
  exchange.ledger.move({
    ...walletCoin,
    amount: decimalField(body, 'amount'),
    kind: 'gift',
    isExcludedFromProfit: true,
  });
  return {
    coin: walletCoin.coin,
    available: exchange.ledger.balanceOf(walletCoin).free.toString(),
  };
}

/** Only the demo accounts start with funds. New accounts are empty. */
const DEMO_FUNDS: Readonly<Record<WalletKind, Readonly<Record<string, string>>>> = {
  spot: {
    USDT: '12500.5',
    USDC: '800',
    BTC: '0.18250417',
    ETH: '2.41',
    SOL: '35.2',
    XRP: '1800',
    DOGE: '5200',
    PEPE: '24500000',
  },
  futures: { USDT: '3000' },
  // Funds in these two wallets always belong to a copy or an earn product.
  copying: {},
  earn: {},
};

function giveDemoFunds({ accounts, ledger, now }: Exchange) {
  const time = now() - 30 * DAY;
  for (const account of accounts.all()) {
    for (const wallet of WALLETS) {
      for (const [coin, amount] of Object.entries(DEMO_FUNDS[wallet])) {
        const gift = {
          amount: new Decimal(amount),
          kind: 'gift',
          isExcludedFromProfit: true,
          time,
        } as const;
        ledger.move({ account, wallet, coin, ...gift });
      }
    }
  }
}

export const accounts: SandboxFeature = {
  begin: giveDemoFunds,
  routes: [
    forSignedIn('POST', '/spot/api/finance/total_account_balance', ({ exchange, account }) =>
      accountTotals(exchange, account),
    ),
    forSignedIn('POST', '/spot/api/finance/v4/account_balance', (call) =>
      coinBalances(call, ['spot']),
    ),
    forSignedIn('POST', '/spot/api/finance/v4/account_balance/all', (call) =>
      coinBalances(call, WALLETS),
    ),
  ],
};
