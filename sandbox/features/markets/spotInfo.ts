import type { Exchange } from '../../Exchange';
import { amountDecimals, type Coin } from '../../markets/coins';
import { type Instrument, isNew } from '../../markets/Instrument';
import type { Markets } from '../../markets/Markets';
import { networksOf } from '../networks/networks';
import { minMarketBuyOf } from '../spot/OrderEntry';
import { symbolTags } from './symbolTags';

/** Response of `/spot/api/common/public_info_v7`. */
export function spotInfo(exchange: Exchange, iconOf: (coin: Coin) => string) {
  const { markets } = exchange;
  const pairs = markets.all('spot');
  const coins = markets.coins();
  const iconByCoinName = (name: string) => {
    const coin = coins.find((candidate) => candidate.name === name);
    return coin ? iconOf(coin) : '';
  };
  return {
    market: {
      market: groupByQuote(pairs, exchange.now()),
      rate: fiatRates(markets, exchange.now()),
      coinList: byCoinName(coins, (coin, index) => coinSummary(coin, index, iconOf(coin))),
      marketSort: [...new Set(pairs.map((pair) => pair.quote))],
      followCoinList: byCoinName(coins, (coin) => networksOf(coin, iconByCoinName)),
    },
    switch: { ...SWITCHES, verificationType: exchange.conditions.captcha },
    sysTime: exchange.now(),
    symbolTagList: symbolTags(pairs).flatMap((group) => group.tags),
  };
}

const SWITCHES = {
  incrementConfigStatus: 1,
  index_temp_type: 1,
  header_navigation_type: 1,
  login_regist_type: '3',
  is_invite_open: '1',
  is_deposit_open: '1',
  is_inner_transfer_open: '1',
  fiat_trade_open: '1',
  QR_Login: '1',
  coin_tag_open: '1',
  optional_symbol_server_open: '1',
  only_futures: '0',
  lever_open: '0',
  grid_trade_switch: '0',
  yskyc_is_open: '1',
};

const byCoinName = <Value>(coins: readonly Coin[], read: (coin: Coin, index: number) => Value) =>
  Object.fromEntries(coins.map((coin, index) => [coin.name, read(coin, index)]));

function groupByQuote(pairs: readonly Instrument[], now: number) {
  const groups: Record<string, Record<string, ReturnType<typeof pairRecord>>> = {};
  for (const pair of pairs) {
    groups[pair.quote] ??= {};
    Object.assign(groups[pair.quote] ?? {}, { [pair.symbol]: pairRecord(pair, now) });
  }
  return groups;
}

function pairRecord(pair: Instrument, now: number) {
  const minVolume = Number(`1e-${pair.volumeDecimals}`);
  return {
    symbol: pair.symbol.toLowerCase(),
    name: `${pair.coin.showName}/${pair.quote}`,
    showName: `${pair.coin.showName}/${pair.quote}`,
    price: pair.priceDecimals,
    volume: pair.volumeDecimals,
    depth: pair.depthSteps.join(','),
    limitVolumeMin: minVolume,
    limitPriceMin: Number(`1e-${pair.priceDecimals}`),
    marketBuyMin: Number(minMarketBuyOf(pair)),
    marketSellMin: minVolume,
    quoteFeeRate: 0.001,
    openQuoteFee: 0,
    sort: pair.rank + 1,
    pinnedTag: 0,
    newTag: isNew(pair, now) ? 1 : 0,
    openTime: pair.openTime,
    cTag: [pair.coin.tag],
    isShow: 1,
    isOnlyHoldShow: 0,
    IsST: 0,
    IsMine: '0',
    IsLimitPlat: '0',
    etfOpen: 0,
    multiple: 1,
    is_grid_open: 0,
    is_open_lever: 0,
  };
}

const coinSummary = (coin: Coin, index: number, icon: string) => ({
  name: coin.name,
  showName: coin.showName,
  coinTag: coin.fullName,
  icon,
  sort: index + 1,
  otcOpen: coin.tag === 'stable' ? 1 : 0,
  tagType: 0,
  tokenBase: coin.name,
  showPrecision: amountDecimals(coin),
});

/** Currency, symbol, units per US dollar, number of decimals. */
const CURRENCIES = [
  ['USD', '$', 1, 2],
  ['CNY', '¥', 7.24, 2],
  ['EUR', '€', 0.92, 2],
  ['JPY', '¥', 151.3, 0],
  ['KRW', '₩', 1392, 0],
  ['RUB', '₽', 92.4, 2],
  ['VND', '₫', 25_390, 0],
  ['IDR', 'Rp', 15_880, 0],
  ['TRY', '₺', 34.2, 2],
  ['BRL', 'R$', 5.68, 2],
] as const;

const COINS_WITH_FIAT_RATES = ['BTC', 'ETH', 'BCH', 'ETC', 'LTC', 'USDC'] as const;

export type FiatCurrency = (typeof CURRENCIES)[number][0];

export function currencyNamed(name: FiatCurrency) {
  const [, , perDollar, decimals] =
    CURRENCIES.find(([currency]) => currency === name) ?? CURRENCIES[0];
  return { perDollar, decimals };
}

/** Returns the price of each coin in each currency. */
function fiatRates(markets: Markets, now: number) {
  const dollarPriceOf = (coin: string) =>
    markets.find('spot', `${coin}USDT`)?.pricePath.priceAt(now) ?? 0;
  return Object.fromEntries(
    CURRENCIES.map(([currency, currencySymbol, perDollar, decimals]) => [
      currency,
      {
        lang_coin: currency,
        lang_logo: currencySymbol,
        coin_precision: String(decimals),
        coin_fiat_precision: String(decimals),
        USDT: String(perDollar),
        EC: '',
        ...Object.fromEntries(
          COINS_WITH_FIAT_RATES.map(
            (coin) => [coin, (dollarPriceOf(coin) * perDollar).toFixed(4)] as const,
          ),
        ),
      },
    ]),
  );
}
