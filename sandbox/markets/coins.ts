export type CoinTag =
  | 'layer1'
  | 'layer2'
  | 'defi'
  | 'meme'
  | 'ai'
  | 'storage'
  | 'gaming'
  | 'stable'
  | 'stock'
  | 'index';

export interface Coin {
  /** Name in requests and symbols. */
  name: string;
  /** Name that users see. A renamed coin keeps its `name`, and its pairs keep their symbols. */
  showName: string;
  fullName: string;
  /** Usual price in dollars. The actual price moves around it. */
  price: number;
  /** Usual turnover per day, in millions of dollars. */
  turnover: number;
  tag: CoinTag;
}

const coin = (
  name: string,
  fullName: string,
  price: number,
  turnover: number,
  tag: CoinTag,
  showName = name,
): Coin => ({ name, showName, fullName, price, turnover, tag });

/** Number of decimals for amounts of a coin. The last one is worth 10 cents at most. */
export const amountDecimals = ({ price }: Coin): number =>
  price >= 10_000 ? 8 : price >= 1000 ? 6 : price >= 10 ? 4 : price >= 0.01 ? 2 : 0;

/** Quote coin of most symbols. It has no pair of its own. */
export const TETHER = coin('USDT', 'Tether', 1, 0, 'stable');

/** In the order of the market lists. */
export const COINS: readonly Coin[] = [
  coin('BTC', 'Bitcoin', 96_400, 2400, 'layer1'),
  coin('ETH', 'Ethereum', 3380, 1700, 'layer1'),
  coin('SOL', 'Solana', 188, 820, 'layer1'),
  coin('XRP', 'XRP', 2.31, 760, 'layer1'),
  coin('BNB', 'BNB', 694, 310, 'layer1'),
  coin('DOGE', 'Dogecoin', 0.318, 420, 'meme'),
  coin('ADA', 'Cardano', 0.887, 190, 'layer1'),
  coin('TRX', 'TRON', 0.254, 130, 'layer1'),
  coin('AVAX', 'Avalanche', 36.2, 120, 'layer1'),
  coin('LINK', 'Chainlink', 22.9, 150, 'defi'),
  coin('SUI', 'Sui', 4.12, 260, 'layer1'),
  coin('TON', 'Toncoin', 5.46, 60, 'layer1'),
  coin('SHIB', 'Shiba Inu', 0.0000214, 95, 'meme'),
  coin('PEPE', 'Pepe', 0.0000179, 210, 'meme'),
  coin('DOT', 'Polkadot', 6.88, 70, 'layer1'),
  coin('LTC', 'Litecoin', 101.5, 110, 'layer1'),
  coin('BCH', 'Bitcoin Cash', 438, 65, 'layer1'),
  coin('UNI', 'Uniswap', 13.2, 75, 'defi'),
  coin('NEAR', 'NEAR Protocol', 5.03, 66, 'ai'),
  coin('APT', 'Aptos', 8.91, 58, 'layer1'),
  coin('ICP', 'Internet Computer', 10.1, 32, 'ai'),
  coin('ETC', 'Ethereum Classic', 25.7, 38, 'layer1'),
  coin('RENDER', 'Render', 7.04, 44, 'ai'),
  coin('FET', 'Artificial Superintelligence Alliance', 1.29, 52, 'ai'),
  coin('ARB', 'Arbitrum', 0.741, 61, 'layer2'),
  coin('OP', 'Optimism', 1.78, 48, 'layer2'),
  coin('POL', 'Polygon', 0.462, 36, 'layer2'),
  coin('STX', 'Stacks', 1.53, 22, 'layer2'),
  coin('IMX', 'Immutable', 1.31, 18, 'gaming'),
  coin('AAVE', 'Aave', 314, 68, 'defi'),
  coin('MKR', 'Maker', 1480, 21, 'defi'),
  coin('CRV', 'Curve DAO', 0.902, 54, 'defi'),
  coin('LDO', 'Lido DAO', 1.84, 26, 'defi'),
  coin('FIL', 'Filecoin', 4.93, 40, 'storage'),
  coin('AR', 'Arweave', 16.4, 15, 'storage'),
  coin('ATOM', 'Cosmos', 6.31, 33, 'layer1'),
  coin('ALGO', 'Algorand', 0.341, 39, 'layer1'),
  coin('HBAR', 'Hedera', 0.276, 88, 'layer1'),
  coin('XLM', 'Stellar', 0.338, 71, 'layer1'),
  coin('INJ', 'Injective', 20.3, 29, 'defi'),
  coin('TIA', 'Celestia', 4.72, 31, 'layer1'),
  coin('SEI', 'Sei', 0.404, 27, 'layer1'),
  coin('WIF', 'dogwifhat', 1.77, 63, 'meme'),
  coin('BONK', 'Bonk', 0.0000291, 47, 'meme'),
  coin('FLOKI', 'FLOKI', 0.000172, 35, 'meme'),
  coin('SAND', 'The Sandbox', 0.562, 24, 'gaming'),
  coin('MANA', 'Decentraland', 0.461, 14, 'gaming'),
  coin('GALA', 'Gala', 0.0349, 20, 'gaming'),
  coin('BTT', 'BitTorrent', 0.00000106, 6, 'storage'),
  coin('BABYDOGE', 'Baby Doge Coin', 0.0000000027, 4, 'meme'),
  coin('USDC', 'USD Coin', 1, 180, 'stable'),
  // "LUNA" is the symbol of the old coin, but the name that users see for the new one.
  coin('LUNA2', 'Terra', 0.42, 12, 'layer1', 'LUNA'),
  coin('LUNA', 'Terra Classic', 0.000107, 9, 'layer1', 'LUNC'),
];

/** Coins that are also traded for USDC. */
export const USDC_COINS: readonly string[] = [
  'BTC',
  'ETH',
  'SOL',
  'XRP',
  'BNB',
  'DOGE',
  'SUI',
  'PEPE',
  'LINK',
];

/** Coins that are also traded for BTC. */
export const BTC_COINS: readonly string[] = ['ETH', 'SOL'];

/** Trading started at midnight (UTC) before the sandbox was started. */
export const NEW_COIN = coin('HYPE', 'Hyperliquid', 24.6, 90, 'layer1');
/** Trading starts one day after that of `NEW_COIN`. */
export const UPCOMING_COIN = coin('MOVE', 'Movement', 0.842, 40, 'layer2');

/** Stocks and indices, traded as futures only. */
export const STOCKS: readonly Coin[] = [
  coin('AAPL', 'Apple', 243, 30, 'stock'),
  coin('NVDA', 'NVIDIA', 137, 85, 'stock'),
  coin('TSLA', 'Tesla', 412, 96, 'stock'),
  coin('MSFT', 'Microsoft', 431, 22, 'stock'),
  coin('AMZN', 'Amazon', 224, 19, 'stock'),
  coin('GOOGL', 'Alphabet', 192, 18, 'stock'),
  coin('META', 'Meta Platforms', 598, 21, 'stock'),
  coin('SPX', 'S&P 500', 5960, 44, 'index'),
  coin('NDX', 'Nasdaq 100', 21_300, 52, 'index'),
];
