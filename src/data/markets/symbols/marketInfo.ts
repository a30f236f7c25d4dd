import {
  anything,
  dictionary,
  integerOrNull,
  lenientDictionary,
  lenientList,
  orElse,
  type Reader,
  record,
  text,
  textOrNull,
} from '@/lib/read';
import { setServerTime } from '@/net/http';
import { readCoin } from '../coins/Coin';
import { coinStore, readFiatRate } from '../coins/coinStore';
import { toContractSymbol, toSpotSymbol } from './MarketSymbol';
import { readContract, readPair } from './symbolRecords';
import { publishSymbols } from './symbolTables';

/**
 * Endpoint that lists the symbols of a market, and how its response is read, cached and published.
 */
export interface MarketInfo<Info> {
  readonly path: string;
  readonly read: Reader<Info>;
  /** Called before the response is parsed, which takes a while for hundreds of symbols. */
  onResponse?(response: unknown): void;
  /** Key under which the last response is cached, to be shown at the next start. */
  readonly storedKey: string;
  /** Returns the part of the response to cache. `read` must still accept it. */
  toCache(info: Info): Info;
  /** Throws if the response contains no symbols. */
  publish(info: Info): void;
}

const readSpotInfo = record({
  market: record({
    /** By quote coin and symbol. */
    market: lenientDictionary(lenientDictionary(readPair)),
    rate: orElse(lenientDictionary(readFiatRate), {}),
    coinList: orElse(lenientDictionary(readCoin), {}),
    followCoinList: orElse(dictionary(anything), {}),
  }),
  switch: orElse(dictionary(textOrNull), {}),
});

const readClock = record({ sysTime: integerOrNull });

/** Spot pairs, with coins, fiat rates, settings and the exchange's time. */
export const spotInfo: MarketInfo<ReturnType<typeof readSpotInfo>> = {
  path: '/spot/api/common/public_info_v7',
  read: readSpotInfo,
  onResponse: (response) => setServerTime(readClock(response).sysTime),
  storedKey: 'key_MarketInfoNotifier_MarketInfoCache_1',
  // Leave out the networks, which are by far the largest part.
  toCache: (info) => ({ ...info, market: { ...info.market, followCoinList: {} } }),
  publish({ market: { market, rate, coinList, followCoinList }, switch: switches }) {
    const symbols = Object.entries(market).flatMap(([quote, pairs]) =>
      Object.values(pairs).map((pair) => toSpotSymbol(pair, quote)),
    );
    const coins = Object.values(coinList);
    // Coins can be deposited and withdrawn even while no pair is listed.
    if (symbols[0] || coins[0]) {
      coinStore.setState({
        byName: new Map(coins.map((coin) => [coin.name, coin])),
        networks: followCoinList,
        switches,
        rates: new Map(Object.values(rate).map((fiatRate) => [fiatRate.lang_coin, fiatRate])),
      });
    }
    if (!symbols[0]) throw new Error('数据为空');
    publishSymbols('spot', symbols, Object.keys(market));
  },
};

const DEFAULT_MARGIN_COINS = ['USDT'];

const readFuturesInfo = record({
  marginCoinList: lenientList(text),
  contractList: lenientList(readContract),
});

export const futuresInfo: MarketInfo<ReturnType<typeof readFuturesInfo>> = {
  path: '/futures/api/common/public_info_v2',
  read: readFuturesInfo,
  storedKey: 'key_FuturesInfoNotifier_FuturesInfoCache',
  toCache: (info) => info,
  publish({ contractList, marginCoinList }) {
    if (contractList.length === 0) throw new Error('配置接口失败');
    const marginCoins = marginCoinList.length > 0 ? marginCoinList : DEFAULT_MARGIN_COINS;
    publishSymbols(
      'future',
      contractList.map(toContractSymbol),
      marginCoins.map((coin) => coin.toUpperCase()),
    );
  },
};
