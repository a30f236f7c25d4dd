import { amountDecimals, type Coin } from '../../markets/coins';

interface Network {
  /** Name shown to users. */
  name: string;
  chain: string;
  /** Regular expression that the addresses of the network match. */
  pattern: string;
  /** Coin whose icon the network uses. */
  sign: string;
  confirmations: number;
  /** 2 if deposits need a memo, otherwise 0. */
  memo: 0 | 2;
}

const EVM = '^0x[0-9a-fA-F]{40}$';

const NETWORKS = {
  BTC: network('BTC', 'Bitcoin', 'BTC', '^(bc1|[13])[a-zA-HJ-NP-Z0-9]{25,62}$', 2),
  ERC20: network('ERC20', 'Ethereum', 'ETH', EVM, 12),
  TRC20: network('TRC20', 'TRON', 'TRX', '^T[1-9A-HJ-NP-Za-km-z]{33}$', 20),
  BEP20: network('BEP20', 'BNB Smart Chain', 'BNB', EVM, 15),
  SOL: network('SOL', 'Solana', 'SOL', '^[1-9A-HJ-NP-Za-km-z]{32,44}$', 32),
  XRP: network('XRP', 'XRP Ledger', 'XRP', '^r[1-9A-HJ-NP-Za-km-z]{24,34}$', 1, 2),
  TON: network('TON', 'The Open Network', 'TON', '^(EQ|UQ)[A-Za-z0-9_-]{46}$', 10, 2),
} satisfies Record<string, Network>;

function network(
  name: string,
  chain: string,
  sign: string,
  pattern: string,
  confirmations: number,
  memo: 0 | 2 = 0,
): Network {
  return { name, chain, sign, pattern, confirmations, memo };
}

const HOMES: Record<string, readonly Network[]> = {
  BTC: [NETWORKS.BTC, NETWORKS.BEP20],
  ETH: [NETWORKS.ERC20, NETWORKS.BEP20],
  USDT: [NETWORKS.TRC20, NETWORKS.ERC20, NETWORKS.BEP20, NETWORKS.SOL, NETWORKS.TON],
  USDC: [NETWORKS.ERC20, NETWORKS.SOL, NETWORKS.BEP20],
  TRX: [NETWORKS.TRC20],
  SOL: [NETWORKS.SOL],
  XRP: [NETWORKS.XRP],
  TON: [NETWORKS.TON],
  BNB: [NETWORKS.BEP20],
};

/** Returns the networks on which a coin can be deposited and withdrawn, by name. */
export function networksOf(coin: Coin, iconOf: (name: string) => string = () => '') {
  const networks = HOMES[coin.name] ?? [NETWORKS.ERC20, NETWORKS.BEP20];
  return Object.fromEntries(
    networks.map((one, index) => [one.name, networkRecord(coin, one, index, iconOf(one.sign))]),
  );
}

/**
 * Converts a limit from dollars to coins. Used for both networks and balances, so that they report
 * the same minimums.
 */
export const limitInCoins = ({ price }: Coin, dollars: number): string =>
  Number((dollars / price).toPrecision(2)).toFixed(8);

function networkRecord(coin: Coin, one: Network, index: number, icon: string) {
  /**
   * Name by which requests refer to the coin on this network: "USDT" on its main network,
   * "USDTERC20" on another.
   */
  const name = coin.name + (index === 0 ? '' : one.name);
  return {
    showName: name,
    name,
    coinTag: coin.name,
    mainChainName: one.name,
    mainChainSymbol: coin.name,
    mainChainType: index === 0 ? 1 : 2,
    chainName: one.chain,
    network: one.name,
    tokenBase: coin.name,
    icon,
    sort: index + 1,
    tagType: one.memo,
    showPrecision: amountDecimals(coin),
    otcOpen: coin.tag === 'stable' ? 1 : 0,
    depositOpen: 1,
    withdrawOpen: 1,
    isOvercharge: 0,
    depositMin: limitInCoins(coin, 1),
    depositConfirm: String(one.confirmations),
    withdrawMin: limitInCoins(coin, 10),
    withdrawMax: limitInCoins(coin, 500_000),
    withdrawMaxDay: limitInCoins(coin, 1_000_000),
    withdrawMaxDayNoAuth: limitInCoins(coin, 2_000),
    contractAddress: '',
    regular: one.pattern,
    fiatPrecision: { usd: '2', cny: '2', jpy: 0, krw: '0' },
  };
}
