/*
 * Gives each account its four wallets, made on first use and then kept among the account's
 * features. Callers change the `Holdings` in place, so they must all get the same objects.
 */
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import { COINS } from '../../markets/coins';
import { Holdings } from './Holdings';

const FEATURE = 'wallets';

/** What transfers call the accounts is in `transfer.ts`. */
export type WalletKind = 'spot' | 'futures' | 'follow' | 'earn';
export type Wallets = Readonly<Record<WalletKind, Holdings>>;

/** The demo accounts have something to trade with; everybody else begins with nothing. */
const DEMO = /^1000000[12]$/;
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
  follow: { USDT: '500' },
  earn: { USDT: '1000' },
};

function holdings(funds: Readonly<Record<string, string>>): Holdings {
  const held = new Holdings();
  for (const [coin, amount] of Object.entries(funds)) {
    // Starting funds count as bought at the coin's listed price; without one the cost is unknown.
    const price = COINS.find(({ name }) => name === coin)?.price;
    held.add(coin, new Decimal(amount), price ? new Decimal(price) : null);
  }
  return held;
}

export function walletsOf(account: Account): Wallets {
  const known = account.features.get(FEATURE) as Wallets | undefined;
  if (known) return known;
  const funds = (kind: WalletKind) => holdings(DEMO.test(account.uid) ? DEMO_FUNDS[kind] : {});
  const wallets: Wallets = {
    spot: funds('spot'),
    futures: funds('futures'),
    follow: funds('follow'),
    earn: funds('earn'),
  };
  // Without this, the next call would build fresh wallets, and transfers and gifts would be lost.
  account.features.set(FEATURE, wallets);
  return wallets;
}
