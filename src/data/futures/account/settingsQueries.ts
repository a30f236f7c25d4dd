import { type QueryClient, queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import type { MarketSymbol } from '@/data/markets';
import { Decimal } from '@/lib/decimal';
import type { RiskTier } from '@/lib/futures';
import {
  anything,
  decimalText,
  integer,
  lenientList,
  optionalRecord,
  orElse,
  type Reader,
  record,
  unlessEmpty,
  wholeNumber,
} from '@/lib/read';
import { dataOrThrow, post, retryFrequently, shortCacheTime } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { configReader, type FuturesUserConfig } from './FuturesUserConfig';

export type Contract = MarketSymbol<'future'>;

/** Coin in which the sizes of positions are displayed. */
export type PositionUnit = 'base' | 'quote';

/** Trading fees, as fractions of the traded value. */
export interface FeeRates {
  readonly openTakerFee: string;
  readonly openMakerFee: string;
  readonly closeTakerFee: string;
  readonly closeMakerFee: string;
}

interface LadderTier {
  /** Null if the tier has no upper limit. */
  readonly maxPositionValue: string | null;
  readonly minMarginRate: string;
}

/** Tiers of a contract: the larger a position, the higher its maintenance margin rate. */
export interface ContractLadder {
  readonly ladderList: readonly LadderTier[];
  /** Leverage that users can choose. */
  readonly leverList: { readonly minLever: number; readonly maxLever: number } | null;
}

/** The exchange sends only the rates that differ from these defaults. */
const readFeeRates = optionalRecord<FeeRates>({
  openTakerFee: unlessEmpty(decimalText, '0.0005'),
  openMakerFee: unlessEmpty(decimalText, '0.0002'),
  closeTakerFee: unlessEmpty(decimalText, '0.0005'),
  closeMakerFee: unlessEmpty(decimalText, '0.0002'),
});

/** Rates of users for whom the exchange sends no others. */
export const DEFAULT_FEE_RATES = readFeeRates({});

const readTiers = lenientList(
  record<LadderTier>({
    maxPositionValue: unlessEmpty(decimalText, null),
    minMarginRate: decimalText,
  }),
);

const readLadderFields = optionalRecord({
  ladderList: anything,
  leverList: orElse(record({ minLever: integer, maxLever: integer }), null),
});

/** In some responses, `ladderList` is a record that contains the list. */
const readLadder: Reader<ContractLadder> = (value) => {
  const { ladderList, leverList } = readLadderFields(value);
  if (Array.isArray(ladderList)) return { ladderList: readTiers(ladderList), leverList };
  const inner = readLadderFields(ladderList);
  return { ladderList: readTiers(inner.ladderList), leverList: leverList ?? inner.leverList };
};

const readUnitFields = optionalRecord({ positionDisplayMode: wholeNumber });
const readUnit: Reader<PositionUnit> = (value) =>
  readUnitFields(value).positionDisplayMode === 1 ? 'quote' : 'base';

const CONFIG_KEY = 'futuresConfig';
const POSITION_UNIT_KEY = ['futuresPositionUnit'];
const FRESH_TIME_MS = 10 * 60_000;

/** Converts the tiers for the formulas in `@/lib/futures`. */
export const tiersOf = ({ ladderList }: ContractLadder): RiskTier[] =>
  ladderList.map(({ maxPositionValue, minMarginRate }) => ({
    maxValue: maxPositionValue === null ? null : new Decimal(maxPositionValue),
    keepRate: new Decimal(minMarginRate),
  }));

const fetchData = <T>(path: string, body: object, read: Reader<T>, signal?: AbortSignal) =>
  post(path, { body, read, ...(signal && { signal }) }).then(dataOrThrow<T>);

export const fetchFuturesConfig = (contract: Contract, signal?: AbortSignal) => {
  const body = { contractId: contract.record.id };
  return fetchData('/futures/api/user/get_user_config', body, configReader(contract), signal);
};

export const fetchPositionUnit = (signal?: AbortSignal) =>
  fetchData('/futures/api/user/get_position_display_mode', {}, readUnit, signal);

/** Queries about a contract send no request while it is undefined. */
export const futuresQueries = {
  /**
   * User's settings for a contract. Cached settings are shown immediately, but always fetched
   * again.
   */
  config: (contract: Contract | undefined) =>
    queryOptions({
      ...retryFrequently,
      ...shortCacheTime,
      queryKey: [CONFIG_KEY, contract?.symbol],
      staleTime: 0,
      queryFn: contract ? ({ signal }) => fetchFuturesConfig(contract, signal) : skipToken,
    }),
  ladder: (contract: Contract | undefined) =>
    queryOptions({
      queryKey: ['futuresLadder', contract?.symbol],
      staleTime: FRESH_TIME_MS,
      queryFn: contract
        ? ({ signal }) => {
            const body = { contractId: contract.record.id };
            return fetchData('/futures/api/common/get_ladder_info', body, readLadder, signal);
          }
        : skipToken,
    }),
  feeRates: queryOptions({
    queryKey: ['futuresFeeRates'],
    staleTime: FRESH_TIME_MS,
    queryFn: ({ signal }) => fetchData('/futures/api/user/get_fee_rate', {}, readFeeRates, signal),
  }),
  positionUnit: queryOptions({
    queryKey: POSITION_UNIT_KEY,
    staleTime: FRESH_TIME_MS,
    queryFn: ({ signal }) => fetchPositionUnit(signal),
  }),
} as const;

/** `data` is undefined until the settings are loaded. No order may be sent before. */
export const useFuturesConfig = (contract: Contract | undefined) =>
  useQuery({ ...futuresQueries.config(contract), enabled: useIsSignedIn() });

export const useContractLadder = (contract: Contract | undefined): ContractLadder | undefined =>
  useQuery(futuresQueries.ladder(contract)).data;

export const useFeeRates = (): FeeRates | undefined =>
  useQuery({ ...futuresQueries.feeRates, enabled: useIsSignedIn() }).data;

/** Returns the coin in which the sizes of positions are displayed. */
export const usePositionUnit = (): PositionUnit =>
  useQuery({ ...futuresQueries.positionUnit, enabled: useIsSignedIn() }).data ?? 'base';

/**
 * Changes the cached settings of one contract, or of all contracts if `symbol` is undefined. The
 * change stays until the settings are fetched again.
 */
export function updateCachedConfigs(
  client: QueryClient,
  change: Partial<FuturesUserConfig>,
  symbol?: string,
) {
  const changed = { queryKey: symbol === undefined ? [CONFIG_KEY] : [CONFIG_KEY, symbol] };
  client.setQueriesData<FuturesUserConfig>(changed, (config) => config && { ...config, ...change });
  // A response in flight may still contain the old settings, so fetch them again. Otherwise don't:
  // the exchange may return the old settings for a while.
  if (client.isFetching(changed) > 0) void reloadConfigs(client, { discardPending: true });
}

export function updateCachedPositionUnit(client: QueryClient, unit: PositionUnit) {
  // A response in flight may still contain the old unit.
  void client.cancelQueries({ queryKey: POSITION_UNIT_KEY });
  client.setQueryData(POSITION_UNIT_KEY, unit);
}

/**
 * Fetches the settings again. Waits for a request in flight or, with `discardPending`, ignores its
 * response, which may be outdated. Leaves out settings that failed to load: `retryInBackground`
 * retries them, while a retry here would show them as loading each time.
 */
export async function reloadConfigs(client: QueryClient, { discardPending = false } = {}) {
  const reload = () =>
    client.invalidateQueries(
      {
        queryKey: [CONFIG_KEY],
        predicate: ({ state }) => state.data !== undefined || !state.error,
      },
      { cancelRefetch: discardPending },
    );
  const pending = client
    .getQueryCache()
    .findAll({ queryKey: [CONFIG_KEY], fetchStatus: 'fetching' });
  // The first request of a query can't be cancelled. Send another one after it, as its response may
  // be outdated.
  const isFirst = pending.some(({ state }) => state.data === undefined);
  await reload();
  if (discardPending && isFirst) await reload();
}
