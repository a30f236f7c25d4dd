import { amountDecimals, type Coin } from '../../markets/coins';

interface Network {
  /** Name shown to users. */
  name: string;
  chain: string;
  /** Regular expression that the addresses of the network match. */
  pattern: string;
  /** Coin whose icon the network uses. */
  iconCoin: string;
  confirmations: number;
  /** 2 if deposits need a memo, otherwise 0. */
  memo: 0 | 2;
}

const EVM = '^0x[0-9a-fA-F]{40}$';

const NETWORKS = {
  BTC: defineNetwork('BTC', 'Bitcoin', 'BTC', '^(bc1|[13])[a-zA-HJ-NP-Z0-9]{25,62}$', 2),
  ERC20: defineNetwork('ERC20', 'Ethereum', 'ETH', EVM, 12),
  TRC20: defineNetwork('TRC20', 'TRON', 'TRX', '^T[1-9A-HJ-NP-Za-km-z]{33}$', 20),
  BEP20: defineNetwork('BEP20', 'BNB Smart Chain', 'BNB', EVM, 15),
  SOL: defineNetwork('SOL', 'Solana', 'SOL', '^[1-9A-HJ-NP-Za-km-z]{32,44}$', 32),
  XRP: defineNetwork('XRP', 'XRP Ledger', 'XRP', '^r[1-9A-HJ-NP-Za-km-z]{24,34}$', 1, 2),
  TON: defineNetwork('TON', 'The Open Network', 'TON', '^(EQ|UQ)[A-Za-z0-9_-]{46}$', 10, 2),
} satisfies Record<string, Network>;

function defineNetwork(
  name: string,
  chain: string,
  iconCoin: string,
  pattern: string,
  confirmations: number,
  memo: 0 | 2 = 0,
): Network {
  return { name, chain, iconCoin, pattern, confirmations, memo };
}

const NETWORKS_BY_COIN: Record<string, readonly Network[]> = {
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
export function networksOf(coin: Coin, iconOf: (coinName: string) => string = () => '') {
  const networks = NETWORKS_BY_COIN[coin.name] ?? [NETWORKS.ERC20, NETWORKS.BEP20];
  return Object.fromEntries(
    networks.map((network, index) => [
      network.name,
      networkRecord(coin, network, index, iconOf(network.iconCoin)),
    ]),
  );
}

/**
 * Converts a limit from dollars to coins. Used for both networks and balances, so that they report
 * the same minimums.
 */
export const dollarsToCoins = ({ price }: Coin, dollars: number): string =>
  Number((dollars / price).toPrecision(2)).toFixed(8);

function networkRecord(coin: Coin, network: Network, index: number, icon: string) {
  /**
   * Name by which requests refer to the coin on this network: "USDT" on its main network,
   * "USDTERC20" on another.
   */
  const name = coin.name + (index === 0 ? '' : network.name);
  return {
    showName: name,
    name,
    coinTag: coin.name,
    mainChainName: network.name,
    mainChainSymbol: coin.name,
    mainChainType: index === 0 ? 1 : 2,
    chainName: network.chain,
    network: network.name,
    tokenBase: coin.name,
    icon,
    sort: index + 1,
    tagType: network.memo,
    showPrecision: amountDecimals(coin),
    otcOpen: coin.tag === 'stable' ? 1 : 0,
    depositOpen: 1,
    withdrawOpen: 1,
    isOvercharge: 0,
    depositMin: dollarsToCoins(coin, 1),
    depositConfirm: String(network.confirmations),
    withdrawMin: dollarsToCoins(coin, 10),
    withdrawMax: dollarsToCoins(coin, 500_000),
    withdrawMaxDay: dollarsToCoins(coin, 1_000_000),
    withdrawMaxDayNoAuth: dollarsToCoins(coin, 2_000),
    contractAddress: '',
    regular: network.pattern,
    fiatPrecision: { usd: '2', cny: '2', jpy: 0, krw: '0' },
  };
}
