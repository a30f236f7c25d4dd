/*
 * Reads the exchange's public spot data and spreads it over the stores that the rest of the app
 * uses. `read` checks the answer, `toKeep` trims it for storage under `storedKey`, and `publish`
 * sets the clock, then fills the coins, the fiat rates and finally the symbol table.
 */
import { anything, dictionary, integer, optional, record, textForm } from '@/lib/read';
import { setServerTime } from '@/net/http';
import { readCoin } from '../coins/Coin';
import { coinStore } from '../coins/coinStore';
import { fiatRates, readFiatRate } from '../coins/fiatRates';
import type { MarketInfo } from './MarketInfo';
import { spotSymbol } from './MarketSymbol';
import { readSpotRecord } from './SpotRecord';
import { publishSymbols } from './symbolTables';

const read = record({
  market: record({
    /** By quote coin and symbol. */
    market: dictionary(dictionary(readSpotRecord)),
    rate: dictionary(readFiatRate),
    coinList: dictionary(readCoin),
    followCoinList: dictionary(anything),
  }),
  switch: dictionary(optional(textForm)),
  sysTime: optional(integer),
});

/** Spot pairs, and with them coins, fiat rates, switches and the exchange's clock. */
export const spotInfo: MarketInfo<ReturnType<typeof read>> = {
  path: '/spot/api/common/public_info_v7',
  read,
  storedKey: 'key_MarketInfoNotifier_MarketInfoCache_1',
  // The time has passed, and the networks are by far the most of it.
  toKeep: (info) => ({ ...info, sysTime: null, market: { ...info.market, followCoinList: {} } }),
  publish({ market: { market, rate, coinList, followCoinList }, switch: switches, sysTime }) {
    if (sysTime !== null) setServerTime(sysTime);
    const symbols = Object.entries(market).flatMap(([quote, pairs]) =>
      Object.values(pairs).map((pair) => spotSymbol(pair, quote)),
    );
    // An empty answer sets the clock at most: the throw comes before the first store is touched,
    // so coins, rates and symbols stay as they were.
    if (symbols.length === 0) throw new Error('数据为空');
    const coins = Object.values(coinList);
    coinStore.setState({
      byName: new Map(coins.map((coin) => [coin.name, coin])),
      networks: followCoinList,
      switches,
    });
    // `true` replaces the state. Zustand would otherwise merge the `Map` into a plain object and
    // lose its entries.
    fiatRates.setState(new Map(Object.values(rate).map((one) => [one.lang_coin, one])), true);
    // Comes last, so that listeners of the symbol table already find the new coins and rates.
    publishSymbols('spot', symbols, Object.keys(market));
  },
};
