/*
 * Describes the search, chart and trading pages as data: the readers under `params`, `needs` and
 * `takes` turn raw values into the screen's props. Names of coins and pairs and the search text
 * become an empty string when they don't look like one, and the calculator then uses USDT instead.
 * The landscape chart is the only page here with required arguments, one of them an object, so
 * they stay out of the URL.
 */
import { oneOf, optional, orElse, text } from '@/lib/read';
import { page } from '../PageDefinition';
import { passedObject, searchText, symbolName, upperCaseText } from '../readers';

/**
 * An unknown market, as in "/coinKline/abc", is read as 'spot'. `AppLocation` builds its paths
 * with the same two words, so change them together.
 */
const symbolMarket = orElse(oneOf('spot', 'future'), 'spot');

/** Search, charts, futures and spot trading. */
export const marketPages = {
  '/searchScreen': page({ takes: { content: searchText }, argumentsInUrl: true }),
  '/quickEntry': page({}),
  '/quickEntryEdit': page({ signIn: true }),
  '/marketCollectionsEditScreen': page({}),

  '/coinKline/:symbolType': page({
    params: { symbolType: symbolMarket },
    takes: {
      symbol: symbolName,
      quote: symbolName,
      tag: optional(text, ''),
    },
    argumentsInUrl: true,
  }),
  '/landscapeKlineScreen': page({
    undisturbed: true,
    needs: { chart: passedObject('klineChart'), symbolType: symbolMarket, symbol: upperCaseText },
  }),

  '/futuresCalculatorScreen': page({
    takes: { coin: (value: unknown) => symbolName(value) || 'USDT' },
    argumentsInUrl: true,
  }),
  '/futuresInformationScreen': page({}),
  '/futures/settings': page({}),
  '/futures/settings/layout': page({}),
  '/futures/settings/confirm': page({}),
  '/futures/history': page({
    signIn: true,
    takes: {
      tab: optional(oneOf('current', 'history', 'fundingFlow', 'positions'), 'current'),
      /** Type of the orders that are displayed first. */
      orders: optional(oneOf('limitMarket', 'tpSl', 'plan')),
    },
    argumentsInUrl: true,
  }),

  '/spotOrderScreen': page({
    signIn: true,
    takes: { tab: optional(oneOf('nowOrder', 'historyOrder', 'historyTrade'), 'nowOrder') },
    argumentsInUrl: true,
  }),
  '/spotPreferenceSettings': page({}),
};
