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
import { contractSymbol, spotSymbol } from './MarketSymbol';
import { readContract, readPair } from './records';
import { publishSymbols } from './symbolTables';

/** Where the symbols of a market come from. */
export interface MarketInfo<Info> {
  readonly path: string;
  readonly read: Reader<Info>;
  /** Called as soon as an answer has come: reading hundreds of symbols takes its time. */
  hear?(answer: unknown): void;
  /** The last answer is kept here, so that the next start has something to show at once. */
  readonly storedKey: string;
  /** What of an answer is worth keeping; it must still be readable. */
  toKeep(info: Info): Info;
  /** Throws when there is nothing in it. */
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

/** Spot pairs, and with them coins, fiat rates, switches and the exchange's clock. */
export const spotInfo: MarketInfo<ReturnType<typeof readSpotInfo>> = {
  path: '/spot/api/common/public_info_v7',
  read: readSpotInfo,
  hear: (answer) => setServerTime(readClock(answer).sysTime),
  storedKey: 'key_MarketInfoNotifier_MarketInfoCache_1',
  // The networks are by far the most of it.
  toKeep: (info) => ({ ...info, market: { ...info.market, followCoinList: {} } }),
  publish({ market: { market, rate, coinList, followCoinList }, switch: switches }) {
    const symbols = Object.entries(market).flatMap(([quote, pairs]) =>
      Object.values(pairs).map((pair) => spotSymbol(pair, quote)),
    );
    const coins = Object.values(coinList);
    // While no pair is traded, the coins can still be paid in and out.
    if (symbols[0] || coins[0]) {
      coinStore.setState({
        byName: new Map(coins.map((coin) => [coin.name, coin])),
        networks: followCoinList,
        switches,
        rates: new Map(Object.values(rate).map((one) => [one.lang_coin, one])),
      });
    }
    if (!symbols[0]) throw new Error('数据为空');
    publishSymbols('spot', symbols, Object.keys(market));
  },
};

const USUAL_MARGIN_COINS = ['USDT'];

const readFuturesInfo = record({
  marginCoinList: lenientList(text),
  contractList: lenientList(readContract),
});

export const futuresInfo: MarketInfo<ReturnType<typeof readFuturesInfo>> = {
  path: '/futures/api/common/public_info_v2',
  read: readFuturesInfo,
  storedKey: 'key_FuturesInfoNotifier_FuturesInfoCache',
  toKeep: (info) => info,
  publish({ contractList, marginCoinList }) {
    if (contractList.length === 0) throw new Error('配置接口失败');
    const coins = marginCoinList.length > 0 ? marginCoinList : USUAL_MARGIN_COINS;
    publishSymbols(
      'future',
      contractList.map(contractSymbol),
      coins.map((coin) => coin.toUpperCase()),
    );
  },
};
